using static System.MathF;
using static Nerith.Makers.Effects.PicturePoint;

namespace Nerith.Makers.Effects;

/// <summary>Pictures of the elements and the seasons, in flat tones with clean edges like the figures.</summary>
static class Nature
{
    /// <summary>
    /// A flipbook: a tongue of fire licks upwards, flickers and tears into wisps. Its edges are soft, like light.
    /// </summary>
    public static Texel Flame(PicturePoint at)
    {
        // Gusts of three sizes rise through it, the finer the faster.
        var gust = Noise(at.X * 1.3f + 7, at.V * 2.2f - at.Time * 3.5f) - 0.5f;
        var lick = Noise(at.X * 3.6f + 3, at.V * 3.6f - at.Time * 6) - 0.5f;
        var thread = Noise(at.X * 9 + 5, at.V * 6 - at.Time * 10) - 0.5f;
        var x = at.X + (gust * 1.2f + lick * 0.45f) * at.V;
        var width = 0.8f * Sqrt(Rise(at.V, 0, 0.3f)) * Pow(Max(0, 1 - at.V), 0.75f);
        var torn = (Max(0, lick) * 1.5f + Max(0, thread) * 1.1f) * (0.25f + at.V * 1.3f + at.Time * 0.9f);
        var fuel = 1 - Abs(x) / Max(width, 1e-3f) - torn - at.Time * at.Time * (1.1f - at.V * 0.7f);
        var frame = Rise(at.V, 0, 0.2f) * Rise(at.V, 1, 0.86f) * Rise(Abs(at.X), 1, 0.8f);
        return new(Rise(fuel, -0.04f, 0.42f) * frame, Rise(fuel, 0.16f, 0.85f) * (1 - at.V * 0.45f), 0.2f + fuel * 1.2f);
    }

    /// <summary>A cloud of round billows, each lit from the upper left.</summary>
    public static Texel Puff(PicturePoint at)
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

    /// <summary>A thread of steam that curls upwards, widens and is lost. It has no edge.</summary>
    public static Texel Wisp(PicturePoint at)
    {
        var curl = 0.34f * Sin(at.V * 5.2f + 0.6f) * Rise(at.V, 0, 0.5f);
        var width = 0.16f + 0.3f * at.V;
        var away = (at.X - curl) / width;
        var veil = (at.X - curl * 0.4f + 0.12f) / (width * 1.9f);
        var there = 0.75f * Exp(-away * away * 2) + 0.35f * Exp(-veil * veil * 2);
        return new(there * Rise(at.V, 0, 0.18f) * Rise(at.V, 1, 0.45f) * Rise(Abs(at.X), 1, 0.7f), there * 0.6f, there);
    }

    /// <summary>Round at the top, where it flies, and drawn out behind.</summary>
    public static Texel Drop(PicturePoint at)
    {
        var distance = at.Y > 0.4f
            ? at.From(0, 0.4f).Radius - 0.5f : Abs(at.X) - 0.5f * Rise(at.Y, -1, 0.4f) + 0.02f * Rise(at.Y, 0, -1);
        return new(at.Inside(distance), Rise(at.From(-0.1f, 0.5f).Radius, 0.3f, 0.2f), -distance * 2);
    }

    /// <summary>A short bolt that zigzags upwards and thins out at both ends.</summary>
    public static Texel Spark(PicturePoint at)
    {
        const int bends = 6;
        var bend = Math.Min((int)(at.V * bends), bends - 1);
        var off = Abs(at.X - float.Lerp(Corner(bend), Corner(bend + 1), at.V * bends - bend));
        var width = 0.11f * (1 - at.Y * at.Y);
        return new(Max(at.Inside(off - width), Halo(off, width * 3.5f + 1e-3f) * 0.5f), at.Inside(off - width * 0.4f));

        static float Corner(int number) => (number % 2 * 2 - 1) * (0.06f + 0.24f * Luck(number, 5));
    }

    /// <summary>Water that flies apart from the middle, seen from ahead, with a hole in its skin.</summary>
    public static Texel Gush(PicturePoint at) =>
        Fingers(at, count: 17, arc: 1, from: 0.25f, skin: Abs(at.Radius - 0.3f - 0.12f * Noise(at.Bearing * 9, 3, 9)) - 0.07f);

