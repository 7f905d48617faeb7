using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>
/// A corner of a mesh. Space is that of glTF: y up, figures look along +z, their left hand is at +x; metres.
/// </summary>
public struct Vertex
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector2 Uv;

    /// <summary>1 in the open, less where things touch: moves the tone ramp towards shadow.</summary>
    public float Shade;

    /// <summary>The colour of a surface that has no texture.</summary>
    public Vector3? Tint;

    /// <summary>Width of the outline as a share of its usual width; 0 draws none.</summary>
    public float Outline;

    public Influences Influences;
}
