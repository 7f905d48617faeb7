using System.Numerics;
using Nerith.Makers.Forms;
using Nerith.Makers.Models;
using static Nerith.Makers.Forms.SoftForm;

namespace Nerith.Makers.Hands;

/// <summary>
/// A left hand that can fill the picture, in centimetres: its wrist is at 0, fingers run along −z, the palm looks up and the thumb
/// is at −x.
/// </summary>
/// <param name="curls">For each finger from the index on, the degrees by which its three joints bend.</param>
/// <param name="thumb">Its joints, from the wrist to the tip.</param>
/// <param name="thumbBack">Where its nail looks.</param>
/// <param name="isCupped">Its edge rises around the hollow, and the fingers lie side by side, so that nothing falls through.</param>
sealed class NearHand(float[][] curls, Vector3[] thumb, Vector3 thumbBack, bool isCupped = false)
{
    const float Grid = 0.25f;

    /// <summary>How high above the palm a thumb that lies across it leaves room.</summary>
    const float BelowThumb = 2;

    /// <summary>How far lines lie above the skin, whose triangles are simplified.</summary>
    const float Raised = 0.045f;

    /// <summary>The degrees from which on a joint closes over its fold.</summary>
    const float SharpBend = 50;

    /// <summary>Knuckle, fan in degrees, the lengths of the three bones, and thickness.</summary>
    static readonly (Vector3 Knuckle, float Fan, float[] Bones, float Radius)[] fingers =
    [
        (new(-2.75f, 0.22f, -8.5f), -7, [4.1f, 2.5f, 1.9f], 0.80f),
        (new(-0.90f, 0.02f, -8.9f), -1.5f, [4.6f, 2.9f, 2.0f], 0.83f),
        (new(0.98f, 0.05f, -8.6f), 4, [4.2f, 2.7f, 2.0f], 0.79f),
        (new(2.70f, 0.38f, -7.7f), 11, [3.3f, 2.0f, 1.8f], 0.68f),
    ];

    /// <summary>By how much the knuckles of a cupped hand rise, and how its fingers lean.</summary>
    static readonly (float Rise, float Fan)[] cupped = [(0.1f, 5.5f), (0, 0), (0.15f, -4), (0.5f, -9)];

    readonly Vector3[][] joints = [.. fingers.Select((finger, index) => isCupped
        ? Joints(finger.Knuckle + Vector3.UnitY * cupped[index].Rise, cupped[index].Fan, finger.Bones, curls[index])
        : Joints(finger.Knuckle, finger.Fan, finger.Bones, curls[index]))];

    public Vector3 ThumbTip => thumb[^1];

    public Vector3 IndexTip => joints[0][^1];

    public SoftForm Form => new(Distance);

    /// <summary>The skin: u of a vertex is how rosy it is, and v how near to the thumb's tip.</summary>
    public Mesh Skin()
    {
        var mesh = Form.Skin(new(-10.5f, -5, -20), new(6.5f, 10, 7), Grid);
        // Between fingers skin is rosy rather than dark.
        return mesh.Change(vertex => vertex with
        {
            Uv = new(MathF.Max(Rosiness(vertex.Position), 0.75f * (1 - vertex.Shade)),
                IsOfThumb(vertex.Position) ? Math.Clamp(1.3f - Vector3.Distance(vertex.Position, ThumbTip) / 3, 0, 1) : 0),
            Shade = float.Lerp(1, vertex.Shade, 0.4f),
        });
    }

    public IEnumerable<Mesh> Nails()
    {
        for (var finger = 0; finger < 4; finger++)
            yield return Nail(joints[finger][2], joints[finger][3], joints[finger][1] - (joints[finger][0] + joints[finger][2]) / 2,
                fingers[finger].Radius * 0.72f);
        yield return Nail(thumb[^2], thumb[^1], thumbBack, 0.74f);
    }

