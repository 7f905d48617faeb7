using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

// Lines and marks on the skin: lashes, brows, blush and mouth.
sealed partial class Face
{
    List<(Vector2 Inner, Vector2 Outer)> UpperLash(float open, Expression face, bool isSmall)
    {
        var boldness = isSmall ? 1.5f : 0.62f + 0.38f * (face.Arch == 0 ? 1.1f : MathF.Min(open, 1));
        var line = new List<(Vector2, Vector2)>();
        for (var step = 0; step < LidSteps; step += isSmall ? 2 : 1)
        {
            var s = Even(-1 + 2f * step / (LidSteps - 1));
            var edge = eye.UpperLid(s, open, face);
            var width = LashWidth[s] * traits.Lash * boldness;
            line.Add((edge - new Vector2(0, 0.003f), edge + Vector2.Normalize(new(s * 0.62f, 1)) * width));
        }
        // The outer end runs out into a wing.
        var tip = eye.UpperLid(1, open, face) + new Vector2(0.030f, 0.012f * open - 0.006f + traits.EyeTilt * 0.5f) * traits.Wing;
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
            var tip = root + (reach with { Y = reach.Y * (open * 1.5f - 0.5f) }) * traits.LooseLashes;
            yield return [(root + new Vector2(0.008f, -0.004f), root + new Vector2(-0.010f, 0.012f)), (tip, tip)];
        }
        var corner = eye.UpperLid(1, open, face);
        var end = eye.LowerLid(0.74f, open, face);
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
            var width = (0.0065f + 0.0045f * face.Wet) * MathF.Sin(MathF.PI * MathF.Pow((step + 0.3f) / 7.6f, 1.6f));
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
            // The fold of a heavy lid lies close to the lashes, and hangs over the outer corner.
            var s = -0.72f + (1.3f + 0.5f * traits.Sag) * step / 8;
            var edge =
                Vector2.Lerp(eye.UpperLid(s, open, face), eye.UpperLid(s, 1, Expression.Calm), 0.55f)
                    + new Vector2(0, 0.037f + 0.002f * s - traits.Sag * (0.011f + 0.010f * MathF.Max(0, s)));
            var width = (0.0046f + 0.0034f * traits.Sag) * MathF.Sin(MathF.PI * (step + 0.4f) / 8.8f);
            line.Add((edge, edge + new Vector2(0, width)));
        }
        return line;
    }

    List<(Vector2 Inner, Vector2 Outer)> Brow(int side, Expression face, bool isSmall)
    {
        var boldness = (isSmall ? 1.6f : 1) * (1 + 0.5f * face.BrowPress);
        // Brows of the old have no edge where they begin.
        var softness = 0.11f * traits.Sag;
        var line = new List<(Vector2, Vector2)>();
        for (var step = 0; step <= 8; step += isSmall ? 2 : 1)
        {
            var t = step / 8f;
            var inner = 1 - t;
            var position = new Vector2(
                0.082f + 0.190f * traits.BrowLength * t - 0.2f * MathF.Max(0, -face.BrowTilt) - 0.016f * face.BrowPress * inner,
                0.490f + traits.BrowHeight + face.BrowHeight + face.BrowSkew * side + traits.BrowTilt * face.Own * (t - 0.5f)
                    + float.Lerp(0.6f, traits.BrowArch, face.Own) * (0.024f * MathF.Sin(MathF.PI * (0.14f + 0.66f * t)) - 0.014f * t)
                    + face.BrowTilt * Tilted(inner, face));
            var along = 0.16f - softness + (0.82f + softness) * t;
            var width = boldness * traits.Brow * 0.0135f * MathF.Pow(MathF.Sin(MathF.PI * along), 0.7f) * (1 - 0.3f * t);
            line.Add((position - new Vector2(0, width / 2), position + new Vector2(0, width / 2)));
        }
        return line;
    }

    /// <summary>
    /// Anger slants a brow as a whole. Worry bends it: its inner third rises and its outer third hangs.
    /// </summary>
    static float Tilted(float inner, Expression face)
    {
        var beside = inner - 0.5f;
        return face.BrowTilt < 0 ? inner * inner - 0.35f : 0.02f + 0.5f * beside + 2 * beside * beside * beside;
    }

    /// <summary>A patch of red skin. It lies below the face's surface, and what reddens it raises it.</summary>
    Mesh Flush(int side, Vector2 middle, Vector2 size, float redness) => Mesh.Sheet(12, 3, (u, v) =>
    {
        var (sin, cos) = MathF.SinCos(u * MathF.Tau * side);
        var position = middle + size * new Vector2(cos, sin) * v;
        return Mirror(Head.OnFace(position.X, position.Y, float.Lerp(-0.012f, 0.0045f, MathF.Min(1, redness))), side);
    }).Change(vertex => vertex with
    {
        Uv = FacePaint.Uv(vertex.Position.X, vertex.Position.Y),
        Normal = Vector3.Normalize(Vector3.Lerp(Vector3.UnitZ, Vector3.Normalize(vertex.Position - ShadingCentre), 0.9f)),
        Outline = 0
    });

    /// <summary>A bead of sweat below a point. With size 0 it is hidden below the skin.</summary>
    Mesh Sweat(int side, Vector2 from, float size)
    {
        (float Down, float Half)[] profile = [(0, 0), (0.45f, 0.20f), (0.72f, 0.29f), (0.92f, 0.19f), (1, 0)];
        var lift = size > 0 ? 0.008f : -0.004f;
        return Water(Strip(side, [.. profile.Select(at =>
            (from + new Vector2(-at.Half, -at.Down) * size, from + new Vector2(at.Half, -at.Down) * size))], lift, lift)
            // All of it is a drop, without a trace.
            .Change(static vertex => vertex with { Uv = new(0.5f + 0.5f * vertex.Uv.X, vertex.Uv.Y) }));
    }

    /// <summary>
    /// The outline of a tear: how far down it is, and its half width as a share of the drop's. All have as many steps, as one becomes
    /// another. The drop begins with the fifth, where its picture does.
    /// </summary>
    static readonly (float Down, float Half)[] stream =
        [(0, 0.66f), (0.12f, 0.40f), (0.36f, 0.34f), (0.66f, 0.40f), (0.82f, 0.80f), (0.90f, 1), (0.97f, 0.72f), (1, 0)];

    /// <summary>Two drops, one after the other, and the trace that the first has left.</summary>
    static readonly (float Down, float Half)[] drops =
        [(0, 0.2f), (0.17f, 0.8f), (0.26f, 0.7f), (0.34f, 0.12f), (0.66f, 0.14f), (0.87f, 1), (0.96f, 0.76f), (1, 0)];

    /// <summary>A drop that has just left the eye.</summary>
    static readonly (float Down, float Half)[] drop =
        [(0, 0.40f), (0.16f, 0.18f), (0.36f, 0.14f), (0.48f, 0.24f), (0.66f, 0.70f), (0.84f, 1), (0.95f, 0.72f), (1, 0)];

    /// <summary>A drop that still hangs on the lashes.</summary>
    static readonly (float Down, float Half)[] bead =
        [(0, 0.04f), (0.12f, 0.14f), (0.24f, 0.30f), (0.36f, 0.50f), (0.54f, 0.84f), (0.74f, 1), (0.92f, 0.66f), (1, 0)];

    /// <summary>Tears that hang on the lashes or run down the cheek, and the water that stands in the eye above them.</summary>
    Mesh Tear(int side, float open, Expression face, bool isSmall)
    {
        // Nobody weeps evenly.
        var length = 0.054f * face.Tears * (side > 0 ? 1 : 0.8f * (1 - face.TearsOfOne));
        var half = length > 0 ? 0.0165f * (isSmall ? 1.3f : 1) : 0;
        var lift = length > 0 ? 0.008f : -0.004f;
        var from = face.TearsStay
            ? eye.LowerLid(0.86f, open, face) + new Vector2(0.004f, 0.002f)
            : eye.LowerLid(0.30f, open, face) + new Vector2(0, open > 0.1f ? 0.004f : -0.003f);
        var profile = face.TearsStay ? bead : face.Tears < 2 ? drop : traits.ShedsDrops ? drops : stream;
        var mesh = Strip(side, [.. profile.Select(at => Along(at.Down, at.Half))], lift, lift);
        var water = new List<(Vector2, Vector2)>();
        // The narrow eyes of the old would be full of it.
        var most = (open > 0.1f ? 0.019f : 0.010f) * (1 - 0.5f * traits.Wrinkles);
        var depth = MathF.Max(face.Wet, MathF.Min(face.Tears, 1)) * most * (isSmall ? 1.3f : 1);
        for (var step = 0; step <= 8; step++)
        {
            var s = -0.78f + 1.66f * step / 8;
            // Shut lids have it below their lashes.
            var edge = eye.LowerLid(s, open, face) - new Vector2(0, open > 0.1f ? 0 : depth + 0.002f);
            // It gathers where it will run over.
            var swollen = MathF.Sin(MathF.PI * (step + 0.2f) / 8.4f) * (0.7f + 0.5f * MathF.Exp(-8 * (s - 0.3f) * (s - 0.3f)));
            water.Add((edge - new Vector2(0, depth * 0.15f), edge + new Vector2(0, depth * swollen)));
        }
        var swell = depth > 0 ? 0.005f : -0.004f;
        // It is a line of light on the lid, with a thin edge above.
        var standing = Strip(side, water, swell, swell).Change(static vertex => vertex with { Uv = new(0.12f, 0.45f * vertex.Uv.Y) });
        return Water(mesh.Append(standing));

        (Vector2, Vector2) Along(float down, float width)
        {
            // A cheek leads it outwards, and the jaw back in.
            var aside = face.TearsStay
                ? 0.35f * down * length
                : 0.0025f * face.Tears * MathF.Sin(MathF.PI * down) - 0.4f * MathF.Pow(down * length, 2);
            var position = from + new Vector2(aside, -down * length);
            return (position - new Vector2(width * half, 0), position + new Vector2(width * half, 0));
        }
    }

    /// <summary>
    /// Marks a mesh as water, which has light in it whatever falls on the face. The shader knows it by a vertex colour
    /// without red.
    /// </summary>
    static Mesh Water(Mesh mesh) => mesh.Change(static vertex => vertex with { Tint = new(0, 1, 1) });

    Mesh BlushStrokes(int side, Expression face)
    {
        var mesh = new Mesh();
        var blush = MathF.Max(0, 2 * face.Blush - 1);
        for (var stroke = 0; stroke < 3; stroke++)
        {
            var foot = new Vector2(0.172f + 0.028f * stroke, 0.222f + 0.003f * stroke);
            var half = new Vector2(0.0036f, 0) * blush;
            var top = foot + new Vector2(0.016f, 0.040f) * blush;
            // Without blush the strokes wait as points below the skin.
            mesh.Append(Strip(side, [(top, top), (Vector2.Lerp(foot, top, 0.5f) - half, Vector2.Lerp(foot, top, 0.5f) + half),
                (foot, foot)], blush * 0.011f - 0.003f, blush * 0.011f - 0.003f));
        }
        return mesh;
    }

    Mesh Mouth(Expression face, bool isSmall)
    {
        var columns = isSmall ? 6 : 14;
        var (length, curve) = isSmall ? (1.3f, 2) : (1, 1);
        // An old mouth is broad and bends less. Its corners hang anyway: grief draws it down only near its ends.
        var sinks = face.MouthCurve < 0 ? traits.Sag : 0;
        var bend = face.MouthCurve * (1 - (face.MouthCurve < 0 ? 0.55f : 0.3f) * traits.Sag);
        // A mouth that is drawn down is pressed.
        var pressure = 1 + 0.3f * Math.Clamp(-bend / 0.03f + face.MouthPress, 0, 1) + 0.5f * face.Pucker;
        var mesh = new Mesh();
        for (var column = 0; column <= columns; column++)
        {
            var s = Even(-1 + 2f * column / columns);
            var x = s * face.MouthWidth * traits.MouthWidth * length;
            var bulge = MathF.Pow(MathF.Max(0, 1 - s * s), 0.6f);
            // The individual shape of the mouth disappears when its corners sink.
            var own = Math.Clamp(1 + face.MouthCurve / 0.006f, 0, 1)
                * (traits.Smile * (s * s - 0.5f) + traits.Smirk * s * (1 + s) / 2 + traits.LipPeak * MathF.Exp(-s * s * 14));
            var bow = MathF.Pow(MathF.Abs(s), 2 + MathF.Max(sinks, 1.6f * face.MouthLevel));
            // Trembling leaves the corners where they are, and is not the same on both sides, as a cat's mouth is.
            var waver = face.MouthWaver * MathF.Cos(s * 6.6f + 1.1f) * (1 - s * s);
            var middle = MouthHeight + own + curve * bend * (bow - 0.5f) + waver + face.MouthSkew * s;
            var top = middle + face.MouthOpen * (1 - face.MouthFlat) * 0.5f * bulge;
            var bottom = middle - face.MouthOpen * (1 - (1 - face.MouthFlat) * 0.5f) * bulge;
            // The line around the mouth is thick in the middle and thins out towards the corners.
            var line = isSmall ? 0.0185f * (1 - 0.6f * s * s) : pressure * (0.0046f - 0.0010f * MathF.Cos(s * 4.2f));
            float[] heights = [top + line, top, float.Lerp(top, bottom, 0.5f), bottom, bottom - line * 0.8f];
            float[] rows = [0, 0.12f, 0.5f, 0.88f, 1];
            for (var row = 0; row < 5; row++)
                mesh.Add(Head.OnFace(x, heights[row], 0.005f), new(0.5f + 0.5f * s, rows[row]), 0);
        }
        for (var column = 0; column < columns; column++)
            for (var row = 0; row < 4; row++)
            {
                var corner = column * 5 + row;
                mesh.Quad(corner, corner + 1, corner + 6, corner + 5);
            }
        Facing(mesh, 1);
        return isSmall ? mesh : mesh.Append(Pucker(face));
    }

    /// <summary>The shade below a lower lip that somebody who is about to cry pushes up. In other faces it waits below the skin.</summary>
    Mesh Pucker(Expression face)
    {
        var height = MouthHeight - 0.021f + MathF.Min(0, face.MouthCurve) * 0.2f - face.MouthOpen * (1 + face.MouthFlat) / 2;
        var line = new List<(Vector2, Vector2)>();
        for (var step = 0; step <= 6; step++)
        {
            var s = -1 + step / 3f;
            var middle = new Vector2(0.021f * s * traits.MouthWidth, height - 0.005f * s * s);
            var half = new Vector2(0, 0.0032f * face.Pucker * MathF.Sqrt(1 - s * s));
            line.Add((middle - half, middle + half));
        }
        var lift = face.Pucker > 0 ? 0.005f : -0.004f;
        return Strip(1, line, lift, lift).Change(static vertex => vertex with { Uv = FacePaint.LowerLip });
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
}
