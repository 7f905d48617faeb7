/*
 * Checks the easing classes and the weighted draw with fixed time steps and a fixed "luck" instead
 * of a clock and chance, so each result can be worked out by hand. No game session is needed.
 */
using System.Numerics;
using Nerith.Ebbet;
using Nerith.Util;
using static Nerith.Ebbet.EasingVector3;

namespace Nerith.Game.Tests;

/// <summary>The easings and the weighted draw of scripts.</summary>
public sealed class EasingTests
{
    [Fact]
    public void An_easing_gives_its_start_first_and_finishes_once_with_its_end()
    {
        var (easing, finishes) = (new Easing(), 0);
        easing.SetFinishEvent(() => finishes++);
        easing.Start(EasingPattern.Linear, 1, 10, 4);

        // Linear from 10 to 4 in one second moves by 1.5 for each 0.25. The first call gives the
        // start without using its step, so the end comes at the fifth call, and the sixth must not
        // raise the finish event again.
        var steps = Enumerable.Range(0, 6).Select(_ => (easing.UpdateValue(0.25f), finishes));

        Assert.Equal([(10, 0), (8.5f, 0), (7, 0), (5.5f, 0), (4, 1), (4, 1)], steps);
    }

    [Theory]
    [InlineData(0.25f, 0.005f, 0)]
    [InlineData(0.25f, 0.5f, 0.8f)]
    [InlineData(0.25f, 0.995f, 1)]
    [InlineData(1e30f, 0.5f, 0)]   // a curve that bisection cannot follow still gives an answer
    public void A_bezier_curve_is_read_at_a_share_of_its_time(float x1, float x, float y) =>
        Assert.Equal(y, RawEasing.BezierFunc(x, x1, 0.1f, 0.25f, 1), 0.02f);

    /// <summary>
    /// Half way both curves stand at 0.5. Difference multiplies them, 0.5 × 0.5 = 0.25, while
    /// Remain adds half of what is left, 0.5 + 0.5 × 0.5 = 0.75.
    /// </summary>
    [Theory]
    [InlineData(CoefficientTarget.Difference, 0.25f)]
    [InlineData(CoefficientTarget.Remain, 0.75f)]
    public void A_second_curve_holds_a_move_back_or_draws_it_on_for_one_run(CoefficientTarget target, float half)
    {
        var move = new EasingVector3();
        move.Start(EasingPattern.Linear, 1, Vector3.Zero, Vector3.One, EasingPattern.Linear, 0, 1, target);
        move.Update(0.5f);
        Assert.Equal(new Vector3(half), move.UpdateValue(0.5f));

        // Starting the same object without a second curve must drop the one from the run before,
        // or the result would not be 0.5.
        move.Start(EasingPattern.Linear, 1, Vector3.Zero, Vector3.One);
        move.Update(0.5f);
        Assert.Equal(new Vector3(0.5f), move.UpdateValue(0.5f));
    }

    [Fact]
    public void A_stream_without_duration_is_over_at_once()
    {
        using var values = new EasingObservable(EasingPattern.SineIn, 0).ToLiveList();

        Assert.Equal([0, 1], values);
        Assert.True(values.IsCompleted);
    }

    /// <summary>
    /// Weights 3, -1 and 2 add up to 4, so luck runs from 0 to 3: the first three values fall to
    /// index 0, the last to index 2, and the negative weight is not drawn.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0, 5, 0 }, "1 1 1 1 1")]
    [InlineData(new[] { 3, -1, 2 }, "0 0 0 2")]
    public void A_draw_gives_each_index_as_often_as_its_weight_says(int[] weights, string drawn) => Assert.Equal(drawn,
        string.Join(' ', Enumerable.Range(0, weights.Sum()).Select(luck => Lot.Draw(weights, weight => weight, (_, _) => luck))));
}
