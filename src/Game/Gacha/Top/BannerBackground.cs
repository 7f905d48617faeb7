using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>
/// The background of the chosen banner: its movie, or a slide show of the units that it features until the movie plays
/// or if there is none. Each new layer fades in over the former one, which is then removed.
/// </summary>
public sealed class BannerBackground : Component
{
    const float FadeSeconds = 0.4f, SlideSeconds = 7, Approach = 1.04f;
    const string Shrine = "Assets/AssetBundle/UI/BG/Gacha_001.png";

    /// <summary>Hidden templates, of which a copy is made for every layer.</summary>
    [Authored] readonly RawImage slide = null!;
    [Authored] readonly LoopingMovie movie = null!;

    readonly List<Scenode> layers = [];
    Routine? slideshow;

    /// <summary>The address of a unit's picture in the format of the screen.</summary>
    public static string IllustrationOf(GachaItemType type, int id) => type switch
    {
        GachaItemType.Character => $"Assets/AssetBundle/UI/Icons/Characters/{id}/{id}_F.png",
        GachaItemType.Card => $"Assets/AssetBundle/UI/Cards/{id}/{id}_F.png",
        _ => Shrine
    };

    public void Show(Banner banner)
    {
        var pictures = banner.Featured.Select(static row => IllustrationOf((GachaItemType)row.Type, row.PickupTargetId));
        // Each frame of a movie repaints the whole screen, which is too much for slow machines.
        var isStill = RenderQuality.PrefersSpeed || banner.Type == GachaItemType.Titem || banner.GachaId == BeginnerGachaId;
        Play([.. pictures.DefaultIfEmpty(Shrine).Distinct()], isStill ? null : AssetPath.ToGachaMoviePath(banner.GachaId));
    }

    void Play(string[] pictures, string? moviePath)
    {
        slideshow?.Stop();
        slideshow = Run(ShowInTurn(pictures, moviePath));
    }

    IEnumerator<Wait> ShowInTurn(string[] pictures, string? moviePath)
    {
        for (var turn = 0; turn == 0 || pictures.Length > 1; turn++)
        {
            var next = Above(slide);
            var hasArrived = false;
            new PictureLoad(LoadType.AssetBundle, pictures[turn % pictures.Length], texture =>
            {
                next.Texture = texture;
                hasArrived = true;
            }).AddTo(next);
            yield return Wait.Until(() => hasArrived);

            // Scaling a full-screen picture all the time is too much for slow machines.
            if (moviePath is null && !RenderQuality.PrefersSpeed)
                next.Transform.ScaleTo(Approach, SlideSeconds + 2 * FadeSeconds).Ease(Ease.SineOut);
            yield return Wait.For(next.Node.Get<CanvasGroup>()!.FadeTo(1, FadeSeconds));
            LeaveOnly(next.Node);
            if (moviePath is not null && PlayMovie(pictures, moviePath))
                yield break;
            yield return Wait.Seconds(SlideSeconds);
        }
    }

    bool PlayMovie(string[] pictures, string path)
    {
        var loop = Above(movie);
        loop.Covers += () => LeaveOnly(loop.Node);
        loop.OnErrorReceived += () => Play(pictures, moviePath: null);
        return loop.Play(path);
    }

    T Above<T>(T template) where T : Component
    {
        var layer = template.Another();
        layer.Node.SiblingIndex = int.MaxValue;
        layers.Add(layer.Node);
        return layer;
    }

    void LeaveOnly(Scenode layer)
    {
        layers.Where(other => other != layer).ToList().ForEach(static covered => covered.Destroy());
        layers.RemoveAll(other => other != layer);
    }
}
