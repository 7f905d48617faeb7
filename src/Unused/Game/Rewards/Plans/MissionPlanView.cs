/*
 * Shows the missions of a plan as numbered rows and lets the player collect their rewards. The
 * presenter hands its data to the view, which fills a row per mission and gives it a callback.
 * When a row passes its user record to that callback, the view sends the request with touchGuard,
 * and the answer leads to Show, which marks the record, refreshes the list and then waits for the
 * handover display.
 */
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.General.eMissionCategory;
using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>Lists the missions of one plan with numbers.</summary>
public sealed class MissionPlanView : UIView
{
    [Authored] readonly Text title = null!, rewardPath = null!;
    [Authored] readonly CellList list = null!;
    [Authored] readonly Scenode touchGuard = null!;

    public void SetData(MissionPlanData plan)
    {
        title.Value = plan.Title;
        rewardPath.Value = plan.RewardPath;
        list.Show<MissionPlanRow>(plan.MissionList.Count, (row, index) =>
            row.Set(index + 1, plan.MissionList[index], Receive));
    }

    void Receive(Api.DataUserMission.MissionData record) =>
        Run(Handover.Receive(API.MissionReceive(record.UserMissionId), touchGuard, answer => Show(record, new(answer))));

    IEnumerator<Wait> Show(Api.DataUserMission.MissionData record, Handover handover)
    {
        // The record is the object held in the plan's list, not a copy, so it must be marked
        // before the list is refreshed.
        record.IsReceipt = 1;
        list.Refresh();
        yield return Wait.For(handover.Show());
    }
}

public sealed class MissionPlanPresenter : UIPresenter<MissionPlanData>
{
    [Authored] readonly MissionPlanView view = null!;

    protected override void OnAwake(MissionPlanData data) => view.SetData(data);
}

/// <summary>A mission of a plan. PatternA: open; PatternB: cleared; PatternC: received.</summary>
public sealed class MissionPlanRow : Component
{
    [Authored] readonly MissionFace face = null!;
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Text number = null!;
    [Authored] readonly ButtonEx challenge = null!, get = null!;

    MissionDataWithMasterData entry = null!;
    Action<Api.DataUserMission.MissionData> receive = null!;

    public void Set(int position, MissionDataWithMasterData shown, Action<Api.DataUserMission.MissionData> onReceive)
    {
        entry = shown;
        receive = onReceive;
        // A mission without a user record is drawn from an empty one, which is not stored in
        // entry.
        var (record, mission) = (shown.Mission ?? new(), shown.MissionMaster);
        number.Value = $"{position}";
        // For ArrivalRankPvP the progress is the player's current highest rank instead of the
        // value in the record.
        face.Set(mission, mission.Task == ArrivalRankPvP ? LocalUser.Instance.HighestRank.CurrentValue : record.Value);
        var clearedMode = record.IsReceivable ? SwitchMode.PatternB : SwitchMode.PatternC;
        // IsClear is tested first: 0 gives PatternA whatever IsReceivable says. With IsClear 1, a
        // receivable record gives PatternB, any other PatternC.
        uiSwitch.SetMode(record.IsClear == 0 ? SwitchMode.PatternA : clearedMode);
        // Needs both a task that has a screen to go to and the tutorial flag that StepBefore picks
        // for it.
        challenge.Interactable = MasterData.IsMissionTransition(mission.Task)
            && TutorialFlag.Instance.IsFlag(StepBefore(mission.Task));
        get.Interactable = record.IsReceivable;
    }

    static eTutorialIds StepBefore(eMissionCategory task) => task switch
    {
        UnlockSphere or CompleteLesson or DoDate => eTutorialIds.IVREL_15,
        ArrivalRankPvP or DoPvP => eTutorialIds.DUNGEON_QUEST_PREPARATION_10,
        _ => eTutorialIds.HOME_7
    };

    void Challenge() => MasterData.MissionTransition(entry.MissionMaster.Task, entry.MissionMaster.EventId);

    void Receive() => receive(entry.Mission!);

    void ShowInfo() => Dialog.Instance.AddConfirmDialog("", "ミッション詳細は未実装です").Subscribe().AddTo(this);
}
