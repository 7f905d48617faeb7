using Nerith.ADV;

namespace Nerith.EventMacro.Timeline;

/// <summary>
/// Base class of tracks whose clips are created from rows of a script. A timeline has at most one track of each kind.
/// </summary>
public abstract class BaseTrack<TClip> : Track<TClip, Text> where TClip : BaseClip, new()
{
    int index;

    /// <summary>Name of the track, by which it is found.</summary>
    protected abstract string TrackUniqueName { get; }

    /// <summary>Beginning of the names of its clips.</summary>
    protected virtual string ClipName => "EM_Clip";

    public static T? FetchTrack<T>(DirectorAsset? timeline) where T : BaseTrack<TClip>, new()
    {
        var name = new T().TrackUniqueName;
        return timeline?.Outputs.FirstOrDefault(track => track.Name == name) as T;
    }

    /// <summary>Finds or creates the track of a kind, and binds it to an object.</summary>
    public static T GetTrack<T>(Director director, IDestroyable bound) where T : BaseTrack<TClip>, new()
    {
        var track = FetchTrack<T>(director.Asset) ?? director.Asset!.Add(new T());
        track.Name = track.TrackUniqueName;
        track.Bound = bound;
        return track;
    }

    public void ClearClips()
    {
        index = 0;
        Clear();
    }

    public string CreateClipName() => $"{ClipName}{++index}";

    public TClip? CreateClip(int startFrame, int endFrame, double frameRate, JsonCommandElement row)
    {
        if (endFrame < startFrame)
        {
            Log.Error("終了フレームが開始フレームより早い為、設定できません。");
            return null;
        }
        var clip = Add(new TClip
        {
            Name = CreateClipName(), Start = startFrame / frameRate, Duration = (endFrame - startFrame) / frameRate
        });
        clip.Initialize(row);
        return clip;
    }

    public IEnumerable<TClip> GetTypeClips(string command) => Clips.Where(clip => clip.Command == command);

    public TClip? GetClip(double time) => Clips.FirstOrDefault(clip => clip.Start <= time && time < clip.End);
}

/// <summary>Base class of clips that are created from a row of a script.</summary>
public abstract class BaseClip : TrackClip
{
    /// <summary>The row's keyword.</summary>
    public string Command { get; private set; } = "";

    public virtual void Initialize(JsonCommandElement row) => Command = new ScenarioRow(row).Command;
}
