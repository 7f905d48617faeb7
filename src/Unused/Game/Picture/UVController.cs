namespace Nerith.General;

/// <summary>Lets an animation slide the picture of a material, on everything that shares it.</summary>
public sealed class UVController : Component, IUpdate
{
    /// <summary>Scale and offset of the main texture, in shares of its size.</summary>
    static readonly ShaderName mainPlace = "_MainPlace";

    [Authored] MeshRenderer? rendererSet;

    [Authored] public Vector2 OffSet { get; set; }

    public void Update()
    {
        if ((rendererSet ??= Node.Get<MeshRenderer>())?.Materials is [var material, ..])
            material.Set(mainPlace, material.GetVector(mainPlace) with { Z = OffSet.X, W = OffSet.Y });
    }
}
