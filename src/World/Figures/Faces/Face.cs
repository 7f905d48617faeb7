using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>
/// The head without hair, in shares of its height. Lids, lashes, brows and mouth are lines on the plane of the face that are
/// laid onto the skin; built for another expression the same vertices stand elsewhere, and that difference is a morph.
/// </summary>
sealed class Face
{
    public const float MouthHeight = 0.136f;

    const int LidSteps = 11;

    /// <summary>How far behind its surface an eye turns, and how deep iris and white lie behind the lids.</summary>
    const float EyeRadius = 0.22f, IrisDepth = 0.011f, WhiteDepth = 0.022f;

    readonly FaceTraits traits;
    readonly Eye eye;
    readonly List<SkinPoint> points = [];
    readonly List<(int A, int B, int C)> triangles;

    public HeadShape Head { get; }

    public Face(FaceTraits traits)
    {
        this.traits = traits;
        Head = new(traits);
        eye = new(traits);
        ScatterPoints();
        triangles = Triangulation.Of([.. points.Select(point => new Vector2(point.Angle * 0.36f, point.Y))]);
        triangles.RemoveAll(triangle => IsEyeHole(triangle.A, triangle.B, triangle.C));
    }

    /// <summary>The point around which an eye turns.</summary>
    public Vector3 EyeBall(int side) => Mirror(Head.OnFace(Eye.Centre.X, Eye.Centre.Y, -EyeRadius), side);

    public Mesh Build(Expression face, FacePaint paint)
    {
        var mesh = new Mesh();
        mesh.Append(Skin(face), paint.Skin);
        for (var side = -1; side <= 1; side += 2)
        {
            var open = side > 0 ? face.LeftLid : face.RightLid;
            mesh.Append(EyeShell(side, Eye.Centre, new(1.3f * eye.HalfWidth, 0.105f), WhiteDepth), paint.White);
            mesh.Append(LidRim(side, open, face), paint.LidRim);
            mesh.Append(Strip(side, UpperLash(open, face), 0.004f, 0.008f), paint.Lash);
            foreach (var lash in LooseLashes(open, face))
                mesh.Append(Strip(side, lash, 0.006f, 0.006f), paint.Lash);
            mesh.Append(Strip(side, LowerLash(open, face), 0.003f, 0.003f), paint.LashSoft);
            mesh.Append(Strip(side, Crease(open, face), 0.003f, 0.003f), paint.Crease);
            // Brows without any light of their own are those that show through a fringe.
            mesh.Append(Strip(side, Brow(face), 0.005f, 0.005f).Change(vertex => vertex with { Shade = 0 }), paint.Brow);
            mesh.Append(BlushStrokes(side, face), paint.Blush);
            mesh.Append(Ear(side), paint.Skin);
        }
        mesh.Append(Mouth(face), paint.Mouth);
        return mesh;
    }

    /// <summary>The iris of one eye: it hangs on the eye's bone, the rest of the face on the head's.</summary>
    public Mesh Iris(int side, Expression face) => EyeShell(side, Eye.Centre + new Vector2(-0.006f, 0.006f),
        new Vector2(0.063f * traits.EyeWidth, 0.075f * MathF.Sqrt(traits.EyeHeight)) * face.Iris, IrisDepth);

    void ScatterPoints()
    {
        for (var side = -1; side <= 1; side += 2)
            foreach (var (ring, scale) in (ReadOnlySpan<(int, float)>)[(0, 1), (1, 1.16f), (2, 1.4f)])
                for (var step = 0; step < 2 * LidSteps - 2; step += ring == 2 ? 2 : 1)
                    points.Add(SkinPoint.OnLid(this, side, step, ring, scale));

        float[] angles = [0, 0.035f, 0.09f, 0.2f, 0.36f, 0.54f, 0.72f, 0.92f, 1.15f, 1.42f, 1.8f, 2.4f, MathF.PI];
        float[] heights =
            [0, 0.006f, 0.02f, 0.045f, 0.08f, 0.12f, 0.155f, 0.185f, 0.215f, 0.24f, 0.265f, 0.295f, 0.33f, 0.38f, 0.43f, 0.49f, 0.57f, 0.68f, 0.82f];
        foreach (var y in heights)
            foreach (var angle in angles)
                for (var side = -1; side <= (angle == 0 ? -1 : 1); side += 2)
                    if (!IsNearEye(Head.At(angle, y)))
                        points.Add(new(angle * side, y, -1, side, 0));
    }

    bool IsNearEye(Vector3 place)
    {
        var (x, y) = ((place.X - Eye.Centre.X) / (eye.HalfWidth * 1.55f), (place.Y - Eye.Centre.Y) / (0.067f * traits.EyeHeight * 1.68f));
        return x * x + y * y < 1 && place.Z > 0;
    }

