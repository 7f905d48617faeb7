/*
 * Holds the outfits as plain data: each array is built once, when the class is initialised, and
 * All hands it out by name. Nothing is meshed here; that happens when Wear is called on a piece
 * with a Tailor, which brings the body, the rig and the colours. How far a layer stands from the
 * skin comes from its Lift or Fit, not from its place in the list: in brawler the Band at 0.0055
 * is listed before the Bodice at 0.0045 that it covers. Initialisers run from top to bottom, so
 * shared curves and cloths must stay above the arrays, and the arrays above All.
 */
using Nerith.World.Models;

namespace Nerith.World.Figures.Outfits;

/// <summary>All outfits, each a list of pieces from the skin outwards.</summary>
static class Wardrobe
{
    /// <summary>
    /// Each pair is a position and the value there, but what the position measures depends on the
    /// piece that reads the curve. Bodice and Band look it up through Side, in degrees from 0 in
    /// front to 180 behind, with the sign dropped, so left and right come out the same. Sleeves,
    /// Cuffs and Legs look it up by the share of the limb's length, and Streamer by the share of
    /// the strip's. So (0.5f, 0.0045f) in a sleeve means halfway down the arm, while in a Bodice it
    /// would be half a degree from the front.
    /// </summary>
    static Curve C(params (float, float)[] points) => new(points);
    /// <summary>
    /// Makes an edge or a distance that is the same everywhere. The one point sits at 0 although
    /// the pieces read the curve far from there, a Bodice up to 180, so this counts on Curve giving
    /// its single value at those positions too. For example, the coat's belt is a Band of C(0.630f)
    /// and C(0.022f) with Slope 0: its upper edge lies at 0.630 and its lower edge at 0.630 - 0.022
    /// = 0.608 all the way round. C((0, 0.60f)) goes through the other overload and gives the same
    /// kind of curve.
    /// </summary>
    static Curve C(float value) => new((0, value));

    /// <summary>
    /// One instance serves the underclothes of six outfits: coat, vestment, hunter, scholar,
    /// navigator and brawler. A change here shows in all of them, so a piece that needs something
    /// different should get a Cloth of its own. Sharing also saves room in the atlas: Tailor keeps
    /// its painted regions by Cloth, so the coat's Bodice, Collar and lower Cuffs lead to one
    /// picture of 64 by 64 instead of three. It holds the dye's name and not a colour; the Tailor
    /// looks that up when it paints, so the same instance can come out differently on each figure.
    /// </summary>
    static readonly Cloth Plain = new(Dye.White) { Height = 64, Width = 64 };
    /// <summary>
    /// Shared by the boot shafts and the Shoes of coat and hunter, so that shaft and foot are
    /// painted from the same picture and match where they meet. Both shafts are Legs that run to
    /// 1.02, slightly beyond the leg's full length, and so overlap the shoe. The Head entry belongs
    /// to the picture and therefore to the shoe's region as well as the shaft's. Shadow and
    /// navigator have leather boots too, but make their own Cloth for them, so a change here does
    /// not reach those.
    /// </summary>
    static readonly Cloth Boot = new(Dye.Leather) { Head = [(0.02f, 0.035f)], Width = 64 };

    /// <summary>
    /// The coat's neckline, lowest in front at 0.735 and rising to 0.812 behind. It is both the Top
    /// of the coat's Bodice and the Edge of the Band on it; sharing one curve keeps the collar on
    /// the edge of the cloth when the line is changed. In front the Band goes from 0.735 down to
    /// 0.735 - 0.030 = 0.705, behind from 0.812 to 0.790. The Facet at height 0.736 marks the point
    /// of the V and has its own number, so it must be moved by hand along with the first point.
    /// Brawler writes its similar neckline out twice, and those two must be kept equal.
    /// </summary>
    static readonly Curve LowV = C((0, 0.735f), (22, 0.770f), (50, 0.797f), (90, 0.806f), (180, 0.812f));

