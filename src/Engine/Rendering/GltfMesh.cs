using System.Runtime.InteropServices;
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>Converts a glTF mesh, whose parts have arrays of their own, into one with shared arrays.</summary>
static class GltfMesh
{
    const int Triangles = 4;

    public static Mesh Read(GltfFile file, JsonElement source, JsonElement? skin)
    {
        var numbers = file.Numbers;
        var surfaces = source.ListAt("primitives");
        var starts = new int[surfaces.Length + 1];
        for (var i = 0; i < surfaces.Length; i++)
            starts[i + 1] = starts[i] + numbers.CountOf(Attribute(surfaces[i], "POSITION")!.Value);
        var points = new MeshPoint[starts[^1]];
        var paint = new MeshPaint[points.Length];
        var weights = skin is null ? null : new SkinWeights[points.Length];
        // Parts may have none.
        Vector2[]? lightMapUvs = null;
        var indices = new List<uint>();
        var parts = new List<Range>();
        var lighter = new List<Range>();
        var outlined = new Dictionary<Range, Range>();
        foreach (var (surface, start) in surfaces.Zip(starts))
        {
            ReadPoints(surface, start);
            // Corners keep their order when seen from the front: the mirrored object is also seen from a mirrored side.
            parts.Add(AddTriangles(CornersOf(surface, start), start));
            lighter.Add(surface.Extra("lighter") is { } fewer ? AddTriangles(numbers.Indices(fewer.GetInt32()), start) : parts[^1]);
        }
        RoundHull(points);
        return new Mesh(source.At("name")?.GetString() ?? "", points, paint, [.. indices], parts)
        {
            LighterParts = lighter,
            Outlined = outlined,
            LightMapUvs = lightMapUvs,
            Skin = skin is { } bones ? ReadSkin(numbers, bones, points, weights!) : null,
            Morphs = FaceShapes.TakeApart(ReadMorphs(numbers, source, surfaces, starts))
        };

        void ReadPoints(JsonElement surface, int start)
        {
            var positions = numbers.Of<Vector3>(Attribute(surface, "POSITION")!.Value);
            var normals = Attribute(surface, "NORMAL") is { } n ? numbers.Of<Vector3>(n) : [];
            var uvs = Attribute(surface, "TEXCOORD_0") is { } u ? numbers.Of<Vector2>(u) : [];
            var colors = Attribute(surface, "COLOR_0") is { } c ? numbers.Colors(c) : [];
            for (var i = 0; i < positions.Length; i++)
            {
                points[start + i] = new(GltfFile.Mirror(positions[i]),
                    GltfFile.Mirror(normals.IsEmpty ? Vector3.UnitY : normals[i]), default);
                paint[start + i] = new(uvs.IsEmpty ? default : uvs[i], colors.IsEmpty ? uint.MaxValue : Pack(colors[i]));
            }
            if (Attribute(surface, "TEXCOORD_1") is { } accessor)
                numbers.Of<Vector2>(accessor).CopyTo((lightMapUvs ??= new Vector2[points.Length]).AsSpan(start));
            if (weights is null)
                return;
            var joints = Attribute(surface, "JOINTS_0") is { } j ? numbers.Of<Vector4>(j) : [];
            var shares = Attribute(surface, "WEIGHTS_0") is { } w ? numbers.Of<Vector4>(w) : [];
            for (var i = 0; i < positions.Length; i++)
                weights[start + i] = WeightsOf(joints.IsEmpty ? default : joints[i],
                    shares.IsEmpty ? Vector4.UnitX : shares[i]);
        }

        int[] CornersOf(JsonElement surface, int start)
        {
            if (surface.At("mode") is { } mode && mode.GetInt32() != Triangles)
                throw new InvalidDataException($"\"{file.Name}\" has surfaces that are not made of single triangles.");
            return surface.At("indices") is { } corners ? numbers.Indices(corners.GetInt32())
                : [.. Enumerable.Range(0, numbers.CountOf(Attribute(surface, "POSITION")!.Value))];
        }

        // On a figure, triangles with an outline come first, so that the others can be skipped for it.
        Range AddTriangles(int[] corners, int start)
        {
            var first = indices.Count;
            indices.EnsureCapacity(first + corners.Length);
            AddThose(withOutline: true);
            var last = indices.Count;
            AddThose(withOutline: false);
            outlined[first..indices.Count] = first..last;
            return first..indices.Count;

            void AddThose(bool withOutline)
            {
                for (var i = 0; i + 2 < corners.Length; i += 3)
                {
                    var a = start + corners[i];
                    var b = start + corners[i + 1];
                    var c = start + corners[i + 2];
                    var isEmpty = a == b || b == c || c == a;
                    if (isEmpty || (skin is null || HasOutline(a) || HasOutline(b) || HasOutline(c)) != withOutline)
                        continue;
                    indices.Add((uint)a);
                    indices.Add((uint)b);
                    indices.Add((uint)c);
                }
            }

            bool HasOutline(int corner) => paint[corner].Color >> 24 != 0;
        }
    }

