using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// The head without hair, in shares of its height. Lids, lashes, brows and mouth are lines on the plane of the face
/// that are laid onto the skin; built for another expression the same vertices stand elsewhere, and that difference is
/// a morph.
/// </summary>
sealed partial class Face
{
    /// <summary>The centre of the sphere from which a face takes its normals.</summary>
    public static readonly Vector3 ShadingCentre = new(0, 0.25f, -0.15f);

    float MouthHeight => traits.MouthHeight;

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

    /// <summary>The centre of rotation of an eye.</summary>
    public Vector3 EyeBall(int side) => Mirror(Head.OnFace(Eye.Centre.X, Eye.Centre.Y, -EyeRadius), side);

    /// <summary>The skin, with eyes and all that can appear on it; its lines are drawn by <see cref="Lines"/>.</summary>
    public Mesh Build(Expression face, FacePaint paint)
    {
        var mesh = new Mesh();
        mesh.Append(Skin(face), paint.Skin);
        for (var side = -1; side <= 1; side += 2)
        {
            var open = side > 0 ? face.LeftLid : face.RightLid;
            mesh.Append(EyeShell(side, Eye.Centre, new(1.3f * eye.HalfWidth, 0.105f), WhiteDepth), paint.White);
            mesh.Append(LidRim(side, open, face), paint.LidRim);
            mesh.Append(BlushStrokes(side, face), paint.Blush);
            mesh.Append(Flush(side, FacePaint.Cheek, FacePaint.CheekSize, 2 * face.Blush), paint.Flushed);
            mesh.Append(Ear(side), paint.Skin);
        }
        mesh.Append(Flush(1, FacePaint.Nose, FacePaint.NoseSize, face.Sore), paint.Flushed);
        return mesh.Append(Sweat(1, new(0.255f, 0.262f), 0.062f * face.Sweat), paint.Water);
    }

    /// <summary>
    /// The lines of lashes, brows and mouth. In a face that is seen small they would be thinner than a pixel: there are fewer, and
    /// bolder ones.
    /// </summary>
    public Mesh Lines(Expression face, FacePaint paint, bool isSmall)
    {
        var mesh = new Mesh();
        for (var side = -1; side <= 1; side += 2)
        {
            var open = side > 0 ? face.LeftLid : face.RightLid;
            mesh.Append(Strip(side, UpperLash(open, face, isSmall), 0.004f, 0.008f), paint.Lash);
            if (!isSmall)
            {
                foreach (var lash in LooseLashes(open, face))
                    mesh.Append(Strip(side, lash, 0.006f, 0.006f), paint.Lash);
                mesh.Append(Strip(side, LowerLash(open, face), 0.003f, 0.003f), paint.LashSoft);
                mesh.Append(Strip(side, Crease(open, face), 0.003f, 0.003f), paint.Crease);
            }
            mesh.Append(Tear(side, open, face, isSmall), paint.Water);
            // Brows without any light of their own are those that show through a fringe.
            mesh.Append(Strip(side, Brow(side, face, isSmall), 0.005f, 0.005f).Change(vertex => vertex with { Shade = 0 }), paint.Brow);
        }
        return mesh.Append(Mouth(face, isSmall), paint.Mouth);
    }

    /// <summary>
    /// The light that swims in wet eyes, in shares of the iris: a pool in its own colour at the lower edge, and two reflections that
    /// have broken apart.
    /// </summary>
    static readonly (Vector2 At, Vector2 Size, Vector2 Colour, float Lift)[] swimming =
    [
        (new(0, -0.56f), new(0.66f, 0.26f), FacePaint.Glow, 0.002f),
        (new(0.36f, -0.34f), new(0.20f, 0.17f), FacePaint.Gleam, 0.004f),
        (new(-0.20f, -0.58f), new(0.30f, 0.09f), FacePaint.Gleam, 0.004f),
    ];

