using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>Strands that lie on one surface.</summary>
sealed record HairPart(HairShape Shape, Lock[] Locks);

sealed record HairStyle(HairPart[] Parts, Curve Cap);

/// <summary>The cuts that a heroine can wear.</summary>
static class HairStyles
{
    static readonly Curve Hairline = new((0, 0.62f), (40, 0.68f), (75, 0.95f), (100, 1.2f), (180, 1.35f));

    /// <summary>Lies on the forehead and the cheeks.</summary>
    static readonly HairShape Front = new() { Volume = 1.6f, Spread = new((1, 1), (1.3f, 0.97f), (2, 0.86f)) };

    /// <summary>Falls over the collar bones in front of the shoulders.</summary>
    static readonly HairShape Sides = new()
    {
        Volume = 1.5f,
        Spread = new((1, 1), (1.4f, 1.0f), (1.8f, 0.97f), (2.3f, 1.02f), (3.5f, 0.98f)),
        Plane = new((1, 0.20f), (1.7f, 0.24f), (2.1f, 0.33f), (2.5f, 0.45f), (3, 0.47f), (3.5f, 0.42f)),
        Flat = new((1, 0), (1.4f, 0.4f), (1.9f, 0.9f), (2.3f, 1)),
    };

    /// <summary>Falls behind the shoulders.</summary>
    static readonly HairShape Behind = new()
    {
        Volume = 1.6f,
        Spread = new((1, 1), (1.4f, 1.05f), (2, 1.08f), (2.6f, 1.22f), (3.4f, 1.30f), (4.5f, 1.25f)),
        Plane = new((1, -0.30f), (1.6f, -0.42f), (2.2f, -0.50f), (3, -0.50f), (4, -0.46f)),
        Flat = new((1, 0), (1.3f, 0.25f), (1.9f, 0.85f), (2.3f, 0.93f)),
    };

    static readonly HairStyle @long = new(
        [
            new(Front,
            [
                // swept to both sides of a parting above her left eye
                new(8, 26, 0.12f, 1.10f, -14, 0.030f), new(-14, 30, 0.1f, 1.13f, -14, 0.024f), new(-36, 30, 0.1f, 1.20f, -14, 0.018f),
                new(22, 22, 0.12f, 1.10f, 12, 0.030f), new(40, 28, 0.1f, 1.22f, 10, 0.022f),
                new(0, 9, 0.15f, 1.04f, 4, 0.040f) { Thickness = 0.02f },
                new(-62, 26, 0.1f, 1.62f, 6, 0.014f) { Steps = 11 }, new(62, 26, 0.1f, 1.66f, -4, 0.014f) { Steps = 11 },
            ]),
            new(Sides,
            [
                new(-80, 40, 0.1f, 3.0f, 30, 0.010f) { Steps = 15, Wave = 3, Fullness = 0.7f }, new(80, 40, 0.1f, 3.1f, -30, 0.010f) { Steps = 15, Wave = -3, Fullness = 0.7f },
            ]),
            new(Behind,
            [
                new(-86, 30, 0.1f, 3.2f, -6, 0.004f) { Steps = 14 }, new(86, 30, 0.1f, 3.2f, 6, 0.004f) { Steps = 14 },
                new(-98, 36, 0.1f, 3.7f, 4, 0.020f) { Steps = 14, Flick = 0.10f, Wave = 3 }, new(98, 36, 0.1f, 3.7f, -4, 0.020f) { Steps = 14, Flick = 0.10f, Wave = -3 },
                new(-122, 40, 0.1f, 4.0f, -6, 0.014f) { Steps = 14, Flick = 0.06f, Wave = 3 }, new(122, 40, 0.1f, 4.0f, 6, 0.014f) { Steps = 14, Flick = 0.06f, Wave = -3 },
                new(-148, 40, 0.1f, 4.2f, -4, 0.020f) { Steps = 14, Wave = -3 }, new(148, 40, 0.1f, 4.2f, 4, 0.020f) { Steps = 14, Wave = 3 },
                new(-170, 30, 0.1f, 4.3f, 4, 0.028f) { Steps = 14, Wave = 2 }, new(170, 30, 0.1f, 4.35f, -4, 0.028f) { Steps = 14, Wave = 2 },
                new(180, 40, 0.1f, 4.1f, 0, 0.012f) { Steps = 14 },
            ]),
        ],
        Hairline);

    public static readonly IReadOnlyDictionary<string, HairStyle> All = new Dictionary<string, HairStyle>
    {
        ["long"] = @long,
    };
}
