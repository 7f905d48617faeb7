using Google.Protobuf;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>
/// Reports the end of a battle to the server and shows the result. Each kind of quest has one routine: it compares the answer with
/// <see cref="LocalUser"/>, merges it, and then shows its panels one after another.
/// </summary>
public sealed partial class ResultPresenter : Component
{
    public const string Template = "Prefabs/Battle/Result";

    [Authored] readonly Button? backgroundButton = null;

    readonly Subject<Unit> next = new();
    BattleEndType endType;
    BattleData battleData = null!;

    /// <summary>The panel that is shown. The first value also stands for the time before the server has answered.</summary>
    public enum State { Mission, Point, Drop, PvPResult, EventPvPResult, Yell, YellSendAnimation, PvPRewardAnimation }

    public State Step { get; private set; }

    static ResumeSettings Resume => ResumeSettings.Instance;

    static LocalUser User => LocalUser.Instance;

    public void OnAwake(BattleEndType end, BattleData battle)
    {
        endType = end;
        battleData = battle;
        backgroundButton?.Clicked.Subscribe(_ => NextView()).AddTo(this);
        Run(QuestKind.Current.ShowResult(this));
    }

    /// <summary>Goes on to the next panel. This is ignored unless a panel is waiting for it.</summary>
    public void NextView() => next.OnNext(Unit.Default);

    /// <summary>Opens a screen over the battle and waits until it is closed.</summary>
    internal static Wait Over(Func<UIView?> open)
    {
        if (WindowManager.Instance.CurrentWindowType != WindowType.Simple)
            WindowManager.Instance.ChangeTo(WindowType.Simple);
        return open().ToYieldInstruction();
    }

    /// <summary>
    /// Sends a request and runs the routine that is made from its answer. If the request fails, it tells the player itself
    /// and leaves the scene.
    /// </summary>
    static IEnumerator<Wait> Report<T>(RequestObject<T> request, Func<T, IEnumerator<Wait>> show) where T : IMessage<T>
    {
        IEnumerator<Wait>? panels = null;
        yield return Wait.For(request.Answered(answer => panels = show(answer)));
        if (panels is not null)
            yield return Wait.For(panels);
    }

    internal static IEnumerator<Wait> Leave()
    {
        QuestUtility.ExitBattle();
        yield break;
    }

    Wait UntilNext() => Wait.For(next.Take(1));

    /// <summary>Reports a raid and leaves, because the raid's own screens show the result.</summary>
    internal IEnumerator<Wait> EndRaid() => Report(
        API.RaidEnd((int)BattleEndType.Win, battleData.raidDamage, battleData.deckNo, battleData.discovererFollowCode, battleData.seed),
        static _ => Leave());
}
