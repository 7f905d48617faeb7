using System.Globalization;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserBattle;
using Nerith.Battle;
using static Nerith.Battle.MissionCondition;

namespace Nerith.Rules;

/// <summary>The aims of a battle beside winning it; each is a star of its quest.</summary>
public static class BattleMissions
{
    /// <summary>
    /// The missions of a battle, none of them cleared. One that lacks its row or its reward is left out.
    /// </summary>
    public static BattleMission MissionsOf(this MasterTables master, MBattle battle) => new()
    {
        MissionList =
        {
            from ids in battle.BattleMissionIdsArray.Zip(battle.BattleMissionRewardIdsArray)
            let row = master.Find<MBattleMission>(ids.First)
            let reward = master.MissionReward(ids.Second)
            where row is not null && reward is not null
            select new Mission
            {
                Title = TitleOf(row), ConditionType = row.ConditionType, ConditionValue = row.ConditionValue,
                WinCondition = row.WinCondition, Reward = reward
            }
        },
        AllClearReward = int.TryParse(battle.AllClearBattleMissionRewardId, out var id) ? master.MissionReward(id) : null
    };

    /// <summary>The mission's name with its number, or its type of weapon, filled in.</summary>
    public static string TitleOf(MBattleMission row) => (MissionCondition)row.ConditionType switch
    {
        FinishByWeapon => row.Name.Replace("「」", $"「{WeaponTypes.Names.ElementAtOrDefault(row.ConditionValue)}」"),
        FallsAtMost or TurnsAtMost or SurvivorsAtLeast or OverkillAtLeast or DamageTakenAtMost or EnemyActionsAtMost =>
            row.Name.Replace("%d", row.ConditionValue.ToString(CultureInfo.InvariantCulture)),
        _ => row.Name
    };

    static Reward? MissionReward(this MasterTables master, int id) => master.Find<MBattleMissionReward>(id) is { } row
        ? new() { RewardType = row.Type, RewardId = row.RewardId, Quantity = row.Quantity }
        : null;
}
