using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Triangles that a graphic draws.</summary>
public sealed class GraphicMesh
{
    readonly List<Vertex> vertices = [];
    readonly List<ushort> triangles = [];

    public IReadOnlyList<Vertex> Vertices => vertices;

    public void Clear()
    {
        vertices.Clear();
        triangles.Clear();
    }

    public void Add(Vertex vertex) => vertices.Add(vertex);

    /// <summary>Adds a triangle between three vertices, given by their index.</summary>
    public void AddTriangle(int a, int b, int c)
    {
        triangles.Add(checked((ushort)a));
        triangles.Add((ushort)b);
        triangles.Add((ushort)c);
    }

    /// <summary>Adds a rectangle as two triangles.</summary>
    public void AddQuad(Rect area, Rect texture, Color color)
    {
        var first = vertices.Count;
        Add(new Vertex(new(area.X, area.Y), color, new(texture.X, texture.Y)));
        Add(new Vertex(new(area.X, area.Top), color, new(texture.X, texture.Top)));
        Add(new Vertex(new(area.Right, area.Top), color, new(texture.Right, texture.Top)));
        Add(new Vertex(new(area.Right, area.Y), color, new(texture.Right, texture.Y)));
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>
    /// Writes the corners of all triangles one after the other. A rectangle gives six: lower left, upper left,
    /// upper right, upper right, lower right, lower left.
    /// </summary>
    public void ReadStream(List<Vertex> stream)
    {
        stream.Clear();
        foreach (var corner in triangles)
            stream.Add(vertices[corner]);
    }

    /// <summary>
    /// Replaces the mesh by triangles of three vertices each, as <see cref="ReadStream"/> returns them.
    /// </summary>
    public void SetStream(IReadOnlyList<Vertex> stream)
    {
        Clear();
        for (var i = 0; i < stream.Count; i++)
        {
            Add(stream[i]);
            triangles.Add(checked((ushort)i));
        }
    }

    /// <summary>
    /// Triangles are drawn in whole pixels. This lets the slanted edges of their outline fade over one more.
    /// </summary>
    public void SoftenEdges()
    {
        var edges = (from corner in Enumerable.Range(0, triangles.Count)
                     let first = corner - corner % 3
                     select (From: vertices[triangles[corner]], To: vertices[triangles[first + (corner + 1) % 3]],
                         Inside: vertices[triangles[first + (corner + 2) % 3]].Position)).ToList();
        // An edge between two triangles is walked in both directions.
        var walked = edges.Select(static edge => (edge.From.Position, edge.To.Position)).ToHashSet();
        foreach (var (from, to, inside) in edges)
        {
            var along = to.Position - from.Position;
            if (MathF.Min(MathF.Abs(along.X), MathF.Abs(along.Y)) < 0.01f || walked.Contains((to.Position, from.Position)))
                continue;
            var normal = new Vector2(along.Y, -along.X);
            if (Vector2.Dot(normal, inside - from.Position) > 0)
                normal = -normal;
            // Along an axis, so that nothing juts out beyond a level neighbour.
            var axis = MathF.Abs(normal.X) > MathF.Abs(normal.Y) ? Vector2.UnitX : Vector2.UnitY;
            var outward = Vector2.Normalize(normal * axis) / Canvas.PixelsPerUnit;
            var first = vertices.Count;
            vertices.AddRange([from, to, Faded(to), Faded(from)]);
            AddTriangle(first, first + 1, first + 2);
            AddTriangle(first + 2, first + 3, first);

            Vertex Faded(Vertex vertex) =>
                vertex with { Position = vertex.Position + outward, Color = vertex.Color with { A = 0 } };
        }
    }

    internal void Draw(SKCanvas canvas, Texture? texture)
    {
        if (triangles.Count == 0)
            return;
        var tint = vertices[0].Color;
        // Colours that differ from corner to corner take a processor three times as long.
        var isPlain = texture is not null && vertices.TrueForAll(vertex => vertex.Color == tint);
        var positions = new SKPoint[vertices.Count];
        var colors = isPlain ? null : new SKColor[vertices.Count];
        var points = texture is null ? null : new SKPoint[vertices.Count];
        for (var i = 0; i < positions.Length; i++)
        {
            var vertex = vertices[i];
            positions[i] = new SKPoint(vertex.Position.X, -vertex.Position.Y);
            colors?[i] = vertex.Color.ToSkia();
            if (points is not null)
                points[i] = new SKPoint(vertex.Texture.X * texture!.Width, (1 - vertex.Texture.Y) * texture.Height);
        }
        using var paint = new SKPaint { IsAntialias = true };
        if (texture is not null)
            paint.Shader = SKShader.CreateImage(texture.Image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp,
                Brushes.Smooth);
        if (isPlain && tint != Color.White)
            paint.ColorFilter = SKColorFilter.CreateBlendMode(tint.ToSkia(), SKBlendMode.Modulate);
        using var mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, positions, points, colors, [.. triangles]);
        canvas.DrawVertices(mesh, texture is null ? SKBlendMode.Dst : SKBlendMode.Modulate, paint);
    }
}

/// <summary>A corner of a drawn triangle.</summary>
/// <param name="Position">In the element's space: relative to its pivot, y up.</param>
/// <param name="Texture">A share of the texture's width and height, from its lower left corner.</param>
public record struct Vertex(Vector2 Position, Color Color, Vector2 Texture = default);

/// <summary>
/// Changes the triangles of the graphics on its node before they are drawn. An image may implement it itself.
/// </summary>
public interface IMeshChange
{
    void ChangeMesh(GraphicMesh mesh);
}