    /// <summary>A long coat over a pleated skirt.</summary>
    static readonly Piece[] coat =
    [
        new Bodice(C(0.815f), C(0.70f)) { Lift = 0.0018f, Rows = 6, Cloth = Plain },
        new Collar(0.819f, 0.019f) { Lift = 0.0035f, Cloth = Plain },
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
        new Legs(0.2f, 0.75f, C(0.001f)) { Rows = 7, Cloth = new(Dye.Deep) { Width = 32 } },
        new Legs(0.56f, 1.02f, C((0.56f, 0.0045f), (0.7f, 0.0025f), (1, 0.003f))) { Cloth = Boot, Peak = 0.03f },
        new Shoes { Cloth = Boot },
    ];

    /// <summary>
    /// A small Facet for the fronts of scholar and navigator; angle is in degrees from the front
    /// and height a share of the figure's height. Its Lift of 0.007 has to stay above that of the
    /// cloth beneath, which is 0.0048 for scholar's vest and 0.005 for navigator's coat, or the
    /// buttons sink in. Scholar has one row at angle 0, from 0.700 down to 0.625 in steps of 0.025,
    /// inside a vest that goes from 0.715 to 0.59 in front. Navigator has pairs at plus and minus
    /// 16 or 17 degrees, the lowest at 0.648, above the belt's edge at 0.630.
    /// </summary>
    static Piece Button(float angle, float height) => new Facet(angle, height, 0.0052f) { Lift = 0.007f, Gem = Dye.Trim };

    /// <summary>A priestess's robe down to the ankles, with wide sleeves, a short cape and a stole.</summary>
    static readonly Piece[] vestment =
    [
        new Collar(0.815f, 0.024f) { Lift = 0.004f, Gap = 6, Cloth = new(Dye.White) { Head = [(0.0f, 0.2f)], Height = 32 } },
        new Bodice(C(0.818f), C(0.60f)) { Cloth = Plain },
        new Skirt(0.612f, 0.045f) { Lift = 0.004f, Flare = 0.95f, Folds = 9, FoldDepth = 0.07f, Thickness = 0.003f, Rows = 9, Columns = 45,
            Cloth = new(Dye.White, Dye.Light) { Folds = 9, Hem = [(0.02f, 0.012f), (0.045f, 0.035f)], Gems = (18, 0.115f, 0.020f), Width = 512, Height = 256 } },
        new Band(C(0.640f), C(0.034f)) { Lift = 0.006f, Slope = 0, Cloth = new(Dye.Main) { Head = [(0.1f, 0.12f)], Hem = [(0.1f, 0.12f)], Height = 32 } },
        new Cape(0.806f, 0.062f) { Lift = 0.006f, Back = 0.05f, Gap = 24, Folds = 11, Cloth = new(Dye.Main, Dye.Deep) { Hem = [(0.05f, 0.045f), (0.13f, 0.02f)], Sides = [(0.006f, 0.006f)], Width = 512, Height = 128 } },
        new Streamer("StoleLeft", "hips", [new(0.026f, 0.625f, 0.062f), new(0.030f, 0.55f, 0.068f), new(0.036f, 0.42f, 0.084f), new(0.042f, 0.27f, 0.104f)], C((0, 0.016f), (1, 0.024f))) { Tip = 0.05f, Cloth = new(Dye.Main, Dye.Deep) { Hem = [(0.10f, 0.025f), (0.15f, 0.012f)], Sides = [(0.05f, 0.06f)], Gems = (1, 0.26f, 0.05f), Width = 64, Height = 256 } },
        new Streamer("StoleRight", "hips", [new(-0.026f, 0.625f, 0.062f), new(-0.030f, 0.55f, 0.068f), new(-0.036f, 0.42f, 0.084f), new(-0.042f, 0.27f, 0.104f)], C((0, 0.016f), (1, 0.024f))) { Tip = 0.05f, Cloth = new(Dye.Main, Dye.Deep) { Hem = [(0.10f, 0.025f), (0.15f, 0.012f)], Sides = [(0.05f, 0.06f)], Gems = (1, 0.26f, 0.05f), Width = 64, Height = 256 } },
        new Facet(0, 0.790f, 0.0125f) { Lift = 0.012f },
        new Facet(0, 0.623f, 0.0125f) { Lift = 0.009f },
        new Sleeves(0.60f, C((0, 0.0035f), (0.6f, 0.005f))) { Cloth = Plain },
        new Cuffs(0.46f, 0.985f, C((0.46f, 0.004f), (0.62f, 0.012f), (0.985f, 0.043f))) { Rows = 6, Cloth = new(Dye.White, Dye.Light) { Hem = [(0.03f, 0.035f), (0.09f, 0.08f)], Height = 128 } },
        new Cuffs(0.70f, 1, C(0.002f)) { Cloth = new(Dye.Main) { Height = 32 } },
        new Legs(0.5f, 1, C(0.001f)) { Rows = 6, Cloth = Plain },
        new Shoes { Cloth = new(Dye.Main) },
        new Tiara(5),
    ];

