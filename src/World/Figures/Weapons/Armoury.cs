/*
 * Builds a figure's weapon from simple shapes and fixes it to her hands. Make turns a name into a
 * Weapon, a list of meshes each tagged with a Stuff, modelled around an origin that ends up in the
 * grip. Equip then has the Tailor give a region of the picture for each part, moves a copy of the
 * part into each hand that holds it, ties it to that hand's weapon bone and joins everything into
 * one mesh. The short helpers C, P and V only keep the tables of numbers readable. Nothing is kept
 * between calls.
 */
using System.Numerics;
using Nerith.World.Figures.Outfits;
using Nerith.World.Models;

namespace Nerith.World.Figures.Weapons;

/// <summary>What a weapon's part is made of.</summary>
enum Stuff { Steel, Trim, Grip, Gem, Dark }

/// <param name="Left">Held in the left hand instead of the right.</param>
/// <param name="Both">One in each hand.</param>
sealed record Weapon(params (Stuff Stuff, Mesh Mesh)[] Parts)
{
    /// <summary>
    /// Counts only while Both is false, since Equip asks for Both first. Left unset, the weapon
    /// goes to the right hand.
    /// </summary>
    public bool Left { get; init; }
    /// <summary>
    /// The parts are modelled once and Equip places them a second time for the other hand, so the
    /// list must describe one piece and not the pair.
    /// </summary>
    public bool Both { get; init; }
}

/// <summary>All kinds of weapons. Lengths are shares of a heroine's height.</summary>
static class Armoury
{
    /// <summary>
    /// Each pair is a position and the value there. Positions rise from 0 at one end of the shape
    /// to 1 at the other, so a closing (1, 0) brings the value down to nothing at the far end.
    /// </summary>
    static Curve C(params (float, float)[] points) => new(points);
    /// <summary>
    /// A single point at 0, for shapes whose thickness is given as one number.
    /// </summary>
    static Curve C(float value) => new((0, value));
    /// <summary>
    /// Takes z before y, the other way round from V: P(0.2f, 0.1f) and V(0, 0.1f, 0.2f) name the
    /// same height and depth.
    /// </summary>
    static Vector2 P(float z, float y) => new(z, y);
    static Vector3 V(float x, float y, float z) => new(x, y, z);

