/*
 * Checks when passive skills switch on, whom they reach and how long they last. Some tests let a
 * trigger come about through a battle or a single action, others call ApplyPassive with a chosen
 * group of receivers. The results are read from damage, HP, SP and parameters, where amounts are
 * in thousandths: 500 turns an attack of 1000 into 1500.
 */
using static Nerith.Battle.Tests.Arena;
using Does = Nerith.Battle.SkillPassiveEffectType;
using When = Nerith.Battle.SkillPassiveTriggerType;

namespace Nerith.Battle.Tests;

public sealed class PassiveTests
{
    readonly Arena arena = new();

    static CharacterData With(params IPassiveSkillData[] passives) => Plain with { PassiveSkills = passives };

    /// <summary>
    /// Proponent is seen from the owner of the passive: it means her own side, also when she is an
    /// enemy.
    /// </summary>
    static PassiveSkillData ForAll(PassiveSkillData passive) =>
        passive with { Target = SkillEffectTargetType.Proponent };

    /// <summary>
    /// NormalAttack adds 500 with each attack and counts for that very attack, whereas Always and
    /// StartTurn do not pile up. The plain attack used here is no SkillAttack, so that row stays at
    /// 1000. It also shows that a critical hit adds nothing by itself here, so the 1500 in the last
    /// row comes from the passive.
    /// </summary>
    [Theory]
    [InlineData(When.Always, 0, 1500, 1500, 1500, 1500)]
    [InlineData(When.Within, 3, 1500, 1500, 1500, 1000)]
    [InlineData(When.After, 2, 1000, 1500, 1500, 1500)]   // once in its turn, however many act in it
    [InlineData(When.StartTurn, 0, 1500, 1500, 1500, 1500)]
    [InlineData(When.NormalAttack, 0, 1500, 2000, 2500, 3000)]
    [InlineData(When.SkillAttack, 0, 1000, 1000, 1000, 1000)]
    [InlineData(When.CriticalDamage, 0, 1500, 1500, 1500, 1500)]
    public void Each_trigger_raises_the_attack_for_its_own_time(When trigger, int when, params int[] hits)
    {
        var unit = arena.Friend(With(PassiveSkill(trigger, Does.AddAtk, 500, when)) with { Critical = 1000 });
        // Enough HP to outlast all the hits that are compared.
        arena.Enemy(Plain with { MaxHP = 1_000_000 });

        var dealt = new BattleLoop(arena.Battle).Run().OfType<ActionExecuted>().Where(action => action.Actor == unit)
            .Select(action => action.Commands.All<ShowNumberText>()[0].Number);

        // The battle runs only as far as these hits need.
        Assert.Equal(hits, dealt.Take(hits.Length).ToArray());
    }

    [Fact]
    public void What_a_hit_switches_on_softens_that_hit_and_ends_with_the_action()
    {
        var unit = arena.Friend(With(PassiveSkill(When.Damage, Does.AddDef, 2000)) with { PDefense = 500 });
        arena.Use(arena.Enemy(), Hit(1000), unit);
        // The defence of 500 was raised while the hit was worked out, and after the action it is
        // back at 500.
        Assert.Equal((250, 500), (unit.Lost(), unit.Params.PDEF.Value));
    }

    [Fact]
    public void A_higher_maximum_adds_only_its_rise_and_raises_nobody()
    {
        var giver = arena.Friend(With(ForAll(PassiveSkill(When.Always, Does.AddMaxHP, 250))));
        var wounded = arena.Friend();
        var fallen = arena.Friend();
        wounded.HP = 4000;
        fallen.HP = 0;

        giver.ApplyPassive(1, When.Always, [giver, wounded, fallen]);

        // The maximum rises by 2500 and HP by the same amount, so the wounded friend goes from
        // 4000 to 6500 and is not filled up. The fallen one gets the modifier but no HP.
        Assert.Equal([12500, 6500, 0], [giver.HP, wounded.HP, fallen.HP]);
        Assert.Equal((250, 12750), (fallen.ModifierParam(Does.AddMaxHP), fallen.GetModifiedParamInt(eStatusType.MaxHP)));
    }

    [Fact]
    public void Healing_passes_over_the_fallen_but_SP_does_not()
    {
        var giver = arena.Friend(With(
            ForAll(PassiveSkill(When.Always, Does.Recover, 150)),
            ForAll(PassiveSkill(When.Always, Does.SPRecover, 2))));
        var fallen = arena.Friend(Plain with { Skills = [Skill(Hit(1)) with { SP = 9 }] });
        giver.HP = 1;
        fallen.HP = 0;

        giver.ApplyPassive(1, When.Always, [giver, fallen]);

        // 150 thousandths of 10000 make 1500, added to the 1 HP left.
        Assert.Equal((1501, 0, 2), (giver.HP, fallen.HP, fallen.Skills[0].SP));
    }

    [Fact]
    public void Conditions_are_asked_of_each_receiver()
    {
        var giver = arena.Friend(With(
            ForAll(PassiveSkill(When.Element, Does.AddAtk, 250, (int)eElementType.Fire)),
            ForAll(PassiveSkill(When.Weapon, Does.AddAtk, 500, (int)eWeaponType.Spear))));
        // The fire is in one of her skills and not in her own element, and that is enough for the
        // element condition.
        var fiery = arena.Friend(Plain with { Skills = [Attack, Skill(Hit(1) with { Element = eElementType.Fire })] });
        var lancer = arena.Friend(Plain with { Weapons = [new WeaponData(1, (int)eWeaponType.Spear, "")] });
        ICharacterStatus[] party = [giver, fiery, lancer];

        // Applying for Always also brings in the passives with an Element or Weapon trigger. The
        // giver has neither fire nor spear and gets nothing from her own passives.
        giver.ApplyPassive(1, When.Always, party);

        Assert.Equal([1000, 1250, 1500], party.Select(unit => unit.Params.PATK.Value));
        lancer.ActivatePassive(Does.AddAtk, isActive: false);
        Assert.Equal(1000, lancer.Params.PATK.Value);
    }

    /// <summary>
    /// The bound is inclusive: with B given as the limit, a skill of rank B still counts and one of
    /// rank A does not.
    /// </summary>
    [Theory]
    [InlineData(SkillRank.B, true)]
    [InlineData(SkillRank.A, false)]
    public void A_passive_for_lesser_skills_knows_their_rank(SkillRank rank, bool applies)
    {
        var unit = arena.Friend(With(PassiveSkill(When.SkillAttackUnderRank, Does.AddInt, (int)SkillRank.B)));
        arena.Use(unit, Skill(Hit(1)) with { Rarity = rank }, arena.Enemy());
        Assert.Equal(applies, unit.HasPassive(Does.AddInt));
    }

    [Fact]
    public void A_rivals_passive_helps_her_own_side()
    {
        var friend = arena.Friend();
        var rival = arena.Enemy(With(ForAll(PassiveSkill(When.NormalAttack, Does.AddAtk, 500))));
        arena.Use(rival, Attack, friend);
        Assert.Equal((1000, 1500), (friend.Params.PATK.Value, rival.Params.PATK.Value));
    }
}
