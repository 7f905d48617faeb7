using static Nerith.General.eMissionCategory;

namespace Nerith.Rules;

/// <summary>How a row of the missions' table is read.</summary>
public static class MissionRules
{
    /// <summary>How many missions a beginners' panel has, beside the one that asks for all of them.</summary>
    public const int MissionsInPanel = 9;

    extension(MMission mission)
    {
        public eMissionType Set => (eMissionType)mission.Type;

        public eMissionCategory Task => (eMissionCategory)mission.Category;

        /// <summary>The progress at which it is cleared.</summary>
        public int Aim => mission.Task switch
        {
            HaveCard or OrderFormation or GrowCard or ArrivalLevelCard or BreakthroughCard or HaveChara or ArrivalLevelChara
                or BreakthroughChara or ArrivalCardSkill or OrvexLogin => 1,
            Login or DrawGacha or ArrivalPlayerLevel or ArrivalCountCard or GenerateWeapon or CompleteLesson or ArrivalRankPvP or DoPvP
                or ArrivalEventPoint => mission.Param1,
            PanelComplete => MissionsInPanel,
            var task => NamesSubject(task) ? mission.Param2 : 0
        };

        /// <summary>The one quest, event, character or the like with which it must be done; 0 for any.</summary>
        public int Subject => NamesSubject(mission.Task) ? mission.Param1 : 0;

        public Api.DataReward.Reward Reward =>
            new() { RewardType = mission.RewardType, RewardId = mission.RewardId, Quantity = mission.RewardQuantity };
    }

    extension(Api.DataUserMission.MissionData record)
    {
        public bool IsReceivable => record is { IsClear: 1, IsReceipt: 0 };
    }

    static bool NamesSubject(eMissionCategory task) => task is OrderClearQuest or OrderClearDungeon or ClearMission or BuyShop
        or UnlockSphere or DoDate or GrowWeapon or CharacterGrow or OrderClearEventQuest;
}
