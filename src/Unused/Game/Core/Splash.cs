/*
 * Drives the opacity of a group from one timer, which PlaySplash advances each frame and Opacity
 * turns into an alpha. Play stops a running routine before it starts another, and Skip only moves
 * the timer forward.
 */
namespace Nerith.General;

/// <summary>Fades a panel in, shows it for a while and fades it out. Skipped, it still fades out.</summary>
public sealed class Splash : Component
{
    [Authored] CanvasGroup group = null!;
    [Authored] bool playOnAwake = true;
    [Authored] float fadeInSec = 0.5f;
    [Authored] float displayDurationSec = 1;
    [Authored] float fadeOutSec = 0.5f;
    [Authored] public AuthoredEvent OnStartPlay = new();
    [Authored] public AuthoredEvent OnFinish = new();

    float timer;
    Routine? routine;

    float FadeInAt => fadeInSec;
    float DisplayDurationAt => fadeInSec + displayDurationSec;
    float FadeOutAt => fadeInSec + displayDurationSec + fadeOutSec;

    protected override void OnEnable()
    {
        if (playOnAwake)
            Play();
    }

    public void Play()
    {
        routine?.Stop();
        routine = Run(PlaySplash());
    }

    /// <summary>Starts to fade out at the present opacity.</summary>
    public void Skip()
    {
        // With the default times, a skip at 0.25 s, at half opacity, jumps to 2 - 0.25 = 1.75 s,
        // which is half opacity again on the way out. The outer Max keeps a fade-out that has
        // begun from going back.
        if (routine is { IsDone: false })
            timer = MathF.Max(timer, MathF.Max(FadeOutAt - timer, DisplayDurationAt));
    }

    IEnumerator<Wait> PlaySplash()
    {
        OnStartPlay.Invoke();
        for (timer = 0; timer < FadeOutAt; timer += Time.Delta)
        {
            group.Alpha = Opacity();
            yield return Wait.Frame;
        }
        // The loop ends without drawing its last moment, so the panel is cleared here.
        group.Alpha = 0;
        OnFinish.Invoke();
    }

    float Opacity()
    {
        if (timer < FadeInAt)
            return timer / fadeInSec;
        return timer < DisplayDurationAt ? 1 : 1 - (timer - DisplayDurationAt) / fadeOutSec;
    }
}
