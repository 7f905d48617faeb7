/*
 * Checks the parts a battle is built from, apart from its loop: parameters with their buffs and
 * resistances, events and their handlers, durations, skill charges and small conversions. Units
 * come from a fresh arena in each test, and time is moved by hand, with PassTurn for turns,
 * arena.Use for actions or by raising an event directly. Rates are in thousandths, so 500 adds
 * half of the base value.
 */
using static Nerith.Battle.Tests.Arena;

namespace Nerith.Battle.Tests;

public sealed class ModelTests
{
    readonly Arena arena = new();

    /// <summary>
    /// The rates are summed before they multiply: 200 * (1 + 0.3 + 0.3) = 320, not 338. The sum
    /// stops at a factor of 0, and fractions are cut off in single precision, which is why 100 *
    /// 2.1 gives 209.
    /// </summary>
    [Theory]
    [InlineData(180, 116, -350)]   // 116.99999 in single precision
    [InlineData(100, 209, 500, 600)]
    [InlineData(200, 320, 300, 300)]
    [InlineData(1000, 0, -700, -500)]
    [InlineData(1000, 1000, 250, -250)]
    public void Buffs_of_different_skills_add_up_to_one_factor(int baseValue, int value, params int[] rates)
    {
        var unit = arena.Friend(Plain with { PAttack = baseValue });
        // Each rate gets a skill id of its own, because buffs of the same skill replace one
        // another instead of adding up.
        foreach (var (skill, rate) in rates.Index())
            Buff(unit, eStatusType.PATK, rate, id: skill + 1);
        Assert.Equal(value, unit.Params.PATK.Value);
    }

    [Fact]
    public void Rates_are_plain_sums_without_bounds()
    {
        var unit = arena.Friend(Plain with { Critical = 50 });
        Buff(unit, eStatusType.CTR, 30);
        Buff(unit, eStatusType.CTR, -100);
        // 50 + 30 - 100 = -20 thousandths, shown as -2% and not raised to 0.
        Assert.Equal("(5%):-2%", unit.Params.CTR.ToString());
    }

    /// <summary>
    /// The buff held is 200 for 3 turns. A new one must reach both numbers: 150 is too weak though
    /// it lasts longer, 2 turns are too short, and an equal one is taken.
    /// </summary>
    [Theory]
    [InlineData(150, 5, false)]
    [InlineData(200, 2, false)]
    [InlineData(200, 3, true)]
    [InlineData(300, 4, true)]
    public void A_buff_gives_way_to_one_as_strong_and_as_long(int rate, int turns, bool takes)
    {
        var unit = arena.Friend();
        Buff(unit, eStatusType.PATK, 200, turns: 3);
        Assert.Equal(takes, AddBuff.AddBuffImmediately(true, unit, 1, eStatusType.PATK, new(rate), turns));
        Assert.Equal(takes ? rate : 200, Assert.Single(unit.Params.PATK.Buffs.Buff).Value.Int);
    }

    [Theory]
    [InlineData(300, 300, false)]
    [InlineData(300, 301, true)]
    [InlineData(300, -100, false)]
    [InlineData(-200, -100, true)]
    [InlineData(-200, -300, false)]
    public void A_resistance_gives_way_only_to_a_higher_rate(int held, int next, bool takes)
    {
        var unit = arena.Friend();
        unit.Resists.Fire.Set(2, new(held));
        Assert.Equal(takes, unit.Resists.Fire.Set(1, new(next)));

        // The first resistance lasts two turns and the second only one. After one turn a replaced
        // resistance is therefore gone, with no return of the old one, while a kept one still
        // counts.
        PassTurn(unit);
        Assert.Equal(takes ? 0 : held, unit.Resists.Fire.Value.Int);
    }

    [Fact]
    public void A_buff_on_oneself_lasts_for_the_actions_after_the_one_that_gave_it()
    {
        var user = arena.Friend();
        var enemy = arena.Enemy();
        // The action that gives the buff does not use it up: two attacks follow with 1000 * 1.5,
        // and the third is plain again.
        arena.Use(user, Help(Effect(SkillEffectType.AddBuff, 1, (int)eStatusType.PATK, 1000, 500)), user);
        // The attacks are made only when ToArray enumerates the query, so a second enumeration
        // would strike again.
        var hits = Enumerable.Range(0, 3)
            .Select(_ => arena.Use(user, Attack, enemy).All<ShowNumberText>().Max(number => number.Number));
        Assert.Equal([1500, 1500, 1000], hits.ToArray());
    }

    [Fact]
    public void Every_status_type_finds_its_own_parameter()
    {
        var unit = arena.Friend();
        foreach (var type in Enum.GetValues<eStatusType>())
            if (typeof(IParams).GetProperty(type.ToString()) is { } named)
                Assert.Same(named.GetValue(unit.Params), unit.Params.GetParamByType(type));
            else
                Assert.Throws<ArgumentOutOfRangeException>(() => unit.Params.GetParamByType(type));
    }

    [Fact]
    public void Buffs_on_resistances_are_neither_counted_nor_reset()
    {
        var unit = arena.Friend();
        Buff(unit, eStatusType.Fire, 200);
        unit.Params.ResetAllBuffDebuff();
        Assert.Equal((false, 0), (unit.Params.GetHasBuff(), unit.Params.GetBuffCountByCategory(BuffCategory.Buff)));
        // The resistance has outlived the reset and is found by its own query.
        Assert.Same(unit.Params.Fire, Assert.Single(unit.Params.GetResistByUp()));
    }

