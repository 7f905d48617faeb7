using Nerith.Api.DataUserBattle;

namespace Nerith.Battle;

/// <summary>Judges a battle's missions, and writes the outcome as the server reads it.</summary>
public static class MissionResultExtensions
{
    /// <summary>A battle without missions reports so many as missed.</summary>
    const int MissionsOfABattle = 3;

    /// <summary>For each mission, whether it holds.</summary>
    public static bool[] GetMissionResult(this BattleData battle, MasterTables master) => battle.missionDatas is []
        ? new bool[MissionsOfABattle]
        : Array.ConvertAll(battle.missionDatas, mission => battle.UpdateMission(mission, master));

    /// <summary>Whether a mission holds as the battle stands now. Those on the finishing blow cannot before it has ended.</summary>
    public static bool UpdateMission(this BattleData battle, MissionData mission, MasterTables master)
    {
        var (value, alive) = (mission.ConditionValue, battle.friends.GetIsAliveCharacters());
        return mission.ConditionType switch
        {
            1 => true,
            2 => battle.deadNum < 1,
            3 => battle.deadNum <= value,
            4 => battle.currentTurnNum <= value,
            5 => alive.Any(friend => master.Find<MCharacter>(friend.Data.CharacterID)?.HeroineId == value),
            6 => battle.lastAttack == LastAttack.BadState,
            7 => battle.lastAttack == LastAttack.Reflect,
            8 => battle.lastAttack == LastAttack.Int,
            9 => battle.lastAttack == LastAttack.WeaponSw + value,
            10 => alive.Count() >= value,
            11 => battle.overkill >= value,
            12 => !battle.recover,
            13 => battle.takenTotalDamage <= value,
            14 => battle.totalEnemyAttack <= value,
            15 => !battle.badState,
            16 => battle.friends.All(friend => (int)friend.Data.Element == value),
            17 => battle.friends.Any(friend => friend.Data.Weapon?.WeaponType == value),
            18 => value * alive.Sum(static friend => (long)friend.Params.MaxHP.Value) <= 100 * alive.Sum(static friend => (long)friend.HP),
            _ => false
        };
    }

    public static MissionResult ToMissionResult(this IEnumerable<bool> cleared) =>
        new() { IsMissionClearList = { cleared.Select(ClearValue) } };

    public static List<bool> ToList(this MissionResult result) => [.. result.IsMissionClearList.Select(IsClear)];

    public static int ClearValue(bool isClear) => isClear ? 1 : -1;

    public static bool IsClear(int value) => value == 1;
}
