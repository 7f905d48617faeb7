/*
 * Builds one mesh per call: a crown of leaves, a tuft of blades, a flower's head or a mountain,
 * with y up and its origin in the middle or at the foot. Sizes and counts come from a line;
 * colours come from a paint, sampled by height or along the blade or petal, then multiplied by a
 * random factor. The methods share no state but the Random they are handed, so a draw that is
 * added or moved changes all that is drawn after it.
 */
using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>Random shapes of plants and mountains. A vertex's outline value is how far the wind moves it.</summary>
static class Growth
{
    /// <summary>
    /// Leaves or petals around an ellipsoid. They take its normals, so that a tree's crown is lit as one mass.
    /// </summary>
    public static Mesh Leaves(Line line, Paint paint, Random random)
    {
        var radii = line.Extent("of");
        var length = line.Number("each", 0.1f);
        var droop = line.Number("droop", 0.4f);
        var taper = line.Number("taper");
        var mesh = new Mesh();
        for (var leaf = 0; leaf < line.Number("count", 40); leaf++)
        {
            var outwards = random.Direction();
            // At the top outwards.Y is 1 and slim is 1; at the bottom slim is 1 - taper, so that
            // taper=0.6 leaves the lowest leaves 0.4 of the width.
            var slim = 1 - taper * (0.5f - outwards.Y / 2);
            var position = outwards * radii * new Vector3(slim, 1, slim) * random.Between(0.75f, 1.05f);
            // Dividing by the radii turns a sphere's normal into the ellipsoid's; the random part
            // tilts the leaf away from it.
            var facing = Vector3.Normalize((outwards + random.Direction() * 0.7f) / radii);
            var along = random.Direction() - Vector3.UnitY * droop;
            // Without its part along facing, the direction lies in the leaf's plane. Foot and tip
            // are at -along and +along, so a leaf is 0.8 to 1.3 times as long as "each" says.
            along = Vector3.Normalize(along - facing * Vector3.Dot(along, facing)) * length * random.Between(0.4f, 0.65f);
            var across = Vector3.Cross(facing, along) * 0.62f;
            var tint = paint.At(0.5f + outwards.Y / 2) * paint.Variation(random);
            var normal = Vector3.Normalize(outwards + facing * 0.35f + Vector3.UnitY * 0.25f);
            // A tapered crown sways by 0.2 at its top and by 1 at its bottom. The value must not
            // exceed 1: for foliage, Scenery packs it as 31 steps of 8 plus the corner, which just
            // fits a byte.
            var sway = taper > 0 ? 0.6f - outwards.Y * 0.4f : random.Between(0.3f, 0.6f);
            var first = mesh.Vertices.Count;
            // The corners go round the leaf in this order. Scenery knows a whole leaf by triangles
            // of foot, left and tip or foot, tip and right, so corners and offsets must stay
            // matched.
            Add(LeafCorner.Foot, -along);
            Add(LeafCorner.Left, across - along * 0.15f);
            Add(LeafCorner.Tip, along);
            Add(LeafCorner.Right, -across - along * 0.15f);
            mesh.Quad(first, first + 1, first + 2, first + 3);

            void Add(LeafCorner corner, Vector3 offset) => mesh.Vertices.Add(new()
            {
                Position = position + offset, Corner = corner, Normal = normal, Shade = 1, Tint = tint, Outline = sway,
            });
        }
        return mesh;
    }

    /// <summary>
    /// Blades that rise from one root and bend outwards: grass when thin, a fern or a palm when broad.
    /// </summary>
    public static Mesh Blades(Line line, Paint paint, Random random)
    {
        var size = line.Pair("of");
        var bend = line.Number("bend", 0.6f);
        var joints = (int)line.Number("joints", 2);
        // Stays a float, because the bend below divides by it and whole numbers would lose the
        // fraction.
        var count = line.Number("count", 6);
        // The fewer joints a blade has, the more of its width it needs at its foot.
        var foot = joints switch { 1 => 0.3f, 2 => 0.14f, _ => 0.06f };
        var mesh = new Mesh();
        for (var blade = 0; blade < count; blade++)
        {
            // The first four blades head for about 0, 137.5, 275 and 52.5 degrees, so that blades
            // spread around the root whatever their count.
            var outwards = Scatter.Compass(blade * 137.5f + random.Around(20));
            var across = Vector3.Cross(Vector3.UnitY, outwards) * size.X / 2;
            var tint = paint.Variation(random);
            var position = outwards * line.Number("root") * random.NextSingle();
            var stride = size.Y * random.Between(0.65f, 1.1f) / joints;
            for (var joint = 0; joint <= joints; joint++)
            {
                var share = (float)joint / joints;
                // The sine runs out to 0 at the tip. With two joints the half width is 0.43 of the
                // full one at the foot and 0.98 in the middle.
                var width = MathF.Sin(MathF.PI * float.Lerp(foot, 1, share));
                var normal = Vector3.Normalize(Vector3.UnitY + outwards * 0.5f);
                // The square keeps the foot still in the wind and leaves most of the movement to
                // the tip.
                var vertex = new Vertex { Normal = normal, Shade = 1, Tint = paint.At(share) * tint, Outline = share * share };
                var last = mesh.Vertices.Count;
                // The last joint is a single point that closes the blade with the two vertices
                // before it, so there must be at least one joint.
                if (joint == joints)
                {
                    mesh.Vertices.Add(vertex with { Position = position });
                    mesh.Triangle(last - 2, last - 1, last);
                    break;
                }
                mesh.Vertices.Add(vertex with { Position = position - across * width });
                mesh.Vertices.Add(vertex with { Position = position + across * width });
                if (joint > 0)
                    mesh.Quad(last - 2, last - 1, last + 1, last);
                // The angle from upright grows along the blade and from blade to blade. With
                // bend=0.6 and six blades of two joints, the first blade sets out at 0.1 radians
                // and the last ends at 0.68.
                var (sin, cos) = MathF.SinCos(bend * (0.25f + (blade + 1) / count) * (0.4f + share));
                position += (outwards * sin + Vector3.UnitY * cos) * stride;
            }
        }
        return mesh;
    }

