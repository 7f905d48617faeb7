/*
 * Describes the haircuts as data: a style is a list of parts plus the edge of a cap, and a part
 * lays strands on a surface that gives them volume and course. Places are pairs of angle and fall:
 * 0 is the middle of the face, 180 the back, negative angles are her right, and a larger fall is
 * lower or, on a tail, further along it. Shared curves and shapes come first, then the styles
 * built from them, then the table that finds a style by name. Static fields are set in the order
 * they are written, so this order has to stay.
 */
using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>Strands that lie on one surface. If it swings, it has chains of bones at some angles with joints at some falls.</summary>
sealed record HairPart(string Name, IHairSurface Surface, Lock[] Locks)
{
    /// <summary>
    /// Angles of the chains, one chain for each entry. Empty means that the part does not swing,
    /// and then the falls in Joints have no chain to apply to.
    /// </summary>
    public float[] Chains { get; init; } = [];
    /// <summary>
    /// Falls of the joints, the same for all chains of the part, in rising order. The default suits
    /// long hair that hangs from the head. Shorter hair needs its own values, as the bob's tips end
    /// by 1.90 and three of these four would lie below them. So does a tail, where fall runs only
    /// from 0 to 1.
    /// </summary>
    public float[] Joints { get; init; } = [1.4f, 2.1f, 2.8f, 3.5f];
}

/// <summary>
/// The order of Parts matters: the gem is placed on the first one, so Front leads in all styles
/// below. Putting another part before it would move the gem to that part's surface. Cap holds the
/// fall at which the hair on the scalp ends, by angle.
/// </summary>
sealed record HairStyle(HairPart[] Parts, Curve Cap)
{
    /// <summary>Where the gem sits, on the surface of the first part.</summary>
    public (float Angle, float Fall) Clip { get; init; } = (48, 0.90f);
}

/// <summary>The cuts that a heroine can wear.</summary>
static class HairStyles
{
    /// <summary>
    /// Pairs of angle and fall: the edge is high over the forehead, 0.62 at 0, and sinks to 1.35 at
    /// the back. There are points for 0 to 180 only, none for negative angles. Styles that tie the
    /// hair back take Tied instead.
    /// </summary>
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

    /// <summary>
    /// The numbers of a strand follow the order seen in Tail: angle and width come first, the
    /// fourth is the fall where it ends, the sixth its lift. The fifth changes sign at the parting:
    /// -14 for the strand at 8, 12 for the one at 22. To mirror a strand, negate its angle, the
    /// fifth number and usually Wave, as at -98 and 98. HairBack keeps the default joints because
    /// its strands reach 3.2 to 4.35, while the sides end near 3 and stop their joints at 2.4. Clip
    /// keeps its default too.
    /// </summary>
    static readonly HairStyle @long = new(
        [
            new("Front", Front,
            [
                // swept to both sides of a parting above her left eye
                new(8, 26, 0.12f, 1.10f, -14, 0.030f), new(-14, 30, 0.1f, 1.13f, -14, 0.024f), new(-36, 30, 0.1f, 1.20f, -14, 0.018f),
                new(22, 22, 0.12f, 1.10f, 12, 0.030f), new(40, 28, 0.1f, 1.22f, 10, 0.022f),
                new(0, 9, 0.15f, 1.04f, 4, 0.040f) { Thickness = 0.02f },
                new(-62, 26, 0.1f, 1.62f, 6, 0.014f) { Steps = 11 }, new(62, 26, 0.1f, 1.66f, -4, 0.014f) { Steps = 11 },
            ]),
            new("HairSide", Sides,
            [
                new(-80, 40, 0.1f, 3.0f, 30, 0.010f) { Steps = 15, Wave = 3, Fullness = 0.7f }, new(80, 40, 0.1f, 3.1f, -30, 0.010f) { Steps = 15, Wave = -3, Fullness = 0.7f },
            ]) { Chains = [-72, 72], Joints = [1.2f, 1.8f, 2.4f] },
            new("HairBack", Behind,
            [
                new(-86, 30, 0.1f, 3.2f, -6, 0.004f) { Steps = 14 }, new(86, 30, 0.1f, 3.2f, 6, 0.004f) { Steps = 14 },
                new(-98, 36, 0.1f, 3.7f, 4, 0.020f) { Steps = 14, Flick = 0.10f, Wave = 3 }, new(98, 36, 0.1f, 3.7f, -4, 0.020f) { Steps = 14, Flick = 0.10f, Wave = -3 },
                new(-122, 40, 0.1f, 4.0f, -6, 0.014f) { Steps = 14, Flick = 0.06f, Wave = 3 }, new(122, 40, 0.1f, 4.0f, 6, 0.014f) { Steps = 14, Flick = 0.06f, Wave = -3 },
                new(-148, 40, 0.1f, 4.2f, -4, 0.020f) { Steps = 14, Wave = -3 }, new(148, 40, 0.1f, 4.2f, 4, 0.020f) { Steps = 14, Wave = 3 },
                new(-170, 30, 0.1f, 4.3f, 4, 0.028f) { Steps = 14, Wave = 2 }, new(170, 30, 0.1f, 4.35f, -4, 0.028f) { Steps = 14, Wave = 2 },
                new(180, 40, 0.1f, 4.1f, 0, 0.012f) { Steps = 14 },
            ]) { Chains = [-120, 180, 120] },
        ],
        Hairline);

