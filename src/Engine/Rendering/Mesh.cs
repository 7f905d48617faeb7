using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>What moves of a vertex when a figure does. The hull's normal is the same on both sides of a hard edge, so that an outline does not tear.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct MeshPoint(Vector3 Position, Vector3 Normal, Vector3 Hull);

/// <summary>What stays: the place in the texture and the colour (red, green, blue, opacity in one number, red lowest).</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct MeshPaint(Vector2 Uv, uint Color);

/// <summary>The bones that carry a vertex, by their number in the skin, and their shares, which add up to 1.</summary>
public record struct SkinWeights(ushort A, ushort B, ushort C, ushort D, Vector4 Shares);

/// <summary>A shape that a mesh can take on partly, such as a smile: the vertices that move, and how far.</summary>
public sealed record MeshMorph(string Name, int[] Vertices, Vector3[] Moves, Vector3[] Turns);

/// <summary>Binds a mesh to bones: for each vertex its weight, for each bone the matrix from the mesh to the bone at rest.</summary>
public sealed record MeshSkin(SkinWeights[] Weights, Matrix4x4[] ToBone)
{
    /// <summary>How far a vertex stands at most from the bones that carry it.</summary>
    public float Reach { get; init; }
}

/// <summary>Triangles with corners in counter-clockwise order as seen from the front, in one or more parts with a material each.</summary>
public sealed class Mesh : IDisposable
{
    VertexArray? array;

    public Mesh(string name, MeshPoint[] points, MeshPaint[] paint, uint[] indices, IReadOnlyList<Range>? parts = null)
    {
        (Name, Points, Paint, Indices, Parts) = (name, points, paint, indices, parts ?? [Range.All]);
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

    /// <summary>The same parts with fewer triangles, where there are such: for shadows, and for what is seen small.</summary>
    public IReadOnlyList<Range> LighterParts { get => field ?? Parts; init; }

    /// <summary>For a part, full or light, those of its triangles that have an outline; all, if it is not listed.</summary>
    internal Dictionary<Range, Range> Outlined { get; init; } = [];

    public MeshSkin? Skin { get; init; }

    public IReadOnlyList<MeshMorph> Morphs { get; init; } = [];

    /// <summary>For each vertex its place in the light map; none for a mesh that has no room there.</summary>
    public Vector2[]? LightPlaces { get; init; }

    /// <summary>The space that it takes at rest.</summary>
    public Bounds Bounds { get; }

    /// <summary>The mesh at rest, for the graphics card.</summary>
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

    /// <summary>The box around this one after it has been moved and turned.</summary>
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
