namespace Nerith.Scenario.Timeline;

/// <summary>Darkens the upper half of a face. Overlapping clips are added by their weights.</summary>
public sealed class FacialShaderTrack : Track<FacialShaderClip, Scenode>
{
    static readonly ShaderName maskFactor = "_FacialMaskFactor";

    Material? material;

    /// <summary>The bound node is either the face or the figure with the face.</summary>
    protected override void Attach(Scenode node)
    {
        material = (node.FindBelow("M_Face") ?? node).Get<MeshRenderer>()?.OwnMaterials()[0];
        Borrow(() => material, static lent => lent?.Set(maskFactor, 0f));
    }

    protected override void Process(Scenode node, TrackFrame frame) =>
        material?.Set(maskFactor, Clips.Sum(static clip => clip.Weight * clip.MaskFactor));
}

public sealed class FacialShaderClip : TrackClip
{
    [Authored] public float MaskFactor { get; set; }
}