    /// <summary>What stays on the head when the rest is tied back.</summary>
    static readonly Curve Tied = new((0, 0.62f), (40, 0.70f), (62, 0.86f), (78, 0.98f), (100, 1.10f), (125, 1.30f), (180, 1.42f));

    /// <summary>
    /// A strand along a tail, from its root at 0 to the share of its length given by "to", so 1
    /// reaches the tip. The tails use six of them, 60 apart and about 90 wide, so that neighbours
    /// overlap and leave no gap around the tail. Their ends differ, from 0.86 to 1, which keeps the
    /// tip uneven, and two of the six get a lift of 0.02 to stand out from the rest.
    /// </summary>
    static Lock Tail(float angle, float width, float to, float lift = 0.01f) => new(angle, width, 0, to, 0, lift) { Steps = 13, Thickness = 0.03f, Fullness = 0.8f };

    /// <summary>
    /// The five middle strands of the fringe end within 0.01 of each other, at 1.115 to 1.125,
    /// which makes the straight cut; the outer two run down to 1.20. At the back, Spread swells to
    /// 1.10 at fall 1.5 and draws in to 0.86 at 1.85, so the tips, which end at 1.80 to 1.90, curl
    /// inwards. A change of length should keep Spread and the two joints in step with it.
    /// </summary>
    static readonly HairStyle bob = new(
        [
            new("Front", Front,
            [
                // cut straight above the brows
                new(-50, 23, 0.1f, 1.20f, 2, 0.016f), new(-32, 22, 0.1f, 1.125f, 2, 0.022f), new(-15, 20, 0.1f, 1.115f, 1, 0.026f), new(1, 19, 0.1f, 1.125f, 0, 0.030f),
                new(17, 20, 0.1f, 1.115f, -1, 0.026f), new(34, 22, 0.1f, 1.125f, -2, 0.022f), new(51, 23, 0.1f, 1.20f, -2, 0.016f),
                new(9, 8, 0.15f, 1.06f, 3, 0.038f) { Thickness = 0.018f },
            ]),
            new("HairBack", new HairShape
            {
                Volume = 2.2f, Spread = new((1, 1), (1.25f, 1.07f), (1.5f, 1.10f), (1.68f, 1.04f), (1.85f, 0.86f)),
            },
            [
                new(-70, 30, 0.1f, 1.80f, 8, 0.014f), new(70, 30, 0.1f, 1.80f, -8, 0.014f), new(-92, 34, 0.1f, 1.86f, 4, 0.006f), new(92, 34, 0.1f, 1.86f, -4, 0.006f),
                new(-118, 36, 0.1f, 1.86f, 2, 0.014f), new(118, 36, 0.1f, 1.86f, -2, 0.014f), new(-145, 36, 0.1f, 1.88f, 0, 0.006f), new(145, 36, 0.1f, 1.88f, 0, 0.006f),
                new(-170, 30, 0.1f, 1.90f, 0, 0.016f), new(170, 30, 0.1f, 1.90f, 0, 0.016f),
            ]) { Chains = [-100, 180, 100], Joints = [1.25f, 1.6f] },
        ],
        Hairline) { Clip = (54, 0.86f) };

