namespace Nerith.UI;

/// <summary>The scenery of an event: a still, and the movie of the event's kind over it as soon as that plays.</summary>
public sealed class EventScenery : Component
{
    const float FadeSeconds = 0.5f;

    [Authored] readonly ItemIcon eventBG = null!;
    [Authored] readonly VideoPlayer videoPlayer = null!;
    [Authored] readonly RawImage movieScreen = null!;

    public void Show(MEvent row)
    {
        eventBG.SetItem(row.Type);
        // With each frame of a movie, the whole screen is painted anew.
        if (RenderQuality.PrefersSpeed)
            return;
        videoPlayer.IsLooping = true;
        videoPlayer.Prepared += CoverStill;
        QuestUtility.SetEventBackgroundMovie(videoPlayer, row).Subscribe().AddTo(this);
    }

    void CoverStill()
    {
        movieScreen.Texture = videoPlayer.Texture;
        movieScreen.Enabled = true;
        movieScreen.Color = Color.White with { A = 0 };
        // A covered still would be painted with every frame all the same.
        movieScreen.FadeTo(1, FadeSeconds).OnComplete(() => eventBG.Node.ActiveSelf = false);
    }
}