    [Fact]
    public void Handlers_may_come_and_go_while_they_are_called()
    {
        var moment = new Event();
        var calls = "";
        IDisposable? first = null, third = null;
        first = moment.Add(Handler("a", () => first!.Dispose()));
        moment.Add(Handler("b", () => third!.Dispose()));
        third = moment.Add(Handler("c"));
        // Handler e is added while the event is being raised and still runs in that raising,
        // whereas c, removed by b before its turn, does not.
        moment.Add(Handler("d", () => moment.Add(Handler("e"))));

        moment.Execute();

        Assert.Equal("abde", calls);

        OnEvent Handler(string name, Action? then = null) => () =>
        {
            calls += name;
            then?.Invoke();
            return ViewCommand.Null;
        };
    }

    [Fact]
    public void A_handler_runs_once_a_raising_however_often_it_was_added_or_the_raising_nests()
    {
        var moment = new Event();
        var calls = "";
        OnEvent twice = () =>
        {
            calls += "b";
            return ViewCommand.Null;
        };
        // Only the very first call finds "a" and raises the event again from within. The inner
        // raising calls this handler and then twice, giving "aab", and the outer one does not call
        // twice again.
        moment.Add(() => (calls += "a") == "a" ? moment.Execute() : ViewCommand.Null);
        var once = moment.Add(twice);
        moment.Add(twice);

        moment.Execute();
        once.Dispose();
        // Disposing the same registration again must not take away the other one, so twice still
        // runs in the second raising.
        once.Dispose();
        moment.Execute();

        Assert.Equal("aab" + "ab", calls);
    }

    [Fact]
    public void A_duration_says_once_that_it_is_over()
    {
        var unit = arena.Friend();
        var duration = new EndOfTurn(3);
        var expiries = 0;
        duration.OnExpired.Add(() => new ShowSpText(unit, ++expiries));
        duration.Observe(unit);
        duration.Begin();

        // PassTurn comes first in the tuple, so the remaining turns are those after the turn has
        // passed. The fourth turn finds the duration over and must not report it again.
        var seen = Enumerable.Range(0, 4).Select(_ => (PassTurn(unit).All<ShowSpText>().Length, duration.RemainingTurn));

        Assert.Equal([(0, 2), (0, 1), (1, 0), (0, 0)], seen.ToArray());
    }

    [Fact]
    public void Each_skill_has_its_own_charge_and_cool_time()
    {
        var unit = arena.Friend(Plain with
        {
            IncreaseSP = 3, Skills = [Attack, Skill(Hit(1)) with { SP = 5, CoolTime = 2 }, Skill(Hit(1)) with { SP = 10 }]
        });
        var fallen = arena.Friend(Plain with { Skills = unit.Data.Skills });
        var enemy = arena.Enemy();
        var quick = unit.Skills[1];
        fallen.HP = 0;

        Assert.Equal((3, 3, false), After(unit.Skills[0]));
        // Each action adds 3 SP, but the charge stops at the cost of the skill: 3 + 3 gives 5 for
        // quick and 6 for the last one.
        Assert.Equal((5, 6, true), After(unit.Skills[0]));
        Assert.Equal(6, fallen.Skills[2].SP);
        // Using quick spends its own charge only and adds none to the others.
        Assert.Equal((0, 6, false), After(quick));
        unit.AddSP(5);
        // Quick is fully charged again but still cooling down, which is why it can't be used. One
        // action later it can, and the use of the last skill has not touched its charge.
        Assert.Equal((5, 10, false), After(unit.Skills[0]));
        Assert.Equal((5, 0, true), After(unit.Skills[2]));

        (int, int, bool) After(ICharacterSkill skill)
        {
            arena.Use(unit, skill, enemy);
            return (quick.SP, unit.Skills[2].SP, unit.CanUseSkill(quick));
        }
    }

    /// <summary>
    /// A part that is no number is read as 0, and an empty text gives a single 0 rather than no
    /// values.
    /// </summary>
    [Theory]
    [InlineData("[2,300]", 2, 300)]
    [InlineData("4, x", 4, 0)]
    [InlineData("", 0)]
    public void The_values_of_an_enemy_passive_are_read_leniently(string param, params int[] values) =>
        Assert.Equal(values, EnemyPassive.Parse(param));

    [Fact]
    public void States_have_labels_for_the_player() =>
        Assert.Equal(["火傷", "None"], [StateType.Burn.ToLabel(), StateType.None.ToLabel()]);

    /// <summary>
    /// In "a" the duration began in the middle of an action, whose end alone does not count. A
    /// repeated beginning or end does not make a second action.
    /// </summary>
    [Theory]
    [InlineData("ba", 1)]
    [InlineData("a", 0)]
    [InlineData("bba", 1)]
    [InlineData("baa", 1)]
    public void An_action_counts_only_when_it_both_began_and_ended(string moments, int count)
    {
        var unit = arena.Friend();
        var duration = new EndOfAction(5);
        duration.Observe(unit);
        duration.Begin();
        foreach (var moment in moments)
            (moment == 'b' ? unit.Events.BeforeAction : unit.Events.AfterAction).Execute();
        Assert.Equal(count, duration.count);
    }
}