    /// <summary>The lines of the palm.</summary>
    public IEnumerable<Mesh> Lines()
    {
        yield return Line(new(-2.9f, -6.4f), new(-1.6f, -5.9f), new(-0.5f, -3.9f), new(-0.7f, -1.3f));
        yield return Line(new(-2.8f, -6.6f), new(-1.2f, -6.3f), new(0.9f, -5.4f), new(2.5f, -4.2f));
        // The last one goes under where fingers bend over it.
        if (curls[1][0] < SharpBend)
            yield return Line(new(-1.5f, -7.9f), new(-0.3f, -7.2f), new(1.5f, -6.8f), new(2.9f, -6.7f));
        for (var finger = 0; finger < 4; finger++)
            for (var joint = 1; joint < 3; joint++)
                if (curls[finger][joint] < SharpBend)
                    yield return Fold(finger, joint);
    }

    Mesh Line(params Vector2[] points)
    {
        var path = new Path3([.. points.Select(point => new Vector3(point.X, 0, point.Y))]);
        var form = Form;
        return Mesh.Sheet(2, 24, (u, v) =>
        {
            var along = path.Direction(v);
            var width = 0.055f * MathF.Sin(MathF.PI * Math.Clamp(v, 0.02f, 0.98f));
            var above = path[v] + Vector3.Cross(along, Vector3.UnitY) * (0.5f - u) * 2 * width + Vector3.UnitY * BelowThumb;
            // Below the thumb it stays within it, and nobody sees it.
            return form.At(above) < 0 ? above : form.Meet(above, -Vector3.UnitY) + Vector3.UnitY * Raised;
        }).Change(static vertex => vertex with { Outline = 0 });
    }

    /// <summary>A fold of the skin across the inner side of a joint.</summary>
    Mesh Fold(int finger, int joint)
    {
        var inwards = Vector3.Normalize(Inwards(finger, joint - 1) + Inwards(finger, joint));
        var along = Vector3.Normalize(joints[finger][joint + 1] - joints[finger][joint - 1]);
        var side = Vector3.Cross(along, inwards);
        var radius = fingers[finger].Radius;
        var form = Form;
        return Mesh.Sheet(2, 8, (u, v) =>
        {
            var across = v * 2 - 1;
            var width = 0.05f * MathF.Sin(MathF.PI * Math.Clamp(v, 0.02f, 0.98f));
            var place = joints[finger][joint] + side * across * radius * 0.66f + along * ((u * 2 - 1) * width + 0.08f * across * across);
            return form.Meet(place + inwards * radius * 1.5f, -inwards) + inwards * Raised;
        }).Change(static vertex => vertex with { Outline = 0 });
    }

