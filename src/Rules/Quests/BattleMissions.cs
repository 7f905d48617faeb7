using System.Globalization;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserBattle;

namespace Nerith.Rules;

/// <summary>The aims of a battle beside winning it; each is a star of its quest.</summary>
public static class BattleMissions
{
    /// <summary>The condition that the last blow is dealt with a type of weapon.</summary>
    const int LastBlowWithWeapon = 9;

    static readonly string[] weaponTypeNames = ["", "剣", "槍", "手甲", "浮晶", "鎌"];

    /// <summary>None of them is cleared yet. One that lacks its row or its reward is left out.</summary>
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
    public static string TitleOf(MBattleMission row) => row.ConditionType switch
    {
        LastBlowWithWeapon => row.Name.Replace("「」", $"「{weaponTypeNames.ElementAtOrDefault(row.ConditionValue)}」"),
        3 or 4 or 10 or 11 or 13 or 14 => row.Name.Replace("%d", row.ConditionValue.ToString(CultureInfo.InvariantCulture)),
        _ => row.Name
    };

    static Reward? MissionReward(this MasterTables master, int id) => master.Find<MBattleMissionReward>(id) is not { } row ? null
        : new() { RewardType = row.Type, RewardId = row.RewardId, Quantity = row.Quantity };
}
