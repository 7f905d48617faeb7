using System.Runtime.InteropServices;
using Gltf = SharpGLTF.Schema2;

namespace Nerith.Engine;

/// <summary>Turns a glTF mesh, whose parts have arrays of their own, into one with shared arrays.</summary>
static class GltfMesh
{
    public static Mesh Read(Gltf.Mesh source, Gltf.Skin? skin)
    {
        var points = new List<MeshPoint>();
        var paint = new List<MeshPaint>();
        var lightPlaces = new List<Vector2>();
        var grips = new List<MeshGrip>();
        var indices = new List<uint>();
        var parts = new List<Range>();
        var lighter = new List<Range>();
        var outlined = new Dictionary<Range, Range>();
        var starts = new List<int>();
        foreach (var part in source.Primitives)
        {
            var start = points.Count;
            starts.Add(start);
            var positions = part.GetVertexAccessor("POSITION").AsVector3Array();
            var normals = part.GetVertexAccessor("NORMAL")?.AsVector3Array();
            var uvs = part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
            var places = part.GetVertexAccessor("TEXCOORD_1")?.AsVector2Array();
            var colors = part.GetVertexAccessor("COLOR_0")?.AsColorArray();
            var joints = part.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
            var shares = part.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
            for (var i = 0; i < positions.Count; i++)
            {
                points.Add(new(GltfFile.Mirror(positions[i]), GltfFile.Mirror(normals?[i] ?? Vector3.UnitY), default));
                paint.Add(new(uvs?[i] ?? default, Pack(colors?[i] ?? Vector4.One)));
                if (skin is not null)
                    grips.Add(Grip(joints?[i] ?? default, shares?[i] ?? Vector4.UnitX));
            }
            if (places is not null)
            {
                // Parts before this one may have none.
                CollectionsMarshal.SetCount(lightPlaces, start);
                lightPlaces.AddRange(places);
            }
            // Seen from the front, corners keep their order: the eye that looks at the mirrored thing is mirrored too.
            parts.Add(AddTriangles(part.GetTriangleIndices().SelectMany(corners => (int[])[corners.A, corners.B, corners.C]), start));
            lighter.Add(part.Extras?["lighter"]?.GetValue<int>() is { } fewer
                ? AddTriangles(source.LogicalParent.LogicalAccessors[fewer].AsIndicesArray().Select(index => (int)index), start)
                : parts[^1]);
        }
        if (lightPlaces.Count > 0)
            CollectionsMarshal.SetCount(lightPlaces, points.Count);
        var finished = points.ToArray();
        RoundHull(finished);
        return new Mesh(source.Name ?? "", finished, [.. paint], [.. indices], parts)
        {
            LighterParts = lighter,
            Outlined = outlined,
            LightPlaces = lightPlaces.Count > 0 ? [.. lightPlaces] : null,
            Skin = skin is null ? null : ReadSkin(skin, finished, [.. grips]),
            Morphs = FaceShapes.TakeApart(ReadMorphs(source, starts))
        };

        // On a figure the triangles with an outline come first, so that the others need not be drawn for it.
        Range AddTriangles(IEnumerable<int> corners, int start)
        {
            var first = indices.Count;
            var all = corners.Select(corner => (uint)(start + corner)).ToArray();
            AddThose(withOutline: true);
            var last = indices.Count;
            AddThose(withOutline: false);
            outlined[first..indices.Count] = first..last;
            return first..indices.Count;

            void AddThose(bool withOutline)
            {
                for (var i = 0; i + 2 < all.Length; i += 3)
                    if ((skin is null || HasOutline(all[i]) || HasOutline(all[i + 1]) || HasOutline(all[i + 2])) == withOutline)
                        indices.AddRange(all.AsSpan(i, 3));
            }

            bool HasOutline(uint corner) => paint[(int)corner].Color >> 24 != 0;
        }
    }

    public static List<string> MorphNames(SharpGLTF.Schema2.Mesh source)
    {
        var names = source.Extras?["targetNames"]?.AsArray();
        return [.. Enumerable.Range(0, source.Primitives.Max(part => part.MorphTargetsCount)).Select(target => names?[target]?.GetValue<string>() ?? $"shape{target}")];
    }

    static MeshGrip Grip(Vector4 joints, Vector4 shares)
    {
        // Largest first: most vertices hang on one or two bones, and posing stops there.
        Span<(float Share, ushort Joint)> pairs =
            [(shares.X, (ushort)joints.X), (shares.Y, (ushort)joints.Y), (shares.Z, (ushort)joints.Z), (shares.W, (ushort)joints.W)];
        pairs.Sort(static (a, b) => b.Share.CompareTo(a.Share));
        var sum = shares.X + shares.Y + shares.Z + shares.W;
        return sum <= 0
            ? new(pairs[0].Joint, 0, 0, 0, Vector4.UnitX)
            : new(pairs[0].Joint, pairs[1].Joint, pairs[2].Joint, pairs[3].Joint, new Vector4(pairs[0].Share, pairs[1].Share, pairs[2].Share, pairs[3].Share) / sum);
    }

    static MeshSkin ReadSkin(Gltf.Skin skin, MeshPoint[] points, MeshGrip[] grips)
    {
        var toBone = skin.InverseBindMatrices.Select(GltfFile.Mirror).ToArray();
        var reach = 0f;
        for (var i = 0; i < points.Length; i++)
            reach = MathF.Max(reach, Vector3.Transform(points[i].Position, toBone[grips[i].A]).Length());
        return new MeshSkin(grips, toBone) { Reach = reach };
    }

    static List<MeshMorph> ReadMorphs(Gltf.Mesh source, List<int> starts)
    {
        var names = MorphNames(source);
        var morphs = new List<MeshMorph>();
        for (var target = 0; target < names.Count; target++)
        {
            var vertices = new List<int>();
            var moves = new List<Vector3>();
            var turns = new List<Vector3>();
            foreach (var (part, start) in source.Primitives.Zip(starts).Where(pair => target < pair.First.MorphTargetsCount))
            {
                var accessors = part.GetMorphTargetAccessors(target);
                var positions = accessors["POSITION"].AsVector3Array();
                var normals = accessors.GetValueOrDefault("NORMAL")?.AsVector3Array();
                for (var i = 0; i < positions.Count; i++)
                {
                    var turn = normals?[i] ?? default;
                    if (positions[i] == default && turn == default)
                        continue;
                    vertices.Add(start + i);
                    moves.Add(GltfFile.Mirror(positions[i]));
                    turns.Add(GltfFile.Mirror(turn));
                }
            }
            morphs.Add(new(names[target], [.. vertices], [.. moves], [.. turns]));
        }
        return morphs;
    }

    /// <summary>Gives all vertices at one place the same outward direction.</summary>
    static void RoundHull(MeshPoint[] points)
    {
        var sums = new Dictionary<Vector3, Vector3>(points.Length);
        foreach (ref readonly var point in points.AsSpan())
            sums[point.Position] = sums.GetValueOrDefault(point.Position) + point.Normal;
        foreach (ref var point in points.AsSpan())
            point.Hull = sums[point.Position] is var sum && sum.LengthSquared() > 1e-6f ? Vector3.Normalize(sum) : point.Normal;
    }

    static uint Pack(Vector4 color)
    {
        var c = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255;
        return (uint)(c.X + 0.5f) | (uint)(c.Y + 0.5f) << 8 | (uint)(c.Z + 0.5f) << 16 | (uint)(c.W + 0.5f) << 24;
    }
}
