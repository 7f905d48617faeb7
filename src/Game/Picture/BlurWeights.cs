namespace Qel.Graphics;

/// <summary>The weights of a blur.</summary>
static class BlurWeights
{
    /// <summary>One side of a bell curve, from its middle outwards. With the other side, they add up to 1.</summary>
    public static void Fill(Span<float> weights, float first, float step, float variance)
    {
        var sum = 0f;
        for (var i = 0; i < weights.Length; i++)
        {
            var away = first + i * step;
            // Measured against the first, so that a narrow bell leaves that one instead of nothing to divide by.
            weights[i] = MathF.Exp(-0.5f * (away * away - first * first) / MathF.Max(variance, 1e-6f));
            sum += i == 0 ? weights[i] : 2 * weights[i];
        }
        foreach (ref var weight in weights)
            weight /= sum;
    }
}
