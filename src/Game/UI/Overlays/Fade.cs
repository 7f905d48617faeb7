using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// Covers the whole screen. FadeIn makes the cover visible, FadeOut shows the game again. Both start at the call,
/// without a subscription.
/// </summary>
public sealed class Fade : Component
{
    static readonly PerGame<Fade> instance = new(static () =>
        ResourceLoader.Load<Scenode>("Prefabs/FadeView")!.Instantiate(UIManager.Instance.GetFadeFadeTransforms().Node)
            .Get<Fade>()!);

    [Authored] readonly float FADE_TIME = 0.5f;
    [Authored] readonly CanvasGroup fadeImage = null!;

    Tween? tweener;

    public static Fade Instance => instance.Value;

    /// <summary>
    /// Covers the screen. The result signals when the fade has ended, also if another one has interrupted it or it is
    /// subscribed to later.
    /// </summary>
    public Observable<Unit> FadeIn(float? seconds = null) => FadeTo(1, seconds);

    public Observable<Unit> FadeOut(float? seconds = null) => FadeTo(0, seconds);

    /// <summary>Stops the fade at its present opacity.</summary>
    public void Clear() => tweener?.Kill();

    Observable<Unit> FadeTo(float alpha, float? seconds)
    {
        var former = tweener;
        var over = new ReplaySubject<Unit>(1);
        fadeImage.BlocksTouches = alpha > 0;
        tweener = fadeImage.FadeTo(alpha, seconds ?? FADE_TIME).Unscaled().OnKill(() =>
        {
            over.OnNext(Unit.Default);
            over.OnCompleted();
        });
        // Last, because code that waits for the former fade may start another one.
        former?.Kill();
        return over;
    }
}
