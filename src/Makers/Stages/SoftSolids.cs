using System.Numerics;
using Nerith.Makers.Forms;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>The forms without edges: cloth that hangs in folds, and bodies whose limbs flow into each other.</summary>
static class SoftSolids
{
    const int Around = 80, Between = 6;

    /// <summary>The steps in which a body is measured, as shares of its length. Thin limbs need small ones.</summary>
    const float Finest = 1 / 100f, Coarsest = 1 / 44f;

    /// <summary>By how much the triangles may miss a body's surface, as a share of its length.</summary>
    const float Tolerance = 0.0002f;

    /// <summary>
    /// Cloth that hangs around something, in rings from the hem up. Each says its half width, how far it reaches ahead and behind, its
    /// height, how deep its folds are, and how many degrees are open in front.
    /// </summary>
    public static Mesh Drape(Line line)
    {
        var rings = line.List("of", 6);
        var folds = (int)line.Number("folds", 9);
        var thick = line.Number("thick", 0.004f);
        var luck = line.Number("luck");
        var cloth = Mesh.Sheet(Around, (rings.Length - 1) * Between, At).Change(vertex => vertex with
        {
            Shade = 1 - 0.3f * MathF.Max(0, -Fold(Angle(vertex.Uv.X, Ring(1 - vertex.Uv.Y)[5]))) * MathF.Min(1, Ring(1 - vertex.Uv.Y)[4] * 60),
        });
        return thick > 0 ? cloth.Thicken(thick) : cloth;

        Vector3 At(float u, float v)
        {
            var ring = Ring(1 - v);
            var angle = Angle(u, ring[5]);
            var (sin, cos) = MathF.SinCos(angle);
            var fullness = 1 + ring[4] * Fold(angle) / MathF.Max(ring[0], 0.01f);
            return new(sin * ring[0] * fullness, ring[3], cos * (cos > 0 ? ring[1] : ring[2]) * fullness);
        }

        static float Angle(float u, float open) => float.DegreesToRadians(open / 2 + u * (360 - open));

        // Wide folds, each with a narrower neighbour; none is like the next.
        float Fold(float angle) => 0.62f * MathF.Sin(folds * angle + luck + 0.9f * MathF.Sin(2 * angle + luck))
            + 0.38f * MathF.Sin((folds * 2 - 3) * angle + 1.7f + luck);

        float[] Ring(float share)
        {
            var place = share * (rings.Length - 1);
            var index = Math.Min((int)place, rings.Length - 2);
            var t = place - index;
            var (a, b, c, d) = (rings[Math.Max(index - 1, 0)], rings[index], rings[index + 1], rings[Math.Min(index + 2, rings.Length - 1)]);
            return [.. b.Select((value, part) => value + 0.5f * t * (c[part] - a[part]
                + t * (2 * a[part] - 5 * value + 4 * c[part] - d[part] + t * (3 * (value - c[part]) + d[part] - a[part]))))];
        }
    }

    /// <summary>
    /// A body of limbs that flow into each other. Each limb is a place with its radius and another with its own; with "twin", what
    /// isn't in the middle has its like on the other side.
    /// </summary>
    public static Mesh Soft(Line line)
    {
        var limbs = line.List("of", 8).Select(static limb =>
            (From: new Vector3(limb), Thick: limb[3], To: new Vector3(limb.AsSpan(4)), Thin: limb[7])).ToList();
        if (line.Words.Contains("twin"))
            limbs.AddRange(limbs.Where(static limb => limb.From.X != 0 || limb.To.X != 0).ToList().ConvertAll(static limb => limb with
            {
                From = limb.From * new Vector3(-1, 1, 1), To = limb.To * new Vector3(-1, 1, 1),
            }));
        var ends = limbs.Select(static limb => (Place: limb.From, Radius: limb.Thick))
            .Concat(limbs.Select(static limb => (Place: limb.To, Radius: limb.Thin))).ToList();
        var least = ends.Select(static end => end.Place - new Vector3(end.Radius)).Aggregate(Vector3.Min);
        var most = ends.Select(static end => end.Place + new Vector3(end.Radius)).Aggregate(Vector3.Max);
        var size = most - least;
        var longest = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        var blend = line.Number("blend", 0.06f);
        // A form is measured in units of its own length: its steps are made for things of that size.
        var unit = 1 / longest;
        var grain = Math.Clamp(ends.Min(static end => end.Radius) * unit / 2, Finest, Coarsest);
        var form = new SoftForm(place =>
        {
            var nearest = float.MaxValue;
            foreach (var (from, thick, to, thin) in limbs)
            {
                var distance = SoftForm.Bone(place, from * unit, to * unit, thick * unit, thin * unit);
                nearest = nearest == float.MaxValue ? distance : SoftForm.Blend(nearest, distance, blend);
            }
            return nearest;
        }, reach: 0.08f);
        var room = new Vector3(3 * grain + blend / 4);
        var skin = form.Skin(least * unit - room, most * unit + room, grain)
            .Change(static vertex => vertex with { Shade = 0.72f + 0.28f * vertex.Shade });
        return Simplification.Of(skin, Tolerance).Change(vertex => vertex with { Position = vertex.Position * longest });
    }
}
