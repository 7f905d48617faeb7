using Nerith.World.Models;

namespace Nerith.World.Figures.Outfits;

/// <summary>All outfits, each a list of pieces from the skin outwards.</summary>
static class Wardrobe
{
    static Curve C(params (float, float)[] points) => new(points);
    static Curve C(float value) => new((0, value));

    static readonly Cloth Plain = new(Dye.White) { Height = 64, Width = 64 };
    static readonly Cloth Boot = new(Dye.Leather) { Head = [(0.02f, 0.035f)], Width = 64 };

    static readonly Curve LowV = C((0, 0.735f), (22, 0.770f), (50, 0.797f), (90, 0.806f), (180, 0.812f));

    /// <summary>A long coat over a pleated skirt.</summary>
    static readonly Piece[] coat =
    [
        new Bodice(C(0.815f), C(0.70f)) { Lift = 0.0018f, Rows = 6, Cloth = Plain },
        new Collar(0.812f, 0.022f) { Lift = 0.0035f, Cloth = Plain },
        new Skirt(0.605f, 0.33f) { Lift = 0.003f, Folds = 18, FoldDepth = 0.03f, Columns = 54, Rows = 5, Cloth = new(Dye.White, Dye.Light) { Trim = Dye.Accent, Folds = 18, Hem = [(0.05f, 0.03f)], Width = 512 } },
        new Bodice(LowV, C(0.60f)) { Cloth = new(Dye.Main) },
        new Band(LowV, C((0, 0.030f), (40, 0.028f), (180, 0.022f))) { Lift = 0.0068f, Cloth = new(Dye.Light) { Hem = [(0.06f, 0.14f)], Width = 256, Height = 32 } },
        new Skirt(0.612f, 0.23f) { BackBottom = 0.15f, Lift = 0.0055f, Flare = 2.4f, Gap = 92, Folds = 7, FoldDepth = 0.05f, Thickness = 0.003f,
            Cloth = new(Dye.Main, Dye.Deep) { Folds = 12, Hem = [(0.035f, 0.012f), (0.06f, 0.03f)], Sides = [(0.012f, 0.008f)], Width = 512, Height = 256 } },
        new Band(C(0.630f), C(0.022f)) { Lift = 0.0075f, Slope = 0, Cloth = new(Dye.Leather) { Height = 32 } },
        new Facet(0, 0.619f, 0.0135f) { Lift = 0.010f },
        new Facet(0, 0.736f, 0.0105f) { Lift = 0.008f },
        new Sleeves(0.80f, C((0, 0.0035f), (0.5f, 0.0045f), (0.8f, 0.005f))),
        new Cuffs(0.80f, 1, C((0.8f, 0.004f), (1, 0.003f))) { Cloth = Plain },
        new Cuffs(0.72f, 0.95f, C((0.72f, 0.0065f), (0.95f, 0.013f))) { Cloth = new(Dye.Light) { Hem = [(0.08f, 0.12f)], Height = 32 } },
        new Legs(0, 1, C(0.001f)) { Thickness = 0, Cloth = new(Dye.Deep) { Width = 32 } },
        new Legs(0.56f, 1.02f, C((0.56f, 0.0045f), (0.7f, 0.0025f), (1, 0.003f))) { Cloth = Boot, Peak = 0.03f },
        new Shoes { Cloth = Boot },
    ];

    public static readonly IReadOnlyDictionary<string, Piece[]> All = new Dictionary<string, Piece[]>
    {
        ["coat"] = coat,
    };
}