    /// <summary>
    /// There is no part for the back of the head, so the cap alone covers it and takes the Tied
    /// edge, which reaches 1.42 at the back instead of 1.35. The tail's path first climbs from a
    /// height of 0.84 to 0.96 and then drops to -1.45, so it arches before it hangs. The second
    /// curve is its thickness along the way: 0.060 at the root, 0.135 at 0.18, and 0.02 at the tip.
    /// One chain swings it, with joints given as shares of the tail.
    /// </summary>
    static readonly HairStyle ponytail = new(
        [
            new("Front", Front,
            [
                // swept to her right
                new(30, 30, 0.1f, 1.12f, -26, 0.026f), new(8, 28, 0.1f, 1.16f, -22, 0.030f), new(-14, 28, 0.1f, 1.20f, -18, 0.024f), new(-36, 26, 0.1f, 1.28f, -12, 0.018f),
                new(46, 20, 0.1f, 1.18f, 6, 0.018f), new(-64, 18, 0.1f, 1.80f, 8, 0.012f) { Steps = 11 }, new(62, 18, 0.1f, 1.74f, -6, 0.012f) { Steps = 11 },
            ]),
            new("HairTail", new HairTail(new(new Vector3(0, 0.84f, -0.40f), new(0.02f, 0.96f, -0.58f), new(0.06f, 0.84f, -0.76f), new(0.08f, 0.40f, -0.80f), new(0.02f, -0.20f, -0.76f), new(0.06f, -0.95f, -0.78f), new(0.12f, -1.45f, -0.90f)),
                new((0, 0.060f), (0.05f, 0.075f), (0.18f, 0.135f), (0.5f, 0.130f), (0.8f, 0.085f), (1, 0.02f))),
            [
                Tail(0, 92, 0.92f), Tail(60, 88, 1), Tail(120, 92, 0.86f), Tail(180, 90, 0.96f, 0.02f), Tail(240, 92, 0.88f), Tail(300, 88, 0.98f, 0.02f),
            ]) { Chains = [0], Joints = [0.12f, 0.32f, 0.52f, 0.72f] },
        ],
        Tied) { Clip = (46, 0.84f) };

    /// <summary>
    /// The strands at the back are not mirrored: the fifth number is negative on both sides, which
    /// draws all of them the same way round towards the braid. The braid's path starts behind her
    /// at z -0.30 and comes forward to 0.54. It has no strands, so path, thickness and Turns alone
    /// shape it; the thickness is pinched to 0.045 at 0.88 and flares to 0.085 at 0.94 for the
    /// loose end. The joints start at 0.35, so the first third has none.
    /// </summary>
    static readonly HairStyle braid = new(
        [
            new("Front", Front,
            [
                // parted in the middle, falling like curtains
                new(5, 24, 0.12f, 1.05f, 26, 0.024f), new(22, 28, 0.1f, 1.22f, 26, 0.020f), new(-5, 24, 0.12f, 1.05f, -26, 0.024f), new(-22, 28, 0.1f, 1.22f, -26, 0.020f),
                new(52, 28, 0.1f, 1.52f, 10, 0.014f) { Steps = 11 }, new(-52, 28, 0.1f, 1.52f, -10, 0.014f) { Steps = 11 },
                new(-66, 20, 0.1f, 1.95f, 6, 0.010f) { Steps = 12 },
            ]),
            new("HairBack", new HairShape { Volume = 1.7f, Spread = new((1, 1), (1.3f, 1.0f), (1.7f, 0.72f)), Plane = new((1, -0.28f)), Flat = new((1, 0), (1.8f, 0.3f)) },
            [
                new(-86, 38, 0.1f, 1.72f, -10, 0.01f), new(86, 40, 0.1f, 1.62f, -4, 0.01f), new(-116, 40, 0.1f, 1.78f, -10, 0.014f), new(116, 42, 0.1f, 1.70f, -16, 0.014f),
                new(-146, 40, 0.1f, 1.78f, -12, 0.008f), new(146, 42, 0.1f, 1.74f, -14, 0.008f), new(180, 40, 0.1f, 1.80f, -8, 0.018f),
            ]),
            new("HairTail", new HairTail(new(new Vector3(0.16f, 0.12f, -0.30f), new(0.30f, 0.00f, -0.16f), new(0.37f, -0.22f, 0.16f), new(0.36f, -0.50f, 0.46f), new(0.32f, -0.95f, 0.54f), new(0.34f, -1.45f, 0.50f)),
                new((0, 0.105f), (0.2f, 0.115f), (0.6f, 0.105f), (0.86f, 0.062f), (0.88f, 0.045f), (0.94f, 0.085f), (1, 0.01f))) { Turns = 9 },
            []) { Chains = [0], Joints = [0.35f, 0.55f, 0.75f] },
        ],
        Hairline) { Clip = (58, 0.92f) };

