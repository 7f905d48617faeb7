using Nerith.World.Models;

namespace Nerith.World.Figures;

sealed record HairStyle(HairShape Shape, Lock[] Locks, Curve Cap);

/// <summary>The cuts that a heroine can wear.</summary>
static class HairStyles
{
    static readonly Curve Hairline = new((0, 0.62f), (40, 0.68f), (75, 0.95f), (100, 1.2f), (180, 1.35f));

    public static readonly HairStyle Long = new(
        new()
        {
            Spread = new((1, 1), (1.5f, 1.02f), (2, 1.0f), (3, 1.08f), (4, 1.12f)),
            Back = new((1, 0), (1.6f, 0.02f), (2.2f, 0.05f), (4, 0.06f)),
        },
        [
            // fringe
            new(-44, 34, 0.1f, 1.22f, -6, 0.018f), new(-20, 30, 0.1f, 1.10f, 4, 0.022f), new(2, 26, 0.1f, 1.14f, 5, 0.028f),
            new(24, 30, 0.1f, 1.09f, 5, 0.022f), new(48, 34, 0.1f, 1.24f, 8, 0.018f),
            // in front of the ears
            new(-72, 34, 0.12f, 2.9f, 16, 0.014f) { Steps = 14 }, new(74, 34, 0.12f, 3.0f, -16, 0.014f) { Steps = 14 },
            // down the back
            new(-100, 42, 0.1f, 3.6f, 8, 0.02f) { Steps = 14 }, new(100, 42, 0.1f, 3.6f, -8, 0.02f) { Steps = 14 },
            new(-130, 44, 0.1f, 3.9f, 4, 0.02f) { Steps = 14 }, new(130, 44, 0.1f, 3.9f, -4, 0.02f) { Steps = 14 },
            new(-160, 44, 0.1f, 4.1f, 3, 0.024f) { Steps = 14 }, new(160, 44, 0.1f, 4.1f, -3, 0.024f) { Steps = 14 },
            new(180, 40, 0.1f, 4.2f, 0, 0.012f) { Steps = 14 },
        ],
        Hairline);
}
