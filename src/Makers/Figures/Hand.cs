using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// The left hand, loosely open. In its own space the wrist is at 0, fingers run along −y, the thumb is at +z, the back
/// of the hand at +x.
/// </summary>
static class Hand
{
    static readonly Curve PalmWidth = new((0, 0.0105f), (0.2f, 0.0135f), (0.55f, 0.0185f), (0.85f, 0.0185f), (1, 0.0165f));
    static readonly Curve PalmDepth = new((0, 0.0090f), (0.3f, 0.0088f), (0.7f, 0.0078f), (1, 0.0052f));

    const float PalmLength = 0.046f;

    /// <summary>How much thicker an old finger is, from its root to its tip.</summary>
    static readonly Curve Knuckles = new((0, 0.16f), (0.2f, -0.10f), (0.4f, 0.20f), (0.6f, -0.10f), (0.8f, 0.08f), (1, 0));

    /// <summary>The rings of vertices of a finger: how far along it they lie, and their share of its thickness. It tapers from joint to joint.</summary>
    static readonly (float Along, float Width)[] fingerRings =
        [(0, 1.28f), (0.2f, 0.95f), (0.42f, 0.98f), (0.64f, 0.83f), (0.85f, 0.70f), (0.96f, 0.42f), (1, 0)];

    /// <summary>Those of the thumb, which begins in its ball.</summary>
    static readonly (float Along, float Width)[] thumbRings =
        [(0, 1.45f), (0.2f, 1.28f), (0.45f, 0.98f), (0.66f, 0.93f), (0.86f, 0.76f), (0.96f, 0.46f), (1, 0)];

    static readonly Vector3 Size = new(0.82f, 0.96f, 0.84f);

    /// <summary>Where each finger begins (along the palm's width), its length and its thickness.</summary>
    static readonly (string Bone, float Z, float Y, float Length, float Radius)[] fingers =
    [
        ("Index", 0.0130f, -0.0440f, 0.0385f, 0.0046f), ("Fingers", 0.0043f, -0.0455f, 0.0430f, 0.0047f),
        ("Fingers", -0.0044f, -0.0450f, 0.0400f, 0.0046f), ("Fingers", -0.0126f, -0.0425f, 0.0320f, 0.0040f),
    ];

    public static IEnumerable<(string Bone, Vector3 Knuckle, Vector3 Joint)> Bones =>
    [
        ("Thumb", ThumbPath[0] * Size, ThumbPath[0.5f] * Size),
        ("Index", FingerPath(0)[0] * Size, FingerPath(0)[0.45f] * Size),
        ("Fingers", FingerPath(2)[0] * Size, FingerPath(2)[0.45f] * Size),
    ];

    static readonly Path3 ThumbPath = new(new Vector3(-0.002f, -0.013f, 0.010f), new(-0.005f, -0.028f, 0.0215f),
        new(-0.008f, -0.040f, 0.0255f), new(-0.010f, -0.049f, 0.0260f));

    /// <summary>
    /// The mesh, and for each vertex the finger it belongs to ("" for the palm) and how far along that finger it is.
    /// </summary>
    /// <param name="old">From 0 to 1 for lean fingers with thick joints.</param>
    public static (Mesh Mesh, List<(string Bone, float Along)> Owners) Build(float old)
    {
        var owners = new List<(string, float)>();
        var mesh = Mesh.Sheet(10, 5, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var close = v > 0.99f ? 0.55f : 1;
            return new(-MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.8f), cos) * PalmDepth[v] * close - 0.002f * v, -v * PalmLength,
                MathF.CopySign(MathF.Pow(MathF.Abs(sin), 0.8f), sin) * PalmWidth[v]);
        });
        owners.AddRange(Enumerable.Repeat(("", 0f), mesh.Vertices.Count));
        for (var finger = 0; finger < fingers.Length; finger++)
            Add(fingers[finger].Bone, FingerPath(finger), fingers[finger].Radius, fingerRings);
        Add("Thumb", ThumbPath, 0.0056f, thumbRings);
        return (mesh.Transform(Matrix4x4.CreateScale(Size)).Smooth(), owners);

        void Add(string bone, Path3 path, float radius, (float Along, float Width)[] rings)
        {
            var tube = Mesh.Sheet(6, rings.Length - 1, (u, v) =>
            {
                var (at, width) = RingAt(v);
                var along = path.Direction(at);
                var side = Vector3.Normalize(Vector3.Cross(along, Vector3.UnitX));
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                return path[at] + (side * cos + Vector3.Cross(side, along) * sin) * radius * width * (1 + old * Knuckles[at]);
            }).Change(vertex => vertex with { Uv = vertex.Uv with { Y = RingAt(vertex.Uv.Y).Along } })
                .Change(vertex => vertex with { Outline = 0.35f + 0.4f * vertex.Uv.Y });
            owners.AddRange(tube.Vertices.Select(vertex => (bone, vertex.Uv.Y)));
            mesh.Append(tube);

            (float Along, float Width) RingAt(float v) => rings[(int)MathF.Round(v * (rings.Length - 1))];
        }
    }

    static Path3 FingerPath(int finger)
    {
        var (_, z, y, length, _) = fingers[finger];
        // A resting hand curls a little more towards the small finger.
        var curl = 0.21f + 0.08f * finger;
        var points = new Vector3[4];
        points[0] = new(-0.001f, y + 0.004f, z);
        for (var joint = 1; joint < 4; joint++)
        {
            var (sin, cos) = MathF.SinCos(curl * joint * 0.8f);
            points[joint] = points[joint - 1] + new Vector3(-sin, -cos, z * 0.5f) * length * (joint == 1 ? 0.44f : 0.30f);
        }
        return new(points);
    }
}
