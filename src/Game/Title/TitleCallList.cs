namespace Nerith.Title;

/// <summary>Recordings in which heroines say the game's name. The title plays one of them.</summary>
public sealed class TitleCallList : Component
{
    [Authored] readonly float delay = 0.5f;

    /// <summary>The recordings, each as a cue sheet and a voice with "/" between them.</summary>
    [Authored] readonly List<string> voices = [];

    public Observable<Unit> DelayObservable() => Observable.Timer(TimeSpan.FromSeconds(delay), GameClock.Unscaled);

    /// <summary>A random recording; null if there is none.</summary>
    public MSoundData? GetTitleCallData()
    {
        var call = SoundUtility.GetRandom(voices) ?? "";
        var slash = call.LastIndexOf('/');
        return slash < 0 ? null : new() { CueSheet = call[..slash], VoiceName = call[(slash + 1)..] };
    }
}