    /// <summary>The iris of one eye: it hangs on the eye's bone, the rest of the face on the head's.</summary>
    public Mesh Iris(int side, Expression face, bool isSmall)
    {
        var middle = Eye.Centre + new Vector2(face.Gaze.X * side - 0.006f, face.Gaze.Y + 0.006f);
        var half = new Vector2(0.069f * traits.EyeWidth, 0.079f * MathF.Sqrt(traits.EyeHeight)) * face.Iris * traits.Iris
            * (isSmall ? 1.2f : 1);
        var mesh = EyeShell(side, middle, half, IrisDepth, isSmall ? 8 : 20);
        foreach (var (at, size, colour, lift) in swimming)
        {
            // In dry eyes it is a point behind the iris.
            var depth = IrisDepth + (face.Wet > 0 ? -lift : lift);
            mesh.Append(EyeShell(side, middle + half * at * new Vector2(side, 1), half * size * face.Wet, depth, corners: 8)
                .Change(vertex => vertex with { Uv = colour }));
        }
        return mesh;
    }

    void ScatterPoints()
    {
        for (var side = -1; side <= 1; side += 2)
            foreach (var (ring, scale) in (ReadOnlySpan<(int, float)>)[(0, 1), (1, 1.16f), (2, 1.4f)])
                for (var step = 0; step < 2 * LidSteps - 2; step++)
                    if (ring < 2 || step % 2 == 0 || IsBelowOldEye(step))
                        points.Add(SkinPoint.OnLid(this, side, step, ring, scale));

        float[] angles = [0, 0.035f, 0.09f, 0.2f, 0.36f, 0.54f, 0.72f, 0.92f, 1.15f, 1.42f, 1.8f, 2.4f, MathF.PI];
        float[] heights =
            [0, 0.006f, 0.02f, 0.045f, 0.08f, 0.12f, 0.155f, 0.185f, 0.215f, 0.24f, 0.265f, 0.295f, 0.33f, 0.38f, 0.43f,
                0.49f, 0.57f,
                0.68f, 0.82f];
        // Where hair has grown thin, the skull shows.
        if (traits.Sag > 0)
            heights = [.. heights, 0.90f, 0.96f, 0.99f];
        foreach (var y in heights)
            foreach (var angle in angles.Where(angle => angle == 0 || angle > FreeOfColumns(y)))
                for (var side = -1; side <= (angle == 0 ? -1 : 1); side += 2)
                    if (!IsNearEye(Head.At(angle, y)))
                        points.Add(new(angle * side, y, -1, side, 0));
    }

    /// <summary>
    /// Whether a step around an eye lies above the line that is painted below an old one. The outer ring has no gaps there, through
    /// which a lid that closes would bend that line.
    /// </summary>
    bool IsBelowOldEye(int step) => traits.Old > 0 && step > LidSteps;

    /// <summary>
    /// The angle beside the middle of the face in which a height has no points. The head narrows towards the chin:
    /// columns that shape the nose would be triangles thinner than a pixel there, which show as a dark stroke.
    /// </summary>
    static float FreeOfColumns(float y) => y switch
    {
        > 0.13f => 0,
        > 0.05f => 0.15f,
        _ => 0.3f,
    };

    bool IsNearEye(Vector3 position)
    {
        var x = (position.X - Eye.Centre.X) / (eye.HalfWidth * 1.55f);
        var y = (position.Y - Eye.Centre.Y) / (0.067f * traits.EyeHeight * 1.68f);
        return x * x + y * y < 1 && position.Z > 0;
    }

    bool IsEyeHole(int a, int b, int c) =>
        points[a].Ring == 0 && points[b].Ring == 0 && points[c].Ring == 0 && points[a].Side == points[b].Side
            && points[b].Side == points[c].Side;

    Mesh Skin(Expression face)
    {
        var mesh = new Mesh();
        foreach (var point in points)
        {
            var (angle, y) = point.Ring >= 0 ? LidPoint(point, face) : (point.Angle, point.Y);
            var position = Head.At(angle, y);
            // An open mouth takes the chin along.
            position.Y -= face.MouthOpen * 0.16f * Math.Clamp((0.15f - y) / 0.1f, 0, 1) * Math.Clamp(position.Z / 0.2f, 0, 1);
            // Around the eyes an outline would show through their openings.
            mesh.Add(position, FacePaint.Uv(position.X, y), point.Ring switch { 0 or 1 => 0, 2 => 0.5f, _ => 1 });
        }
        foreach (var (a, b, c) in triangles)
            mesh.Triangle(a, b, c);
        mesh.Smooth();
        // Toon light shows every dent of a face; most of the normal is that of a ball.
        return mesh.Change(vertex => vertex with
        {
            Normal = Vector3.Normalize(Vector3.Lerp(vertex.Normal,
                Vector3.Normalize(vertex.Position - ShadingCentre), 0.75f - 0.2f * traits.Sag)),
        });
    }

