namespace Nerith.General;

/// <summary>The curtain: two halves that close over the screen, or over its left part, and open again.</summary>
public sealed class LoadingCurtainPresenter : LoadingScreen
{
    [Authored] readonly Quadnode left = null!, right = null!;
    [Authored] readonly float seconds = 0.5f;

    Tween? moving;

    /// <summary>The width at the right that it never covers.</summary>
    public float Free
    {
        set
        {
            var quad = (Quadnode)Transform;
            quad.OffsetMax = quad.OffsetMax with { X = -value };
        }
    }

    /// <summary>
    /// Opens or closes the curtain when the result is subscribed to. There is no signal if it is hidden or moved again
    /// before.
    /// </summary>
    public Observable<Unit> Open(bool isClosing) => Observable.Defer(() =>
    {
        moving?.Kill();
        Node.ActiveSelf = true;
        var (from, to) = isClosing ? (1, 0) : (0, 1);
        Part(from);
        moving = Tween.Value(from, to, seconds, Part).Ease(isClosing ? Ease.CubicOut : Ease.CubicIn).Unscaled().For(this);
        return moving.AsObservable();
    });

    public override void Hide()
    {
        moving?.Kill();
        base.Hide();
    }

    void Part(float share)
    {
        right.AnchoredPosition = new(share * right.Width, 0);
        left.AnchoredPosition = -right.AnchoredPosition;
    }
}
