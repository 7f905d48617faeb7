/*
 * Gives the shared mission list its three tabs: which missions a tab holds, what its header says
 * and how a row is built. The order of the types array is the order of the tabs, and both
 * conversions rely on it. The presenter passes the data in first, which also selects the tab, and
 * only then calls the view's OnAwake.
 */
namespace Nerith.UI;

/// <summary>The screen with the daily, the weekly and the lasting missions.</summary>
public sealed class MissionView : MissionListView
{
    static readonly eMissionType[] types = [eMissionType.Daily, eMissionType.Weekly, eMissionType.Normal];

    [Authored] readonly Text achievementNum = null!, achievementNumMax = null!, limitDateText = null!;
    [Authored] readonly Scenode limitText = null!, missionNone = null!;
    [Authored] readonly ButtonEx collectiveReceipt = null!;

    /// <summary>
    /// IndexOf gives -1 for a type without a tab, and Max turns that into 0, the daily tab.
    /// </summary>
    public static int TabTypeFromMissionType(eMissionType type) => Math.Max(Array.IndexOf(types, type), 0);

    public static eMissionType MissionTypeFromTabType(int tab) => types[tab];

    public override void setMissionData(MissionData data)
    {
        CurrentTabType = TabTypeFromMissionType(data.Type);
        base.setMissionData(data);
    }

    protected override IEnumerable<MMission> MastersOf(int tab) =>
        MasterData.GetMMissionAll().Where(mission => mission.Set == MissionTypeFromTabType(tab));

    protected override void UpdateHomeBadge(int count) => LocalUser.Instance.UpdateMissionBadge(count);

    protected override void Preparation(int tabType)
    {
        base.Preparation(tabType);
        // Null stands for a tab without a deadline, and hides the limit text below.
        double? seconds = MissionTypeFromTabType(tabType) switch
        {
            eMissionType.Daily => TimeUtility.GetRemainingSecondToNextLogin(),
            eMissionType.Weekly => TimeUtility.GetRemainingSecondToNextMonday(),
            _ => null
        };
        limitText.ActiveSelf = seconds is not null;
        limitDateText.Value = seconds is { } left ? TimeUtility.GetStringRemainingDays(left) : "";
        // Both numbers count master rows, so each step of a chain counts by itself. With the
        // player on an uncleared step 3 of 5, the chain adds 2 here and 5 to the maximum.
        achievementNum.Value = $"{MastersOf(tabType).Count(IsAchieved)}";
        achievementNumMax.Value = $"{MastersOf(tabType).Count()}";
        collectiveReceipt.Interactable = ReceivableIn(tabType) > 0;
        missionNone.ActiveSelf = IsEmpty();
    }

    protected override void CreateDetail(int aIndex, Transform transform)
    {
        var mission = mission_list_without_group[aIndex];
        AddRow<MissionSheetView>(transform).OnAwake(mission, RecordOf(mission), Receive);
    }

    /// <summary>Whether a mission is cleared. In a chain, all steps before the player's present one are.</summary>
    bool IsAchieved(MMission mission) => mission_list.Exists(record => record.MissionGroupNo == mission.GroupNo
        && (record.MissionId > mission.Id || record.MissionId == mission.Id && record.IsClear == 1));

    void ReceiveTab() => ReceiveAll(MissionTypeFromTabType(CurrentTabType), panel: 0);
}

/// <summary>
/// Works through the base type MissionListView; a view of another kind makes the cast throw.
/// </summary>
public class MissionPresenter : UIPresenter<MissionData>
{
    protected override void OnAwake(MissionData data)
    {
        ((MissionListView)baseView).setMissionData(data);
        baseView.OnAwake();
    }
}
