/*
 * Builds the meshes of tree crowns from the numbers of a line, a paint and a Random. Broadleaf
 * scatters its balls, measures the crown they make together, then gives each a closed heart and
 * strews leaves over them; its local functions share the mesh and those measures. Conifer stacks
 * skirts from the bottom up and notes each as a cone, on which the sprays are placed afterwards.
 * Both draw from the Random in a fixed order, so a draw that is added, dropped or moved changes
 * what follows it, also for whoever uses the same Random next.
 */
using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>The crowns of trees and bushes. A vertex's outline value is how far the wind moves it.</summary>
static class Canopies
{
    /// <summary>Masses of leaves are wider than high.</summary>
    const float Flatness = 0.78f;

    static readonly NoiseField brush = new(seed: 20011);

    /// <summary>
    /// Leaves around balls of x:y:z:radius, with a heart in each that hides what is behind. The whole crown is painted as one: light
    /// where it is high or reaches out, dark where it is low or deep. Where two balls meet there are no leaves, as nobody would see them.
    /// </summary>
    public static Mesh Broadleaf(Line line, Paint paint, Random random)
    {
        var loose = line.Number("loose");
        var length = line.Number("each", 0.35f);
        var heart = line.Number("heart", 0.72f);
        // ToArray matters here: without it, each walk through the balls would draw new random
        // numbers and find other balls.
        var balls = line.List("of", 4).Select(ball => new Ball(
            new Vector3(ball[0], ball[1], ball[2]) + random.Direction() * loose * ball[3], ball[3] * (1 + random.Around(loose / 2)))).ToArray();
        // The lowest and the highest point of the flattened balls. ToneAt measures between them,
        // so they must be known before the first vertex is painted.
        var foot = balls.Min(static ball => ball.Middle.Y - ball.Radius * Flatness);
        var height = balls.Max(static ball => ball.Middle.Y + ball.Radius * Flatness) - foot;
        var surface = balls.Sum(static ball => ball.Radius * ball.Radius);
        var mesh = new Mesh();
        foreach (var ball in balls)
            AddHeart(ball);
        // The count is that of tries. A leaf that another ball hides is left out and not replaced.
        for (var leaf = 0; leaf < line.Number("count", 40); leaf++)
        {
            // Balls are chosen by their radius squared, as their surface grows with it, which
            // keeps leaves about equally dense on big and small ones. With radii 1 and 2 the sum
            // is 5: a chance up to 1 takes the first ball, anything above it the second.
            var chance = random.NextSingle() * surface;
            // The search itself uses up the chance and stops where nothing is left. The last ball
            // catches what rounding may leave over.
            var ball = Array.Find(balls, ball => (chance -= ball.Radius * ball.Radius) <= 0) ?? balls[^1];
            var outwards = random.Direction();
            // The least depth is just beyond the limit of Holds, which is squared: 0.78 * 0.78 =
            // 0.608, against 0.6.
            var depth = random.Between(0.78f, 1.06f);
            if (!Array.Exists(balls, other => other != ball && other.Holds(ball.At(outwards * depth))))
                AddLeaf(ball.At(outwards * depth), outwards, depth);
        }
        return mesh;

        // Without the noise, a place at the very top that faces up gets 0.05 + 0.3 + 0.62 = 0.97,
        // and one at the foot that faces down 0.05 - 0.3 = -0.25.
        float ToneAt(Vector3 position, Vector3 outwards) => 0.05f + 0.3f * outwards.Y + 0.62f * (position.Y - foot) / height
            + 0.3f * brush.At(position.X * 1.1f + position.Z * 0.8f, position.Y * 1.3f - position.Z * 0.6f);

        void AddLeaf(Vector3 position, Vector3 outwards, float depth)
        {
            var facing = Vector3.Normalize(outwards + random.Direction() * 0.6f);
            var along = random.Direction() - Vector3.UnitY * 0.4f;
            // Taking away its part along the facing lays it into the leaf's plane. It is half a
            // leaf, from the middle to the tip, so that whole leaves are 0.8 to 1.3 times the
            // given length.
            along = Vector3.Normalize(along - facing * Vector3.Dot(along, facing)) * length * random.Between(0.4f, 0.65f);
            var across = Vector3.Cross(along, facing) * 0.6f;
            // Some are whole leaves, others a pair that grows from one stem.
            var swept = along * random.Between(-0.85f, 0.15f);
            // Depth shifts the tone by up to 0.18 either way, as (1.06 - 0.92) * 1.3 shows.
            var tone = ToneAt(position, outwards) + (depth - 0.92f) * 1.3f;
            var variation = paint.Variation(random);
            // Drawn once for the four corners, so that the wind moves the leaf without stretching
            // it.
            var sway = random.Between(0.3f, 0.6f);
            var first = mesh.Vertices.Count;
            Add(LeafCorner.Foot, -along, -0.1f);
            Add(LeafCorner.Left, across + swept, 0);
            Add(LeafCorner.Tip, along, 0.14f);
            Add(LeafCorner.Right, -across + swept, 0);
            mesh.Quad(first, first + 1, first + 2, first + 3);

            void Add(LeafCorner corner, Vector3 offset, float lighter) => mesh.Vertices.Add(new()
            {
                Position = position + offset, Corner = corner, Normal = Vector3.Normalize(outwards + facing * 0.3f + Vector3.UnitY * 0.25f), Shade = 1,
                Outline = sway, Tint = paint.At(tone + lighter) * variation,
            });
        }

        void AddHeart(Ball ball)
        {
            // A heart has twelve vertices: the lowest, two rings of five, and the highest. The
            // lower ring thus begins at first + 1 and the upper one at last - Sides, which holds
            // only while Add is called in this order.
            const int Sides = 5;
            var first = mesh.Vertices.Count;
            Add(-Vector3.UnitY);
            foreach (var (up, wide) in (ReadOnlySpan<(float, float)>)[(-0.45f, 0.85f), (0.4f, 0.9f)])
                for (var side = 0; side < Sides; side++)
                    Add(Scatter.Compass((side + up) * 360 / Sides) * wide + Vector3.UnitY * up);
            Add(Vector3.UnitY);
            var last = mesh.Vertices.Count - 1;
            for (var side = 0; side < Sides; side++)
            {
                var next = (side + 1) % Sides;
                mesh.Triangle(first, first + 1 + next, first + 1 + side);
                mesh.Quad(first + 1 + side, first + 1 + next, last - Sides + next, last - Sides + side);
                mesh.Triangle(last - Sides + side, last - Sides + next, last);
            }

            void Add(Vector3 outwards)
            {
                var position = ball.At(outwards * heart);
                mesh.Vertices.Add(new()
                {
                    Position = position, Normal = Vector3.Normalize(outwards), Shade = 1, Outline = 0.4f, Corner = LeafCorner.Heart,
                    Tint = paint.At(ToneAt(position, outwards) - 0.2f),
                });
            }
        }
    }

