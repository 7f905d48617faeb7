using static System.MathF;
using static Nerith.Makers.Effects.Spot;

namespace Nerith.Makers.Effects;

/// <summary>Pictures of the elements and the seasons, in flat tones with clean edges like the figures.</summary>
static class Nature
{
    /// <summary>A flipbook: a tongue of fire swells, licks upwards and tears into wisps.</summary>
    public static Texel Flame(Spot at)
    {
        var time = at.Time;
        var rising = at.V * 3.2f - at.Time * 3;
        var x = at.X + (Noise(at.X * 1.2f + 7, rising) - 0.5f) * 1.1f * at.V;
        var width = 0.95f * Sqrt(Rise(at.V, 0, 0.3f)) * Max(0, 1 - at.V);
        var licks = (Noise(x * 3.2f + 3, rising * 1.3f + 9) - 0.45f) * (0.2f + at.V * 0.6f + time * 0.5f);
        var fuel = (width - Abs(x)) - Max(0, licks) - time * time * (0.85f - at.V * 0.75f);
        // It glows from within: red edges, an orange body and a bright heart low in the tongue.
        var heart = fuel + (Noise(x * 5 + 9, rising * 2 + 9) - 0.5f) * 0.25f - at.V * 0.12f;
        var heat = Rise(fuel, 0.03f, 0.16f) * 0.45f + Rise(heart, 0.12f, 0.26f) * 0.55f;
        return new(at.Inside(0.02f - fuel) * Rise(at.V, 0, 0.22f), heat, fuel * 1.6f);
    }

    /// <summary>A cloud of round billows, each lit from the upper left.</summary>
    public static Texel Puff(Spot at)
    {
        const int billows = 8;
        var distance = at.Radius - 0.5f;
        var lit = 0f;
        for (var i = 0; i < billows; i++)
        {
            var (sin, cos) = float.SinCosPi(2f * i / billows + Luck(i) * 0.15f);
            var billow = at.From(cos * 0.5f, sin * 0.42f);
            var radius = 0.27f + 0.17f * Luck(i, 2);
            distance = Min(distance, billow.Radius - radius);
            lit = Max(lit,
                Rise(billow.From(-0.06f, 0.12f).Radius - radius * (0.75f + sin * 0.35f), 0.05f, -0.05f)
                    * Rise(sin, -0.6f, -0.1f));
        }
        // It thins out downwards, so that a row of them is one bank, and burns into a sickle along its top.
        var lasts = at.From(0.15f, -0.55f).Radius * 0.6f + Noise(at.X * 3 + 4, at.Y * 3 + 4) * 0.25f;
        return new(Rise(distance, 0.02f, -0.05f) * Rise(at.Y, -0.9f, 0.15f), Max(lit * 0.8f, at.V * 0.6f), lasts);
    }

    /// <summary>Round at the top, where it flies, and drawn out behind.</summary>
    public static Texel Drop(Spot at)
    {
        var distance = at.Y > 0.4f
            ? at.From(0, 0.4f).Radius - 0.5f : Abs(at.X) - 0.5f * Rise(at.Y, -1, 0.4f) + 0.02f * Rise(at.Y, 0, -1);
        return new(at.Inside(distance), Rise(at.From(-0.1f, 0.5f).Radius, 0.3f, 0.2f), -distance * 2);
    }

    /// <summary>A short bolt that zigzags upwards and thins out at both ends.</summary>
    public static Texel Spark(Spot at)
    {
        const int bends = 6;
        var bend = Math.Min((int)(at.V * bends), bends - 1);
        var off = Abs(at.X - float.Lerp(Corner(bend), Corner(bend + 1), at.V * bends - bend));
        var width = 0.11f * (1 - at.Y * at.Y);
        return new(Max(at.Inside(off - width), Halo(off, width * 3.5f + 1e-3f) * 0.5f), at.Inside(off - width * 0.4f));

        static float Corner(int number) => (number % 2 * 2 - 1) * (0.06f + 0.24f * Luck(number, 5));
    }

    public static Texel Bubble(Spot at)
    {
        var glint = Rise(at.From(-0.36f, 0.38f).Radius, 0.2f, 0.13f);
        return new(at.Inside(at.Radius - 0.92f) * Max(glint, 0.15f + Pow(at.Radius / 0.9f, 5)),
            Max(glint, Rise(at.Radius, 0.75f, 0.92f) * 0.7f));
    }

    public static Texel Leaf(Spot at)
    {
        var x = at.X - 0.18f * (at.Y * at.Y - 0.5f);
        return new(at.Inside(Abs(x) - 0.45f * (0.9f - at.Y * at.Y) * (1 - at.Y * 0.3f)), at.Inside(x) * 0.5f);
    }

    /// <summary>With a notch in its broad end.</summary>
    public static Texel Petal(Spot at)
    {
        var outline = Abs(at.X) - 0.66f * Pow(Max(0, Sin(PI * Pow(at.V, 1.35f))), 0.7f) + 0.04f;
        return new(at.Inside(Max(outline, at.Y - 0.66f - Abs(at.X) * 1.3f)), Rise(at.Y, -0.8f, 0.8f));
    }

    public static Texel Flake(Spot at)
    {
        var arm = at.Around(6);
        var twigs = at.Line(arm.X - Abs(arm.Y) * 0.7f - 0.52f, 0.11f) * at.Inside(Abs(arm.Y) - 0.22f);
        var ice = Max(Max(at.Line(arm.Y, 0.09f) * at.Inside(arm.X - 0.9f), twigs), at.Line(at.Facet - 0.26f, 0.09f));
        return new(Max(ice, Halo(at.Radius, 1) * 0.7f), ice);
    }

    /// <summary>Ground that has burst from the middle; the cracks close from their tips.</summary>
    public static Texel Cracks(Spot at)
    {
        const int cracks = 9;
        var distance = float.MaxValue;
        for (var i = 0; i < cracks; i++)
        {
            var crack = at.Turned((i + Luck(i, 7) * 0.6f) / cracks);
            var along = crack.X * 7;
            var length = 0.6f + 0.38f * Luck(i, 3);
            var zigzag = float.Lerp(Luck((int)along, i), Luck((int)along + 1, i), along % 1) - 0.5f;
            if (crack.X > 0 && crack.X < length)
                distance = Min(distance, Abs(crack.Y + zigzag * 0.2f * Sqrt(crack.X)) - 0.04f * (1 - crack.X / length));
        }
        return new(Max(at.Inside(distance), Halo(at.Radius, 0.7f) * 0.7f), Rise(distance, -0.004f, -0.018f), 1 - at.Radius);
    }
}
