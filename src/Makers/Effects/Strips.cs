using static System.MathF;
using static Nerith.Makers.Effects.PicturePoint;

namespace Nerith.Makers.Effects;

/// <summary>Pictures for bands. They run along the arc, and their top lies on its outer edge.</summary>
static class Strips
{
    /// <summary>A crescent with a hot outer edge and its head at the right; it frays into threads.</summary>
    public static Texel Blade(PicturePoint at)
    {
        var width = 0.88f * Pow(Max(0, Sin(PI * Pow(at.U, 1.7f))), 1.1f);
        var depth = (0.93f - at.V) / Max(width, 1e-3f);
        var threads = Noise(at.U * 3.5f, at.V * 13) * 0.65f + Noise(at.U * 6, at.V * 29) * 0.35f;
        var body = Rise(depth + (threads - 0.5f) * 0.9f * depth, 0.85f, 0.74f) * Rise(at.V, 0.945f, 0.92f);
        var heat = Rise(depth + (threads - 0.5f) * 0.3f, 0.36f, 0.24f) * Rise(at.V, 0.925f, 0.89f);
        return new(body * Rise(width, 0, 0.03f), heat, 0.02f + at.U * 0.3f + (1 - depth) * 0.3f + threads * 0.42f);
    }

    /// <summary>The front of a wave, which drags streaks behind it.</summary>
    public static Texel Shock(PicturePoint at)
    {
        var streak = Noise(at.U * 22, at.V, 22);
        var cover = Max(Rise(at.V, 0.82f, 0.88f), Pow(at.V / 0.9f, 1 + 4 * streak) * 0.8f) * Rise(at.V, 0.99f, 0.92f);
        return new(cover, Halo(at.V - 0.9f, 0.14f), at.V * (0.75f + 0.25f * streak));
    }

    /// <summary>Tongues that leap from the foot, and leave it when they burn.</summary>
    public static Texel Crown(PicturePoint at)
    {
        var along = at.U + 0.035f * Sin(at.V * 6) * at.V + 1;
        var depth = at.V / (0.2f + 0.79f * Teeth(along, 6, 1.7f));
        var grain = Noise(along * 18, at.V * 3, 18);
        return new(Rise(depth + grain * 0.3f, 1.1f, 0.6f) * Rise(at.V, 0, 0.12f), Rise(depth + grain * 0.3f, 0.85f, 0.3f),
            at.V * 0.5f + depth * 0.2f + grain * 0.35f);
    }

    /// <summary>A sheet of water that leaps into round fingers with foam at their ends, and tears into holes.</summary>
    public static Texel Splash(PicturePoint at)
    {
        const int fingers = 7;
        var along = (at.U + 0.02f * Sin(at.V * 7) + 1) * fingers;
        var finger = Pow(0.5f - 0.5f * Cos(along * 2 * PI), 1.3f) * (0.45f + 0.55f * Luck((int)along % fingers, 4));
        var below = 0.42f + 0.55f * finger - at.V;
        var holes = Noise(at.U * 12, at.V * 4, 12) * 0.7f + Noise(at.U * 26, at.V * 8, 26) * 0.3f;
        var foam = Max(Rise(below, 0.08f + 0.3f * finger * holes, 0.05f + 0.3f * finger * holes),
            at.Line(holes - 0.42f, 0.04f) * 0.5f);
        var cover = Rise(below, 0, 0.02f) * Rise(at.V, 0, 0.06f) * Max(foam, 0.55f + 0.5f * at.V);
        return new(cover, foam, holes * 0.65f + at.V * 0.45f);
    }

    /// <summary>Water that rushes upwards in a twist, with lines of light on it.</summary>
    public static Texel Stream(PicturePoint at)
    {
        var along = at.U + at.V * 0.6f;
        var flow = Noise(along * 9, at.V * 4, 9) * 0.65f + Noise(along * 23, at.V * 7, 23) * 0.35f;
        var cover = Rise(at.V + flow * 0.25f, 1.02f, 0.99f) * Rise(at.V, 0, 0.04f) * (0.62f + 0.38f * Rise(flow, 0.48f, 0.52f));
        return new(cover, Max(Rise(flow, 0.66f, 0.69f), Rise(flow, 0.46f, 0.5f) * 0.3f), flow * 0.6f + at.V * 0.45f);
    }

    /// <summary>A curtain of light that stands on its foot.</summary>
    public static Texel Streaks(PicturePoint at)
    {
        var height = 0.2f + 0.8f * Pow(Noise(at.U * 20, 0, 20) * 0.7f + Noise(at.U * 47, 5, 47) * 0.3f, 1.5f);
        var left = Max(0, 1 - at.V / height);
        return new(Pow(left, 1.1f) * Rise(at.V, 0, 0.015f), Pow(left, 4), height * 0.7f + at.V * 0.3f);
    }
}
