namespace Nerith.General;

/// <summary>Keeps a picture as large as the window, or at a size of its own.</summary>
public sealed class RenderTextureAutoResolution : Component, IUpdate
{
    [Authored] public RenderTexture? Texture { get; set; }
    [Authored] public Vector2 Resolution { get; set; }
    [Authored] public bool AutoResolution { get; set; } = true;

    public void ChangeRes()
    {
        if (AutoResolution && Display.Current is { } display)
            Resolution = new(display.Width, display.Height);
        Texture?.Resize((int)Resolution.X, (int)Resolution.Y);
    }

    public void Update()
    {
        if (AutoResolution)
            ChangeRes();
    }

    protected override void OnEnable() => ChangeRes();
}
