/*
 * Tests the effects that do more than deal damage: healing, raising, resistances and removals, and
 * also what the player is shown and told. A test sets up units in an arena, lets one of them use a
 * skill made of a single effect or two, and reads both the units and the view commands that Use
 * returns. The meaning of an effect's numbers depends on its type, so they are passed on as a bare
 * list.
 */
using static Nerith.Battle.Tests.Arena;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle.Tests;

public sealed class SupportTests
{
    readonly Arena arena = new();

    /// <summary>
    /// A heal of 500 from 900 stops at the MaxHP of 1001 and shows 101, not 500. Recover leaves a
    /// dead unit at 0, while Resurrection raises the dead and also heals the living. Summons does
    /// nothing for the living, and without a value it restores the dead in full.
    /// </summary>
    [Theory]
    [InlineData(SkillEffectType.Recover, 100, 600, 1, 500)]
    [InlineData(SkillEffectType.Recover, 900, 1001, 1, 500)]
    [InlineData(SkillEffectType.Recover, 0, 0, 1, 500)]
    [InlineData(SkillEffectType.Resurrection, 0, 300, 300)]
    [InlineData(SkillEffectType.Resurrection, 100, 400, 300)]
    [InlineData(SkillEffectType.Summons, 0, 1001)]
    [InlineData(SkillEffectType.Summons, 100, 100)]
    [InlineData(SkillEffectType.Summons, 0, 500, 500)]
    public void Healing_shows_what_was_really_gained(SkillEffectType type, int before, int after, params int[] values)
    {
        var user = arena.Friend();
        var target = arena.Friend(Plain with { MaxHP = 1001 });
        target.HP = before;
        // The condition Always lets the skill reach a target with 0 HP, which the cases starting
        // from 0 need.
        var shown =
            arena.Use(user, Help(Effect(type, values)) with { TargetCondition = SkillTargetConditionType.Always }, target);
        Assert.Equal((after, after - before), (target.HP, shown.All<ShowNumberText>().Sum(number => number.Number)));
    }

    /// <summary>
    /// Direction 1 raises the resistance and 2 lowers it. A named element of 0 stands for the
    /// skill's own, here Water; Wind, when named, goes before it.
    /// </summary>
    [Theory]
    [InlineData(1, 0, eElementType.Water, 300)]
    [InlineData(2, 0, eElementType.Water, -300)]
    [InlineData(2, (int)eElementType.Wind, eElementType.Wind, -300)]
    public void A_resistance_is_to_the_named_element_or_the_skills_own(
        int direction, int named, eElementType element, int rate)
    {
        var user = arena.Friend();
        var target = arena.Enemy();
        arena.Use(user,
            Effect(SkillEffectType.AddResistedElement, direction, 1000, 300, named) with { Element = eElementType.Water },
            target);
        Assert.Equal(rate, target.Resists.RateResistByType(element).Int);
    }

    /// <summary>
    /// The first value is the chance, and the pairs after it give the least and the most to remove.
    /// Without a pair everything of the kind goes, as it does when the pair of 11 and 12 exceeds
    /// what is there. When both kinds are removed, the first pair counts what is lowered and the
    /// second the bad states: 2 to 3 takes two, 1 to 2 takes one.
    /// </summary>
    [Theory]
    // The target has three bad states, two debuffs and a weakness, a buff and a resistance. A draw between 1 and 3
    // gives 2.
    [InlineData(SkillEffectType.RemoveBadState, 0, 3, 2, 1000)]
    [InlineData(SkillEffectType.RemoveBadState, 1, 3, 2, 1000, 1, 3)]
    [InlineData(SkillEffectType.RemoveBadState, 3, 3, 2, 0)]
    [InlineData(SkillEffectType.RemoveDebuff, 3, 0, 2, 1000)]
    [InlineData(SkillEffectType.RemoveDebuff, 3, 1, 2, 1000, 1, 3)]
    [InlineData(SkillEffectType.RemoveBadStateAndDebuff, 0, 0, 2, 1000)]
    [InlineData(SkillEffectType.RemoveBadStateAndDebuff, 2, 1, 2, 1000, 2, 3, 1, 2)]
    [InlineData(SkillEffectType.RemoveResistAndBuff, 3, 3, 0, 1000, 11, 12)]
    public void Removals_take_their_kind_and_stop_what_showed_it(
        SkillEffectType type, int states, int lowered, int raised, params int[] values)
    {
        var user = arena.Friend();
        var target = arena.Friend();
        AddState.AddStateStunImmediately(target, 2);
        AddState.AddStateFreezeImmediately(target, 2);
        AddState.AddStateSleepImmediately(target, 0, 2);
        AddState.AddStateProvokeImmediately(target, 2, 0);
        Buff(target, eStatusType.PATK, -100);
        Buff(target, eStatusType.Fire, -100);
        Buff(target, eStatusType.SPD, 100);
        target.Resists.Wind.Set(2, new(-100));
        target.Resists.Stun.Set(2, new(100));

        var shown = arena.Use(user, Help(Effect(type, values)), target);

        // The provocation is no bad state and stays in each case, hence the 1 added. Each state
        // removed must stop one visual effect.
        Assert.Equal((states + 1, 3 - states), (StatesOf(target).Length, shown.All<StopVFX>().Length));
        Assert.Equal((lowered, raised), (Count(BuffCategory.Debuff, sign: -1), Count(BuffCategory.Buff, sign: 1)));

        // Lowered and raised values are kept in two places, the parameters and the resistances, so
        // both have to be counted.
        int Count(BuffCategory side, int sign) => target.Params.All.Count(param => param.Side(side).Exists()) +
            target.Resists.AsEnumerable().Count(resist => Math.Sign(resist.Value.Int) == sign);
    }

