using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>
/// The part of a vertex that moves with a figure. The hull is a normal that is the same on both sides of a hard edge,
/// so that an outline has no gaps.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public record struct MeshPoint(Vector3 Position, Vector3 Normal, Vector3 Hull);

/// <summary>
/// The part of a vertex that never changes: the place in the texture and the colour (red, green, blue and opacity in
/// one number, red lowest).
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public record struct MeshPaint(Vector2 Uv, uint Color);

/// <summary>The bones that move a vertex, by their index in the skin, and their weights, whose sum is 1.</summary>
public record struct SkinWeights(ushort A, ushort B, ushort C, ushort D, Vector4 Shares)
{
    /// <summary>The bones that move the middle between two vertices. Of more than four, the weakest are left out.</summary>
    public static SkinWeights Between(in SkinWeights one, in SkinWeights other)
    {
        if ((one.A, one.B, one.C, one.D) == (other.A, other.B, other.C, other.D))
            return one with { Shares = (one.Shares + other.Shares) / 2 };
        var shares = one.Bones().Concat(other.Bones()).GroupBy(static bone => bone.Index, static bone => bone.Share)
            .Select(static bone => (Index: bone.Key, Share: bone.Sum())).OrderByDescending(static bone => bone.Share).Take(4).ToList();
        var sum = shares.Sum(static bone => bone.Share);
        while (shares.Count < 4)
            shares.Add(default);
        return new(shares[0].Index, shares[1].Index, shares[2].Index, shares[3].Index,
            new Vector4(shares[0].Share, shares[1].Share, shares[2].Share, shares[3].Share) / sum);
    }

    readonly IEnumerable<(ushort Index, float Share)> Bones() => [(A, Shares.X), (B, Shares.Y), (C, Shares.Z), (D, Shares.W)];
}

/// <summary>A morph shape, such as a smile: the vertices that move, and how far.</summary>
public sealed record MeshMorph(string Name, ArraySegment<int> Vertices, ArraySegment<Vector3> Moves, ArraySegment<Vector3> Turns)
{
    public MeshMorph(string name, int[] vertices, Vector3[] moves, Vector3[] turns)
        : this(name, new ArraySegment<int>(vertices), new ArraySegment<Vector3>(moves), new ArraySegment<Vector3>(turns))
    {
    }

    /// <summary>A part of this shape as a shape of its own, which shares its numbers.</summary>
    public MeshMorph Part(string name, Range vertices) => new(name, Vertices[vertices], Moves[vertices], Turns[vertices]);
}

/// <summary>
/// The binding of a mesh to bones: for each vertex its weights, for each bone the matrix from the mesh to the bone at
/// rest.
/// </summary>
public sealed record MeshSkin(SkinWeights[] Weights, Matrix4x4[] ToBone)
{
    /// <summary>The largest distance of a vertex from the bones that move it.</summary>
    public float Reach { get; init; }
}

/// <summary>
/// A mesh of triangles, whose corners are counter-clockwise as seen from the front. It has one or more parts, each with
/// a material.
/// </summary>
public sealed class Mesh : IDisposable
{
    VertexArray? array;

    public Mesh(string name, MeshPoint[] points, MeshPaint[] paint, uint[] indices, IReadOnlyList<Range>? parts = null)
    {
        Name = name;
        Points = points;
        Paint = paint;
        Indices = indices;
        Parts = parts ?? [Range.All];
        Bounds = Bounds.Of(points);
    }

    /// <summary>One triangle that covers the whole picture in image passes.</summary>
    public static Mesh FullScreen { get; } = new("Fullscreen Triangle",
        [new(new(-1, -1, 0), default, default), new(new(-1, 3, 0), default, default), new(new(3, -1, 0), default, default)],
        new MeshPaint[3], [0, 1, 2]);

    public string Name { get; }

    public MeshPoint[] Points { get; }

    public MeshPaint[] Paint { get; }

    public uint[] Indices { get; }

    public IReadOnlyList<Range> Parts { get; }

    /// <summary>
    /// The same parts with fewer triangles, if the model has them: for shadows, and for objects that look small.
    /// </summary>
    public IReadOnlyList<Range> LighterParts { get => field ?? Parts; init; }

    /// <summary>For a part, full or light, the triangles that have an outline; all, if it is not listed.</summary>
    internal Dictionary<Range, Range> Outlined { get; init; } = [];

    public MeshSkin? Skin { get; init; }

    public IReadOnlyList<MeshMorph> Morphs { get; init; } = [];

    /// <summary>For each vertex its place in the light map; null for a mesh without a light map.</summary>
    public Vector2[]? LightMapUvs { get; init; }

    /// <summary>The bounds of the mesh at rest.</summary>
    public Bounds Bounds { get; }

    /// <summary>The mesh at rest in the memory of the graphics card.</summary>
    internal VertexArray Array => array is { IsAlive: true } ? array : array = new VertexArray(this);

    internal MeshPatches Patches => field ??= new MeshPatches(this);

    public void Dispose()
    {
        array?.Dispose();
        array = null;
    }
}

/// <summary>A box along the axes.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;

    public Vector3 Size => Max - Min;

    public static Bounds Of(ReadOnlySpan<MeshPoint> points)
    {
        if (points.Length == 0)
            return default;
        Vector3 min = points[0].Position, max = min;
        foreach (ref readonly var point in points)
        {
            min = Vector3.Min(min, point.Position);
            max = Vector3.Max(max, point.Position);
        }
        return new(min, max);
    }

    public Bounds Grow(float by) => new(Min - new Vector3(by), Max + new Vector3(by));

    /// <summary>The bounds of this box after a transformation.</summary>
    public Bounds Transform(in Matrix4x4 matrix)
    {
        var half = Size / 2;
        var reach = Vector3.Abs(new(matrix.M11, matrix.M12, matrix.M13)) * half.X
            + Vector3.Abs(new(matrix.M21, matrix.M22, matrix.M23)) * half.Y
            + Vector3.Abs(new(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
        var center = Vector3.Transform(Center, matrix);
        return new(center - reach, center + reach);
    }
}
