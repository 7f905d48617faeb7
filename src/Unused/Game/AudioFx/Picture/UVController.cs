namespace Nerith.General;

/// <summary>Lets an animation slide the picture of a material, on everything that shares it.</summary>
public sealed class UVController : Component, IUpdate
{
    [Authored] MeshRenderer? rendererSet;

    [Authored] public Vector2 OffSet { get; set; }

    public void Update()
    {
        if ((rendererSet ??= Node.Get<MeshRenderer>())?.Materials is [var material, ..])
            material.MainTextureOffset = OffSet;
    }
}
