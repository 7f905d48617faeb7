using Nerith.Ebbet;

namespace Nerith.UI.Date;

/// <summary>Darkens everything, and stays until somebody takes it away.</summary>
public sealed class PresentFade : Component
{
    /// <summary>Gives the cover at once, so that it can be kept, and again when it is complete.</summary>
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
