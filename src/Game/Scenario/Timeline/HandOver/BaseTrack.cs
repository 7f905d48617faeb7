using Nerith.ADV;

namespace Nerith.EventMacro.Timeline;

/// <summary>A track whose clips are made from the rows of a script. A timeline has one of each kind.</summary>
public abstract class BaseTrack<TClip> : Track<TClip, Text> where TClip : BaseClip, new()
{
    int index;

    /// <summary>By which it is found again.</summary>
    protected abstract string TrackUniqueName { get; }

    /// <summary>How the names of its clips begin.</summary>
    protected virtual string ClipName => "EM_Clip";

    public static T? FetchTrack<T>(DirectorAsset? timeline) where T : BaseTrack<TClip>, new()
    {
        var name = new T().TrackUniqueName;
        return timeline?.Outputs.FirstOrDefault(track => track.Name == name) as T;
    }

    /// <summary>Finds or adds the track of a kind, and binds it.</summary>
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

/// <summary>A clip that stands for a row of a script.</summary>
public abstract class BaseClip : TrackClip
{
    /// <summary>The row's keyword.</summary>
    public string Command { get; private set; } = "";

    public virtual void Initialize(JsonCommandElement row) => Command = new ScenarioRow(row).Command;
}