    /// <summary>
    /// Each call builds new meshes, and a name that matches no case exactly throws. Coordinates are
    /// relative to the grip: the sword's rod runs from z -0.050 to 0.034, around the origin, and
    /// its blade starts at 0.045. The staff's bow takes 13 steps from 1.12π to 2.88π, so it starts
    /// near y -0.061, z 0.466, passes y 0.066, z 0.440 at step 6 and ends near y -0.061, z 0.414,
    /// open towards negative y. The ring of "twin" has 9 points because the last repeats the first
    /// and closes it. The "is var" tests always match and only name the sine and cosine.
    /// </summary>
    public static Weapon Make(string name) => name switch
    {
        "sword" => new(
            (Stuff.Steel, Forge.Blade(0.045f, 0.50f, C((0, 0.0125f), (0.1f, 0.0155f), (0.55f, 0.0125f), (0.86f, 0.0145f), (1, 0)), 0.0042f)),
            (Stuff.Gem, Forge.Blade(0.055f, 0.30f, C((0, 0.0035f), (0.6f, 0.0035f), (1, 0)), 0.0052f, steps: 3)),
            (Stuff.Trim, Forge.Plate(0.0085f, P(0.030f, 0), P(0.032f, 0.030f), P(0.060f, 0.062f), P(0.046f, 0.026f), P(0.062f, 0), P(0.046f, -0.026f), P(0.060f, -0.062f), P(0.032f, -0.030f))),
            (Stuff.Gem, Forge.Crystal(V(0, 0, 0.044f), 0.0125f, 0.030f)),
            (Stuff.Grip, Forge.Rod(-0.050f, 0.034f, C((0, 0.0062f), (0.5f, 0.0078f), (1, 0.0066f)))),
            (Stuff.Trim, Forge.Crystal(V(0, 0, -0.058f), 0.0115f, 0.030f))),

        "greatsword" => new(
            (Stuff.Steel, Forge.Plate(0.0085f, P(0.11f, 0.022f), P(0.16f, 0.040f), P(0.23f, 0.034f), P(0.60f, 0.040f), P(0.78f, 0.046f), P(0.93f, 0), P(0.78f, -0.040f), P(0.60f, -0.034f), P(0.23f, -0.028f), P(0.16f, -0.034f), P(0.11f, -0.022f))),
            (Stuff.Dark, Forge.Plate(0.0100f, P(0.12f, 0.010f), P(0.62f, 0.012f), P(0.70f, 0), P(0.62f, -0.010f), P(0.12f, -0.010f))),
            (Stuff.Trim, Forge.Plate(0.0135f, P(0.060f, 0.014f), P(0.075f, 0.060f), P(0.115f, 0.088f), P(0.120f, 0.040f), P(0.155f, 0), P(0.120f, -0.040f), P(0.115f, -0.088f), P(0.075f, -0.060f), P(0.060f, -0.014f))),
            (Stuff.Gem, Forge.Crystal(V(0, 0, 0.108f), 0.018f, 0.050f)),
            (Stuff.Grip, Forge.Rod(-0.135f, 0.070f, C((0, 0.0068f), (0.5f, 0.0082f), (1, 0.0072f)))),
            (Stuff.Trim, Forge.Crystal(V(0, 0, -0.148f), 0.015f, 0.040f))),

        "spear" => new(
            (Stuff.Grip, Forge.Rod(-0.50f, 0.46f, C(0.0058f), steps: 2)),
            (Stuff.Steel, Forge.Blade(0.47f, 0.74f, C((0, 0.010f), (0.18f, 0.027f), (0.35f, 0.020f), (1, 0)), 0.0065f)),
            (Stuff.Trim, Forge.Plate(0.0085f, P(0.43f, 0.008f), P(0.47f, 0.026f), P(0.535f, 0.058f), P(0.485f, 0.014f), P(0.50f, 0), P(0.485f, -0.014f), P(0.535f, -0.058f), P(0.47f, -0.026f), P(0.43f, -0.008f))),
            (Stuff.Gem, Forge.Crystal(V(0, 0, 0.468f), 0.0125f, 0.036f)),
            (Stuff.Trim, Forge.Rod(0.36f, 0.39f, C(0.0085f), steps: 1)),
            (Stuff.Trim, Forge.Crystal(V(0, 0, -0.52f), 0.0095f, 0.070f))),

        "bow" => new(
            (Stuff.Trim, Forge.Tube(new(V(0, 0.028f, -0.40f), V(0, 0.030f, -0.34f), V(0, -0.018f, -0.20f), V(0, -0.012f, -0.06f), V(0, 0, 0), V(0, -0.012f, 0.06f), V(0, -0.018f, 0.20f), V(0, 0.030f, 0.34f), V(0, 0.028f, 0.40f)),
                C((0, 0.0025f), (0.25f, 0.0070f), (0.5f, 0.0075f), (0.75f, 0.0070f), (1, 0.0025f)), steps: 24)),
            (Stuff.Steel, Forge.Plate(0.0050f, P(0.08f, -0.012f), P(0.17f, -0.050f), P(0.33f, -0.010f), P(0.20f, -0.014f))),
            (Stuff.Steel, Forge.Plate(0.0050f, P(-0.08f, -0.012f), P(-0.17f, -0.050f), P(-0.33f, -0.010f), P(-0.20f, -0.014f))),
            (Stuff.Grip, Forge.Rod(-0.045f, 0.045f, C(0.0088f))),
            (Stuff.Gem, Forge.Crystal(V(0, -0.016f, 0.068f), 0.0100f, 0.030f)),
            (Stuff.Gem, Forge.Crystal(V(0, -0.016f, -0.068f), 0.0100f, 0.030f)),
            (Stuff.Steel, Forge.Tube(new(V(0, 0.028f, -0.395f), V(0, 0.030f, 0), V(0, 0.028f, 0.395f)), C(0.0009f), sides: 3, steps: 2))) { Left = true },

        "staff" => new(
            (Stuff.Grip, Forge.Rod(-0.46f, 0.36f, C((0, 0.0048f), (0.7f, 0.0062f), (1, 0.0078f)), steps: 3)),
            (Stuff.Trim, Forge.Tube(new([.. Enumerable.Range(0, 13).Select(step => MathF.SinCos(MathF.PI * (1.12f + 1.76f * step / 12)) is var (sin, cos) ? V(0, cos * 0.066f, 0.440f - -sin * -0.070f) : default)]), C((0, 0.0025f), (0.5f, 0.0082f), (1, 0.0025f)), steps: 20)),
            (Stuff.Gem, Forge.Crystal(V(0, 0, 0.452f), 0.0240f, 0.092f)),
            (Stuff.Trim, Forge.Plate(0.0070f, P(0.335f, 0.010f), P(0.365f, 0.034f), P(0.395f, 0.010f), P(0.395f, -0.010f), P(0.365f, -0.034f), P(0.335f, -0.010f))),
            (Stuff.Steel, Forge.Crystal(V(0, 0.088f, 0.475f), 0.0085f, 0.040f)),
            (Stuff.Steel, Forge.Crystal(V(0, -0.088f, 0.475f), 0.0085f, 0.040f)),
            (Stuff.Trim, Forge.Crystal(V(0, 0, -0.475f), 0.0085f, 0.050f))),

        "twin" => new(
            (Stuff.Steel, Forge.Blade(0.034f, 0.300f, C((0, 0.0120f), (0.25f, 0.0165f), (0.7f, 0.0120f), (1, 0)), 0.0038f, curve: 0.055f)),
            (Stuff.Trim, Forge.Plate(0.0070f, P(0.022f, 0.012f), P(0.040f, 0.040f), P(0.044f, 0), P(0.030f, -0.030f), P(0.020f, -0.012f))),
            (Stuff.Gem, Forge.Crystal(V(0, 0, 0.034f), 0.0090f, 0.022f)),
            (Stuff.Grip, Forge.Rod(-0.040f, 0.028f, C(0.0066f), steps: 2)),
            (Stuff.Trim, Forge.Tube(new([.. Enumerable.Range(0, 9).Select(step => MathF.SinCos(step * MathF.Tau / 8) is var (sin, cos) ? V(0, sin * 0.012f, -0.054f + cos * 0.012f) : default)]), C(0.0026f), sides: 4, steps: 10))) { Both = true },

        "gun" => new(
            (Stuff.Grip, Forge.Plate(0.0070f, P(0.016f, 0.006f), P(0.020f, -0.014f), P(-0.040f, 0.006f), P(-0.042f, 0.026f))),
            (Stuff.Dark, Forge.Plate(0.0095f, P(0.012f, 0.020f), P(0.034f, 0.022f), P(0.040f, -0.050f), P(0.034f, -0.150f), P(0.016f, -0.150f), P(0.008f, -0.050f))),
            (Stuff.Steel, Forge.Tube(new(V(0, -0.060f, 0.030f), V(0, -0.160f, 0.030f), V(0, -0.270f, 0.030f)), C((0, 0.0092f), (0.9f, 0.0080f), (0.93f, 0.0115f), (1, 0.0115f)), sides: 8, steps: 12)),
            (Stuff.Trim, Forge.Plate(0.0115f, P(0.042f, 0), P(0.056f, -0.030f), P(0.044f, -0.085f), P(0.024f, -0.060f), P(0.024f, -0.010f))),
            (Stuff.Gem, Forge.Crystal(V(0, -0.040f, 0.040f), 0.0115f, 0.030f)),
            (Stuff.Trim, Forge.Tube(new(V(0, -0.014f, 0.008f), V(0, -0.030f, -0.012f), V(0, -0.046f, 0.008f)), C(0.0018f), sides: 4, steps: 6)),
            (Stuff.Trim, Forge.Plate(0.0040f, P(0.004f, -0.110f), P(-0.020f, -0.150f), P(0.012f, -0.235f), P(0.018f, -0.130f)))),

        "gauntlets" => new(
            (Stuff.Dark, Forge.Tube(new(V(0.016f, 0.090f, 0), V(0.016f, 0.030f, 0), V(0.016f, -0.012f, 0)), C((0, 0.0310f), (0.3f, 0.0240f), (1, 0.0265f)), sides: 8, steps: 4)),
            (Stuff.Steel, Forge.Crystal(V(0.016f, -0.018f, 0), 0.0360f, 0.074f, sides: 8)),
            (Stuff.Trim, Forge.Plate(0.0400f, P(0.026f, 0.010f), P(0.030f, -0.036f), P(-0.030f, -0.036f), P(-0.026f, 0.010f))),
            (Stuff.Trim, Forge.Plate(0.0360f, P(0.034f, 0.098f), P(0.038f, 0.078f), P(0.030f, 0.070f), P(-0.030f, 0.070f), P(-0.038f, 0.078f), P(-0.034f, 0.098f))),
            (Stuff.Gem, Forge.Crystal(V(0.052f, -0.010f, 0), 0.0120f, 0.036f))) { Both = true },

        _ => throw new InvalidDataException($"There is no weapon \"{name}\"."),
    };

