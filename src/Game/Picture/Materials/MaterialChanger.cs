namespace Nerith.General;

/// <summary>Changes the materials of one model, but not of others that share them.</summary>
public abstract class MaterialChanger : Component
{
    /// <summary>The model. If it is not set, the first one on or below this node.</summary>
    [Authored]
    public MeshRenderer? Renderer
    {
        get => field ??= Node is { IsAwake: true } ? Node.Below<MeshRenderer>(inactive: true) : null;
        set;
    }

    /// <summary>The renderer's own copy of its first material.</summary>
    protected Material? MaterialCache => Renderer.Alive()?.OwnMaterials() is [var first, ..] ? first : null;

    /// <summary>Replaces the texture of the first material, and of the others that show the same one.</summary>
    protected void ChangeMainTexture(Texture texture)
    {
        if (MaterialCache is not { } first)
            return;
        var former = first.MainTexture;
        foreach (var material in Renderer!.Materials)
            if (material == first || former is not null && material.MainTexture == former)
                material.MainTexture = texture;
    }
}
