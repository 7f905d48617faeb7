using Nerith.UI;

namespace Nerith.General;

/// <summary>A cover over the whole screen. Fading in covers the game, fading out shows it again; both start at the call.</summary>
public sealed class Fade : Component
{
    static readonly PerGame<Fade> instance = new(static () =>
        ResourceLoader.Load<Scenode>("Prefabs/FadeView")!.Instantiate(UIManager.Instance.GetFadeFadeTransforms().Node).Get<Fade>()!);

    [Authored] readonly float FADE_TIME = 0.5f;
    [Authored] readonly CanvasGroup fadeImage = null!;

    Tween? tweener;

    public static Fade Instance => instance.Value;

    /// <summary>Signals when the fade is over, also to those who ask late, and also when another one has cut it short.</summary>
    public Observable<Unit> FadeIn(float? seconds = null) => FadeTo(1, seconds);

    public Observable<Unit> FadeOut(float? seconds = null) => FadeTo(0, seconds);

    /// <summary>Stops the running fade where it is.</summary>
    public void Clear() => tweener?.Kill();

    Observable<Unit> FadeTo(float alpha, float? seconds)
    {
        var (former, over) = (tweener, new ReplaySubject<Unit>(1));
        fadeImage.BlocksTouches = alpha > 0;
        tweener = fadeImage.FadeTo(alpha, seconds ?? FADE_TIME).Unscaled().OnKill(() =>
        {
            over.OnNext(Unit.Default);
            over.OnCompleted();
        });
        // Last, since whoever waits for the former fade may start yet another.
        former?.Kill();
        return over;
    }
}
