using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>
/// Trees, hills and mountains far away. As on a painted backdrop there is only the side that looks towards the middle of the stage, so
/// that no triangle is wasted.
/// </summary>
/// <param name="toMiddle">The level direction to the middle of the stage.</param>
sealed class Backdrop(Vector3 toMiddle, Random random)
{
    static readonly NoiseField noise = new(seed: 4711);

    readonly Vector3 across = Vector3.Cross(Vector3.UnitY, toMiddle);
    readonly Mesh mesh = new();

    /// <summary>
    /// Foliage in balls of x:y:z:radius, whose x runs across the picture and z away from it. Each is a bulging disc with single strokes
    /// of the brush on it. Where one ball stands before another, its light top meets the other's dark foot.
    /// </summary>
    public Mesh Copse(Line line, Paint paint)
    {
        const int SmoothCorners = 9;
        // How much deeper the corners between two lobes lie.
        const float Notch = 0.17f;
        const float Bulge = 0.62f;
        // What lies lower is in the ground.
        const float Roots = -0.1f;
        var balls = line.List("of", 4);
        var loose = line.Number("loose");
        var strokes = line.Number("strokes");
        var lobes = (int)line.Number("lobes");
        var corners = lobes > 0 ? lobes * 2 : SmoothCorners;
        var taper = line.Number("taper");
        var side = random.Next(2) * 2 - 1;
        var foot = balls.Min(static ball => ball[1] - ball[3]);
        var height = balls.Max(static ball => ball[1] + ball[3]) - foot;
        foreach (var ball in balls)
        {
            var radius = ball[3] * (1 + random.Around(loose));
            var middle = across * ball[0] * side + Vector3.UnitY * ball[1] - toMiddle * ball[2]
                + random.Direction() * new Vector3(1, 0.4f, 1) * loose * radius;
            var variation = paint.Variation(random);
            AddDisc();
            for (var stroke = 0; stroke < strokes; stroke++)
                AddStroke();

            void AddDisc()
            {
                var first = Add(Vector3.UnitY * 0.1f, Bulge);
                var turn = random.Between(0, 360);
                for (var corner = 0; corner < corners; corner++)
                    Add(Around(turn + (corner + random.Around(0.35f)) * 360 / corners)
                        * (random.Between(0.86f, 1.08f) + (lobes > 0 ? (0.5f - corner % 2) * Notch : 0)), 0);
                for (var corner = 0; corner < corners; corner++)
                {
                    var (here, next) = (first + 1 + corner, first + 1 + (corner + 1) % corners);
                    if (MathF.Max(middle.Y, MathF.Max(mesh.Vertices[here].Position.Y, mesh.Vertices[next].Position.Y)) > Roots)
                        mesh.Triangle(first, here, next);
                }
            }

            // Those at the edge break the outline. There are few below, where it is dark.
            void AddStroke()
            {
                var reach = random.Between(0.3f, 0.98f);
                var at = Around(random.Between(-30, 210)) * reach;
                var tip = Around(random.Between(0, 360)) * random.Between(0.24f, 0.4f);
                var half = Vector3.Cross(toMiddle, tip) * 0.75f;
                var before = Bulge * (1 - reach) + 0.08f;
                var first = Add(at + tip, before, lighter: 0.22f);
                Add(at - tip * 0.7f + half, before, lighter: 0.08f);
                Add(at - tip * 0.7f - half, before, lighter: 0.08f);
                mesh.Triangle(first, first + 1, first + 2);
            }

            int Add(Vector3 outwards, float before, float lighter = 0)
            {
                var slim = 1 - taper * outwards.Y;
                var position = middle + (outwards * new Vector3(slim, 1, slim) + toMiddle * before) * radius;
                var tone = 0.05f + 0.5f * outwards.Y + 0.5f * (position.Y - foot) / height + lighter;
                return AddVertex(position, outwards + toMiddle * (0.2f + before), paint.At(tone) * variation);
            }
        }
        return mesh.Change(static vertex => vertex with { Corner = LeafCorner.Heart });

        Vector3 Around(float degrees) => across * float.CosPi(degrees / 180) + Vector3.UnitY * float.SinPi(degrees / 180) * 0.85f;
    }

    /// <summary>A conifer of a radius and a height: two skirts of boughs, one before the other.</summary>
    public Mesh Conifer(Line line, Paint paint)
    {
        var size = line.Pair("of");
        var variation = paint.Variation(random);
        AddSkirt(1, -0.06f, 0.7f);
        AddSkirt(0.64f, 0.36f + random.Around(0.05f), 1);
        return mesh;

        void AddSkirt(float wide, float hem, float top)
        {
            var first = Add(0, top, 0.55f * top);
            Add(-wide, hem + random.Around(0.04f), 0.1f + hem);
            Add(wide, hem + random.Around(0.04f), 0.1f + hem);
            mesh.Triangle(first, first + 1, first + 2);
        }

        int Add(float x, float y, float tone) => AddVertex(
            across * x * size.X + Vector3.UnitY * y * size.Y + toMiddle * (1 - y) * size.X * 0.5f,
            toMiddle + across * x + Vector3.UnitY * 0.3f, paint.At(tone) * variation);
    }

