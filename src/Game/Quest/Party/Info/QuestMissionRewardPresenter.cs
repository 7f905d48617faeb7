using Nerith.Api.DataUserBattle;

namespace Nerith.UI;

/// <summary>The rewards for each mission of a battle, and for all of them together.</summary>
public sealed class QuestMissionRewardPresenter : UIPresenter<QuestMissionRewardPresenter.Context>
{
    public sealed record Context(MBattleMissionReward? CompleteReward, IReadOnlyList<Mission> Missions);

    [Authored] readonly QuestMissionRewardView view = null!;

    protected override void OnAwake(Context data)
    {
        view.SetMission(data.Missions);
        view.SetCompleteReward(data.CompleteReward, isComp: data.Missions.All(static mission => mission.IsCleared == 1));
    }
}

/// <summary>Lists the missions of a battle, and the reward for clearing them all.</summary>
public sealed class QuestMissionRewardView : UIView
{
    [Authored] readonly List<MissionObject> missions = [];
    [Authored] readonly QuestRewardIcon missionCompleteRewardObject = null!;
    [Authored] readonly Scenode completeRow = null!;

    public void SetMission(IReadOnlyList<Mission> list)
    {
        foreach (var (index, row) in missions.Index())
            row.Show(list.ElementAtOrDefault(index));
    }

    public void SetCompleteReward(MBattleMissionReward? reward, bool isComp)
    {
        completeRow.ActiveSelf = reward is not null;
        missionCompleteRewardObject.Show(reward, isComp);
    }
}
