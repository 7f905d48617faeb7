using static System.MathF;
using static Nerith.World.Effects.Spot;

namespace Nerith.World.Effects;

/// <summary>Pictures for bands. They run along the arc, and their top lies on its outer edge.</summary>
static class Strips
{
    /// <summary>A crescent with a hot outer edge and its head at the right; it frays into threads.</summary>
    public static Texel Blade(Spot at)
    {
        var width = 0.88f * Pow(Max(0, Sin(PI * Pow(at.U, 1.7f))), 1.1f);
        var depth = (0.93f - at.V) / Max(width, 1e-3f);
        var threads = Noise(at.U * 3.5f, at.V * 13) * 0.65f + Noise(at.U * 6, at.V * 29) * 0.35f;
        var body = Rise(depth + (threads - 0.5f) * 0.9f * depth, 0.85f, 0.74f) * Rise(at.V, 0.945f, 0.92f);
        var heat = Rise(depth + (threads - 0.5f) * 0.3f, 0.36f, 0.24f) * Rise(at.V, 0.925f, 0.89f);
        return new(body * Rise(width, 0, 0.03f), heat, 0.02f + at.U * 0.3f + (1 - depth) * 0.3f + threads * 0.42f);
    }

    /// <summary>The front of a wave, which drags streaks behind it.</summary>
    public static Texel Shock(Spot at)
    {
        var streak = Noise(at.U * 22, at.V, 22);
        var cover = Max(Rise(at.V, 0.76f, 0.8f), Pow(at.V, 1.5f + 4 * streak) * 0.85f) * Rise(at.V, 0.98f, 0.94f);
        return new(cover, Rise(at.V, 0.8f, 0.88f), at.V * (0.55f + 0.45f * Noise(at.U * 5, 3, 5)));
    }

    /// <summary>Tongues that leap from the foot, and leave it when they burn.</summary>
    public static Texel Crown(Spot at)
    {
        var along = at.U + 0.035f * Sin(at.V * 6) * at.V + 1;
        var depth = at.V / (0.2f + 0.79f * Teeth(along, 6, 1.7f));
        var grain = Noise(along * 18, at.V * 3, 18);
        return new(Rise(depth, 1, 0.95f) * Rise(at.V, 0, 0.05f), Rise(depth + grain * 0.25f, 0.62f, 0.5f), at.V * 0.5f + depth * 0.2f + grain * 0.35f);
    }

    /// <summary>A curtain of light that stands on its foot.</summary>
    public static Texel Streaks(Spot at)
    {
        var height = 0.2f + 0.8f * Pow(Noise(at.U * 20, 0, 20) * 0.7f + Noise(at.U * 47, 5, 47) * 0.3f, 1.5f);
        var left = Max(0, 1 - at.V / height);
        return new(Pow(left, 1.1f) * Rise(at.V, 0, 0.015f), Pow(left, 4), height * 0.7f + at.V * 0.3f);
    }
}