    /// <summary>
    /// No part has chains, so this cut does not swing. The back has two layers: long strands with a
    /// lift of 0.010 to 0.020 that end at 1.48 to 1.80, and over them three short ones, listed
    /// last, with a lift of about 0.05 that end by 1.38. Lowering that lift would sink the upper
    /// layer into the lower. Lengths and Flick differ between neighbours to keep the outline
    /// ragged.
    /// </summary>
    static readonly HairStyle @short = new(
        [
            new("Front", Front,
            [
                // uneven, one long strand beside her right eye
                new(-30, 26, 0.1f, 1.34f, 10, 0.026f), new(-10, 24, 0.1f, 1.16f, 8, 0.030f), new(10, 24, 0.1f, 1.20f, 10, 0.024f), new(30, 24, 0.1f, 1.14f, 10, 0.020f), new(48, 22, 0.1f, 1.26f, 8, 0.016f),
                new(-50, 24, 0.1f, 1.42f, 2, 0.016f), new(18, 9, 0.15f, 1.08f, 14, 0.038f) { Thickness = 0.02f },
            ]),
            new("Back", new HairShape { Volume = 2.0f, Spread = new((1, 1), (1.2f, 1.04f), (1.5f, 0.90f), (1.8f, 0.70f)) },
            [
                new(-68, 26, 0.1f, 1.62f, 6, 0.012f) { Flick = 0.04f }, new(68, 26, 0.1f, 1.52f, -6, 0.012f) { Flick = 0.04f },
                new(-90, 30, 0.1f, 1.52f, -8, 0.020f) { Flick = 0.09f }, new(90, 30, 0.1f, 1.48f, 8, 0.020f) { Flick = 0.09f },
                new(-114, 30, 0.1f, 1.60f, -8, 0.010f) { Flick = 0.07f }, new(114, 30, 0.1f, 1.60f, 8, 0.010f) { Flick = 0.07f },
                new(-138, 30, 0.1f, 1.68f, -6, 0.020f) { Flick = 0.10f }, new(138, 30, 0.1f, 1.64f, 6, 0.020f) { Flick = 0.10f },
                new(-160, 28, 0.1f, 1.74f, -4, 0.010f) { Flick = 0.05f }, new(160, 28, 0.1f, 1.72f, 4, 0.010f) { Flick = 0.05f }, new(180, 26, 0.1f, 1.80f, 0, 0.020f) { Flick = 0.03f },
                new(-150, 24, 0.1f, 1.30f, -10, 0.050f) { Flick = 0.10f }, new(150, 24, 0.1f, 1.30f, 10, 0.050f) { Flick = 0.10f }, new(178, 22, 0.1f, 1.38f, 4, 0.052f) { Flick = 0.09f },
            ]),
        ],
        Hairline) { Clip = (58, 0.80f) };

