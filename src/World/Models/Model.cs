using System.Numerics;
using SkiaSharp;

namespace Nerith.World.Models;

/// <summary>All that one .glb holds.</summary>
public sealed class Model
{
    public required string Name { get; init; }
    public Rig? Rig { get; init; }
    public List<Part> Parts { get; } = [];
}

/// <summary>What is drawn in one call.</summary>
public sealed record Part(string Name, Mesh Mesh, SKImage Texture)
{
    public List<Morph> Morphs { get; } = [];
}

/// <summary>How far each vertex of its part moves when the morph is fully on.</summary>
public sealed record Morph(string Name, Vector3[] Offsets);
