namespace Nerith.Title;

/// <summary>The heroines' calls of the game's name, of which the title plays one.</summary>
public sealed class TitleCallList : Component
{
    [Authored] readonly float delay = 0.5f;

    /// <summary>Each a cue sheet, "/" and a voice.</summary>
    [Authored] readonly List<string> voices = [];

    public Observable<Unit> DelayObservable() => Observable.Timer(TimeSpan.FromSeconds(delay), GameClock.Unscaled);

    public MSoundData? GetTitleCallData() => SoundUtility.GetRandom(voices) is { } call && call.LastIndexOf('/') is >= 0 and var slash
        ? new() { CueSheet = call[..slash], VoiceName = call[(slash + 1)..] }
        : null;
}
