namespace Nerith.Engine;

/// <summary>
/// A triangle of a solid thing, which is told by the node above all its meshes. The normal points out of it, and is 0 where both sides are
/// surfaces.
/// </summary>
public readonly record struct SolidTriangle(Vector3 A, Vector3 B, Vector3 C, Vector3 Normal, Scenode Thing)
{
    /// <summary>The square of the distance from a point to the nearest one of the triangle.</summary>
    public float DistanceSquared(Vector3 point)
    {
        var (ab, ac, ap) = (B - A, C - A, point - A);
        var normal = Vector3.Cross(ab, ac);
        var (v, w) = (Vector3.Dot(Vector3.Cross(ap, ac), normal), Vector3.Dot(Vector3.Cross(ab, ap), normal));
        var whole = normal.LengthSquared();
        if (v >= 0 && w >= 0 && v + w <= whole)
            return Vector3.Dot(ap, normal) * Vector3.Dot(ap, normal) / whole;
        return MathF.Min(FromEdge(A, B), MathF.Min(FromEdge(B, C), FromEdge(C, A)));

        float FromEdge(Vector3 from, Vector3 to)
        {
            var edge = to - from;
            var share = Math.Clamp(Vector3.Dot(point - from, edge) / edge.LengthSquared(), 0, 1);
            return Vector3.DistanceSquared(point, from + edge * share);
        }
    }
}

/// <summary>
/// The solid surfaces around a place, for hands that lie on them. Only the triangles of what reaches there are looked
/// at, and again only when <see cref="HaveChanged"/> says so.
/// </summary>
/// <param name="reach">Metres from the place.</param>
/// <param name="limb">What doesn't count, with all that hangs below it: the arm that reaches there.</param>
public sealed class NearSurfaces(float reach, Scenode? limb = null)
{
    /// <summary>Metres by which something may move before it counts as changed.</summary>
    const float Play = 0.025f;

    /// <summary>What is drawn, but gives way to a hand or isn't there: mixed colours, water, leaves, reflections and glows.</summary>
    static readonly string[] unsolid = ["MIXED", "WATER", "WIND", "MIRRORED", "HALO"];

    readonly List<SolidTriangle> triangles = [];

    /// <summary>For each renderer that reaches here one of its vertices, and where that was.</summary>
    readonly List<(MeshRenderer Renderer, uint Vertex, Vector3 Position)> witnesses = [];

    /// <summary>In the space of the place, in metres.</summary>
    public IReadOnlyList<SolidTriangle> Triangles => triangles;

    /// <param name="body">A figure who is passed over, but not what she holds; null if all count.</param>
    public void Gather(Vector3 position, Quaternion rotation, Scenode? body)
    {
        triangles.Clear();
        witnesses.Clear();
        foreach (var renderer in Around(position, body))
            Add(renderer, ToPlace(position, rotation));
    }

    /// <summary>Gathers the surfaces of one thing alone.</summary>
    public void GatherOf(Scenode thing, Vector3 position, Quaternion rotation)
    {
        triangles.Clear();
        witnesses.Clear();
        foreach (var renderer in thing.AllBelow<MeshRenderer>())
            if (renderer.Mesh is not null)
                Add(renderer, ToPlace(position, rotation));
    }

    /// <summary>Whether something has come, gone or moved since the surfaces were gathered.</summary>
    public bool HaveChanged(Vector3 position, Quaternion rotation, Scenode? body)
    {
        var index = 0;
        var back = Quaternion.Inverse(rotation);
        foreach (var renderer in Around(position, body))
        {
            if (index == witnesses.Count || witnesses[index].Renderer != renderer)
                return true;
            var (_, vertex, before) = witnesses[index++];
            if (Vector3.Distance(before, Vector3.Transform(new PosedPoints(renderer)[vertex] - position, back)) > Play)
                return true;
        }
        return index != witnesses.Count;
    }

    IEnumerable<MeshRenderer> Around(Vector3 position, Scenode? body)
    {
        foreach (var renderer in MeshRenderer.Active)
            if (renderer is { Mesh: not null, IsVeiled: false, Shadows: not ShadowCasting.Only }
                && Meets(BoundsOf(renderer), position) && !IsOfLimb(renderer.Node)
                && (body is null || renderer.Mesh.Skin is null || !renderer.Node.IsBelow(body)))
                yield return renderer;
    }

    static Matrix4x4 ToPlace(Vector3 position, Quaternion rotation) =>
        Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(rotation));

    static Bounds BoundsOf(MeshRenderer renderer)
    {
        if (renderer.Mesh!.Skin is not { } skin || renderer.Bones.Count == 0)
            return renderer.Bounds;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var bone in renderer.Bones)
        {
            min = Vector3.Min(min, bone.Transform.Position);
            max = Vector3.Max(max, bone.Transform.Position);
        }
        return new Bounds(min, max).Grow(skin.Reach);
    }

    bool IsOfLimb(Scenode node) => limb is not null && (node == limb || node.IsBelow(limb));

    bool Meets(in Bounds bounds, Vector3 center)
    {
        var away = Vector3.Max(Vector3.Zero, Vector3.Max(bounds.Min - center, center - bounds.Max));
        return away.LengthSquared() < reach * reach;
    }

    void Add(MeshRenderer renderer, in Matrix4x4 toPlace)
    {
        var mesh = renderer.Mesh!;
        var thing = renderer.Node.Parent ?? renderer.Node;
        var posed = new PosedPoints(renderer);
        var points = new Vector3[mesh.Points.Length];
        for (var vertex = 0u; vertex < points.Length; vertex++)
            points[vertex] = Vector3.Transform(posed[vertex], toPlace);
        var isMirrored = mesh.Skin is null && renderer.Transform.World.GetDeterminant() < 0;
        var hidden = renderer.Bones.ConvertAll(IsOfLimb);
        var (nearest, witness) = (float.MaxValue, 0u);
        for (var part = 0; part < mesh.Parts.Count && part < renderer.Materials.Count; part++)
        {
            var material = renderer.Materials[part];
            if (material.Blend != Blend.None || unsolid.Any(material.HasKeyword))
                continue;
            var (start, length) = mesh.Parts[part].GetOffsetAndLength(mesh.Indices.Length);
            for (var corner = start; corner < start + length; corner += 3)
            {
                var a = points[mesh.Indices[corner]];
                var b = points[mesh.Indices[corner + 1]];
                var c = points[mesh.Indices[corner + 2]];
                var (min, max) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
                if (!Meets(new(min, max), Vector3.Zero) || IsHidden(mesh.Indices[corner]))
                    continue;
                if (a.LengthSquared() < nearest)
                    (nearest, witness) = (a.LengthSquared(), mesh.Indices[corner]);
                var normal = Vector3.Cross(b - a, c - a);
                if (normal.LengthSquared() > 1e-14f)
                    triangles.Add(new(a, b, c, material.IsDoubleSided ? Vector3.Zero
                        : Vector3.Normalize(IsInwards(corner) == isMirrored ? normal : -normal), thing));
            }
        }
        witnesses.Add((renderer, witness, points[witness]));

        bool IsInwards(int corner)
        {
            var a = mesh.Points[mesh.Indices[corner]];
            var b = mesh.Points[mesh.Indices[corner + 1]];
            var c = mesh.Points[mesh.Indices[corner + 2]];
            return Vector3.Dot(Vector3.Cross(b.Position - a.Position, c.Position - a.Position), a.Normal + b.Normal + c.Normal) < 0;
        }

        bool IsHidden(uint vertex) => hidden.Count > 0 && mesh.Skin is { } skin && hidden[skin.Weights[vertex].A];
    }
}
