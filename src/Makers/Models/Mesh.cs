using System.Numerics;
using System.Runtime.InteropServices;

namespace Nerith.Makers.Models;

/// <summary>A triangle mesh with functions to build and change it. Front faces are counter-clockwise.</summary>
public sealed class Mesh
{
    public readonly List<Vertex> Vertices = [];
    public readonly List<int> Indices = [];

    public int TriangleCount => Indices.Count / 3;

    public Span<Vertex> Span => CollectionsMarshal.AsSpan(Vertices);

    public int Add(Vector3 position, Vector2 uv, float outline = 1)
    {
        Vertices.Add(new() { Position = position, Uv = uv, Shade = 1, Outline = outline });
        return Vertices.Count - 1;
    }

    public void Triangle(int a, int b, int c) => Indices.AddRange([a, b, c]);

    public void Quad(int a, int b, int c, int d) => Indices.AddRange([a, b, c, a, c, d]);

    /// <summary>
    /// A grid of quads whose points a function of u and v computes, both from 0 to 1. From outside, u runs right and v
    /// down.
    /// </summary>
    public static Mesh Sheet(int columns, int rows, Func<float, float, Vector3> at)
    {
        var mesh = new Mesh();
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++)
            {
                var u = (float)column / columns;
                var v = (float)row / rows;
                mesh.Add(at(u, v), new(u, v));
            }
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var corner = row * (columns + 1) + column;
                mesh.Quad(corner, corner + columns + 1, corner + columns + 2, corner + 1);
            }
        return mesh.DropSlivers().Smooth();
    }

    /// <summary>A tube along a path; its radius follows a curve.</summary>
    public static Mesh Tube(Path3 path, Curve radius, int sides = 6, int steps = 14)
    {
        // The rings turn as little as they can from one to the next, so that the tube never twists.
        var side = MathF.Abs(path.Direction(0).X) > 0.9f ? Vector3.UnitZ : Vector3.UnitX;
        return Sheet(sides, steps, (u, v) =>
        {
            var along = path.Direction(v);
            side = Vector3.Normalize(side - along * Vector3.Dot(side, along));
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            return path[v] + (side * cos + Vector3.Cross(side, along) * sin) * radius[v];
        });
    }

    /// <summary>Adds another mesh's triangles; its texture coordinates are fitted into a region of the atlas.</summary>
    public Mesh Append(Mesh other, Region? region = null)
    {
        var start = Vertices.Count;
        foreach (var vertex in other.Vertices)
            Vertices.Add(region is { } target ? vertex with { Uv = target.At(vertex.Uv) } : vertex);
        foreach (var index in other.Indices)
            Indices.Add(start + index);
        return this;
    }

    /// <summary>Computes smooth normals. Vertices at the same position share theirs.</summary>
    public Mesh Smooth()
    {
        var sums = new Dictionary<(int, int, int), Vector3>();
        for (var index = 0; index < Indices.Count; index += 3)
        {
            var a = Vertices[Indices[index]].Position;
            var b = Vertices[Indices[index + 1]].Position;
            var c = Vertices[Indices[index + 2]].Position;
            var area = Vector3.Cross(b - a, c - a);
            foreach (var key in (ReadOnlySpan<(int, int, int)>)[Key(a), Key(b), Key(c)])
                CollectionsMarshal.GetValueRefOrAddDefault(sums, key, out _) += area;
        }
        foreach (ref var vertex in Span)
            vertex.Normal = sums.TryGetValue(Key(vertex.Position), out var sum) && sum.LengthSquared() > 1e-20f
                ? Vector3.Normalize(sum) : Vector3.UnitY;
        return this;
    }

    /// <summary>Gives every triangle its own vertices and normal (flat shading).</summary>
    public Mesh Facet()
    {
        var corners = Indices.Select(index => Vertices[index]).ToArray();
        Vertices.Clear();
        Indices.Clear();
        for (var index = 0; index < corners.Length; index += 3)
        {
            var normal = Vector3.Normalize(Vector3.Cross(
                corners[index + 1].Position - corners[index].Position, corners[index + 2].Position - corners[index].Position));
            for (var corner = 0; corner < 3; corner++)
            {
                Indices.Add(Vertices.Count);
                Vertices.Add(corners[index + corner] with { Normal = normal });
            }
        }
        return this;
    }

    /// <summary>Turns the surface inside out.</summary>
    public Mesh Flip()
    {
        for (var index = 0; index < Indices.Count; index += 3)
            (Indices[index + 1], Indices[index + 2]) = (Indices[index + 2], Indices[index + 1]);
        foreach (ref var vertex in Span)
            vertex.Normal = -vertex.Normal;
        return this;
    }

    public Mesh Move(Func<Vector3, Vector3> to)
    {
        foreach (ref var vertex in Span)
            vertex.Position = to(vertex.Position);
        return Smooth();
    }

    public Mesh Change(Func<Vertex, Vertex> to)
    {
        foreach (ref var vertex in Span)
            vertex = to(vertex);
        return this;
    }

    public Mesh Transform(Matrix4x4 matrix)
    {
        foreach (ref var vertex in Span)
        {
            vertex.Position = Vector3.Transform(vertex.Position, matrix);
            vertex.Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, matrix));
        }
        if (matrix.GetDeterminant() < 0)
            for (var index = 0; index < Indices.Count; index += 3)
                (Indices[index + 1], Indices[index + 2]) = (Indices[index + 2], Indices[index + 1]);
        return this;
    }

    public Mesh Copy()
    {
        var copy = new Mesh();
        copy.Vertices.AddRange(Vertices);
        copy.Indices.AddRange(Indices);
        return copy;
    }

    /// <summary>
    /// Gives an open sheet an inner side and an edge, so that it reads as cloth or plate and not as paint.
    /// </summary>
    public Mesh Thicken(float thickness)
    {
        var outer = Vertices.ToArray();
        var faces = Indices.Count;
        Hem(thickness);
        var first = Vertices.Count;
        Vertices.AddRange(outer.Select(vertex =>
            Sunk(vertex, thickness) with { Normal = -vertex.Normal, Shade = vertex.Shade * 0.72f }));
        for (var index = faces - 3; index >= 0; index -= 3)
            Triangle(first + Indices[index], first + Indices[index + 2], first + Indices[index + 1]);
        return this;
    }

    /// <summary>
    /// Folds the open edges of a sheet inwards, without the inner side that <see cref="Thicken"/> adds: for clothes so close
    /// to the body that nobody sees behind them. The edge is coloured and lit like the outside: it is mostly thinner than a
    /// pixel, and any look of its own would show as dashes.
    /// </summary>
    public Mesh Hem(float thickness)
    {
        foreach (var (from, to) in OpenEdges())
        {
            Vertices.Add(Sunk(Vertices[from], thickness));
            Vertices.Add(Sunk(Vertices[to], thickness));
            Quad(to, from, Vertices.Count - 2, Vertices.Count - 1);
        }
        return this;
    }

    static Vertex Sunk(Vertex vertex, float depth) =>
        vertex with { Position = vertex.Position - vertex.Normal * depth, Outline = 0 };

    List<(int From, int To)> OpenEdges()
    {
        var edges = new Dictionary<((int, int, int), (int, int, int)), (int From, int To)>();
        for (var index = 0; index < Indices.Count; index++)
        {
            var from = Indices[index];
            var to = Indices[index % 3 == 2 ? index - 2 : index + 1];
            var here = Key(Vertices[from].Position);
            var there = Key(Vertices[to].Position);
            if (!edges.Remove((there, here)))
                edges[(here, there)] = (from, to);
        }
        return [.. edges.Values];
    }

    public Mesh Bind(Func<Vertex, Influences> to)
    {
        foreach (ref var vertex in Span)
            vertex.Influences = to(vertex);
        return this;
    }

    /// <summary>Removes vertices that no triangle uses.</summary>
    public Mesh DropUnused()
    {
        var all = Vertices.ToArray();
        var indices = new Dictionary<int, int>();
        Vertices.Clear();
        foreach (ref var index in CollectionsMarshal.AsSpan(Indices))
        {
            if (indices.TryAdd(index, Vertices.Count))
                Vertices.Add(all[index]);
            index = indices[index];
        }
        return this;
    }

    /// <summary>Places within a twentieth of a millimetre of each other count as one.</summary>
    static (int, int, int) Key(Vector3 position) =>
        ((int)MathF.Round(position.X * 20000), (int)MathF.Round(position.Y * 20000), (int)MathF.Round(position.Z * 20000));

    Mesh DropSlivers()
    {
        var kept = new List<int>(Indices.Count);
        for (var index = 0; index < Indices.Count; index += 3)
        {
            var a = Indices[index];
            var b = Indices[index + 1];
            var c = Indices[index + 2];
            if (Vector3.Cross(Vertices[b].Position - Vertices[a].Position, Vertices[c].Position - Vertices[a].Position)
                .LengthSquared() > 1e-16f)
                kept.AddRange([a, b, c]);
        }
        Indices.Clear();
        Indices.AddRange(kept);
        return this;
    }
}