    /// <summary>
    /// A conifer of a radius and a height: skirts of boughs that droop to their tips, each over the next. Near the middle of the stage,
    /// sprays of needles hang over their hems.
    /// </summary>
    public static Mesh Conifer(Line line, Paint paint, Random random, bool isNear)
    {
        const int Skirts = 6, Boughs = 10, Corners = Boughs * 2;
        var size = line.Pair("of");
        var foot = line.Number("from");
        var sprays = line.Number("count");
        var length = line.Number("each", 0.5f);
        // One variation colours the whole tree, while in Broadleaf each leaf draws its own.
        var variation = paint.Variation(random);
        var cones = new List<(Vector3 Top, Vector3 Middle, float Radius, float Share)>();
        var mesh = new Mesh();
        for (var skirt = 0; skirt < Skirts; skirt++)
        {
            var share = (float)skirt / Skirts;
            var hem = float.Lerp(foot, size.Y, MathF.Pow(share, 0.9f));
            var radius = size.X * (1 - 0.86f * share) * random.Between(0.86f, 1.1f);
            // A skirt is 2.1 steps high and so reaches over the hem of the next. With a foot at 0
            // and a height of 6, the first spans 0 to 2.1 and the second begins at 1.2; the last
            // would end at 7.2 and is cut to 6.
            var top = Vector3.UnitY * MathF.Min(hem + (size.Y - foot) / Skirts * 2.1f, size.Y);
            var turn = random.Between(0, 360);
            // Only the hem drifts, and only sideways; the tops stay on the axis.
            var drift = random.Direction() with { Y = 0 } * radius * 0.1f;
            var first = mesh.Vertices.Count;
            cones.Add((top, drift + Vector3.UnitY * hem, radius, share));
            for (var corner = 0; corner < Corners; corner++)
            {
                var outwards = Scatter.Compass(turn + (corner + random.Around(0.3f)) * 360 / Corners);
                // Between the tips of two boughs the hem is short.
                var isTip = corner % 2 == 0;
                var reach = radius * (isTip ? random.Between(0.88f, 1.12f) : random.Between(0.62f, 0.76f));
                var droop = radius * (isTip ? 0.16f : -0.1f);
                Add(drift + outwards * reach + Vector3.UnitY * (hem - droop), outwards, isTip ? 0.75f + 0.25f * share : 0.3f);
                // The top is added again for each corner, with a normal and a tone of its own. Hem
                // corners therefore lie two apart, which the triangles below and AddUnderside
                // count on.
                Add(top, outwards, 0.12f + 0.2f * share);
            }
            for (var corner = 0; corner < Corners; corner++)
                mesh.Triangle(first + corner * 2, first + (corner + 1) % Corners * 2, first + corner * 2 + 1);
            if (skirt == 0)
                AddUnderside(first, top * 0.8f);
        }
        // Sprays come last, so that from the same state of the Random a near tree and a far one
        // have the same skirts.
        if (isNear)
            for (var spray = 0; spray < sprays; spray++)
                AddSpray();
        return mesh;

        // Whoever stands beneath the lowest boughs looks into them.
        void AddUnderside(int hem, Vector3 middle)
        {
            var dark = paint.At(0) * variation * 0.9f;
            var first = mesh.Vertices.Count;
            mesh.Vertices.Add(new() { Position = middle, Normal = -Vector3.UnitY, Shade = 1, Tint = dark, Corner = LeafCorner.Heart });
            // Copies of the hem's corners close the skirt without a gap, so the skirt must already
            // be in the mesh.
            for (var corner = 0; corner < Corners; corner++)
                mesh.Vertices.Add(mesh.Vertices[hem + corner * 2] with { Normal = -Vector3.UnitY, Tint = dark });
            // The corners run the other way round than in the skirt, as these triangles face down.
            for (var corner = 0; corner < Corners; corner++)
                mesh.Triangle(first, first + 1 + (corner + 1) % Corners, first + 1 + corner);
        }

        // It is as slender as a bough's tip, points down and outwards, and hardly differs in tone from what it lies on.
        void AddSpray()
        {
            // Skirts are chosen by their radius, in the same way as the balls of Broadleaf.
            var chance = random.NextSingle() * cones.Sum(static cone => cone.Radius);
            var (top, middle, radius, share) = cones.FirstOrDefault(cone => (chance -= cone.Radius) <= 0, cones[^1]);
            var outwards = Scatter.Compass(random.Between(0, 360));
            // 0 would be the skirt's top and 1 its hem, so the sprays begin low on it and some
            // hang past its edge.
            var down = random.Between(0.72f, 1.04f);
            var slope = middle + outwards * radius - top;
            var facing = Vector3.Normalize(outwards + Vector3.UnitY * 0.5f + random.Direction() * 0.25f);
            var along = Vector3.Normalize(slope) + random.Direction() * 0.3f + outwards * 0.15f;
            // Sprays shorten upwards: on the last skirt the share is 5/6, which leaves 0.625 of
            // their length.
            along = Vector3.Normalize(along - facing * Vector3.Dot(along, facing)) * length * random.Between(0.4f, 0.62f) * (1 - 0.45f * share);
            var across = Vector3.Cross(along, facing) * 0.26f;
            var position = top + slope * down + facing * 0.05f;
            var tone = 0.34f + 0.2f * share + random.Around(0.08f);
            var first = mesh.Vertices.Count;
            AddCorner(LeafCorner.Foot, -along, -0.2f);
            AddCorner(LeafCorner.Left, across, 0);
            AddCorner(LeafCorner.Tip, along, 0.16f);
            AddCorner(LeafCorner.Right, -across, 0);
            mesh.Quad(first, first + 1, first + 2, first + 3);

            void AddCorner(LeafCorner corner, Vector3 offset, float lighter) => mesh.Vertices.Add(new()
            {
                Position = position + offset, Corner = corner, Normal = facing, Shade = 1, Outline = 0.2f,
                Tint = paint.At(tone + lighter) * variation,
            });
        }

        void Add(Vector3 position, Vector3 outwards, float tone) => mesh.Vertices.Add(new()
        {
            Position = position, Normal = Vector3.Normalize(outwards + Vector3.UnitY * 0.5f), Shade = 1, Tint = paint.At(tone) * variation,
            Corner = LeafCorner.Heart,
        });
    }

    /// <summary>
    /// As a record it is compared by its values: two balls with the same numbers count as one when
    /// Broadleaf looks for others that hide a leaf.
    /// </summary>
    sealed record Ball(Vector3 Middle, float Radius)
    {
        /// <summary>
        /// Worked out only on construction, so a copy made using "with" and another radius would
        /// keep the old radii.
        /// </summary>
        readonly Vector3 radii = new(Radius, Radius * Flatness, Radius);

        /// <summary>
        /// A direction of length 1 ends on the surface, a shorter one inside.
        /// </summary>
        public Vector3 At(Vector3 outwards) => Middle + outwards * radii;

        /// <summary>Whether a position lies so deep that leaves there are hidden.</summary>
        public bool Holds(Vector3 position) => ((position - Middle) / radii).LengthSquared() < 0.6f;
    }
}
