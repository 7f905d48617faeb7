/*
 * Pins down how a rate in thousandths rounds, multiplies, acts on a number and serves as a chance.
 */
namespace Nerith.Battle.Tests;

public sealed class PermillageTests
{
    [Theory]
    [InlineData(4, 0)]
    [InlineData(5, 0)]
    [InlineData(6, 1)]
    [InlineData(15, 2)]
    [InlineData(25, 2)]
    [InlineData(1005, 100)]
    [InlineData(1015, 102)]
    [InlineData(-15, -2)]
    public void Half_a_percent_goes_to_the_even_neighbour(int thousandths, int percent) =>
        Assert.Equal(percent, new Permillage(thousandths).Percentage);

    /// <summary>
    /// The exact product of 999 and 999 is 998.001, cut to 998. 10 times 700 must give 6 and not 7,
    /// so whole-number arithmetic would fail here.
    /// </summary>
    [Theory]
    [InlineData(1500, 1500, 2250)]
    [InlineData(300, 700, 210)]
    [InlineData(999, 999, 998)]
    [InlineData(10, 700, 6)]   // 6.9999995 in single precision
    [InlineData(-500, 1500, -750)]
    public void A_product_of_rates_is_cut_off_towards_zero(int a, int b, int product) =>
        Assert.Equal(new Permillage(product), new Permillage(a) * new Permillage(b));

    [Fact]
    public void Each_way_of_taking_a_share_has_its_own_last_digit()
    {
        Assert.Equal((116.99999f, 117f, 117),
            (180 * new Permillage(650), 180 - new Permillage(350), new Permillage(650).Of(180)));
        Assert.Equal(220f, 200 + new Permillage(100));
    }

    /// <summary>
    /// A chance comes true when it is greater than the number drawn, so 1 beats 0 but not 1.
    /// Chances of 0 or 1000 use up a number too, which keeps later draws in their places.
    /// </summary>
    [Theory]
    [InlineData(-50, 0, false)]
    [InlineData(0, 0, false)]
    [InlineData(1, 0, true)]
    [InlineData(1, 1, false)]
    [InlineData(1000, 999, true)]
    public void A_chance_takes_one_number_also_when_it_is_certain(int chance, int number, bool comesTrue)
    {
        var dice = new Dice();
        dice.Load(number);
        Assert.Equal((comesTrue, 1), (new Permillage(chance).Draw(dice), dice.Draws));
    }
}
