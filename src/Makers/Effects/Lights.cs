using static System.MathF;
using static Nerith.Makers.Effects.PicturePoint;

namespace Nerith.Makers.Effects;

/// <summary>Pictures of glows, stars, sparks and flashes.</summary>
static class Lights
{
    public static Texel Glow(PicturePoint at) => new(Pow(Rise(at.Radius, 1, 0), 1.6f), Halo(at.Radius, 0.6f));

    /// <summary>A bright point in a faint halo.</summary>
    public static Texel Dot(PicturePoint at) =>
        new(Max(Rise(at.Radius, 0.36f, 0.2f), Halo(at.Radius, 1) * 0.8f), Rise(at.Radius, 0.3f, 0.12f));

    /// <summary>Four points with hollow flanks.</summary>
    public static Texel Star(PicturePoint at)
    {
        var reach = Pow(Abs(at.X) + 0.001f, 0.42f) + Pow(Abs(at.Y) + 0.001f, 0.42f);
        return new(Max(Rise(reach, 1.1f, 0.96f), Halo(at.Radius, 0.8f) * 0.7f), Rise(reach, 1.04f, 0.78f), 1 - at.Radius);
    }

    /// <summary>An upright spindle, thickest near its head.</summary>
    public static Texel Needle(PicturePoint at)
    {
        var width = 0.62f * Pow(Max(0, Sin(PI * Pow(at.V, 1.4f))), 1.5f);
        var across = Abs(at.X) / Max(width, 1e-3f);
        return new(Max(Rise(across, 1, 0.85f), Halo(across, 1.6f) * 0.9f), Rise(across, 0.62f, 0.4f), 1 - across * 0.9f);
    }

    /// <summary>A jagged flash that burns out from its middle.</summary>
    public static Texel Burst(PicturePoint at)
    {
        var edge = 0.24f + 0.75f * Teeth(at.Bearing, 14, 2.2f);
        var depth = at.Radius / edge;
        return new(Rise(depth, 1, 0.94f), Rise(depth, 0.72f, 0.62f), at.Radius * 1.1f + depth * 0.15f);
    }

    /// <summary>Soft shafts from the middle.</summary>
    public static Texel Rays(PicturePoint at)
    {
        var shaft = Rise(Teeth(at.Bearing, 18, 1), 0.12f, 0.7f);
        return new(Halo(at.Radius, 0.55f + 0.45f * shaft) * (0.25f + 1.3f * shaft), Halo(at.Radius, 0.6f));
    }

    /// <summary>A thin circle with a veil inside, which burns into arcs.</summary>
    public static Texel Ring(PicturePoint at)
    {
        var off = at.Radius - 0.9f;
        var luck = Noise(at.Bearing * 9, 0, 9);
        var veil = Halo(off, off < 0 ? 0.32f : 0.09f) * 0.55f;
        return new(Max(at.Line(off, 0.045f), veil), at.Line(off, 0.02f), Rise(Abs(off), 0.12f, 0) * (0.55f + 0.45f * luck));
    }

    /// <summary>A column that is lost upwards and burns thin.</summary>
    public static Texel Beam(PicturePoint at)
    {
        var across = Abs(at.X) + 0.3f * Noise(at.X * 11 + 20, at.V * 2.5f) - 0.1f;
        var foot = Rise(at.V - at.X * at.X * 0.1f, 0, 0.05f);
        var cover = Max(Rise(across, 0.62f, 0.45f), Halo(at.X, 1) * 1.6f) * Rise(at.V, 1, 0.55f) * foot;
        return new(cover, Rise(across, 0.5f, 0.12f), 1 - across);
    }

    /// <summary>A comet with its head at the top.</summary>
    public static Texel Trail(PicturePoint at)
    {
        var across = Abs(at.X) / Max(1e-3f, at.V * Sqrt(Rise(at.V, 1, 0.88f)));
        return new(Rise(across, 1, 0.45f) * Rise(at.V, 0, 0.4f), Rise(across, 0.55f, 0.15f) * Rise(at.V, 0.2f, 0.8f), at.V);
    }
}
