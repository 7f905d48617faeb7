/*
 * Shows one entry per rank of mission plan. The presenter hands the player's records to
 * CreateList, which joins them with the master missions of each rank, and CreateContent turns each
 * resulting plan into a copy of the template that opens the plan when clicked.
 */
using static Nerith.General.MessageDefine.eMessageIds;
using UserMission = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.UI;

/// <summary>Groups the missions of events into three plans, one for each rank.</summary>
public sealed class MissionPlanSelectView : UIView
{
    /// <summary>
    /// The numbers matter: low takes its value from eMissionType and the others follow by one.
    /// CreateList compares them with mission.Type, and TextOf uses the distance from low as an
    /// offset between message ids.
    /// </summary>
    public enum PlanRank { low = eMissionType.low, middle, high }

    [Authored] readonly Scenode planTemplate = null!;

    public void CreateList(IReadOnlyList<UserMission> records)
    {
        foreach (var rank in Enum.GetValues<PlanRank>())
        {
            // Starts from the master data, so missions without a record stay in the plan with
            // null. If several records share an id, the last one counts.
            var missions =
                from mission in MasterData.GetMMissionAll()
                where mission.Type == (int)rank
                select new MissionDataWithMasterData(records.LastOrDefault(record => record.MissionId == mission.Id),
                    mission);
            CreateContent(new(
                TextOf(rank, LOW_PLAN_TITLE), TextOf(rank, LOW_PLAN_EXPLANATION), TextOf(rank, LOW_PLAN_REWARD_PATH),
                [.. missions]));
        }
    }

    /// <summary>
    /// A text of a plan. The messages of the three ranks have consecutive ids, beginning with the low rank.
    /// </summary>
    static string TextOf(PlanRank rank, MessageDefine.eMessageIds ofLow) =>
        MessageUtility.DescriptionReplace(MessageUtility.GetMessage(ofLow + (rank - PlanRank.low)));

    void CreateContent(MissionPlanData plan)
    {
        var copy = planTemplate.Clone();
        var clear = copy.FindBelow("PNL_Clear")!;
        copy.ActiveSelf = true;
        copy.FindBelow("TXT_PlanTitle")!.Get<Text>()!.Value = plan.Title;
        copy.FindBelow("TXT_PlanInfo")!.Get<Text>()!.Value = plan.Explanation;
        clear.ActiveSelf = plan.IsClear;
        // IsClear is computed anew when the plan's view closes, so rewards marked as received in
        // these same records meanwhile switch the mark on.
        copy.Get<ButtonEx>()!.Clicked
            .Subscribe(_ => MainCanvas.AddMissionPlanView(plan)?.BeforeClose += () =>
                clear.ActiveSelf = plan.IsClear)
            .AddTo(this);
    }
}

public sealed class MissionPlanSelectPresenter : UIPresenter<Api.Mission.ResponseGet>
{
    [Authored] readonly MissionPlanSelectView view = null!;

    protected override void OnAwake(Api.Mission.ResponseGet data) => view.CreateList(data.MissionList);
}

/// <param name="Mission">The player's record; null if there is none yet.</param>
public sealed record MissionDataWithMasterData(UserMission? Mission, MMission MissionMaster);

public sealed record MissionPlanData(
    string Title, string Explanation, string RewardPath, IReadOnlyList<MissionDataWithMasterData> MissionList)
{
    /// <summary>
    /// A mission without a record compares null with 1 and so counts as not received. A plan with
    /// no missions gives true.
    /// </summary>
    public bool IsClear => MissionList.All(static entry => entry.Mission?.IsReceipt == 1);
}
