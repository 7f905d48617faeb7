using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>
/// The corners of a leaf of two triangles, which share its rib from foot to tip. The foliage look rounds the leaf by them. A heart is the
/// dark mass behind leaves.
/// </summary>
public enum LeafCorner : byte { None, Foot, Left, Tip, Right, Heart }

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

    /// <summary>
    /// Width of the outline as a share of its usual width; 0 draws none. Looks without an outline read here what else they need of a
    /// vertex: the corner of a leaf and how it sways, the fibre of wood, the depth of water, the height of clouds.
    /// </summary>
    public float Outline;

    /// <summary>Which corner of a leaf it is, if any.</summary>
    public LeafCorner Corner;

    public Influences Influences;
}
