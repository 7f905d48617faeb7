/*
 * Checks the arithmetic beneath units: growth along a line, scaling and adding of status blocks,
 * and the way from experience to levels. The tests of curves share one small table, in which
 * levels 1 to 4 begin at 0, 100, 300 and 600 points. Several expected values depend on which way a
 * fraction is cut, so a change in rounding shows here first.
 */
namespace Nerith.Rules.Tests.Units;

public sealed class StatusTests
{
    static readonly MasterTables levels = SmallWorld.Of(
    [
        .. from level in Enumerable.Range(1, 4)
           select new MGrowthExp { Id = level, Type = (int)eExpType.Card, Level = level, Exp = 50 * level * (level - 1) }
    ]);

    /// <summary>
    /// At level 100 of 200 the growth is 1990 × 99 / 199 = 990. The 818 and 890 pin down the result
    /// of single precision, which a calculation in double would change.
    /// </summary>
    [Theory]
    [InlineData(1000, 2990, 1, 200, 1000)]
    [InlineData(1000, 2990, 100, 200, 1990)]
    [InlineData(0, 819, 200, 200, 818)]      // single precision lands just below the maximum
    [InlineData(0, 891, 70, 70, 890)]
    [InlineData(50, 90, 3, 1, 50)]           // a cap of 1 has no line to grow along
    public void A_status_grows_along_a_line(int first, int last, int level, int cap, int value) =>
        Assert.Equal(value, UnitStatus.CalcStatus(first, last, level, cap));

    /// <summary>
    /// Rounding goes towards positive infinity, so 50.5 becomes 51 but -50.5 becomes -50.
    /// </summary>
    [Theory]
    [InlineData(101, 0.5f, 51)]
    [InlineData(-101, 0.5f, -50)]
    [InlineData(7, 1 / 5f, 2)]
    public void A_scaled_block_rounds_up(int hp, float factor, int scaled) =>
        Assert.Equal(scaled, (new UnitStatus { Hp = hp } * factor).Power);

    [Fact]
    public void Rows_count_chances_in_thousandths_and_the_board_in_percent()
    {
        var block = UnitStatus.Of(new MCharacter { CriticalRate = 55 }, 40) + UnitStatus.OfBoard(
            new() { CriticalRate = 55, Agi = 3 });
        // 5.5 percent from the row and 55 from the board make 60.5. The power of 3 is the Agi
        // alone, as chances don't count in it.
        Assert.Equal((40, 60.5f, 3), (block.CalcLevel, block.CrtRate, block.Power));
    }

    /// <summary>
    /// Level 4 is three of nine steps: 100 + 33.3, cut to 133. Falling values work too, and a level
    /// beyond the last stays at the last value.
    /// </summary>
    [Theory]
    [InlineData(30, 20, 5, 25)]
    [InlineData(30, 20, 12, 20)]
    [InlineData(100, 200, 4, 133)]
    public void A_skills_numbers_stay_between_those_of_its_first_and_last_level(int first, int last, int level, int value) =>
        Assert.Equal(value, Calculator.Along(first, last, level, GameDefine.MAX_SKILL_LEVEL));

    /// <summary>
    /// Level 10 of 20 gives 100 + 200 × 9 / 19 = 194.7, cut to 194. A rate is a tenth of that, 19.
    /// </summary>
    [Theory]
    [InlineData(IWeaponStatus.Flat, 1, 100)]
    [InlineData(IWeaponStatus.Flat, 10, 194)]
    [InlineData(IWeaponStatus.Flat, 20, 300)]
    [InlineData(IWeaponStatus.Rate, 10, 19)]
    public void A_weapons_main_status_grows_to_its_cap(int kind, int level, int value)
    {
        var master = SmallWorld.Of(new MWeaponMainStatus { Id = 1, ValueType = kind, MinValue = 100, MaxValue = 300 });
        Assert.Equal(value, new MainStatus(master, 1, level, 20).Value);
    }

    /// <summary>
    /// Floor and next are the totals where the present level begins and ends. At the cap, next is 0
    /// and the floor is where the level before began; at the end of the curve both belong to the
    /// last step that was completed.
    /// </summary>
    [Theory]
    [InlineData(0, 40, 4, 1, 0, 100)]
    [InlineData(100, 40, 4, 2, 100, 300)]
    [InlineData(599, 40, 4, 3, 300, 600)]
    [InlineData(5000, 3, 4, 3, 100, 0)]      // at the cap
    [InlineData(400, 40, 3, 3, 100, 300)]    // at the end of the curve
    [InlineData(400, 1, 4, 1, 0, 0)]
    public void Experience_gives_a_level(int total, int cap, int lastRow, int level, int floor, int next) =>
        Assert.Equal((level, floor, next),
            Calculator.CalcExp(1, total, cap, (_, at) => at > lastRow ? Calculator.NoLevel : 50 * at * (at - 1)));

    /// <summary>
    /// From 99 a gain of 201 lands exactly on 300, the start of level 3. The gain of int.MaxValue
    /// on top of 150 exceeds an int and must still end at 600.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 99, 40, 1, 99)]
    [InlineData(1, 99, 201, 40, 3, 300)]
    [InlineData(1, 0, 5000, 3, 3, 300)]            // nothing is saved up beyond the cap
    [InlineData(2, 150, int.MaxValue, 40, 4, 600)] // nor beyond the curve
    [InlineData(4, 600, 10, 2, 4, 600)]            // and a lower cap takes nothing away
    public void A_gain_ends_where_the_highest_level_begins(int level, int exp, int gain, int cap, int newLevel, int newExp) =>
        Assert.Equal((newLevel, newExp), levels.Curve(eExpType.Card).Grow(level, exp, gain, cap));

    /// <summary>
    /// 450 is halfway from 300 to 600. A total below zero shows an empty gauge, and the last level
    /// a full one.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(100, 0)]
    [InlineData(450, 0.5f)]
    [InlineData(600, 1)]
    public void A_gauge_shows_the_way_through_the_present_level(int exp, float progress) =>
        Assert.Equal(progress, levels.Curve(eExpType.Card).ProgressAt(exp));
}
