using Nerith.Ebbet;

namespace Nerith.UI.Date;

/// <summary>A black cover over the whole screen. It stays until the caller destroys it.</summary>
public sealed class PresentFade : Component
{
    /// <summary>Emits the cover at once, so that the caller can keep it, and again when it is opaque.</summary>
    public static Observable<PresentFade> FadeIn(Quadnode parent, EasingPattern pattern, float seconds) =>
        Observable.Create<PresentFade>(observer =>
        {
            var node = new Scenode(nameof(PresentFade), parent.Node);
            var image = node.Add<Image>();
            ((Quadnode)node.Transform).Stretch();
            var fade = node.Add<PresentFade>();
            observer.OnNext(fade);
            return new EasingObservable(pattern, seconds).Subscribe(rate => image.Color = Color.Black.WithAlpha(rate), _ =>
            {
                observer.OnNext(fade);
                observer.OnCompleted();
            });
        });
}
