namespace Nerith.Scenario;

/// <summary>The window of a scene's talk. It closes after a delay, and softly, so that it does not flicker between two lines.</summary>
public sealed class BottomCenter : Component, IUpdate
{
    const float FadeSeconds = 0.15f;

    CanvasGroup group = null!;
    float timer;

    public bool IsOpen { get; private set; }

    public void Show()
    {
        IsOpen = true;
        timer = 0;
    }

    /// <summary>A closing that is due already is not put off.</summary>
    public void Hide(float seconds)
    {
        if (seconds <= 0)
        {
            IsOpen = false;
            group.Alpha = timer = 0;
        }
        else if (IsOpen && timer <= 0)
            timer = seconds;
    }

    public void Update()
    {
        if (timer > 0 && (timer -= Time.Delta) <= 0)
            IsOpen = false;
        group.Alpha = Math.Clamp(group.Alpha + (IsOpen ? 1 : -1) * Time.Delta / FadeSeconds, 0, 1);
    }

    protected override void OnCreate()
    {
        group = Node.GetOrAdd<CanvasGroup>();
        group.BlocksTouches = false;
        Hide(0);
    }
}
