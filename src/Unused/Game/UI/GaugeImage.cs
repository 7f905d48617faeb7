namespace Nerith.UI;

/// <summary>Shows the left part of an image as a gauge with a slanted end.</summary>
public sealed class GaugeImage : Component
{
    [Authored] ImageEx? image;

    GraphicMaterial? material;

    /// <summary>The visible share of the image, from 0 to 1.</summary>
    [Authored]
    public float Offset
    {
        get;
        set
        {
            field = value;
            var span = image?.Sprite?.TextureArea ?? new Rect(0, 0, 1, 1);
            material?.Set("_Offset", new Vector4(span.X, span.Width, value, 0));
        }
    }

    protected override void OnStart()
    {
        image ??= Node.Get<ImageEx>();
        image?.Material = material = new GraphicMaterial("UI/Gauge");
        Offset = Offset;
    }
}