    [Fact]
    public void The_first_ally_who_is_not_the_user_gives_thanks()
    {
        var user = arena.Friend(Plain with { HeroineID = 1 });
        arena.Friend(Plain with { HeroineID = 2 });
        arena.Friend(Plain with { HeroineID = 3 });
        var shown =
            arena.Use(user, Help(Effect(SkillEffectType.Recover, 1, 100) with { Range = SkillEffectRangeType.All }), user);
        // All three are healed, but one voice is heard: heroine 1 is the user, and 2 stands before
        // 3.
        Assert.Equal([new PlayVoice(2, eSoundTags.BATTLE_GET_SUPPORT)], shown.All<PlayVoice>());
    }

    [Theory]
    [InlineData(7, true)]
    [InlineData(8, false)]
    public void A_cards_ability_has_its_cut_in_and_any_other_skill_its_title(int skill, bool hasCutIn)
    {
        var arena = new Arena { Master = Rules.Tests.SmallWorld.Of(new MCard { Id = 5, AbilityId = 7 }) };
        // The 0 and 404 name no card in the small world and must be passed over on the way to card
        // 5. Its AbilityId of 7 is what makes skill 7 show the cut-in.
        var user = arena.Friend(Plain with { EquipCards = [0, 404, 5] });
        var enemy = arena.Enemy();

        var shown = arena.Use(user, Skill(Hit(1), Hit(2) with { EventID = 1 }) with { SkillID = skill }, enemy);

        Assert.Equal(hasCutIn ? [5] : [], shown.All<ShowSkillCutIn>().Select(cutIn => cutIn.CardId));
        Assert.Equal(!hasCutIn, shown.All<ShowSkillTitle>().Any());
        // Single fails if the hits are spread over several parallel or event-based commands.
        // Within the one there is, each EventID has its own group with its own damage number.
        var events = ((SerialViewCommand)shown).OfType<ParallelViewCommand>().Single().OfType<EventBasedViewCommand>()
            .Single();
        Assert.Equal([(0, 1), (1, 2)],
            events.Groups.Select(group => (group.EventID, group.Commands.All<ShowNumberText>()[0].Number)));
    }

    /// <summary>
    /// Assert.Throws wants exactly this type, and a derived one would fail. SelfDestruct is a named
    /// effect and 999 is not, which is why their errors differ; the other cases have a known effect
    /// with a kind it does not handle.
    /// </summary>
    [Theory]
    [InlineData(SkillEffectType.SelfDestruct, 0, typeof(NotImplementedException))]
    [InlineData((SkillEffectType)999, 0, typeof(ArgumentOutOfRangeException))]
    [InlineData(SkillEffectType.ApplyDamage, (int)DamageType.Fix, typeof(ArgumentOutOfRangeException))]
    [InlineData(SkillEffectType.Recover, (int)RecoverType.Fix, typeof(ArgumentOutOfRangeException))]
    [InlineData(SkillEffectType.AddState, (int)StateType.RecoverSaving, typeof(ArgumentOutOfRangeException))]
    public void An_effect_without_a_rule_is_an_error(SkillEffectType type, int value, Type error)
    {
        var user = arena.Friend();
        var enemy = arena.Enemy();
        Assert.Throws(error, () => arena.Use(user, Effect(type, value), enemy));
    }
}
