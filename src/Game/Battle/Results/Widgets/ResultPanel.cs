using Nerith.UI;

namespace Nerith.Battle;

/// <summary>
/// A panel of a battle's result. It is inactive until it is shown, fades in and out, and handles the back key while it is
/// visible. At first it takes neither touches nor keys: those were meant for what was there before.
/// </summary>
public abstract class ResultPanel : Component
{
    const float FadeSeconds = 0.2f;

    /// <summary>Seconds in which a player sees that something new is there.</summary>
    const float GlanceSeconds = 0.35f;

    IDisposable? backKey;
    Tween? fade, glance;

    public bool IsPlayingTween => fade is { IsPlaying: true };

    /// <summary>Whether the player has seen what is new, and can mean it.</summary>
    public bool IsSeen => CanvasGroup.BlocksTouches;

    CanvasGroup CanvasGroup => field ??= Node.GetOrAdd<CanvasGroup>();

    /// <summary>Fades the panel out and deactivates it. It takes no touches from now on.</summary>
    public void Close(Action? closed) => FadeOut().OnComplete(() => closed?.Invoke());

    /// <summary>Fades the panel out and deactivates it. A routine can wait for the tween.</summary>
    public Tween FadeOut()
    {
        glance?.Kill();
        CanvasGroup.BlocksTouches = false;
        backKey?.Dispose();
        return FadeTo(0).OnComplete(() => Node.ActiveSelf = false);
    }

    protected void FadeIn()
    {
        Node.ActiveSelf = true;
        CanvasGroup.Alpha = 0;
        backKey?.Dispose();
        backKey = BackButtonManager.RegisterBackAction(() =>
        {
            if (IsSeen)
                OnBack();
        });
        FadeTo(1);
        LetSee();
    }

    /// <summary>Takes no input for a moment, because something new has appeared.</summary>
    protected void LetSee()
    {
        CanvasGroup.BlocksTouches = false;
        glance?.Kill();
        glance = new Sequence().Wait(GlanceSeconds).Unscaled().For(this).OnComplete(() => CanvasGroup.BlocksTouches = true);
    }

    protected abstract void OnBack();

    protected override void OnDisable() => backKey?.Dispose();

    Tween FadeTo(float alpha)
    {
        fade?.Kill();
        return fade = CanvasGroup.FadeTo(alpha, FadeSeconds).Unscaled().For(this);
    }
}