    bool IsEyeHole(int a, int b, int c) =>
        points[a].Ring == 0 && points[b].Ring == 0 && points[c].Ring == 0 && points[a].Side == points[b].Side && points[b].Side == points[c].Side;

    Mesh Skin(Expression face)
    {
        var mesh = new Mesh();
        foreach (var point in points)
        {
            var (angle, y) = point.Ring >= 0 ? LidPoint(point, face) : (point.Angle, point.Y);
            var place = Head.At(angle, y);
            // An open mouth takes the chin along.
            place.Y -= face.MouthOpen * 0.16f * Math.Clamp((0.15f - y) / 0.1f, 0, 1) * Math.Clamp(place.Z / 0.2f, 0, 1);
            // Around the eyes an outline would show through their openings.
            mesh.Add(place, FacePaint.Place(place.X, y), point.Ring switch { 0 or 1 => 0, 2 => 0.5f, _ => 1 });
        }
        foreach (var (a, b, c) in triangles)
            mesh.Triangle(a, b, c);
        mesh.Smooth();
        // Toon light shows every dent of a face; most of the normal is that of a ball.
        return mesh.Change(vertex => vertex with
        {
            Normal = Vector3.Normalize(Vector3.Lerp(vertex.Normal, Vector3.Normalize(vertex.Position - new Vector3(0, 0.25f, -0.15f)), 0.75f)),
        });
    }

    (float Angle, float Y) LidPoint(SkinPoint point, Expression face)
    {
        var open = point.Side > 0 ? face.LeftLid : face.RightLid;
        var (now, rest) = (Outline(point.Index, open, face), Outline(point.Index, 1, Expression.Calm));
        var follow = point.Ring switch { 0 => 1, 1 => 0.45f, _ => 0.12f };
        var place = Eye.Centre + (rest - Eye.Centre) * point.Scale + (now - rest) * follow;
        return (Head.AngleAt(place.X, place.Y) * point.Side, place.Y);
    }

    /// <summary>The edge of the eye's opening, once around from the inner corner over the upper lid.</summary>
    Vector2 Outline(int step, float open, Expression face)
    {
        var s = step < LidSteps ? -1 + 2f * step / (LidSteps - 1) : 1 - 2f * (step - LidSteps + 1) / (LidSteps - 1);
        return step < LidSteps ? eye.UpperLid(Even(s), open, face) : eye.LowerLid(Even(s), open, face);
    }

    // Closer steps near the corners, where the lids bend most.
    static float Even(float s) => MathF.Sin(s * MathF.PI / 2) * 0.5f + s * 0.5f;

