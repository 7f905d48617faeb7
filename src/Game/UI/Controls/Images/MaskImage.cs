namespace Nerith.UI;

/// <summary>Lets the image beside it appear in a lattice, as the stills of cards and characters do.</summary>
public sealed class MaskImage : Component
{
    [Authored] readonly ImageEx image = null!;
    [Authored] readonly Texture? maskTexture = null;

    GraphicMaterial? material;

    /// <summary>Counts from the next <see cref="OnAwake"/> on.</summary>
    [Authored] public Vector2 MaskOffset { get; set; }

    /// <summary>0 shows nothing, 1 all.</summary>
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

    /// <summary>Puts the lattice on the image; screens call it when they have changed that.</summary>
    public void OnAwake()
    {
        image.Material = material ??= new GraphicMaterial("UI/Lattice1");
        material.Set("_MaskTex", maskTexture);
        material.Set("_MaskOffset", MaskOffset);
        material.Set("_Animation", Animation);
    }

    /// <summary>Moves the mask for now, and says whether it also cuts the picture.</summary>
    public void SetMaskOffset(Vector2 offset, bool isMask)
    {
        material?.Set("_IsMask", isMask ? 1 : 0);
        material?.Set("_MaskOffset", offset);
    }

    protected override void OnCreate() => OnAwake();
}
