namespace Nerith.UI.Gacha;

/// <summary>A picture with two sides. Seen from behind it shows the other one, not mirrored.</summary>
public sealed class AutoRearImage : Component, IUpdate
{
    [Authored] readonly RawImage? rawImage = null;

    [Authored] public Texture? Front { get; set; }

    [Authored] public Texture? Rear { get; set; }

    public void Update()
    {
        if (rawImage is null)
            return;
        var isFront = Vector3.Transform(Vector3.UnitZ, rawImage.Transform.LocalRotation).Z >= 0;
        rawImage.Texture = isFront ? Front : Rear;
        rawImage.TextureArea = rawImage.TextureArea with { X = isFront ? 0 : 1, Width = isFront ? 1 : -1 };
    }
}
