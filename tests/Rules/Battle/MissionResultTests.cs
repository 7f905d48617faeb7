/*
 * Checks how the missions of a finished battle are judged and how the verdicts are turned into the
 * list for the server. Fought builds one fixed outcome without playing a battle, and the tests
 * vary only the missions set against it. A changed number in Fought therefore moves the limits in
 * the rows of the theory.
 */
using Nerith.Battle;
using static Nerith.Battle.MissionCondition;

namespace Nerith.Rules.Tests.Battle;

public sealed class MissionResultTests
{
    static readonly MasterTables master =
        SmallWorld.Of(new MCharacter { Id = 41, HeroineId = 1 }, new MCharacter { Id = 42, HeroineId = 2 });

    /// <summary>
    /// Each row gives the last value that still holds and a neighbour that fails: one lower for an
    /// "at most", one higher for an "at least". Heroine 41 keeps 400 of 1000 HP, which is 40
    /// percent; counting the fallen 42 would make it 20.
    /// </summary>
    [Theory]
    [InlineData(FallsAtMost, 1, 0)]
    [InlineData(TurnsAtMost, 5, 4)]
    [InlineData(HeroineSurvives, 1, 2)]
    [InlineData(FinishByWeapon, 2, 1)]
    [InlineData(SurvivorsAtLeast, 1, 2)]
    [InlineData(OverkillAtLeast, 300, 301)]
    [InlineData(DamageTakenAtMost, 1600, 1599)]
    [InlineData(EnemyActionsAtMost, 7, 6)]
    [InlineData(AllOfElement, 1, 2)]
    [InlineData(BringWeapon, 3, 1)]
    [InlineData(HPPercentAtLeast, 40, 41)]   // the fallen do not count
    public void A_mission_holds_up_to_its_limit(MissionCondition condition, int held, int missed) =>
        Assert.Equal([true, false],
            Fought(Mission(condition, held), Mission(condition, missed)).GetMissionResult(master));

    [Fact]
    public void The_server_is_told_one_or_minus_one_for_each_and_of_three_where_there_are_none()
    {
        // The last condition, 0, is none of the named ones here and must come out as missed.
        MissionCondition[] conditions = [Win, NobodyFalls, NoRecovery, NoBadState, FinishByMagic, 0];
        var battle = Fought([.. conditions.Select(static condition => Mission(condition, 0))]);

        Assert.Equal([1, -1, 1, -1, -1, -1], battle.GetMissionResult(master).ToMissionResult().IsMissionClearList);
        // Without missions the list is filled up with three misses.
        Assert.Equal([false, false, false], Fought().GetMissionResult(master).ToMissionResult().ToList());
    }

    static MissionData Mission(MissionCondition condition, int value) =>
        new("", (int)condition, value, false, default, 0, 0, 0);

    static BattleData Fought(params MissionData[] missions) => new()
    {
        friends = [Heroine(41, damage: 600), Heroine(42, damage: 1000, new WeaponData(1, WeaponType: 3, ""))],
        missionDatas = missions,
        deadNum = 1,
        currentTurnNum = 5,
        lastAttack = LastAttack.WeaponSw + 2,
        overkill = 300,
        takenTotalDamage = 1600,
        totalEnemyAttack = 7,
        badState = true
    };

    /// <summary>
    /// The damage is taken off the 1000 HP at the start, so 600 leaves 400 and 1000 means fallen.
    /// </summary>
    static CharacterStatus Heroine(int id, int damage, params IWeaponData[] weapons) => new(
        Team.Friend, 1, new() { CharacterID = id, MaxHP = 1000, Element = eElementType.Fire, Weapons = weapons }, new SeededRandom(1), damage);
}
