namespace Nerith.General;

/// <summary>Changes how one model looks, and no other that shares its materials.</summary>
public abstract class MaterialChanger : Component
{
    /// <summary>Unless it is named, the first one here or below.</summary>
    [Authored]
    public MeshRenderer? Renderer
    {
        get => field ??= Node is { IsAwake: true } ? Node.Below<MeshRenderer>(inactive: true) : null;
        set;
    }

    /// <summary>The renderer's own copy of its first material.</summary>
    protected Material? MaterialCache => Renderer.Alive()?.OwnMaterials() is [var first, ..] ? first : null;

    /// <summary>Replaces the picture of the first material, also in the others that show the same one.</summary>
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
