using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>
/// What stands behind a banner: those whom it features, one after the other, and over them its movie if it has one.
/// </summary>
public sealed class BannerBackground : Component
{
    const float FadeSeconds = 0.4f, SlideSeconds = 7, Approach = 1.04f;
    const string Shrine = "Assets/AssetBundle/UI/BG/Gacha_001.png";

    [Authored] readonly RawImage slide = null!;
    [Authored] readonly LoopingMovie movie = null!;

    readonly List<RawImage> slides = [];
    Routine? slideshow;

    /// <summary>A unit's picture in the shape of the screen.</summary>
    public static string IllustrationOf(GachaItemType type, int id) => type switch
    {
        GachaItemType.Character => $"Assets/AssetBundle/UI/Icons/Characters/{id}/{id}_F.png",
        GachaItemType.Card => $"Assets/AssetBundle/UI/Cards/{id}/{id}_F.png",
        _ => Shrine
    };

    public void Show(Banner banner)
    {
        var pictures = banner.Featured.Select(static row => IllustrationOf((GachaItemType)row.Type, row.PickupTargetId));
        slideshow?.Stop();
        slideshow = Run(Play([.. pictures.DefaultIfEmpty(Shrine).Distinct()]));
        var isStill = banner.Type == GachaItemType.Titem || banner.GachaId == BeginnerGachaId;
        movie.Play(isStill ? null : AssetPath.ToGachaMoviePath(banner.GachaId));
    }

    IEnumerator<Wait> Play(string[] pictures)
    {
        for (var turn = 0; turn == 0 || pictures.Length > 1; turn++)
        {
            var (next, hasArrived) = (slide.Another(), false);
            next.Node.SiblingIndex = int.MaxValue;
            slides.Add(next);
            new PictureLoad(LoadType.AssetBundle, pictures[turn % pictures.Length],
                texture => (next.Texture, hasArrived) = (texture, true)).AddTo(next);
            yield return Wait.Until(() => hasArrived);

            // A picture of the screen's size that grows all the time would keep every processor busy.
            if (!RenderQuality.IsThrifty)
                next.Transform.ScaleTo(Approach, SlideSeconds + 2 * FadeSeconds).Ease(Ease.SineOut);
            yield return Wait.For(next.Node.Get<CanvasGroup>()!.FadeTo(1, FadeSeconds));
            slides[..^1].ForEach(static covered => covered.Node.Destroy());
            slides.RemoveRange(0, slides.Count - 1);
            yield return Wait.Seconds(SlideSeconds);
        }
    }
}