    /// <summary>
    /// Lopsided on purpose: the strands at the back lie only at negative angles, -84 to -162, while
    /// the tail stands at positive x, and the cap with its Tied edge covers the rest. The gem goes
    /// to -46, away from the tail. The path ends at a height of -0.98, so this tail is shorter than
    /// that of the ponytail, whose path ends at -1.45.
    /// </summary>
    static readonly HairStyle sidetail = new(
        [
            new("Front", Front,
            [
                new(-22, 26, 0.1f, 1.15f, 18, 0.028f), new(-2, 26, 0.1f, 1.14f, 14, 0.024f), new(18, 26, 0.1f, 1.18f, 12, 0.020f), new(38, 26, 0.1f, 1.26f, 8, 0.016f), new(-40, 24, 0.1f, 1.20f, -4, 0.020f),
                new(-60, 22, 0.1f, 1.70f, 6, 0.014f) { Steps = 11, Flick = 0.05f }, new(60, 18, 0.1f, 1.50f, -4, 0.014f),
            ]),
            new("Back", new HairShape { Volume = 1.5f, Spread = new((1, 1), (1.3f, 0.96f), (1.7f, 0.72f)) },
            [
                new(-84, 32, 0.1f, 1.62f, -6, 0.012f) { Flick = 0.06f }, new(-110, 32, 0.1f, 1.58f, -4, 0.018f) { Flick = 0.07f }, new(-136, 32, 0.1f, 1.60f, -2, 0.010f) { Flick = 0.05f }, new(-162, 30, 0.1f, 1.56f, 0, 0.018f) { Flick = 0.05f },
            ]),
            new("HairTail", new HairTail(new(new Vector3(0.30f, 0.80f, -0.24f), new(0.46f, 0.88f, -0.30f), new(0.60f, 0.66f, -0.32f), new(0.62f, 0.25f, -0.30f), new(0.54f, -0.25f, -0.34f), new(0.62f, -0.75f, -0.40f), new(0.78f, -0.98f, -0.46f)),
                new((0, 0.055f), (0.06f, 0.070f), (0.2f, 0.135f), (0.5f, 0.140f), (0.8f, 0.085f), (1, 0.02f))),
            [
                Tail(0, 92, 0.94f), Tail(60, 88, 0.86f), Tail(120, 92, 1), Tail(180, 90, 0.9f, 0.02f), Tail(240, 92, 0.96f), Tail(300, 88, 0.88f, 0.02f),
            ]) { Chains = [0], Joints = [0.15f, 0.38f, 0.60f, 0.80f] },
        ],
        Tied) { Clip = (-46, 0.84f) };

    /// <summary>
    /// "with" copies Front and changes only the copy's volume, so the other styles keep 1.6. The
    /// back has the largest Volume here, 3.0, and a Spread that widens to 1.46 at fall 3.2. Wave
    /// changes sign between some neighbours, such as 6 at -104 and -6 at -126, so that they do not
    /// ripple side by side. The last joint, at 3.2, lies below the outermost strands, which end at
    /// 2.5, but within the longer ones behind.
    /// </summary>
    static readonly HairStyle mane = new(
        [
            new("Front", Front with { Volume = 2.2f },
            [
                // brushed up and back from the forehead, a few strands fall forwards
                new(-12, 30, 0.1f, 1.06f, -26, 0.040f), new(-34, 30, 0.1f, 1.24f, -20, 0.026f), new(16, 30, 0.1f, 1.04f, 30, 0.040f), new(36, 30, 0.1f, 1.26f, 20, 0.026f),
                new(3, 12, 0.12f, 1.20f, -8, 0.030f) { Thickness = 0.02f },
                new(-60, 28, 0.1f, 1.72f, 0, 0.014f) { Steps = 12, Flick = 0.06f, Wave = 3 }, new(60, 28, 0.1f, 1.76f, 0, 0.014f) { Steps = 12, Flick = 0.06f, Wave = -3 },
            ]),
            new("HairBack", new HairShape
            {
                Volume = 3.0f, Spread = new((1, 1), (1.4f, 1.14f), (2, 1.24f), (2.6f, 1.42f), (3.2f, 1.46f), (4, 1.30f)),
                Plane = new((1, -0.30f), (1.6f, -0.44f), (2.2f, -0.54f), (4, -0.56f)), Flat = new((1, 0), (1.3f, 0.2f), (1.9f, 0.8f), (2.3f, 0.9f)),
            },
            [
                new(-84, 32, 0.1f, 2.5f, -6, 0.010f) { Steps = 13, Flick = 0.16f, Wave = 5 }, new(84, 32, 0.1f, 2.5f, 6, 0.010f) { Steps = 13, Flick = 0.16f, Wave = -5 },
                new(-104, 36, 0.1f, 3.1f, -4, 0.024f) { Steps = 14, Flick = 0.16f, Wave = 6 }, new(104, 36, 0.1f, 3.1f, 4, 0.024f) { Steps = 14, Flick = 0.16f, Wave = -6 },
                new(-126, 38, 0.1f, 3.4f, -4, 0.014f) { Steps = 14, Flick = 0.10f, Wave = -6 }, new(126, 38, 0.1f, 3.4f, 4, 0.014f) { Steps = 14, Flick = 0.10f, Wave = 6 },
                new(-148, 38, 0.1f, 3.7f, 0, 0.026f) { Steps = 14, Flick = 0.08f, Wave = 6 }, new(148, 38, 0.1f, 3.7f, 0, 0.026f) { Steps = 14, Flick = 0.08f, Wave = -6 },
                new(-170, 32, 0.1f, 3.9f, 2, 0.036f) { Steps = 14, Wave = -4 }, new(172, 32, 0.1f, 3.85f, -2, 0.030f) { Steps = 14, Wave = 5 },
            ]) { Chains = [-120, 180, 120], Joints = [1.4f, 2.0f, 2.6f, 3.2f] },
        ],
        Hairline) { Clip = (56, 0.80f) };

