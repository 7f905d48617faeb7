using Nerith.UI;

namespace Nerith.Battle;

/// <summary>One page of the results. It is inactive until it is shown, fades in and out, and has the back key meanwhile.</summary>
public abstract class ResultPanel : Component
{
    const float FadeSeconds = 0.2f;

    IDisposable? backKey;
    Tween? fade;

    public bool IsPlayingTween => fade is { IsPlaying: true };

    CanvasGroup CanvasGroup => field ??= Node.GetOrAdd<CanvasGroup>();

    /// <summary>Fades the panel out and hides it. It takes no touches from now on.</summary>
    public void Close(Action? complatedAction) => FadeOut().OnComplete(() => complatedAction?.Invoke());

    /// <summary>The same for a routine to wait for.</summary>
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
