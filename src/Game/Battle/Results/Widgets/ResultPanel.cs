using Nerith.UI;

namespace Nerith.Battle;

/// <summary>
/// A panel of a battle's result. It is inactive until it is shown, fades in and out, and handles the back key while it is
/// visible.
/// </summary>
public abstract class ResultPanel : Component
{
    const float FadeSeconds = 0.2f;

    IDisposable? backKey;
    Tween? fade;

    public bool IsPlayingTween => fade is { IsPlaying: true };

    CanvasGroup CanvasGroup => field ??= Node.GetOrAdd<CanvasGroup>();

    /// <summary>Fades the panel out and deactivates it. It takes no touches from now on.</summary>
    public void Close(Action? closed) => FadeOut().OnComplete(() => closed?.Invoke());

    /// <summary>Fades the panel out and deactivates it. A routine can wait for the tween.</summary>
    public Tween FadeOut()
    {
        CanvasGroup.BlocksTouches = false;
        backKey?.Dispose();
        return FadeTo(0).OnComplete(() => Node.ActiveSelf = false);
    }

    protected void FadeIn()
    {
        Node.ActiveSelf = true;
        CanvasGroup.Alpha = 0;
        CanvasGroup.BlocksTouches = true;
        backKey?.Dispose();
        backKey = BackButtonManager.RegisterBackAction(OnBack);
        FadeTo(1);
    }

    protected abstract void OnBack();

    protected override void OnDisable() => backKey?.Dispose();

    Tween FadeTo(float alpha)
    {
        fade?.Kill();
        return fade = CanvasGroup.FadeTo(alpha, FadeSeconds).Unscaled().For(this);
    }
}
