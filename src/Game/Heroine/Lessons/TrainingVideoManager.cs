using Nerith.Training;
using static System.FormattableString;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>
/// Plays the movies behind the lessons: the heroines in training, one after the other; the same heroines at rest when the
/// charge is used up; or an empty room.
/// </summary>
public sealed class TrainingVideoManager : Component
{
    /// <summary>
    /// A preference: 1 if nobody was in training when the screen opened. The room then stays empty until there is charge.
    /// </summary>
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
        var heroines = data.OccupiedFrames().Select(static frame => MasterData.GetMCharacter(frame.CharacterID))
            .OfType<MCharacter>().Select(static row => row.HeroineId).ToList();
        var isCharged = Lessons.ExistRemainingChargedTime(data);
        var isRoomEmpty = heroines.Count == 0 || !isCharged && GamePlayerPrefs.Instance.GetInt(prefskey) == 1;
        List<string> wanted = isRoomEmpty ? [Idle] : heroines.ConvertAll(id => MovieOf(id, isCharged));
        // What is playing goes on when nothing has changed.
        if (wanted.SequenceEqual(playlist))
            return;
        playlist = wanted;
        index = 0;
        Show(playlist[0]);
    }

    protected override void OnCreate()
    {
        videoPlayer.Prepared += () =>
        {
            screen.Texture = videoPlayer.Texture;
            screen.Enabled = true;
        };
        videoPlayer.Ended += () =>
        {
            if (playlist.Count <= 1)
                return;
            index = (index + 1) % playlist.Count;
            Show(playlist[index]);
        };
    }

    protected override void OnDestroy()
    {
        loading.Dispose();
        clips.Dispose();
    }

    static string MovieOf(int heroineId, bool isCharged) => isCharged
        ? Invariant($"Training/InTraining/in_training_{heroineId}.mp4")
        : Invariant($"Training/IsEmptyEnergy/is_empty_energy_{heroineId}.mp4");

    /// <summary>Plays a movie, after fetching it if need be. The empty room stands in for one that does not exist.</summary>
    void Show(string name)
    {
        // A movie that is still being fetched belongs to an earlier playlist, and must not start when it arrives.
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
