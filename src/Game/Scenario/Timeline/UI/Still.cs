namespace Nerith.Scenario;

/// <summary>A picture over the story, in the middle of the screen and in its own proportions.</summary>
public sealed class Still : Component
{
    /// <summary>With the height of the screen it gives the margin, in canvas units.</summary>
    const float stillNotch = 200;

    public RawImage StillRawImage { get => field ??= Node.Get<RawImage>()!; set; }

    public Quadnode StillQuadnode => (Quadnode)Transform;

    /// <summary>Sizes it for the texture that it shows now; without one it stays as it is.</summary>
    public void FitWidth()
    {
        if (StillRawImage.Texture is not { } texture)
            return;
        var isWide = Display.Current is { } display && display.Width >= 2 * display.Height;
        var width = texture.Width - (Canvas.Reference.Y - stillNotch) * (isWide ? 1 : 0.9f);
        // A picture that is narrower than the margin would turn inside out.
        if (width > 0)
            StillQuadnode.SizeDelta = new(width, width * texture.Height / texture.Width);
    }

    protected override void OnStart()
    {
        StillQuadnode.AnchorMin = StillQuadnode.AnchorMax = new(0.5f);
        StillQuadnode.AnchoredPosition = Vector2.Zero;
        FitWidth();
    }
}
