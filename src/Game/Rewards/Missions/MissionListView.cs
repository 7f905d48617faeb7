using Nerith.Networking;
using UserMission = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.UI;

/// <summary>
/// The base of the two screens of missions: three tabs with badges, the player's progress, and receiving rewards.
/// </summary>
public abstract class MissionListView : ToggleGroupListView
{
    [Authored] protected readonly List<MissionTab> tabs = [];
    [Authored] readonly Scenode touchGuard = null!;

    MissionData opened = null!;

    /// <summary>The player's record in each chain of missions: that of the present step.</summary>
    protected List<UserMission> mission_list { get; private set; } = [];

    /// <summary>The missions on the present tab, in their order.</summary>
    protected List<MMission> mission_list_without_group { get; private set; } = [];

    public virtual void setMissionData(MissionData data)
    {
        opened = data;
        mission_list = [.. data.MissionDataList];
        UpdateBadge();
    }

    public override void OnAwake()
    {
        tabs[CurrentTabType].Toggle.IsOn = true;
        base.OnAwake();
    }

    /// <summary>The master rows of all missions on a tab, in the order of the table.</summary>
    protected abstract IEnumerable<MMission> MastersOf(int tab);

    /// <summary>Updates the home's badge for this screen to the number of rewards that can be received.</summary>
    protected abstract void UpdateHomeBadge(int count);

    protected UserMission? RecordOf(MMission mission) => mission_list.Find(record => record.MissionId == mission.Id);

    protected int ReceivableIn(int tab) => MastersOf(tab).Count(mission => RecordOf(mission) is { IsReceivable: true });

    /// <summary>Lists one mission of each chain. Rewards that can be received come first, received ones last.</summary>
    protected override void Preparation(int tabType)
    {
        mission_list_without_group =
        [
            .. from mission in MastersOf(tabType)
               where mission.Task != eMissionCategory.PanelComplete
               group mission by mission.GroupNo into chain
               let step = chain.LastOrDefault(mission => RecordOf(mission) is not null) ?? chain.First()
               let record = RecordOf(step) ?? new()
               orderby record.IsReceipt, record.IsClear descending, step.Id
               select step
        ];
        listup_num = mission_list_without_group.Count;
        base.Preparation(tabType);
    }

    protected override void OnToggleChange(Toggle? activeToggle)
    {
        var tab = Math.Max(tabs.FindIndex(candidate => candidate.Toggle == activeToggle), 0);
        if (IsInit && tab == CurrentTabType)
            return;
        IsInit = true;
        Preparation(tab);
    }

    protected T AddRow<T>(Transform parent) where T : Component
    {
        var row = defaultDetailButton!.Instantiate(parent.Node);
        row.ActiveSelf = true;
        AddToDetailList(row);
        return row.Get<T>()!;
    }

    /// <summary>Receives the reward of a mission.</summary>
    /// <param name="delay">Seconds to wait first, for the animation of the row's stamp.</param>
    protected void Receive(UserMission record, float delay = 0) => Run(Handover.Receive(
        API.MissionReceive(record.UserMissionId).Failed(Refused),
        touchGuard, answer => Show(new(answer), answer.MissionList), delay));

    protected void ReceiveAll(eMissionType type, int panel) => Run(Handover.Receive(
        API.MissionAllReceive((int)type, panel).Failed(Refused), touchGuard, answer =>
            Show(new(answer), answer.MissionList)));

    /// <summary>The popups for an answer. They are made before the screen's records are updated.</summary>
    protected virtual Func<UIView?>[] PopupsOf(Handover handover, IReadOnlyList<UserMission> missions) =>
        [handover.OpenGains];

    IEnumerator<Wait> Show(Handover handover, IReadOnlyList<UserMission> missions)
    {
        yield return Wait.For(handover.Show(PopupsOf(handover, missions)));
        InAppReviewCondition.MissionClear(mission_list, missions);
        updateMissionData(missions);
        Preparation(CurrentTabType);
    }

    /// <summary>Fetches the missions again if they have changed because a day, a week or an event has ended.</summary>
    void Refused(ResponseHeader header)
    {
        if (header.ErrorCode != (int)ErrorCode.InvalidInventoryOperation)
        {
            ResStatusHandler.SimpleFailed(header);
            return;
        }
        Dialog.Instance.AddConfirmDialog(Word.DIALOG_TILE_CONFIRM, "ミッションが更新されました")
            .SelectMany(_ => MissionData.Fetch(opened.Type, opened.EventId))
            .Subscribe(fresh =>
            {
                mission_list = [];
                updateMissionData(fresh.MissionDataList);
                Preparation(CurrentTabType);
            }).AddTo(this);
    }

    void updateMissionData(IEnumerable<UserMission> missions)
    {
        mission_list = [.. missions.UnionBy(mission_list, static record => record.UserMissionId)];
        UpdateBadge();
    }

    void UpdateBadge()
    {
        var counts = tabs.Select((_, tab) => ReceivableIn(tab)).ToList();
        foreach (var (tab, count) in tabs.Zip(counts))
            tab.Badge.SetCount(count);
        UpdateHomeBadge(counts.Sum());
    }
}

/// <summary>A tab of a screen of missions, with its badge.</summary>
public sealed class MissionTab : Component
{
    [Authored] readonly Text label = null!, overline = null!;
    [Authored] readonly Scenode lockIcon = null!;

    [Authored] public ToggleEx Toggle { get; } = null!;

    [Authored] public BadgeModel Badge { get; } = null!;

    /// <summary>Locks the tab. Taps on a locked tab run <see cref="ToggleEx.DisableAction"/>.</summary>
    public bool IsLocked
    {
        set
        {
            lockIcon.ActiveSelf = value;
            Toggle.Interactable = !value;
        }
    }

    public void Rename(string name, string meaning)
    {
        overline.Value = name;
        label.Value = meaning;
    }
}