    /// <summary>Water that leaps up from its foot, like a hand that opens.</summary>
    public static Texel Spray(PicturePoint at)
    {
        var foot = at.From(0, -0.95f);
        var across = Abs(foot.X) - 0.3f - 0.1f * Noise(at.X * 4, 5);
        return Fingers(foot with { X = foot.X * 0.62f, Y = foot.Y * 0.55f }, count: 9, arc: 0.36f, from: 0.04f,
            skin: Max(across, Abs(foot.Y - 0.1f) - 0.12f) * 0.6f);
    }

    /// <summary>
    /// Fingers of uneven length around the top, each with a drop before it, and a thin skin between them. The water is clear, with a
    /// white light along its upper edges.
    /// </summary>
    static Texel Fingers(PicturePoint at, int count, float arc, float from, float skin)
    {
        const float joined = 0.05f;
        var distance = skin;
        var drops = float.MaxValue;
        for (var finger = 0; finger < count; finger++)
        {
            var to = at.Turned(0.25f + arc * ((finger + 0.7f * Luck(finger, 11)) / count - 0.5f));
            var length = 0.46f + 0.36f * Luck(finger, 12);
            var along = Math.Clamp((to.X - from) / (length - from), 0, 1);
            var arm = float.Hypot(to.Y + 0.05f * Sin(to.X * 7 + finger), to.X - Math.Clamp(to.X, from, length))
                - float.Lerp(0.055f, 0.016f, along) - 0.022f * Rise(along, 0.82f, 1);
            var mix = Math.Clamp(0.5f + (distance - arm) / (2 * joined), 0, 1);
            distance = float.Lerp(distance, arm, mix) - joined * mix * (1 - mix);
            var before = to.From(length + 0.07f + 0.1f * Luck(finger, 13), 0.03f * (Luck(finger, 14) - 0.5f));
            drops = Min(drops, before.Radius - 0.012f - 0.024f * Luck(finger, 15));
        }
        distance = Min(distance, drops);
        var rim = at.Line(distance + 0.016f, 0.014f) * Rise(at.Y - at.X * 0.4f, -0.5f, 0.4f);
        var flow = Noise(at.Bearing * 34, at.Radius * 3, 34);
        return new(at.Inside(distance) * Max(rim, 0.26f + 0.3f * Rise(flow, 0.55f, 0.7f)), Max(rim, Rise(flow, 0.62f, 0.7f) * 0.5f),
            0.25f + 0.5f * at.Radius + 0.3f * flow);
    }

    public static Texel Bubble(PicturePoint at)
    {
        var glint = Rise(at.From(-0.36f, 0.38f).Radius, 0.2f, 0.13f);
        return new(at.Inside(at.Radius - 0.92f) * Max(glint, 0.15f + Pow(at.Radius / 0.9f, 5)),
            Max(glint, Rise(at.Radius, 0.75f, 0.92f) * 0.7f));
    }

    public static Texel Leaf(PicturePoint at)
    {
        var x = at.X - 0.18f * (at.Y * at.Y - 0.5f);
        return new(at.Inside(Abs(x) - 0.45f * (0.9f - at.Y * at.Y) * (1 - at.Y * 0.3f)), at.Inside(x) * 0.5f);
    }

    /// <summary>With a notch in its broad end.</summary>
    public static Texel Petal(PicturePoint at)
    {
        var outline = Abs(at.X) - 0.66f * Pow(Max(0, Sin(PI * Pow(at.V, 1.35f))), 0.7f) + 0.04f;
        return new(at.Inside(Max(outline, at.Y - 0.66f - Abs(at.X) * 1.3f)), Rise(at.Y, -0.8f, 0.8f));
    }

    public static Texel Flake(PicturePoint at)
    {
        var arm = at.Around(6);
        var twigs = at.Line(arm.X - Abs(arm.Y) * 0.7f - 0.52f, 0.11f) * at.Inside(Abs(arm.Y) - 0.22f);
        var ice = Max(Max(at.Line(arm.Y, 0.09f) * at.Inside(arm.X - 0.9f), twigs), at.Line(at.Facet - 0.26f, 0.09f));
        return new(Max(ice, Halo(at.Radius, 1) * 0.7f), ice);
    }

    /// <summary>Ground that has burst from the middle; the cracks close from their tips.</summary>
    public static Texel Cracks(PicturePoint at)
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
