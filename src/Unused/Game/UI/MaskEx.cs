namespace Nerith.UI;

/// <summary>Cuts a raw image by a mask: it is visible where the mask is bright.</summary>
public sealed class MaskEx : Component
{
    [Authored] readonly RawImageEx rawImage = null!;
    [Authored] readonly Texture? maskTexture = null;

    protected override void OnCreate()
    {
        rawImage.Material = new GraphicMaterial("UI/AlphaMask");
        rawImage.Material.Set("_MaskTex", maskTexture);
    }
}