    /// <summary>
    /// A mountain of radius and height 1 with its shoulders. Spurs come down from its skyline, with gullies between them in which snow
    /// lies lowest.
    /// </summary>
    public Mesh Range(Line line, Paint paint, Paint snow)
    {
        const int Spurs = 11, Columns = Spurs * 2, Rows = 5;
        var snowLine = line.Number("snow", 2);
        (float At, float Height, float Width)[] tops =
        [
            (random.Around(0.15f), 1, 0.95f),
            (random.Between(0.35f, 0.6f), random.Between(0.42f, 0.72f), 0.6f),
            (random.Between(-0.6f, -0.35f), random.Between(0.42f, 0.72f), 0.6f),
        ];
        var points = new Vector3[Columns + 1, Rows + 1];
        for (var column = 0; column <= Columns; column++)
        {
            var x = (column + random.Around(0.3f)) * 2 / Columns - 1;
            // One column stands on each top, or it would be cut off.
            foreach (var top in tops)
                if (column == (int)MathF.Round((top.At + 1) / 2 * Columns))
                    x = top.At;
            var skyline = tops.Max(top => top.Height * (1 - MathF.Pow(MathF.Min(MathF.Abs(x - top.At) / top.Width, 1), 0.85f)));
            var isSpur = column % 2 == 1;
            var steep = isSpur ? random.Between(1, 1.25f) : random.Between(1.6f, 2.1f);
            var wander = random.Around(0.16f) * skyline;
            for (var row = 0; row <= Rows; row++)
            {
                // There is most to see at the top.
                var down = MathF.Pow((float)row / Rows, 1.35f);
                var height = skyline * (MathF.Pow(1 - down, steep) + (row is 0 or Rows ? 0 : random.Around(0.03f)));
                points[column, row] = across * (x * (1 + 0.3f * down) + wander * down + random.Around(0.02f)) + Vector3.UnitY * height
                    + toMiddle * (down + random.Around(0.03f)) * (0.35f + 0.65f * skyline);
            }
        }
        for (var column = 0; column < Columns; column++)
            for (var row = 0; row < Rows; row++)
            {
                var (left, right) = (points[column, row], points[column + 1, row]);
                var (lowerLeft, lowerRight) = (points[column, row + 1], points[column + 1, row + 1]);
                AddFacet(left, lowerLeft, lowerRight);
                AddFacet(left, lowerRight, right);
            }
        return mesh;

        void AddFacet(params ReadOnlySpan<Vector3> corners)
        {
            var cover = (corners[0].Y + corners[1].Y + corners[2].Y) / 3 > snowLine + random.Around(0.1f) ? snow : paint;
            var tint = cover.Variation(random);
            var first = mesh.Vertices.Count;
            mesh.Face(1, corners);
            foreach (ref var vertex in mesh.Span[first..])
                vertex.Tint = cover.At(vertex.Position.Y) * tint;
        }
    }

    /// <summary>A hill of radius and height 1, with meadows between its woods.</summary>
    public Mesh Hill(Paint paint)
    {
        const int Columns = 16, Rows = 4, Trees = 140;
        // How much warmer and lighter meadows are than the paint's lightest colour, in their shade and in the sun.
        Vector3 shaded = new(1.02f, 1, 1), sunny = new(1.4f, 1.18f, 0.94f);
        // Where in the noise this hill lies.
        var (east, north) = (random.Between(0, 100), random.Between(0, 100));
        var variation = paint.Variation(random);
        mesh.Append(Mesh.Sheet(Columns, Rows, (u, v) => At(u * 2 - 1, v)));
        mesh.Change(vertex => vertex with { Tint = GroundAt(vertex.Uv.X * 2 - 1, vertex.Uv.Y), Uv = default });
        for (var tree = 0; tree < Trees; tree++)
        {
            var (x, down) = (random.Around(0.96f), random.Between(0, 0.85f));
            if (WoodsAt(x, down) > 0)
                AddTree(At(x, down) + toMiddle * 0.02f, random.Between(0.018f, 0.034f), paint.Variation(random) * variation);
        }
        return mesh;

        Vector3 At(float x, float down)
        {
            var skyline = (1 - x * x) * (0.5f + 0.62f * noise.At(east + x * 2.6f, north));
            var height = skyline * (1 - down * down + 0.12f * (noise.At(east + x * 5, north + down * 3) - 0.5f));
            return across * x + Vector3.UnitY * height + toMiddle * down * (0.3f + 0.7f * skyline);
        }

        // Above zero there are woods.
        float WoodsAt(float x, float down) => noise.At(north + x * 3, east + down * 2.2f) - 0.44f;

        Vector3 GroundAt(float x, float down)
        {
            var meadow = paint.At(1) * Vector3.Lerp(shaded, sunny, noise.At(east + x * 5, east + down * 3));
            return variation * Vector3.Lerp(meadow, paint.At(0.2f), Easing.Step(-0.06f, 0.06f, WoodsAt(x, down)));
        }

        void AddTree(Vector3 foot, float size, Vector3 tint)
        {
            var first = Add(0, 4.5f, 0.75f);
            Add(-0.7f, -1, 0.1f);
            Add(0.7f, -1, 0);
            mesh.Triangle(first, first + 1, first + 2);

            int Add(float aside, float up, float tone) => AddVertex(
                foot + (across * aside + Vector3.UnitY * up) * size, toMiddle + Vector3.UnitY, paint.At(tone) * tint);
        }
    }

    /// <summary>Returns its index.</summary>
    int AddVertex(Vector3 position, Vector3 normal, Vector3 tint)
    {
        mesh.Vertices.Add(new() { Position = position, Normal = Vector3.Normalize(normal), Shade = 1, Tint = tint });
        return mesh.Vertices.Count - 1;
    }
}
