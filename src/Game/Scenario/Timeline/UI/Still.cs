namespace Nerith.Scenario;

/// <summary>A picture in front of the story, centred and with its own aspect ratio.</summary>
public sealed class Still : Component
{
    /// <summary>Subtracted from the screen's height, this gives the margin in canvas units.</summary>
    const float stillNotch = 200;

    public RawImage StillRawImage { get => field ??= Node.Get<RawImage>()!; set; }

    public Quadnode StillQuadnode => (Quadnode)Transform;

    /// <summary>Adapts the size to the current texture. Without a texture it stays as it is.</summary>
    public void FitWidth()
    {
        if (StillRawImage.Texture is not { } texture)
            return;
        var isWide = Display.Current is { } display && display.Width >= 2 * display.Height;
        var width = texture.Width - (Canvas.Reference.Y - stillNotch) * (isWide ? 1 : 0.9f);
        // The width would be negative for a picture that is narrower than the margin.
        if (width > 0)
            StillQuadnode.SizeDelta = new(width, width * texture.Height / texture.Width);
    }

    protected override void OnStart()
    {
        StillQuadnode.AnchorMin = new(0.5f);
        StillQuadnode.AnchorMax = new(0.5f);
        StillQuadnode.AnchoredPosition = Vector2.Zero;
        FitWidth();
    }
}
