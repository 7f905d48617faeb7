namespace Nerith.UI;

/// <summary>Makes a graphic pulse between half and full opacity.</summary>
public sealed class FlashCanvasRenderer : Component, IUpdate
{
    /// <summary>The speed: a pulse takes π seconds divided by it.</summary>
    [Authored] readonly float speed = 1;
    [Authored] bool flashOn = true;
    [Authored] Graphic? canvasRenderer;

    float defaultAlpha;

    public void Update()
    {
        if (flashOn)
            Flash();
    }

    public void Flash() => SetImageAlpha(float.Lerp(0.5f, 1, (float)Math.Abs(Math.Sin(Time.Now * speed))));

    public void SetFlash(bool on)
    {
        flashOn = on;
        if (!on)
            SetImageAlpha(defaultAlpha);
    }

    public void SetImageAlpha(float alpha) => canvasRenderer.Alive()?.Alpha = alpha;

    protected override void OnCreate() => defaultAlpha = (canvasRenderer ??= Node.Get<Graphic>())?.Alpha ?? 1;
}