    /// <summary>An oval that lies behind the skin and follows its curve.</summary>
    Mesh EyeShell(int side, Vector2 middle, Vector2 half, float depth)
    {
        const int Around = 20;
        var mesh = new Mesh();
        Vector3 At(float x, float y) => Mirror(Head.OnFace(middle.X + x * side, middle.Y + y) - Vector3.UnitZ * depth, side);
        mesh.Add(At(0, 0), new(0.5f, 0.5f), 0);
        for (var ring = 1; ring <= 2; ring++)
            for (var step = 0; step < Around; step++)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / Around);
                mesh.Add(At(cos * half.X * ring / 2, sin * half.Y * ring / 2), new(0.5f + cos * ring / 4, 0.5f - sin * ring / 4), 0);
            }
        for (var step = 0; step < Around; step++)
        {
            var next = (step + 1) % Around;
            mesh.Triangle(0, 1 + step, 1 + next);
            mesh.Quad(1 + step, 1 + Around + step, 1 + Around + next, 1 + next);
        }
        return Facing(mesh, side);
    }

    /// <summary>The thickness of the lids, from their edge back to the eyeball.</summary>
    Mesh LidRim(int side, float open, Expression face)
    {
        const int Count = 2 * LidSteps - 2;
        var mesh = new Mesh();
        for (var step = 0; step <= Count; step++)
        {
            var edge = Outline(step % Count, open, face);
            var place = Head.OnFace(edge.X, edge.Y);
            var isUpper = step is > 1 and < LidSteps;
            var inner = Eye.Centre + (edge - Eye.Centre) * 1.04f;
            mesh.Add(Mirror(place, side), new(0.5f, isUpper ? 0 : 1), 0);
            mesh.Add(Mirror(Head.OnFace(inner.X, inner.Y) - new Vector3(0, 0, 0.030f), side), new(0.5f, isUpper ? 0 : 1), 0);
        }
        for (var step = 0; step < Count; step++)
            Strip(mesh, 2 * step, side > 0);
        return Facing(mesh, side);
    }

    List<(Vector2 Inner, Vector2 Outer)> UpperLash(float open, Expression face)
    {
        var line = new List<(Vector2, Vector2)>();
        for (var step = 0; step < LidSteps; step++)
        {
            var s = Even(-1 + 2f * step / (LidSteps - 1));
            var edge = eye.UpperLid(s, open, face);
            var width = LashWidth[s] * (0.62f + 0.38f * MathF.Min(open, 1));
            line.Add((edge - new Vector2(0, 0.003f), edge + Vector2.Normalize(new(s * 0.62f, 1)) * width));
        }
        // The outer end runs out into a wing.
        var tip = eye.UpperLid(1, open, face) + new Vector2(0.030f, 0.012f * open - 0.006f);
        line.Add((tip, tip));
        return line;
    }

    static readonly Curve LashWidth = new((-1, 0.002f), (-0.7f, 0.014f), (-0.1f, 0.023f), (0.6f, 0.027f), (1, 0.020f));

    /// <summary>Two lashes that stand up from the line, and the stroke that closes the outer corner.</summary>
    IEnumerable<List<(Vector2 Inner, Vector2 Outer)>> LooseLashes(float open, Expression face)
    {
        (float, Vector2)[] lashes = [(0.42f, new(0.036f, 0.026f)), (0.78f, new(0.042f, 0.020f))];
        foreach (var (s, reach) in lashes)
        {
            var root = eye.UpperLid(s, open, face) + new Vector2(0, 0.006f);
            var tip = root + reach with { Y = reach.Y * (open * 1.5f - 0.5f) };
            yield return [(root + new Vector2(0.008f, -0.004f), root + new Vector2(-0.010f, 0.012f)), (tip, tip)];
        }
        var (corner, end) = (eye.UpperLid(1, open, face), eye.LowerLid(0.74f, open, face));
        var middle = eye.LowerLid(0.92f, open, face);
        yield return [(end, end), (middle + new Vector2(0.007f, -0.002f), middle - new Vector2(0.003f, 0)),
            (corner + new Vector2(0.012f, 0.002f), corner + new Vector2(-0.008f, 0.004f))];
    }

    List<(Vector2 Inner, Vector2 Outer)> LowerLash(float open, Expression face)
    {
        var line = new List<(Vector2, Vector2)>();
        for (var step = 0; step <= 7; step++)
        {
            var s = -0.45f + 1.15f * step / 7;
            var edge = eye.LowerLid(s, open, face);
            var width = 0.0065f * MathF.Sin(MathF.PI * MathF.Pow((step + 0.3f) / 7.6f, 1.6f));
            line.Add((edge + new Vector2(0, 0.001f), edge - new Vector2(0, width)));
        }
        line.Reverse();
        return line;
    }

    List<(Vector2 Inner, Vector2 Outer)> Crease(float open, Expression face)
    {
        var line = new List<(Vector2, Vector2)>();
        for (var step = 0; step <= 8; step++)
        {
            var s = -0.72f + 1.3f * step / 8;
            var edge = Vector2.Lerp(eye.UpperLid(s, open, face), eye.UpperLid(s, 1, Expression.Calm), 0.55f) + new Vector2(0, 0.037f + 0.002f * s);
            var width = 0.0046f * MathF.Sin(MathF.PI * (step + 0.4f) / 8.8f);
            line.Add((edge, edge + new Vector2(0, width)));
        }
        return line;
    }

    List<(Vector2 Inner, Vector2 Outer)> Brow(Expression face)
    {
        var line = new List<(Vector2, Vector2)>();
        for (var step = 0; step <= 8; step++)
        {
            var t = step / 8f;
            var inner = 1 - t;
            var place = new Vector2(
                0.082f + 0.190f * t - 0.006f * MathF.Max(0, -face.BrowTilt) / 0.03f,
                0.490f + 0.024f * MathF.Sin(MathF.PI * (0.14f + 0.66f * t)) - 0.014f * t + traits.BrowTilt * (t - 0.5f) + face.BrowHeight
                    + face.BrowTilt * (inner * inner - 0.35f));
            var width = traits.Brow * 0.0115f * MathF.Pow(MathF.Sin(MathF.PI * (0.16f + 0.82f * t)), 0.7f) * (1 - 0.3f * t);
            line.Add((place - new Vector2(0, width / 2), place + new Vector2(0, width / 2)));
        }
        return line;
    }

    Mesh BlushStrokes(int side, Expression face)
    {
        var mesh = new Mesh();
        for (var stroke = 0; stroke < 3; stroke++)
        {
            var foot = new Vector2(0.172f + 0.028f * stroke, 0.222f + 0.003f * stroke);
            var half = new Vector2(0.0036f, 0) * face.Blush;
            var top = foot + new Vector2(0.016f, 0.040f) * face.Blush;
            // Without blush the strokes wait as points below the skin.
            mesh.Append(Strip(side, [(top, top), (Vector2.Lerp(foot, top, 0.5f) + half, Vector2.Lerp(foot, top, 0.5f) - half), (foot, foot)], face.Blush * 0.006f - 0.003f, face.Blush * 0.006f - 0.003f));
        }
        return mesh;
    }

    static Mesh Ear(int side)
    {
        var mesh = Mesh.Sheet(10, 4, (u, v) =>
        {
            // Out from the head to the rim, and in again to the hollow.
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (size, out_) = (int)MathF.Round(v * 4) switch { 0 => (0.62f, 0.276f), 1 => (1f, 0.322f), 2 => (0.90f, 0.334f), 3 => (0.66f, 0.316f), _ => (0.05f, 0.306f) };
            var y = cos * size * (cos > 0 ? 0.066f : 0.078f);
            return new(out_ + 0.038f + 0.10f * y, 0.325f + y, -0.07f - sin * size * 0.042f - 0.25f * y);
        }).Change(vertex => vertex with { Uv = new(0.95f, 0.9f), Shade = vertex.Uv.Y > 0.7f ? 0.72f : 1, Outline = vertex.Uv.Y < 0.6f ? 0.6f : 0 });
        return side > 0 ? mesh : mesh.Transform(Matrix4x4.CreateScale(-1, 1, 1));
    }

    Mesh Mouth(Expression face)
    {
        const int Columns = 14;
        var mesh = new Mesh();
        for (var column = 0; column <= Columns; column++)
        {
            var s = MathF.Sin((-1 + 2f * column / Columns) * MathF.PI / 2);
            var x = s * face.MouthWidth;
            var bulge = MathF.Pow(MathF.Max(0, 1 - s * s), 0.6f);
            var middle = MouthHeight + face.MouthCurve * (s * s - 0.5f);
            var top = middle + face.MouthOpen * (1 - face.MouthFlat) * 0.5f * bulge;
            var bottom = middle - face.MouthOpen * (1 - (1 - face.MouthFlat) * 0.5f) * bulge;
            // The line around the mouth is thick in the middle and thins out towards the corners.
            var line = 0.0038f - 0.0010f * MathF.Cos(s * 4.2f);
            float[] heights = [top + line, top, float.Lerp(top, bottom, 0.5f), bottom, bottom - line * 0.8f];
            float[] rows = [0, 0.12f, 0.5f, 0.88f, 1];
            for (var row = 0; row < 5; row++)
                mesh.Add(Head.OnFace(x, heights[row], 0.005f), new(0.5f + 0.5f * s, rows[row]), 0);
        }
        for (var column = 0; column < Columns; column++)
            for (var row = 0; row < 4; row++)
            {
                var corner = column * 5 + row;
                mesh.Quad(corner, corner + 1, corner + 6, corner + 5);
            }
        return Facing(mesh, 1);
    }

    /// <summary>A band between two lines on the left half of the face, or its mirror image.</summary>
    Mesh Strip(int side, List<(Vector2 Inner, Vector2 Outer)> line, float innerLift, float outerLift)
    {
        var mesh = new Mesh();
        for (var index = 0; index < line.Count; index++)
        {
            var u = (float)index / (line.Count - 1);
            var (inner, outer) = line[index];
            mesh.Add(Mirror(Head.OnFace(inner.X, inner.Y, innerLift), side), new(u, 1), 0);
            mesh.Add(Mirror(Head.OnFace(outer.X, outer.Y, outerLift), side), new(u, 0), 0);
        }
        for (var index = 0; index + 1 < line.Count; index++)
            Strip(mesh, 2 * index, side > 0);
        return Facing(mesh, side);
    }

    static void Strip(Mesh mesh, int corner, bool isLeft)
    {
        if (isLeft)
            mesh.Quad(corner, corner + 2, corner + 3, corner + 1);
        else
            mesh.Quad(corner, corner + 1, corner + 3, corner + 2);
    }

    // Lines of a drawing take the same light as the middle of the face.
    static Mesh Facing(Mesh mesh, int side) =>
        mesh.Change(vertex => vertex with { Normal = Vector3.Normalize(new(0.2f * side, 0.1f, 1)) });

    static Vector3 Mirror(Vector3 place, int side) => place with { X = place.X * side };

    static Vector2 Across(Vector2 along) => new(-along.Y, along.X);

    /// <param name="Ring">0 on the edge of an eye, 1 and 2 around it, −1 elsewhere.</param>
    readonly record struct SkinPoint(float Angle, float Y, int Ring, int Side, int Index, float Scale = 1)
    {
        public static SkinPoint OnLid(Face face, int side, int index, int ring, float scale)
        {
            var point = new SkinPoint(0, 0, ring, side, index, scale);
            var (angle, y) = face.LidPoint(point, Expression.Calm);
            return point with { Angle = angle, Y = y };
        }
    }
}
