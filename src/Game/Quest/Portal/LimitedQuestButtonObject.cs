using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>The portal's entry to one kind of event. It is shown while such an event runs, with the time that is left.</summary>
public sealed class LimitedQuestButtonObject : Component
{
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly Text remainTime = null!;
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly UISwitch colorSwitch = null!;
    [Authored] readonly Scenode resume = null!;

    readonly SerialDisposable disposable = new();

    /// <summary>For a story event. The action is called on a locked button too, and says why that is locked.</summary>
    public void SetButton(eEventTypes type, Func<eEventTypes, Observable<UIView?>> open) =>
        Set(type, eTutorialIds.COMMUNICATION_13, () => open(type).Subscribe().AddTo(this));

    public void SetButton(eEventTypes type, Action open) => Set(type, GetTutorialId(type), () =>
    {
        if (GetTutorialId(type).IsDoneElseTell())
            open();
    });

    /// <summary>The time that is left, in whole days, hours or minutes.</summary>
    public static string Remaining(TimeSpan left) => left switch
    {
        { Ticks: <= 0 } => "終了",
        { Days: >= 1 } => $"残{left.Days}日",
        { Hours: >= 1 } => $"残{left.Hours}時間",
        _ => $"残{left.Minutes}分"
    };

    protected override void OnDestroy() => disposable.Dispose();

    static eTutorialIds GetTutorialId(eEventTypes type) => type switch
    {
        eEventTypes.PvP => eTutorialIds.RANKMATCH_PREPARATION_32,
        eEventTypes.Tarsk => eTutorialIds.HARDQUEST_PREPARATION_29,
        _ => eTutorialIds.FIRST_SCENARIO_CLEAR_1
    };

    void Set(eEventTypes type, eTutorialIds step, Action tapped)
    {
        Node.ActiveSelf = QuestUtility.IsExistValidEvent(type, TimeEx.NowDateTime);
        if (!Node.ActiveSelf)
            return;
        var isUnlocked = TutorialFlag.Instance.IsFlag(step);
        colorSwitch.SetMode(isUnlocked ? SwitchMode.PatternA : SwitchMode.PatternB);
        if (!isUnlocked)
            button.SetDisabledColor();
        disposable.Disposable = button.Clicked.Subscribe(_ => tapped());
        var row = MasterData.GetMEvent(QuestUtility.GetOpenEventIdFromEventType(type))!;
        remainTime.Value = GameCalendar.Parse(row.EndAt) is { } end ? Remaining(TimeEx.TimeUntil(end)) : "";
        icon.SetItem((int)type);
        resume.ActiveSelf = ADV.Unfinished.IsInEvent(row.Id);
    }
}