    /// <summary>A huntress's jacket and a slanting skirt over trousers and high boots; a cape on one shoulder.</summary>
    static readonly Piece[] hunter =
    [
        new Bodice(C(0.818f), C(0.62f)) { Lift = 0.0018f, Cloth = Plain },
        new Collar(0.816f, 0.018f) { Lift = 0.0035f, Gap = 46, Flare = 0.010f, Cloth = Plain },
        new Skirt(0.585f, 0.405f) { Lift = 0.005f, Flare = 4.2f, Slant = 0.055f, Folds = 10, FoldDepth = 0.05f, Thickness = 0.003f, Columns = 40, Rows = 6,
            Cloth = new(Dye.Main, Dye.Deep) { Folds = 10, Hem = [(0.05f, 0.05f)], Width = 256 } },
        new Bodice(C((0, 0.700f), (16, 0.745f), (40, 0.793f), (90, 0.806f), (180, 0.812f)), C((0, 0.575f), (30, 0.59f), (180, 0.57f))) { Lift = 0.005f, Cloth = new(Dye.Main) { Hem = [(0.0f, 0.03f)] } },
        new Band(C(0.622f), C(0.022f)) { Lift = 0.0085f, Slope = 0, Cloth = new(Dye.Leather) { Height = 32 } },
        new Band(C((0, 0.600f), (90, 0.575f), (180, 0.560f)), C(0.014f)) { Lift = 0.0095f, Slope = 0, Cloth = new(Dye.Leather) { Height = 32 } },
        new Facet(0, 0.611f, 0.0125f) { Lift = 0.011f },
        new Facet(0, 0.703f, 0.0085f) { Lift = 0.008f },
        new Streamer("Cloak", "chest", [new(0.030f, 0.812f, -0.030f), new(0.082f, 0.795f, -0.052f), new(0.118f, 0.70f, -0.064f), new(0.130f, 0.56f, -0.075f), new(0.135f, 0.44f, -0.085f)], C((0, 0.030f), (0.2f, 0.050f), (1, 0.085f)))
            { Columns = 8, Curl = 0.45f, Folds = 3, Tip = 0.08f, Thickness = 0.003f, Cloth = new(Dye.Accent, Dye.Deep) { Folds = 5, Hem = [(0.03f, 0.03f)], Sides = [(0.02f, 0.025f)], Width = 256, Height = 256 } },
        new Sleeves(0.42f, C((0, 0.004f), (0.2f, 0.009f), (0.36f, 0.008f), (0.42f, 0.004f))) { Cloth = Plain },
        new Cuffs(0.38f, 0.98f, C((0.38f, 0.003f), (1, 0.0025f))) { Rows = 7, Cloth = new(Dye.Deep) { Width = 32 } },
        new Cuffs(0.60f, 0.92f, C((0.6f, 0.0075f), (0.92f, 0.0055f))) { Cloth = new(Dye.Leather) { Head = [(0.06f, 0.1f)], Hem = [(0.06f, 0.1f)], Height = 64 } },
        new Legs(0.05f, 0.75f, C((0, 0.002f))) { Cloth = new(Dye.Deep) { Width = 32 } },
        new Legs(0.44f, 1.02f, C((0.44f, 0.008f), (0.56f, 0.005f), (1, 0.0035f))) { Cloth = Boot, Peak = 0.03f },
        new Shoes { Cloth = Boot },
    ];