    /// <summary>A flower's head that opens upwards, with the radius and height that a line gives.</summary>
    public static Mesh Petals(Line line, Paint paint, Random random)
    {
        var size = line.Pair("of");
        var count = (int)line.Number("count", 5);
        var tint = paint.Variation(random);
        var mesh = new Mesh();
        var vertex = new Vertex { Normal = Vector3.UnitY, Shade = 1, Outline = 0.6f, Tint = paint.At(0) * tint };
        // The heart of the flower lies at the origin as vertex 0, which every petal's quad shares.
        mesh.Vertices.Add(vertex);
        for (var petal = 0; petal < count; petal++)
        {
            var outwards = Scatter.Compass(petal * 360f / count + random.Around(9));
            // Half a petal's width. At 0.65 of the radius, five petals of 0.76 radii each nearly
            // fill a circumference of 4.1.
            var across = Vector3.Cross(Vector3.UnitY, outwards) * size.X * 1.9f / count;
            var widest = outwards * size.X * 0.65f + Vector3.UnitY * size.Y * 0.7f;
            var tip = outwards * size.X * random.Between(0.9f, 1.1f) + Vector3.UnitY * size.Y;
            vertex.Normal = Vector3.Normalize(Vector3.UnitY + outwards * 0.5f);
            var first = mesh.Vertices.Count;
            mesh.Vertices.Add(vertex with { Position = widest - across, Tint = paint.At(0.7f) * tint });
            mesh.Vertices.Add(vertex with { Position = tip, Tint = paint.At(1) * tint });
            mesh.Vertices.Add(vertex with { Position = widest + across, Tint = paint.At(0.7f) * tint });
            mesh.Quad(0, first, first + 1, first + 2);
        }
        return mesh;
    }

    /// <summary>
    /// A mountain of radius and height 1. Ridges wander down from its summit; snow lies lowest in the gullies.
    /// </summary>
    public static Mesh Peak(Line line, Paint paint, Paint snow, Random random)
    {
        const int Ridges = 6, Sides = Ridges * 3, Rings = 8;
        // Nothing reaches a height of 2, so a line without "snow" gives a bare mountain.
        var snowLine = line.Number("snow", 2);
        // The radius of the topmost ring. At 0 its points coincide in a summit; above 0 they leave
        // an opening that no facet covers.
        var summit = line.Number("crater");
        // Shifts points in proportion to their height, so that the summit stands off centre while
        // the foot stays.
        var drift = random.Direction() with { Y = 0 } * 0.18f;
        // The array fixes one reach per ridge for all rings; a lazy sequence would draw new ones
        // at each use.
        var reaches = Enumerable.Range(0, Ridges).Select(_ => random.Between(0.85f, 1.3f)).ToArray();
        var points = new Vector3[Rings + 1, Sides];
        for (var ring = 0; ring <= Rings; ring++)
        {
            var down = (float)ring / Rings;
            // Turns the whole ring, which makes the ridges wander. Sides are 20 degrees apart and
            // stray by up to 6 each, so neighbours in a ring keep their order.
            var twist = random.Around(9);
            for (var side = 0; side < Sides; side++)
            {
                var isRidge = side % 3 == 0;
                var radius = summit + MathF.Pow(down, 1.2f) * (isRidge ? reaches[side / 3] : random.Between(0.66f, 0.88f));
                // The first and last rings stay exactly at 1 and 0, for a level rim and foot.
                var height = 1 - down + (ring is 0 or Rings ? 0 : random.Around(isRidge ? 0.06f : 0.04f));
                points[ring, side] = Scatter.Compass(side * 360f / Sides + twist + random.Around(6)) * radius
                    + drift * height + Vector3.UnitY * height;
            }
        }
        var mesh = new Mesh();
        for (var ring = 0; ring < Rings; ring++)
            for (var side = 0; side < Sides; side++)
            {
                var next = (side + 1) % Sides;
                // Of three strips, the middle one touches no ridge and is the gully: with snow=0.6
                // its limit is 0.48, elsewhere 0.64.
                var limit = snowLine + (side % 3 == 1 ? -0.12f : 0.04f);
                Facet(limit, points[ring, side], points[ring + 1, side], points[ring + 1, next]);
                Facet(limit, points[ring, side], points[ring + 1, next], points[ring, next]);
            }
        return mesh;

        void Facet(float limit, Vector3 a, Vector3 b, Vector3 c)
        {
            var cover = (a.Y + b.Y + c.Y) / 3 > limit + random.Around(0.07f) ? snow : paint;
            // Taken before the face is added, so that only the new facet's vertices are tinted
            // below.
            var first = mesh.Vertices.Count;
            var tint = cover.Variation(random);
            mesh.Face(1, a, b, c);
            foreach (ref var vertex in mesh.Span[first..])
                vertex.Tint = cover.At(vertex.Position.Y) * tint;
        }
    }
}