    public static List<string> MorphNames(JsonElement source)
    {
        var names = source.Extra("targetNames") is { } list
            ? list.EnumerateArray().Select(static name => name.GetString()).ToList()
            : [];
        var count = source.ListAt("primitives").Max(static part => part.At("targets")?.GetArrayLength() ?? 0);
        return [.. Enumerable.Range(0, count).Select(target => names.ElementAtOrDefault(target) ?? $"shape{target}")];
    }

    static int? Attribute(JsonElement surface, string name) => surface.GetProperty("attributes").At(name)?.GetInt32();

    static SkinWeights WeightsOf(Vector4 joints, Vector4 shares)
    {
        // The largest first: most vertices follow one or two bones, and posing stops there.
        Span<(float Share, ushort Joint)> pairs =
            [(shares.X, (ushort)joints.X), (shares.Y, (ushort)joints.Y), (shares.Z, (ushort)joints.Z), (shares.W, (ushort)joints.W)];
        pairs.Sort(static (a, b) => b.Share.CompareTo(a.Share));
        var sum = shares.X + shares.Y + shares.Z + shares.W;
        return sum <= 0
            ? new(pairs[0].Joint, 0, 0, 0, Vector4.UnitX)
            : new(pairs[0].Joint, pairs[1].Joint, pairs[2].Joint, pairs[3].Joint,
                new Vector4(pairs[0].Share, pairs[1].Share, pairs[2].Share, pairs[3].Share) / sum);
    }

    static MeshSkin ReadSkin(GltfNumbers numbers, JsonElement skin, MeshPoint[] points, SkinWeights[] weights)
    {
        var toBone = new Matrix4x4[skin.GetProperty("joints").GetArrayLength()];
        var binds = skin.At("inverseBindMatrices") is { } list ? numbers.Of<Matrix4x4>(list.GetInt32()) : [];
        for (var i = 0; i < toBone.Length; i++)
            toBone[i] = binds.IsEmpty ? Matrix4x4.Identity : GltfFile.Mirror(binds[i]);
        var reach = 0f;
        for (var i = 0; i < points.Length; i++)
            reach = MathF.Max(reach, Vector3.Transform(points[i].Position, toBone[weights[i].A]).Length());
        return new MeshSkin(weights, toBone) { Reach = reach };
    }

    static List<MeshMorph> ReadMorphs(GltfNumbers numbers, JsonElement source, JsonElement[] surfaces, int[] starts)
    {
        var names = MorphNames(source);
        var morphs = new List<MeshMorph>(names.Count);
        var vertices = new List<int>();
        var moves = new List<Vector3>();
        var turns = new List<Vector3>();
        var targets = surfaces.Select(static surface => surface.ListAt("targets")).ToList();
        for (var target = 0; target < names.Count; target++)
        {
            vertices.Clear();
            moves.Clear();
            turns.Clear();
            foreach (var (shapes, start) in targets.Zip(starts))
                if (target < shapes.Length)
                    Add(shapes[target], start);
            morphs.Add(new(names[target], [.. vertices], [.. moves], [.. turns]));
        }
        return morphs;

        void Add(JsonElement shape, int start)
        {
            var positions = numbers.Of<Vector3>(shape.GetProperty("POSITION").GetInt32());
            var normals = shape.At("NORMAL") is { } list ? numbers.Of<Vector3>(list.GetInt32()) : [];
            for (var i = 0; i < positions.Length; i++)
            {
                var turn = normals.IsEmpty ? default : normals[i];
                if (positions[i] == default && turn == default)
                    continue;
                vertices.Add(start + i);
                moves.Add(GltfFile.Mirror(positions[i]));
                turns.Add(GltfFile.Mirror(turn));
            }
        }
    }

    /// <summary>Gives all vertices at one place the same normal for the outline.</summary>
    static void RoundHull(MeshPoint[] points)
    {
        var sums = new Dictionary<Vector3, Vector3>(points.Length);
        foreach (ref readonly var point in points.AsSpan())
            CollectionsMarshal.GetValueRefOrAddDefault(sums, point.Position, out _) += point.Normal;
        foreach (ref var point in points.AsSpan())
        {
            var sum = sums[point.Position];
            point.Hull = sum.LengthSquared() > 1e-6f ? Vector3.Normalize(sum) : point.Normal;
        }
    }

    static uint Pack(Vector4 color)
    {
        var c = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255;
        return (uint)(c.X + 0.5f) | (uint)(c.Y + 0.5f) << 8 | (uint)(c.Z + 0.5f) << 16 | (uint)(c.W + 0.5f) << 24;
    }
}