    /// <summary>A librarian's vest, full sleeves and a long narrow skirt under a shawl.</summary>
    static readonly Piece[] scholar =
    [
        new Bodice(C(0.818f), C(0.60f)) { Lift = 0.002f, Cloth = Plain },
        new Collar(0.815f, 0.020f) { Lift = 0.0035f, Gap = 12, Flare = 0.002f, Cloth = Plain },
        new Skirt(0.645f, 0.085f) { Lift = 0.0035f, Flare = 0.42f, Folds = 6, FoldDepth = 0.03f, Thickness = 0.003f, Rows = 10,
            Cloth = new(Dye.Main, Dye.Deep) { Folds = 6, Hem = [(0.015f, 0.01f), (0.035f, 0.03f)], Width = 256, Height = 256 } },
        new Bodice(C((0, 0.715f), (25, 0.755f), (55, 0.786f), (80, 0.79f), (180, 0.80f)), C((0, 0.59f), (25, 0.615f), (180, 0.61f))) { Lift = 0.0048f, Cloth = new(Dye.Main) { Head = [(0, 0.035f)], Hem = [(0, 0.03f)] } },
        Button(0, 0.700f), Button(0, 0.675f), Button(0, 0.650f), Button(0, 0.625f),
        new Bow(new(0, 0.806f, 0.030f), new(0, 0.25f, 1), 0.034f) { Bone = "chest", Cloth = new(Dye.Accent) { Width = 32, Height = 32 } },
        new Facet(0, 0.806f, 0.0075f) { Lift = 0.016f, Gem = Dye.Trim },
        new Cape(0.800f, 0.085f) { Lift = 0.010f, Back = 0.075f, Gap = 118, Flare = 0.018f, Folds = 9, Cloth = new(Dye.Light, Dye.Main) { Hem = [(0.03f, 0.03f), (0.09f, 0.015f)], Sides = [(0.01f, 0.01f)], Width = 512, Height = 128 } },
        new Sleeves(0.86f, C((0, 0.010f), (0.10f, 0.014f), (0.3f, 0.010f), (0.5f, 0.011f), (0.75f, 0.017f), (0.84f, 0.010f), (0.86f, 0.002f))) { Rows = 16, Cloth = Plain },
        new Cuffs(0.84f, 0.97f, C(0.0045f)) { Cloth = new(Dye.Main) { Head = [(0.1f, 0.14f)], Hem = [(0.1f, 0.14f)], Height = 32 } },
        new Legs(0.6f, 1, C(0.001f)) { Rows = 5, Cloth = new(Dye.Leather) { Width = 32 } },
        new Shoes { Cloth = new(Dye.Leather) },
        new Glasses(),
    ];

