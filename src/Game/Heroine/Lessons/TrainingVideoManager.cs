using Nerith.Training;
using static System.FormattableString;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>
/// Tells in a movie how the lessons stand: those who train practise in turn, or rest when the charge is used up; without
/// anybody there, the empty room waits.
/// </summary>
public sealed class TrainingVideoManager : Component
{
    /// <summary>Whether nobody was in the lessons when the screen opened; such a player has not run out of charge.</summary>
    public const string prefskey = "TrainingNotReady";

    const string Idle = "Training/Unset/unset.mp4";

    [Authored] readonly VideoPlayer videoPlayer = null!;
    [Authored] readonly RawImage screen = null!;

    /// <summary>Shown while a movie is being fetched, which happens once.</summary>
    [Authored] readonly Scenode loadingObject = null!;

    readonly AssetScope clips = new();
    readonly SerialDisposable loading = new();
    List<string> playlist = [];
    int index;

    public void Play(TrainingData data)
    {
        var heroines = data.OccupiedFrames().Select(static frame => MasterData.GetMCharacter(frame.CharacterID)).OfType<MCharacter>()
            .Select(static row => row.HeroineId).ToList();
        var isCharged = Lessons.ExistRemainingChargedTime(data);
        List<string> wanted = heroines.Count == 0 || !isCharged && GamePlayerPrefs.Instance.GetInt(prefskey) == 1
            ? [Idle]
            : heroines.ConvertAll(id => isCharged
                ? Invariant($"Training/InTraining/in_training_{id}.mp4")
                : Invariant($"Training/IsEmptyEnergy/is_empty_energy_{id}.mp4"));
        // What is playing goes on when nothing has changed.
        if (wanted.SequenceEqual(playlist))
            return;
        playlist = wanted;
        index = 0;
        Show(playlist[0]);
    }

    protected override void OnCreate()
    {
        videoPlayer.Prepared += () => (screen.Texture, screen.Enabled) = (videoPlayer.Texture, true);
        videoPlayer.Ended += () =>
        {
            if (playlist.Count > 1)
                Show(playlist[index = (index + 1) % playlist.Count]);
        };
    }

    protected override void OnDestroy()
    {
        loading.Dispose();
        clips.Dispose();
    }

    /// <summary>A movie that cannot be had leaves the idle one.</summary>
    void Show(string name)
    {
        // What is still on its way belongs to an earlier playlist, and would be played when it comes.
        loading.Disposable = null;
        loadingObject.ActiveSelf = false;
        var address = ADV.AssetPath.ToMoviePath(name);
        if (clips.Find<MovieClip>(address) is { } ready)
        {
            videoPlayer.IsLooping = playlist.Count == 1;
            videoPlayer.Open(ready).Play();
            return;
        }
        if (!ResourceLoader.IsExistAddress<MovieClip>(address))
        {
            if (name != Idle)
                Show(Idle);
            return;
        }
        loadingObject.ActiveSelf = true;
        loading.Disposable = clips.Load<MovieClip>(address).Subscribe(_ => Show(name));
    }
}
