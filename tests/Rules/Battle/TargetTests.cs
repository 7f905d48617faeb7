/*
 * Tests who is hit by a skill, in two stages. Candidates lists the units that may be chosen, and
 * GetSelectedTarget settles the target when the skill is used, keeping the choice or falling back
 * to another unit. Units are compared by their names, F or E with their place in the team.
 */
using static Nerith.Battle.SkillTargetAlternativeType;
using static Nerith.Battle.SkillTargetConditionType;
using static Nerith.Battle.Tests.Arena;

namespace Nerith.Battle.Tests;

public sealed class TargetTests
{
    readonly Arena arena = new();

    /// <summary>
    /// The chosen E1 is dead, so each case has to fall back. ByDebuff and ByBadStatus go to the
    /// first unit still free of them: E2 has both, and E3 has a bad state. ByHP does not look for
    /// the fewest points, as E6 has 5 and still loses to E5 with 5000.
    /// </summary>
    [Theory]
    [InlineData(SkillTargetAlternativeType.Random, "E4")]   // the middle of the five who stand
    [InlineData(ByOrderInTeam, "E2")]
    [InlineData(ByElementCompatibility, "E2")]
    [InlineData(ByHP, "E5")]
    [InlineData(ByDebuff, "E3")]
    [InlineData(ByBadStatus, "E4")]
    public void Each_fallback_has_its_favourite(SkillTargetAlternativeType alternative, string name)
    {
        var user = arena.Friend();
        ICharacterStatus[] foes =
        [
            arena.Enemy(), arena.Enemy(), arena.Enemy(), arena.Enemy(), arena.Enemy(), arena.Enemy(Plain with { MaxHP = 10 })
        ];
        foes[0].HP = 0;
        foes[4].HP = 5000;
        foes[5].HP = 5;
        Buff(foes[1], eStatusType.PATK, -100);
        AddState.AddStateStunImmediately(foes[1], 1);
        AddState.AddStateStunImmediately(foes[2], 1);

        Assert.Equal(name, Resolve(user, Attack with { TargetAlternative = alternative }, foes[0]));
    }

    /// <summary>
    /// F2 is dead. A choice that still fits is kept, even the user where TargetIncludeOwn is No;
    /// that setting matters just for the replacement, which is F1 with Yes and F3 with No.
    /// </summary>
    [Theory]
    [InlineData(HP_Greater_Zero, SkillTargetIncludeOwn.Yes, 1, "F1")]
    [InlineData(HP_Greater_Zero, SkillTargetIncludeOwn.No, 1, "F3")]
    [InlineData(HP_Greater_Zero, SkillTargetIncludeOwn.No, 0, "F1")]   // who was chosen stays
    [InlineData(BadState, SkillTargetIncludeOwn.Yes, 2, "F3")]   // only life and death count by now
    [InlineData(Always, SkillTargetIncludeOwn.Yes, 1, "F2")]
    [InlineData(HP_Equal_Zero, SkillTargetIncludeOwn.Yes, 2, "F2")]
    public void A_target_stays_while_it_fits(
        SkillTargetConditionType condition, SkillTargetIncludeOwn own, int chosen, string name)
    {
        ICharacterStatus[] party = [arena.Friend(), arena.Friend(), arena.Friend()];
        party[1].HP = 0;
        Assert.Equal(name,
            Resolve(party[0], Help(Hit(0)) with { TargetCondition = condition, TargetIncludeOwn = own }, party[chosen]));
    }

    [Fact]
    public void Without_a_target_nothing_is_paid_or_drawn()
    {
        var skill = Skill(Hit(1)) with { SP = 5, CoolTime = 3, TargetAlternative = SkillTargetAlternativeType.Random };
        var user = arena.Friend(Plain with { InitialSP = 5, Skills = [skill] });
        var enemy = arena.Enemy();
        enemy.HP = 0;
        arena.Use(user, user.Skills[0], enemy);
        // The user has exactly the 5 SP of the cost, so the skill could not be used again if SP
        // had been paid or the CoolTime begun.
        Assert.Equal((true, 0), (user.CanUseSkill(user.Skills[0]), arena.Dice.Draws));
    }

    /// <summary>
    /// F2 is dead, F3 lacks one HP and has a debuff, and F4 is stunned. HP_Less_Max passes over the
    /// dead F2, though 0 is less than the maximum, while Always takes in the dead as well.
    /// </summary>
    [Theory]
    [InlineData(SkillTargetType.OpponentSelect, HP_Greater_Zero, "E1")]
    [InlineData(SkillTargetType.Self, HP_Greater_Zero, "F1")]
    [InlineData(SkillTargetType.ProponentSelect, Always, "F1 F2 F3 F4")]
    [InlineData(SkillTargetType.ProponentAll, HP_Less_Max, "F3")]
    [InlineData(SkillTargetType.ProponentSelect, HP_Equal_Zero_Or_Less_Max, "F2 F3")]
    [InlineData(SkillTargetType.ProponentSelect, BadState, "F4")]
    [InlineData(SkillTargetType.ProponentSelect, Debuff, "F3")]
    public void Only_those_who_fit_can_be_chosen(SkillTargetType target, SkillTargetConditionType condition, string names)
    {
        ICharacterStatus[] units = [arena.Friend(), arena.Friend(), arena.Friend(), arena.Friend(), arena.Enemy()];
        units[1].HP = 0;
        units[2].HP--;
        Buff(units[2], eStatusType.SPD, -100);
        AddState.AddStateStunImmediately(units[3], 1);

        var skill = Attack with { Target = target, TargetCondition = condition };
        Assert.Equal(names, string.Join(" ", SkillTargetUtility.Candidates(arena.Battle.Status, units[0], skill)));
    }

    string? Resolve(ICharacterStatus user, SkillData skill, ICharacterStatus chosen) =>
        new UseSkillInput(new CharacterSkill(skill), user, chosen).GetSelectedTarget(arena.Battle.Status)?.ToString();
}