    /// <summary>Close-fitting dark clothes, two pointed coat tails and a scarf whose ends fly.</summary>
    static readonly Piece[] shadow =
    [
        new Bodice(C(0.822f), C(0.56f)) { Lift = 0.002f, Cloth = new(Dye.Deep) },
        new Skirt(0.575f, 0.44f) { Lift = 0.004f, Flare = 2.4f, Folds = 8, FoldDepth = 0.03f, Rows = 4, Cloth = new(Dye.Deep) { Folds = 8, Hem = [(0.08f, 0.05f)], Width = 256 } },
        new Bodice(C((0, 0.690f), (20, 0.735f), (48, 0.790f), (80, 0.798f), (180, 0.805f)), C(0.60f)) { Lift = 0.0045f, Cloth = new(Dye.Main) { Head = [(0, 0.03f)] } },
        new Skirt(0.615f, 0.36f) { BackBottom = 0.20f, Lift = 0.0065f, Flare = 2.1f, Gap = 120, Points = (2, -0.10f), Thickness = 0.003f, Rows = 8,
            Cloth = new(Dye.Main, Dye.Deep) { Folds = 6, Hem = [(0.02f, 0.02f)], Sides = [(0.01f, 0.012f)], Width = 256, Height = 256 } },
        new Band(C(0.632f), C(0.026f)) { Lift = 0.008f, Slope = 0, Cloth = new(Dye.Leather) { Height = 32 } },
        new Band(C((0, 0.612f), (90, 0.59f), (180, 0.585f)), C(0.010f)) { Lift = 0.0095f, Slope = 0, Cloth = new(Dye.Leather) { Height = 32 } },
        new Facet(0, 0.619f, 0.0125f) { Lift = 0.010f },
        new Scarf(0.818f, 0.0185f) { Cloth = new(Dye.Accent) { Width = 64, Height = 32 } },
        new Streamer("ScarfLeft", "chest", [new(0.022f, 0.822f, -0.052f), new(0.050f, 0.775f, -0.085f), new(0.085f, 0.66f, -0.115f), new(0.105f, 0.52f, -0.130f), new(0.13f, 0.36f, -0.155f)], C((0, 0.016f), (1, 0.034f))) { Tip = -0.08f, Cloth = new(Dye.Accent, Dye.Deep) { Hem = [(0.06f, 0.015f), (0.09f, 0.03f)], Width = 64, Height = 256 } },
        new Streamer("ScarfRight", "chest", [new(-0.012f, 0.822f, -0.054f), new(-0.022f, 0.765f, -0.092f), new(-0.030f, 0.65f, -0.115f), new(-0.055f, 0.54f, -0.125f), new(-0.075f, 0.44f, -0.145f)], C((0, 0.016f), (1, 0.032f))) { Tip = -0.08f, Cloth = new(Dye.Accent, Dye.Deep) { Hem = [(0.06f, 0.015f), (0.09f, 0.03f)], Width = 64, Height = 256 } },
        new Sleeves(0.98f, C(0.0025f)) { Cloth = new(Dye.Deep) },
        new Cuffs(0.60f, 0.97f, C((0.6f, 0.0075f), (0.97f, 0.0065f))) { Cloth = new(Dye.Leather) { Head = [(0.05f, 0.08f)], Hem = [(0.05f, 0.08f)], Height = 64 } },
        new Legs(0.05f, 1, C(0.0015f)) { Rows = 11, Cloth = new(Dye.Deep) { Width = 32 } },
        new Legs(0.60f, 1.02f, C((0.6f, 0.0050f), (1, 0.0035f))) { Cloth = new(Dye.Leather) { Head = [(0.02f, 0.03f), (0.10f, 0.02f)], Width = 32 }, Peak = 0.05f },
        new Shoes { Cloth = new(Dye.Leather) },
    ];

