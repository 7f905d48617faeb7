using Google.Protobuf;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Battle;

/// <summary>
/// Tells the server how a battle has ended, and shows what that has brought. Each kind of quest is one routine, which
/// compares the answer with the mirror, merges it, and then leads through its panels.
/// </summary>
public sealed partial class ResultPresenter : Component
{
    public const string Template = "Prefabs/Battle/Result";

    [Authored] readonly Button? backgroundButton = null;

    readonly Subject<Unit> next = new();
    BattleEndType endType;
    BattleData battleData = null!;

    /// <summary>The panel that is in front. The first stands for the time before a quest's answer.</summary>
    public enum State { Mission, Point, Drop, PvPResult, EventPvPResult, Yell, YellSendAnimation, PvPRewardAnimation }

    public State Step { get; private set; }

    static ResumeSettings Resume => ResumeSettings.Instance;

    static LocalUser User => LocalUser.Instance;

    public void OnAwake(BattleEndType end, BattleData battle)
    {
        endType = end;
        battleData = battle;
        backgroundButton?.Clicked.Subscribe(_ => NextView()).AddTo(this);
        Run(Resume.questType.Value switch
        {
            QuestType.MainQuest => EndStory(eQuestType.MainQuest),
            QuestType.EventQuest => EndStory(eQuestType.EventQuest),
            QuestType.Dungeon => EndDungeon(),
            QuestType.Tower => EndTower(),
            QuestType.PvP => EndRankedMatch(),
            QuestType.EventPvP => EndEventMatch(),
            QuestType.Tarsk => EndRaid(),
            _ => Leave()
        });
    }

    /// <summary>The player wants to go on. It counts only while a panel waits for that.</summary>
    public void NextView() => next.OnNext(Unit.Default);

    /// <summary>Screens of the stack open over a battle in the simple window.</summary>
    internal static Wait Over(Func<UIView?> open)
    {
        if (WindowManager.Instance.CurrentWindowType != WindowType.Simple)
            WindowManager.Instance.ChangeTo(WindowType.Simple);
        return open().ToYieldInstruction();
    }

    /// <summary>Goes on with the answer. Without one, the request has told the player and sees to the way out.</summary>
    static IEnumerator<Wait> Report<T>(RequestObject<T> request, Func<T, IEnumerator<Wait>> show) where T : IMessage<T>
    {
        IEnumerator<Wait>? panels = null;
        yield return Wait.For(request.Answered(answer => panels = show(answer)));
        if (panels is not null)
            yield return Wait.For(panels);
    }

    static IEnumerator<Wait> Leave()
    {
        QuestUtility.ExitBattle();
        yield break;
    }

    Wait UntilNext() => Wait.For(next.Take(1));

    /// <summary>The raid's own screens show its result.</summary>
    IEnumerator<Wait> EndRaid() => Report(
        API.RaidEnd((int)BattleEndType.Win, battleData.raidDamage, battleData.deckNo, battleData.discovererFollowCode, battleData.seed),
        static _ => Leave());
}