    /// <summary>Puts a heroine's weapon into her hands.</summary>
    public static Mesh Equip(string name, FigureRig rig, Tailor tailor)
    {
        // An unknown name throws here, before any region is asked of the tailor.
        var weapon = Make(name);
        var mesh = new Mesh();
        foreach (var (stuff, part) in weapon.Parts)
        {
            // Asked once per part, outside the loop over the hands, so both copies of a paired
            // weapon share one region. Steel has no arm of its own: it takes the last one, as
            // would any Stuff added without a dye.
            var region = tailor.Polish(stuff switch { Stuff.Trim => Dye.Trim, Stuff.Gem => Dye.Accent, Stuff.Grip => Dye.Leather, Stuff.Dark => Dye.Deep, _ => Dye.Steel });
            // A positive side is the left hand. The comparison binds first, so the test reads Left
            // == (side > 0): a sword, with Left false, skips the positive side and takes the
            // other, and a bow does the reverse.
            foreach (var (side, hand) in FigureRig.Sides)
                if (weapon.Both || weapon.Left == side > 0)
                {
                    // Every vertex gets these same influences, so the weapon moves as one stiff
                    // piece with its bone.
                    var bones = Influences.Of(rig.Rig["weapon" + hand]);
                    // Keeps the turn of the hand but swaps its position for the grip's, which is
                    // where the weapon's origin lands. The matrix is the same for both sides.
                    var place = rig.HandMatrix with { Translation = rig.HandPlace(FigureRig.GripPlace) };
                    // The copy leaves the part as modelled for the other hand, which would
                    // otherwise start from one already moved. Mirroring comes after placing,
                    // because only the side tells the hands apart in position.
                    mesh.Append(Tailor.Mirror(part.Copy().Transform(place), side).Bind(_ => bones), region);
                }
        }
        return mesh;
    }
}