    /// <summary>
    /// The waves come from two places. Wave bends single strands, and the Spread of the back swings
    /// in and out, 1.12, 1.04, 1.26, 1.18, 1.38, 1.24, so the whole surface ripples with them.
    /// Changing one without the other flattens only part of the effect. The long strands take 15 or
    /// 16 steps to follow the bends. The sides end at 2.5 and 2.6, which is why their last joint is
    /// at 2.3.
    /// </summary>
    static readonly HairStyle wavy = new(
        [
            new("Front", Front with { Volume = 2.0f },
            [
                new(-42, 28, 0.1f, 1.20f, 6, 0.018f), new(-22, 26, 0.1f, 1.12f, 10, 0.026f), new(-4, 24, 0.1f, 1.15f, 10, 0.032f), new(16, 24, 0.1f, 1.10f, -6, 0.028f), new(34, 26, 0.1f, 1.16f, -8, 0.022f), new(50, 24, 0.1f, 1.24f, -6, 0.016f),
                new(6, 10, 0.14f, 1.02f, -10, 0.044f) { Thickness = 0.02f },
            ]),
            new("HairSide", Sides with { Volume = 2.0f },
            [
                new(-72, 34, 0.1f, 2.6f, 20, 0.012f) { Steps = 16, Wave = 9, Fullness = 0.8f }, new(72, 34, 0.1f, 2.5f, -20, 0.012f) { Steps = 16, Wave = -9, Fullness = 0.8f },
            ]) { Chains = [-72, 72], Joints = [1.2f, 1.8f, 2.3f] },
            new("HairBack", new HairShape
            {
                Volume = 2.4f, Spread = new((1, 1), (1.35f, 1.12f), (1.7f, 1.04f), (2.1f, 1.26f), (2.5f, 1.18f), (2.9f, 1.38f), (3.4f, 1.24f)),
                Plane = new((1, -0.30f), (1.6f, -0.42f), (2.2f, -0.54f), (4, -0.54f)), Flat = new((1, 0), (1.3f, 0.2f), (1.9f, 0.8f), (2.3f, 0.9f)),
            },
            [
                new(-86, 34, 0.1f, 2.9f, -4, 0.010f) { Steps = 15, Flick = 0.10f, Wave = 9 }, new(86, 34, 0.1f, 2.9f, 4, 0.010f) { Steps = 15, Flick = 0.10f, Wave = -9 },
                new(-110, 38, 0.1f, 3.2f, 0, 0.022f) { Steps = 15, Flick = 0.08f, Wave = -9 }, new(110, 38, 0.1f, 3.2f, 0, 0.022f) { Steps = 15, Flick = 0.08f, Wave = 9 },
                new(-136, 38, 0.1f, 3.3f, 0, 0.012f) { Steps = 15, Wave = 8 }, new(136, 38, 0.1f, 3.3f, 0, 0.012f) { Steps = 15, Wave = -8 },
                new(-160, 36, 0.1f, 3.4f, 0, 0.024f) { Steps = 15, Wave = -7 }, new(160, 36, 0.1f, 3.4f, 0, 0.024f) { Steps = 15, Wave = 7 }, new(180, 30, 0.1f, 3.5f, 0, 0.034f) { Steps = 15, Wave = 5 },
            ]) { Chains = [-120, 180, 120], Joints = [1.4f, 1.9f, 2.4f, 2.9f] },
        ],
        Hairline) { Clip = (52, 0.86f) };

    /// <summary>
    /// Has to stay below the styles: placed above them, it would be filled while their fields are
    /// still null. A new cut can be found by name only once it is entered here. Keys are compared
    /// exactly, so "Bob" does not find "bob".
    /// </summary>
    public static readonly IReadOnlyDictionary<string, HairStyle> All = new Dictionary<string, HairStyle>
    {
        ["long"] = @long, ["bob"] = bob, ["ponytail"] = ponytail, ["braid"] = braid, ["short"] = @short, ["sidetail"] = sidetail, ["mane"] = mane, ["wavy"] = wavy,
    };
}
