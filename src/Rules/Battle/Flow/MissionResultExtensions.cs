/*
 * Checks each mission of a battle against the battle's running counters and its friends, and
 * converts the answers to and from the integers of a MissionResult. GetMissionResult runs
 * UpdateMission once per mission, so answers keep the order of the missions. Nothing here changes
 * the battle; the finishing-blow arms read the lastAttack that RecordFinishingBlow left.
 */
using Nerith.Api.DataUserBattle;
using static Nerith.Battle.MissionCondition;

namespace Nerith.Battle;

/// <summary>Judges a battle's missions, and writes the outcome as the server reads it.</summary>
public static class MissionResultExtensions
{
    /// <summary>How many missions a battle without any reports as missed.</summary>
    const int MissionsOfABattle = 3;

    /// <summary>For each mission, whether it holds.</summary>
    public static bool[] GetMissionResult(this BattleData battle, MasterTables master) => battle.missionDatas.Length == 0
        ? new bool[MissionsOfABattle]
        : Array.ConvertAll(battle.missionDatas, mission => battle.UpdateMission(mission, master));

    /// <summary>
    /// Whether a mission holds as the battle stands now. None on the finishing blow does before the end.
    /// </summary>
    public static bool UpdateMission(this BattleData battle, MissionData mission, MasterTables master)
    {
        var value = mission.ConditionValue;
        // Lazy: the friends are filtered anew by each arm that reads this, at the HP they have
        // then.
        var alive = battle.friends.GetIsAliveCharacters();
        // The HP arm multiplies crosswise instead of dividing, so nothing is rounded: living
        // friends at 300 of 400 and 100 of 400 give 100 * 400 >= 50 * 800, and 50 percent just
        // holds. The fallen are in neither sum, but they do count for element and weapon.
        return (MissionCondition)mission.ConditionType switch
        {
            Win => true,
            NobodyFalls => battle.deadNum < 1,
            FallsAtMost => battle.deadNum <= value,
            TurnsAtMost => battle.currentTurnNum <= value,
            HeroineSurvives => alive.Any(friend => master.Find<MCharacter>(friend.Data.CharacterID)?.HeroineId == value),
            FinishByBadState => battle.lastAttack == LastAttack.BadState,
            FinishByReflection => battle.lastAttack == LastAttack.Reflect,
            FinishByMagic => battle.lastAttack == LastAttack.Int,
            FinishByWeapon => battle.lastAttack == LastAttack.WeaponSw + value,
            SurvivorsAtLeast => alive.Count() >= value,
            OverkillAtLeast => battle.overkill >= value,
            NoRecovery => !battle.recover,
            DamageTakenAtMost => battle.takenTotalDamage <= value,
            EnemyActionsAtMost => battle.totalEnemyAttack <= value,
            NoBadState => !battle.badState,
            AllOfElement => battle.friends.All(friend => (int)friend.Data.Element == value),
            BringWeapon => battle.friends.Any(friend => friend.Data.Weapon?.WeaponType == value),
            HPPercentAtLeast => 100 * alive.Sum(static friend => (long)friend.HP) >=
                value * alive.Sum(static friend => (long)friend.Params.MaxHP.Value),
            _ => false
        };
    }

    /// <summary>
    /// The three false answers of a battle without missions become -1, -1, -1.
    /// </summary>
    public static MissionResult ToMissionResult(this IEnumerable<bool> cleared) =>
        new() { IsMissionClearList = { cleared.Select(ClearValue) } };

    public static List<bool> ToList(this MissionResult result) => [.. result.IsMissionClearList.Select(IsClear)];

    public static int ClearValue(bool isClear) => isClear ? 1 : -1;

    /// <summary>
    /// Only 1 is a clear; 0 reads as missed, just as -1 does.
    /// </summary>
    public static bool IsClear(int value) => value == 1;
}
