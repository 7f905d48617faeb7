namespace Nerith.UI;

/// <summary>
/// Moves an element to a position. The owner calls <see cref="Update"/> in each frame, and so decides when in the frame
/// it moves.
/// </summary>
[AuthoredRecord]
public sealed class TweenAnchorPosition
{
    public enum LoopType { None, Loop, PingPong }

    Quadnode? transform;
    Vector2 from, to;
    float time;

    [Authored] public float Duration { get; set; } = 0.5f;

    /// <summary>Seconds before the first run. Later runs start at once.</summary>
    [Authored] public float Delay { get; set; }

    [Authored] public Ease Ease { get; set; } = Ease.QuartOut;

    [Authored] public LoopType Loop { get; set; }

    public bool IsRunning { get; private set; }

    public static float EvaluateProgress(Ease ease, float time, float duration) =>
        time < duration ? ease.At(time / duration) : 1;

    public void Run(Quadnode element, Vector2 target)
    {
        IsRunning = true;
        time = 0;
        transform = element;
        from = element.AnchoredPosition;
        to = target;
    }

    public void Stop() => IsRunning = false;

    public void Update()
    {
        if (!IsRunning || transform is null)
            return;
        if (Delay > 0)
        {
            Delay -= Time.Delta;
            return;
        }
        time += Time.Delta;
        transform.AnchoredPosition = Vector2.Lerp(from, to, EvaluateProgress(Ease, time, Duration));
        if (time < Duration)
            return;
        IsRunning = Loop != LoopType.None;
        time = 0;
        if (Loop == LoopType.Loop)
            transform.AnchoredPosition = from;
        else if (Loop == LoopType.PingPong)
            (from, to) = (to, from);
    }
}