    /// <summary>A navigator's short coat with two rows of buttons, wide cuffs, a swinging skirt and a three-cornered hat.</summary>
    static readonly Piece[] navigator =
    [
        new Bodice(C(0.818f), C(0.70f)) { Lift = 0.002f, Rows = 5, Cloth = Plain },
        new Collar(0.812f, 0.030f) { Lift = 0.007f, Gap = 70, Flare = 0.016f, Cloth = new(Dye.Main) { Head = [(0, 0.1f)], Sides = [(0.01f, 0.02f)], Height = 32 } },
        new Bow(new(0, 0.795f, 0.040f), new(0, 0.3f, 1), 0.030f) { Bone = "chest", Cloth = new(Dye.Accent) { Width = 32, Height = 32 } },
        new Skirt(0.600f, 0.385f) { Lift = 0.004f, Flare = 5.4f, Folds = 14, FoldDepth = 0.07f, Thickness = 0.003f, Columns = 56, Rows = 5,
            Cloth = new(Dye.White, Dye.Light) { Folds = 14, Hem = [(0.06f, 0.05f), (0.16f, 0.02f)], Trim = Dye.Main, Width = 512 } },
        new Bodice(C((0, 0.745f), (24, 0.775f), (50, 0.80f), (90, 0.808f), (180, 0.812f)), C((0, 0.60f))) { Lift = 0.005f, Cloth = new(Dye.Main) { Head = [(0, 0.03f)] } },
        new Skirt(0.612f, 0.52f) { BackBottom = 0.41f, Lift = 0.0075f, Flare = 6.2f, Gap = 60, Folds = 5, FoldDepth = 0.04f, Thickness = 0.003f, Rows = 5,
            Cloth = new(Dye.Main, Dye.Deep) { Hem = [(0.05f, 0.06f)], Sides = [(0.012f, 0.012f)], Width = 256 } },
        Button(17, 0.735f), Button(-17, 0.735f), Button(16, 0.705f), Button(-16, 0.705f), Button(16, 0.675f), Button(-16, 0.675f), Button(16, 0.648f), Button(-16, 0.648f),
        new Band(C(0.630f), C(0.020f)) { Lift = 0.009f, Slope = 0, Cloth = new(Dye.Leather) { Height = 32 } },
        new Facet(0, 0.620f, 0.0120f) { Lift = 0.011f },
        new Sleeves(0.74f, C((0, 0.005f), (0.74f, 0.006f))),
        new Sleeves(0.085f, C((0, 0.011f), (0.085f, 0.019f))) { Rows = 6, IsOpen = true, Cloth = new(Dye.Trim, Dye.Trim) { IsMetal = true, Width = 16, Height = 32 } },
        new Cuffs(0.66f, 0.90f, C((0.66f, 0.017f), (0.90f, 0.011f))) { Cloth = new(Dye.White) { Head = [(0.06f, 0.12f)], Height = 64 } },
        new Cuffs(0.84f, 1, C(0.003f)) { Cloth = Plain },
        new Legs(0.05f, 0.8f, C(0.0015f)) { Cloth = new(Dye.Deep) { Width = 32 } },
        new Legs(0.60f, 1.02f, C((0.6f, 0.005f), (1, 0.0035f))) { Cloth = new(Dye.Leather) { Width = 32 } },
        new Legs(0.575f, 0.68f, C((0.575f, 0.019f), (0.68f, 0.008f))) { Rows = 2, Cloth = new(Dye.Leather) { Head = [(0.06f, 0.2f)], Height = 32 } },
        new Shoes { Cloth = new(Dye.Leather) },
        new Hat(0.30f, 0.62f) { Corners = 3, Cloth = new(Dye.Main, Dye.Deep) { Hem = [(0, 0.10f)], Width = 64 } },
    ];

