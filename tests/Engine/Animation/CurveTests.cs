/*
 * Checks how curves are read from text and what value they give at a time, and that unreadable
 * text is refused with a clear message.
 */
namespace Nerith.Engine.Tests;

public sealed class CurveTests
{
    /// <summary>
    /// Pingpong runs every second pass backwards, so 3.25 reads as 0.75. A key of four numbers has
    /// time, value, incoming and outgoing slope; leaving with slope 2 lifts the middle from 0.5 to
    /// 0.75.
    /// </summary>
    [Theory]
    [InlineData("0 0, 1 10", 0.25f, 2.5f)]
    [InlineData("0 0, 1 10", 7, 10)]                       // holds its last value
    [InlineData("0 0, 1 10 loop", 7.25f, 2.5f)]
    [InlineData("0 0, 1 10 pingpong", -0.25f, 2.5f)]
    [InlineData("0 0, 1 10 pingpong", 3.25f, 7.5f)]
    [InlineData("smooth 0 0, 1 1", 0.25f, 0.15625f)]
    [InlineData("step 0 3, 1 4", 0.99f, 3)]
    [InlineData("bezier 0.25 0.1 0.25 1", 0.5f, 0.8024f)]
    [InlineData("bezier 0 0 1 1", 0.3f, 0.3f)]
    [InlineData("0 0 0 2, 1 1 0 0", 0.5f, 0.75f)]          // with slopes
    [InlineData("QuadIn", 0.5f, 0.25f)]
    public void Curves_are_read_from_text(string text, float time, float value) =>
        Assert.Equal(value, Curve.Parse(text).At(time), 2e-3f);

    [Theory]
    [InlineData("")]
    [InlineData("SineOff")]
    [InlineData("1")]                                      // not the ease of that number
    [InlineData("0, 1")]
    [InlineData("bezier 1 2 3")]
    public void What_is_no_curve_says_so(string text) =>
        Assert.Contains("is not a curve", Assert.Throws<FormatException>(() => Curve.Parse(text)).Message);
}
