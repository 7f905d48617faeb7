namespace Nerith.UI;

/// <summary>Scales frame, marks and numbers with the size of the icon, within limits that keep them readable.</summary>
public sealed class IconScale : Layout
{
    const float DesignedSize = 96, Least = 0.7f, Most = 1.25f;

    [Authored] readonly Quadnode body = null!;

    protected override void SetLayoutVertical()
    {
        var size = Quad.Rect.Size;
        var scale = Math.Clamp(MathF.Min(size.X, size.Y) / DesignedSize, Least, Most);
        body.LocalScale = new Vector3(scale, scale, 1);
        body.SizeDelta = size / scale;
    }
}
