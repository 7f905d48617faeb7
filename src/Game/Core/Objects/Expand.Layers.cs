namespace Nerith.OvraEx;

// What lies on which layer, and which layers a camera sees.
public static partial class Expand
{
    public static void SetLayerRecursive(this Scenode? node, LayerType layer) => node.Alive()?.SetLayer((int)layer);

    /// <summary>Nothing calls this.</summary>
    public static void AddCullingMask(this Camera? camera, LayerFlags flags)
    {
        if (camera.Alive() is { } target)
            target.CullingMask |= (uint)flags;
    }

    /// <summary>Nothing calls this.</summary>
    public static void RemoveCullingMask(this Camera? camera, LayerFlags flags)
    {
        if (camera.Alive() is { } target)
            target.CullingMask &= ~(uint)flags;
    }

    public static LayerFlags LayerFlags(LayerType layer) => (LayerFlags)(1 << ((int)layer & 31));
}

/// <summary>The layers that the game uses: the engine's, and its own.</summary>
public enum LayerType
{
    Default = Layers.Default,
    TransparentEX = Layers.Transparent,
    IgnoreRaycast = Layers.NoRaycast,
    Water = Layers.Water,
    UI = Layers.Interface,
    EffectLayer = Layers.Effects,
    PostProcessing = Layers.PostProcessing,
    EventChara = 10,
    SkeletalLayer_Back = 12,
    SkeletalLayer_Chara = 13,
    SkeletalLayer_Forward = 14
}

[Flags]
public enum LayerFlags
{
    Everything = -1,
    Nothing = 0,
    Default = 1 << LayerType.Default,
    TransparentEX = 1 << LayerType.TransparentEX,
    IgnoreRaycast = 1 << LayerType.IgnoreRaycast,
    Water = 1 << LayerType.Water,
    UI = 1 << LayerType.UI,
    EffectLayer = 1 << LayerType.EffectLayer,
    PostProcessing = 1 << LayerType.PostProcessing,
    EventChara = 1 << LayerType.EventChara,
    SkeletalLayer_Back = 1 << LayerType.SkeletalLayer_Back,
    SkeletalLayer_Chara = 1 << LayerType.SkeletalLayer_Chara,
    SkeletalLayer_Forward = 1 << LayerType.SkeletalLayer_Forward
}