    /// <summary>Plate over a long split skirt, with broad shoulders and a mantle.</summary>
    static readonly Piece[] knight =
    [
        new Bodice(C(0.822f), C(0.60f)) { Lift = 0.002f, Cloth = new(Dye.Deep) },
        new Skirt(0.600f, 0.10f) { Lift = 0.003f, Flare = 1.25f, Gap = 34, Folds = 9, FoldDepth = 0.06f, Thickness = 0.003f, Rows = 9,
            Cloth = new(Dye.Main, Dye.Deep) { Folds = 9, Hem = [(0.02f, 0.015f), (0.05f, 0.03f)], Sides = [(0.01f, 0.01f)], Width = 512, Height = 256 } },
        new Bodice(C((0, 0.780f), (40, 0.795f), (70, 0.79f), (180, 0.80f)), C((0, 0.625f), (40, 0.640f), (180, 0.635f))) { Lift = 0.006f, Thickness = 0.004f, Cloth = new(Dye.Steel) { Head = [(0, 0.05f)], Hem = [(0, 0.05f)], IsMetal = true } },
        new Bodice(C((0, 0.735f), (14, 0.700f), (30, 0.655f), (40, 0.64f)), C((0, 0.612f), (40, 0.635f))) { Lift = 0.0075f, Rows = 3, Cloth = new(Dye.Trim) { IsMetal = true, Width = 16, Height = 32 } },
        new Collar(0.808f, 0.040f) { Lift = 0.010f, Gap = 74, Flare = 0.012f, Thickness = 0.003f, Cloth = new(Dye.Steel) { Head = [(0, 0.14f)], IsMetal = true, Height = 32 } },
        new Skirt(0.628f, 0.49f) { BackBottom = 0.47f, Lift = 0.009f, Flare = 4.4f, Gap = 24, Points = (6, 0.055f), Thickness = 0.004f, Columns = 48, Rows = 4,
            Cloth = new(Dye.Steel) { Hem = [(0, 0.12f)], IsMetal = true, Width = 256 } },
        new Band(C(0.640f), C(0.026f)) { Lift = 0.012f, Slope = 0, Cloth = new(Dye.Leather) { Head = [(0, 0.2f)], Hem = [(0, 0.2f)], Height = 32 } },
        new Facet(0, 0.627f, 0.0155f) { Lift = 0.014f },
        new Facet(0, 0.765f, 0.0135f) { Lift = 0.009f },
        new Streamer("Mantle", "chest", [new(0, 0.812f, -0.050f), new(0, 0.76f, -0.082f), new(0, 0.60f, -0.098f), new(0, 0.40f, -0.125f), new(0, 0.10f, -0.180f)], C((0, 0.070f), (0.12f, 0.098f), (0.5f, 0.118f), (1, 0.165f)))
            { Columns = 12, Curl = 0.22f, Folds = 4, Tip = -0.03f, Thickness = 0.003f, Cloth = new(Dye.Accent, Dye.Deep) { Folds = 7, Hem = [(0.012f, 0.01f), (0.03f, 0.025f)], Sides = [(0.012f, 0.014f)], Width = 256, Height = 256 } },
        new Sleeves(0.98f, C(0.003f)) { Cloth = new(Dye.Deep) },
        new Sleeves(0.20f, C((0, 0.015f), (0.1f, 0.020f), (0.20f, 0.024f))) { Rows = 8, IsOpen = true, Thickness = 0.004f, Cloth = new(Dye.Steel) { Hem = [(0, 0.09f)], IsMetal = true, Width = 64 } },
        new Sleeves(0.09f, C((0, 0.023f), (0.09f, 0.033f))) { Rows = 6, IsOpen = true, Thickness = 0.004f, Cloth = new(Dye.Steel) { Hem = [(0, 0.16f)], IsMetal = true, Width = 64 } },
        new Cuffs(0.56f, 0.97f, C((0.56f, 0.017f), (0.68f, 0.009f), (0.97f, 0.0075f))) { Cloth = new(Dye.Steel) { Head = [(0, 0.1f)], Hem = [(0, 0.08f)], IsMetal = true, Height = 64 } },
        new Legs(0.05f, 0.8f, C(0.0015f)) { Cloth = new(Dye.Deep) { Width = 32 } },
        new Legs(0.48f, 1.02f, C((0.48f, 0.010f), (0.56f, 0.0065f), (1, 0.0045f))) { Peak = 0.05f, Cloth = new(Dye.Steel) { Head = [(0, 0.05f)], IsMetal = true, Width = 64 } },
        new Shoes { Cloth = new(Dye.Steel) { IsMetal = true } },
    ];

