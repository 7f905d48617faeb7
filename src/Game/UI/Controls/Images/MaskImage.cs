namespace Nerith.UI;

/// <summary>Makes an image appear through a growing lattice, as the stills of cards and characters do.</summary>
public sealed class MaskImage : Component
{
    [Authored] readonly ImageEx image = null!;
    [Authored] readonly Texture? maskTexture = null;

    GraphicMaterial? material;

    /// <summary>The offset of the mask. A change takes effect with the next <see cref="OnAwake"/>.</summary>
    [Authored] public Vector2 MaskOffset { get; set; }

    /// <summary>How much of the image has appeared, from 0 to 1.</summary>
    [Authored]
    public float Animation
    {
        get;
        set
        {
            field = value;
            material?.Set("_Animation", value);
        }
    } = 1;

    /// <summary>
    /// Gives the image the material of the lattice. Screens call it again after they have changed the image.
    /// </summary>
    public void OnAwake()
    {
        image.Material = material ??= new GraphicMaterial("UI/Lattice1");
        material.Set("_MaskTex", maskTexture);
        material.Set("_MaskOffset", MaskOffset);
        material.Set("_Animation", Animation);
    }

    /// <summary>Moves the mask without changing <see cref="MaskOffset"/>. Nothing calls it.</summary>
    /// <param name="isMask">Whether the mask also cuts the picture.</param>
    public void SetMaskOffset(Vector2 offset, bool isMask)
    {
        material?.Set("_IsMask", isMask ? 1 : 0);
        material?.Set("_MaskOffset", offset);
    }

    protected override void OnCreate() => OnAwake();
}
