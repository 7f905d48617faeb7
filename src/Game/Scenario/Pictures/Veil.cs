namespace Nerith.ADV;

/// <summary>
/// A graphic over the whole screen that animates a value linearly. Its node is off while it is invisible.
/// </summary>
public abstract class Veil : Component
{
    float start, end, elapsed, duration;
    Action? onFinished;

    public float Opacity { get; private set; }

    public bool IsChanging => elapsed < duration;

    internal void Step()
    {
        if (!IsChanging)
            return;
        elapsed += Time.Delta;
        Show(IsChanging ? float.Lerp(start, end, elapsed / duration) : end);
        if (!IsChanging)
            onFinished?.Invoke();
    }

    /// <summary>
    /// Animates the value within at least one frame. If this replaces a running change, the callback of the old one is
    /// never called.
    /// </summary>
    protected void Change(float from, float to, int frames, Action? finished)
    {
        start = from;
        end = to;
        elapsed = 0;
        duration = MathF.Max(Utility.ConvertFrameToSec(Math.Max(frames, 1)), float.Epsilon);
        onFinished = finished;
        Show(from);
    }

    protected abstract void Show(float value);

    protected void Paint(Color color, float opacity)
    {
        Opacity = opacity;
        Node.Get<Graphic>()!.Color = color.WithAlpha(color.A * opacity);
        Node.ActiveSelf = opacity > 0;
    }
}
