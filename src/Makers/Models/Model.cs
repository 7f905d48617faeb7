using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Nerith.Makers.Models;

/// <summary>The content of one .glb file.</summary>
public sealed class Model
{
    public required string Name { get; init; }
    public Rig? Rig { get; init; }

    /// <summary>
    /// The picture that all surfaces are painted with; without one they have the tints of their vertices.
    /// </summary>
    public SKImage? Texture { get; init; }

    /// <summary>Extra data of the scene, such as a stage's light and fog.</summary>
    public JsonObject? Extras { get; init; }

    public List<Shape> Shapes { get; } = [];
    public List<Clip> Clips { get; } = [];

    /// <summary>Empty nodes in the rig's first root: they go where the figure goes, but not with its clips.</summary>
    public List<(string Name, Vector3 Place)> Locators { get; } = [];

    public int TriangleCount => Shapes.Sum(shape => shape.Surfaces.Sum(surface => surface.Mesh.TriangleCount));

    public IEnumerable<Mesh> Meshes => Shapes.SelectMany(shape => shape.Surfaces).Select(surface => surface.Mesh);

    /// <summary>
    /// Marks where a battle shows the figure's gauge and points at it, for a body whose head is this high.
    /// </summary>
    public void AddBattleLocators(float top, float middle)
    {
        const float Clearance = 0.18f;
        Locators.Add(("GaugeLocator", new(0, top + Clearance, 0)));
        Locators.Add(("CursorLocator", new(0, middle, 0)));
    }

    public void Scale(float factor)
    {
        foreach (var mesh in Meshes)
            mesh.Change(vertex => vertex with { Position = vertex.Position * factor });
        foreach (var offsets in Shapes.SelectMany(shape => shape.Morphs).Select(morph => morph.Offsets)
            .Concat(Clips.SelectMany(clip => clip.Shifts.Values.Append(clip.Moves))))
            for (var index = 0; index < offsets.Length; index++)
                offsets[index] *= factor;
        Rig?.Scale(factor);
    }
}

/// <summary>A node with a mesh of one or more surfaces, which is shown and hidden as a whole.</summary>
public sealed record Shape(string Name, params IReadOnlyList<Surface> Surfaces)
{
    /// <summary>The morph shapes. Only a shape with a single surface can have them.</summary>
    public IReadOnlyList<Morph> Morphs { get; init; } = [];

    public bool HasShadow { get; init; } = true;
}

/// <summary>A part of a mesh with one material. The look names one of the renderer's shaders.</summary>
public sealed record Surface(string Look, Mesh Mesh)
{
    /// <summary>The material's name, if the game looks it up by name.</summary>
    public string? Name { get; init; }

    /// <summary>Values of the look that differ from its own.</summary>
    public IReadOnlyDictionary<string, string> Values { get; init; } = new Dictionary<string, string>();

    /// <summary>
    /// Metres by which a lighter mesh, drawn from far away and for shadows, may differ; 0 makes none.
    /// </summary>
    public float Tolerance { get; init; }

    /// <summary>The triangles of the lighter mesh, over the same vertices, if they are not worked out.</summary>
    public IReadOnlyList<int>? Lighter { get; init; }

    public bool IsMixed { get; init; }

    public bool IsTwoSided { get; init; }
}

/// <summary>How far each vertex moves when the morph is fully on.</summary>
public sealed record Morph(string Name, Vector3[] Offsets);

/// <summary>A movement of the bones, one key for each frame.</summary>
/// <param name="Turns">For every bone, against its parent; null where it never turns.</param>
/// <param name="Moves">Of the first bone, from its rest.</param>
public sealed record Clip(string Name, bool IsLoop, float[] Times, Quaternion[]?[] Turns, Vector3[] Moves)
{
    /// <summary>Offsets of other bones from their rest positions, in their parents' space, by bone.</summary>
    public Dictionary<int, Vector3[]> Shifts { get; } = [];

    /// <summary>How far morphs are on, by their names.</summary>
    public Dictionary<string, float[]> Morphs { get; } = [];
}
