namespace Nerith.UI.SHOP;

/// <summary>What surrounds the things that an event sells: its scenery or movie, its name, and the player's purse.</summary>
public sealed class EventStall : Component
{
    [Authored] readonly ItemIcon eventBG = null!;
    [Authored] readonly RawImage movieScreen = null!;
    [Authored] readonly VideoPlayer videoPlayer = null!;
    [Authored] readonly Text eventName = null!;
    [Authored] readonly ShopPurse purse = null!;

    MovieClip? movie;

    public void Show(int eventId)
    {
        purse.EventId = eventId;
        if (MasterData.GetMEvent(eventId) is not { } row)
            return;
        eventName.Value = row.Name;
        eventBG.SetItem(row.Type);
        videoPlayer.IsLooping = true;
        videoPlayer.Prepared += () => (movieScreen.Texture, movieScreen.Enabled) = (videoPlayer.Texture, true);
        QuestUtility.SetEventBackgroundMovie(videoPlayer, row).Subscribe(clip => movie = clip).AddTo(this);
    }

    protected override void OnDestroy()
    {
        if (movie is not null)
            ResourceLoader.Release(movie);
    }
}
