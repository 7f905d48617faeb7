using Google.Protobuf;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>
/// The panels after a battle. The kind of quest reports the end to the server, compares the answer with <see cref="LocalUser"/>, merges it,
/// and chooses the panels that follow.
/// </summary>
public sealed partial class ResultPresenter : Component
{
    public const string Template = "Prefabs/Battle/Result";

    [Authored] readonly Button? backgroundButton = null;

    readonly Subject<Unit> next = new();
    IReport? report;

    /// <summary>The panel that is shown. The first value also stands for the time before the server has answered.</summary>
    public enum State { Mission, Point, Drop, PvPResult, EventPvPResult, Yell, YellSendAnimation, PvPRewardAnimation }

    public State Step { get; private set; }

    internal BattleEndType EndType { get; private set; }

    internal BattleData Battle { get; private set; } = null!;

    static ResumeSettings Resume => ResumeSettings.Instance;

    static LocalUser User => LocalUser.Instance;

    /// <param name="report">The report of the end, which has been sent already; null if the server isn't told.</param>
    public void OnAwake(BattleEndType end, BattleData battle, IReport? report)
    {
        this.report = report;
        EndType = end;
        Battle = battle;
        backgroundButton?.Clicked.Where(_ => experienceView.IsSeen && !missionView.Node.ActiveSelf)
            .Subscribe(_ => NextView()).AddTo(this);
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
    /// Runs the routine that is made from the server's answer to the report of the end. If the report fails, it tells the
    /// player itself and leaves the scene.
    /// </summary>
    internal IEnumerator<Wait> AfterReport<T>(Func<T, IEnumerator<Wait>> show) where T : IMessage<T>
    {
        IEnumerator<Wait>? panels = null;
        yield return Wait.For(((RequestObject<T>)report!).Answered(answer => panels = show(answer)));
        if (panels is not null)
            yield return Wait.For(panels);
    }

    internal static IEnumerator<Wait> Leave()
    {
        QuestUtility.ExitBattle();
        yield break;
    }

    Wait UntilNext() => Wait.For(next.Take(1));
}