    Mesh Nail(Vector3 joint, Vector3 tip, Vector3 back, float width)
    {
        var along = Vector3.Normalize(tip - joint);
        back = Vector3.Normalize(back - along * Vector3.Dot(back, along));
        var side = Vector3.Cross(along, back);
        var form = Form;
        return Mesh.Sheet(10, 8, (u, v) =>
        {
            // An oval whose front is flatter.
            var end = v * 2 - 1;
            var half = width * 0.86f * MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(end), 3.2f)));
            var position = tip + along * (0.32f - v * 1.25f * width / 0.6f) + side * (u * 2 - 1) * half;
            return form.Meet(position + back * 1.2f, -back) + back * 0.03f;
        }).Change(static vertex => vertex with { Outline = 0 });
    }

    /// <summary>Whether no finger is nearer: where they hold something together, only the thumb has its colour.</summary>
    bool IsOfThumb(Vector3 position)
    {
        var toThumb = Chain(position, thumb.AsSpan(1), 0.98f, 0.88f, 0.70f);
        return joints.All(finger => Chain(position, finger, 0.8f, 0.8f, 0.8f, 0.6f) > toThumb);
    }

    float Rosiness(Vector3 position)
    {
        var tips = joints.Select(static finger => finger[3]).Append(thumb[^1]).Min(tip => Vector3.Distance(tip, position));
        var heel = MathF.Min(Vector3.Distance(position, new(-2.8f, 1.6f, -3.6f)), Vector3.Distance(position, new(2.6f, 1.3f, -3.4f)));
        return Math.Clamp(MathF.Max(0.8f * (1 - tips / 2.6f), 0.62f * (1 - heel / 2.6f)), 0, 1);
    }

    float Distance(Vector3 position)
    {
        // The palm: bones from the wrist to each knuckle, and the balls of thumb and small finger.
        var palm = Bone(position, new(-1.2f, 0, 0), joints[0][0], 1.25f, 0.98f);
        palm = Blend(palm, Bone(position, new(-0.4f, 0, 0), joints[1][0], 1.3f, 0.98f), 0.7f);
        palm = Blend(palm, Bone(position, new(0.4f, 0, 0), joints[2][0], 1.3f, 0.95f), 0.7f);
        palm = Blend(palm, Bone(position, new(1.2f, 0.1f, -0.2f), joints[3][0], 1.2f, 0.86f), 0.7f);
        palm = Blend(palm, Bone(position, new(1.7f, 0.45f, -1.8f), new(2.5f, isCupped ? 0.9f : 0.6f, -5.4f), 1.0f, 0.95f), 0.8f);
        palm = Blend(palm, Bone(position, thumb[0], Vector3.Lerp(thumb[0], thumb[1], 0.7f), 1.35f, 1.25f), 0.9f);
        // The wrist is flatter than wide.
        palm = Blend(palm, Bone(position, new(-0.75f, 0, 0), new(-0.95f, 0, 9), 1.45f, 1.7f), 0.8f);
        palm = Blend(palm, Bone(position, new(0.75f, 0, 0), new(0.95f, 0, 9), 1.45f, 1.7f), 0.8f);
        var whole = Blend(palm, Chain(position, thumb.AsSpan(1), 0.98f, 0.88f, 0.70f), 0.9f);
        var nearest = float.MaxValue;
        for (var finger = 0; finger < 4; finger++)
        {
            var radius = fingers[finger].Radius;
            var chain = Chain(position, joints[finger], radius * 1.04f, radius * 0.98f, radius * 0.90f, radius * 0.66f);
            // Where fingers touch, each keeps its own shape; those of a cupped hand close a gap.
            nearest = Blend(nearest, Blend(chain, Pads(position, finger), 0.15f), isCupped ? 0.4f : 0.1f);
        }
        return Blend(whole, nearest, 0.3f);
    }

    /// <summary>The soft inner sides of a finger's bones. Between them it bends.</summary>
    float Pads(Vector3 position, int finger)
    {
        const float Outwards = 0.15f;
        var nearest = float.MaxValue;
        for (var bone = 0; bone < 3; bone++)
        {
            var (from, to) = (joints[finger][bone], joints[finger][bone + 1]);
            var radius = fingers[finger].Radius * (0.94f - 0.09f * bone);
            var aside = Inwards(finger, bone) * radius * Outwards;
            var end = bone < 2 ? 0.68f : 0.76f;
            nearest = MathF.Min(nearest,
                Bone(position, Vector3.Lerp(from, to, 0.34f) + aside, Vector3.Lerp(from, to, end) + aside, radius, radius * 0.93f));
        }
        return nearest;
    }

    /// <summary>Where the inner side of a finger's bone looks.</summary>
    Vector3 Inwards(int finger, int bone)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(isCupped ? cupped[finger].Fan : fingers[finger].Fan));
        return Vector3.Normalize(Vector3.Cross(new(cos, 0, sin), joints[finger][bone + 1] - joints[finger][bone]));
    }

    static float Chain(Vector3 position, ReadOnlySpan<Vector3> joints, params ReadOnlySpan<float> radii)
    {
        var nearest = float.MaxValue;
        for (var bone = 1; bone < joints.Length; bone++)
            nearest = Blend(nearest, Bone(position, joints[bone - 1], joints[bone], radii[bone - 1], radii[bone]), 0.28f);
        return nearest;
    }

    static Vector3[] Joints(Vector3 knuckle, float fan, float[] bones, float[] curl)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(fan));
        var ahead = new Vector3(sin, 0, -cos);
        var points = new Vector3[4];
        points[0] = knuckle;
        var bend = 0f;
        for (var bone = 0; bone < 3; bone++)
        {
            bend += float.DegreesToRadians(curl[bone]);
            points[bone + 1] = points[bone] + (ahead * MathF.Cos(bend) + Vector3.UnitY * MathF.Sin(bend)) * bones[bone];
        }
        return points;
    }
}
