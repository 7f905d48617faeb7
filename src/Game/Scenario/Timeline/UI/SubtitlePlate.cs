namespace Nerith.Scenario;

/// <summary>
/// The dark background of subtitles. It stays for a moment after a subtitle, so that it does not flicker between two of
/// them.
/// </summary>
public sealed class SubtitlePlate : Component, IUpdate
{
    /// <summary>
    /// Seconds that the background stays; speed of the fade; distance from the target at which the fade ends.
    /// </summary>
    const float waitDuration = 0.25f, Pace = 20, tolerance = 0.01f;

    float alpha, alphaAim, wait;

    public bool isShown => alphaAim > 0 && alpha == alphaAim;

    public void Show()
    {
        alphaAim = 1;
        wait = 0;
    }

    public void Hide()
    {
        if (alphaAim > 0)
            wait = waitDuration;
        alphaAim = 0;
    }

    public void Update()
    {
        wait -= Time.Delta;
        if (wait > 0)
            return;
        // Limited, because long frames, as in fast mode, would overshoot.
        alpha = float.Lerp(alpha, alphaAim, MathF.Min(Time.Delta * Pace, 1));
        if (MathF.Abs(alphaAim - alpha) < tolerance)
            alpha = alphaAim;
        Node.Get<CanvasGroup>()!.Alpha = alpha;
    }

    protected override void OnCreate() => Node.GetOrAdd<CanvasGroup>().Alpha = 0;
}
