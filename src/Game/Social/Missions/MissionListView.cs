using Nerith.Networking;
using UserMission = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.UI;

/// <summary>What the two screens of missions share: three tabs with badges, the player's records, and how these are received.</summary>
public abstract class MissionListView : ToggleGroupListView
{
    [Authored] protected readonly List<MissionTab> tabs = [];
    [Authored] readonly Scenode touchGuard = null!;

    MissionData opened = null!;

    /// <summary>Her step in each chain.</summary>
    protected List<UserMission> mission_list { get; private set; } = [];

    /// <summary>The steps that the present tab shows, from the top.</summary>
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

    /// <summary>All rows of a tab, in the order of the table.</summary>
    protected abstract IEnumerable<MMission> MastersOf(int tab);

    /// <summary>Tells the home how many rewards wait on this screen.</summary>
    protected abstract void UpdateHomeBadge(int count);

    protected UserMission? RecordOf(MMission mission) => mission_list.Find(record => record.MissionId == mission.Id);

    protected int ReceivableIn(int tab) => MastersOf(tab).Count(mission => RecordOf(mission) is { IsReceivable: true });

    /// <summary>One row for each chain: what can be received first, what has been received last.</summary>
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

    /// <param name="delay">Seconds for the row's stamp.</param>
    protected void Receive(UserMission record, float delay = 0) => Run(Handover.Receive(
        API.MissionReceive(record.UserMissionId).Failed(Refused),
        touchGuard, answer => Show(new(answer), answer.MissionList), delay));

    protected void ReceiveAll(eMissionType type, int panel) => Run(Handover.Receive(
        API.MissionAllReceive((int)type, panel).Failed(Refused), touchGuard, answer => Show(new(answer), answer.MissionList)));

    /// <summary>The popups of an answer, while the screen still has its former records.</summary>
    protected virtual Func<UIView?>[] PopupsOf(Handover handover, IReadOnlyList<UserMission> missions) => [handover.OpenGains];

    IEnumerator<Wait> Show(Handover handover, IReadOnlyList<UserMission> missions)
    {
        yield return Wait.For(handover.Show(PopupsOf(handover, missions)));
        InAppReviewCondition.MissionClear(mission_list, missions);
        updateMissionData(missions);
        Preparation(CurrentTabType);
    }

    /// <summary>A day, a week or an event may have ended under the open screen.</summary>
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

/// <summary>A tab over missions.</summary>
public sealed class MissionTab : Component
{
    [Authored] readonly Text label = null!, overline = null!;
    [Authored] readonly Scenode lockIcon = null!;

    [Authored] public ToggleEx Toggle { get; } = null!;

    [Authored] public BadgeModel Badge { get; } = null!;

    /// <summary>A locked tab tells its taps to <see cref="ToggleEx.DisableAction"/>.</summary>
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