    (float Angle, float Y) LidPoint(SkinPoint point, Expression face)
    {
        var open = point.Side > 0 ? face.LeftLid : face.RightLid;
        var now = Outline(point.Index, open, face);
        var rest = Outline(point.Index, 1, Expression.Calm);
        var follow = point.Ring switch { 0 => 1, 1 => 0.45f, _ => 0.12f };
        var position = Eye.Centre + (rest - Eye.Centre) * point.Scale + (now - rest) * follow;
        return (Head.AngleAt(position.X, position.Y) * point.Side, position.Y);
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
    Mesh EyeShell(int side, Vector2 middle, Vector2 half, float depth, int corners = 20)
    {
        var mesh = new Mesh();
        Vector3 At(float x, float y) => Mirror(Head.OnFace(middle.X + x * side, middle.Y + y) - Vector3.UnitZ * depth, side);
        mesh.Add(At(0, 0), new(0.5f, 0.5f), 0);
        for (var ring = 1; ring <= 2; ring++)
            for (var step = 0; step < corners; step++)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / corners);
                mesh.Add(At(cos * half.X * ring / 2, sin * half.Y * ring / 2),
                    new(0.5f + cos * ring / 4, 0.5f - sin * ring / 4), 0);
            }
        for (var step = 0; step < corners; step++)
        {
            var next = (step + 1) % corners;
            mesh.Triangle(0, 1 + step, 1 + next);
            mesh.Quad(1 + step, 1 + corners + step, 1 + corners + next, 1 + next);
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
            var position = Head.OnFace(edge.X, edge.Y);
            var isUpper = step is > 1 and < LidSteps;
            var inner = Eye.Centre + (edge - Eye.Centre) * 1.04f;
            mesh.Add(Mirror(position, side), new(0.5f, isUpper ? 0 : 1), 0);
            mesh.Add(Mirror(Head.OnFace(inner.X, inner.Y) - new Vector3(0, 0, 0.030f), side), new(0.5f, isUpper ? 0 : 1), 0);
        }
        for (var step = 0; step < Count; step++)
            Strip(mesh, 2 * step, side > 0);
        return Facing(mesh, side);
    }

    /// <summary>Ears never stop growing, most of all their lobes.</summary>
    Mesh Ear(int side)
    {
        var mesh = Mesh.Sheet(traits.Old > 0 ? 18 : 10, 4, (u, v) =>
        {
            // Out from the head to the rim, and in again to the hollow.
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (size, outwards) = (int)MathF.Round(v * 4) switch { 0 => (0.62f, 0.276f), 1 => (1f, 0.338f), 2 => (0.92f, 0.364f),
                3 => (0.62f, 0.348f), _ => (0.05f, 0.336f) };
            var y = cos * size * (cos > 0 ? 0.066f + 0.010f * traits.Old : 0.078f + 0.034f * traits.Old);
            outwards -= traits.Old * (cos > 0 ? 0.020f : 0.044f) * cos * cos * size;
            outwards = float.Lerp(0.276f, outwards, traits.Ears);
            return new(outwards + 0.038f + 0.10f * y, 0.325f + y, -0.07f - sin * size * 0.042f - 0.25f * y);
        }).Change(vertex =>
            vertex with { Uv = new(0.95f, 0.9f), Shade = vertex.Uv.Y > 0.7f ? 0.45f : 1, Outline = vertex.Uv.Y < 0.6f
                ? 1 : 0 });
        return side > 0 ? mesh : mesh.Transform(Matrix4x4.CreateScale(-1, 1, 1));
    }

    // Lines of a drawing take the same light as the middle of the face.
    static Mesh Facing(Mesh mesh, int side) =>
        mesh.Change(vertex => vertex with { Normal = Vector3.Normalize(new(0.2f * side, 0.1f, 1)) });

    static Vector3 Mirror(Vector3 position, int side) => position with { X = position.X * side };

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