    /// <summary>A fighter's short open jacket over wide trousers; a great bow behind.</summary>
    static readonly Piece[] brawler =
    [
        new Bodice(C(0.812f), C(0.60f)) { Lift = 0.002f, Cloth = Plain },
        new Band(C((0, 0.735f), (22, 0.765f), (50, 0.795f), (90, 0.806f), (180, 0.812f)), C(0.022f)) { Lift = 0.0055f, Cloth = new(Dye.Accent) { Hem = [(0, 0.14f)], Height = 32 } },
        new Bodice(C((0, 0.735f), (22, 0.765f), (50, 0.795f), (90, 0.806f), (180, 0.812f)), C((0, 0.66f), (40, 0.645f), (180, 0.64f))) { Lift = 0.0045f, Rows = 6, Cloth = new(Dye.Main) { Hem = [(0, 0.05f)] } },
        new Band(C(0.655f), C(0.060f)) { Lift = 0.0065f, Slope = 0.002f, Cloth = new(Dye.Accent) { Head = [(0.05f, 0.06f)], Hem = [(0.05f, 0.06f)], Height = 64 } },
        new Facet(0, 0.626f, 0.0135f) { Lift = 0.010f, Gem = Dye.Main },
        new Bow(new(0, 0.630f, -0.056f), new(0, 0.1f, -1), 0.115f) { Cloth = new(Dye.Accent) { Head = [(0, 0.04f)], Hem = [(0, 0.04f)], Width = 64, Height = 64 } },
        new Streamer("SashLeft", "hips", [new(0.016f, 0.625f, -0.075f), new(0.034f, 0.55f, -0.096f), new(0.050f, 0.42f, -0.115f), new(0.062f, 0.26f, -0.140f)], C((0, 0.012f), (1, 0.030f))) { Tip = 0.07f, Cloth = new(Dye.Accent, Dye.Deep) { Hem = [(0.10f, 0.02f), (0.14f, 0.04f)], Width = 64, Height = 256 } },
        new Streamer("SashRight", "hips", [new(-0.016f, 0.625f, -0.075f), new(-0.030f, 0.55f, -0.096f), new(-0.044f, 0.43f, -0.112f), new(-0.050f, 0.31f, -0.128f)], C((0, 0.012f), (1, 0.030f))) { Tip = 0.07f, Cloth = new(Dye.Accent, Dye.Deep) { Hem = [(0.10f, 0.02f), (0.14f, 0.04f)], Width = 64, Height = 256 } },
        new Skirt(0.612f, 0.47f) { Lift = 0.004f, Flare = 2.2f, Folds = 16, FoldDepth = 0.03f, Columns = 48, Rows = 4, Cloth = new(Dye.Deep) { Folds = 16, Width = 256 } },
        new Legs(0.02f, 0.80f, C((0, 0.006f), (0.2f, 0.012f), (0.5f, 0.030f), (0.80f, 0.048f))) { Rows = 9, Thickness = 0.003f, Cloth = new(Dye.Deep) { Folds = 5, Hem = [(0.02f, 0.015f), (0.05f, 0.03f)], Width = 256 } },
        new Sleeves(0.46f, C((0, 0.005f), (0.2f, 0.012f), (0.46f, 0.024f))) { IsOpen = true, Cloth = new(Dye.Main) { Hem = [(0.02f, 0.04f), (0.08f, 0.03f)] } },
        new Cuffs(0.30f, 1, C(0.002f)) { Rows = 7, Cloth = new(Dye.Leather) { Width = 32 } },
        new Legs(0.5f, 1, C(0.002f)) { Rows = 7, Cloth = new(Dye.Leather) { Width = 32 } },
        new Shoes { Cloth = new(Dye.Leather) },
        new Bow(new(0.10f, 1.00f, -0.20f), new(0.2f, 0.6f, -0.75f), 0.065f) { Bone = "head", Cloth = new(Dye.Accent) { Head = [(0, 0.05f)], Hem = [(0, 0.05f)], Width = 64, Height = 64 } },
    ];

    /// <summary>
    /// The one way to the outfits from outside, as the arrays are private: a new outfit needs its
    /// array above and an entry here. This must remain the last field, because it copies the
    /// references while the class is initialised; placed higher, it would store null for arrays not
    /// yet built, without any error. Names are matched with their case, and indexing with an
    /// unknown one throws. The arrays are shared and not copied, so callers should only read them.
    /// Each outfit contains a Skirt, whose Wear reads Top and Bottom of the Tailor's Outer, so
    /// Outer must be set before the pieces are worn.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Piece[]> All = new Dictionary<string, Piece[]>
    {
        ["coat"] = coat, ["vestment"] = vestment, ["hunter"] = hunter, ["scholar"] = scholar,
        ["shadow"] = shadow, ["navigator"] = navigator, ["knight"] = knight, ["brawler"] = brawler,
    };
}
