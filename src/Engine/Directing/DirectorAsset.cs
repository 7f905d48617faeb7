using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A timeline as it is authored: tracks, in groups or alone. Every director works on a copy of its own, so the game may
/// edit, add and remove tracks and clips while it plays.
/// </summary>
[AuthoredRecord]
public sealed class DirectorAsset
{
    [Authored] readonly List<Track> tracks = [];
    List<Track>? all, outputs;

    [Authored] public string Name { get; set; } = "";

    /// <summary>Seconds; without it, the end of the last clip.</summary>
    [Authored] public double? Length { get; set; }

    /// <summary>Frames a second, for times that content counts in frames.</summary>
    [Authored, DefaultValue(60.0)] public double FrameRate { get; set; } = 60;

    /// <summary>The tracks that no other groups.</summary>
    public IReadOnlyList<Track> Tracks => Everything.Count == 0 ? [] : tracks;

    /// <summary>Every track but the groups, in their order.</summary>
    public IReadOnlyList<Track> Outputs => outputs ??= Everything.FindAll(static track => track is not TrackGroup);

    /// <summary>Seconds. Single precision holds it exactly, in whichever way the game keeps it.</summary>
    public double Duration
    {
        get
        {
            var end = Length ?? 0;
            if (Length is null)
                foreach (var track in Everything)
                    for (var i = 0; i < track.Clips.Count; i++)
                        end = Math.Max(end, track.Clips[i].End);
            return (float)end;
        }
    }

    /// <summary>Whether everybody who loads it gets this very one, so that nobody may change it.</summary>
    internal bool IsShared { get; set; }

    /// <summary>The one whose own copy this is.</summary>
    internal Director? Director { get; set; }

    /// <summary>All tracks, groups before what they hold. Whoever asks first tells them where they belong.</summary>
    internal List<Track> Everything
    {
        get
        {
            if (all is null)
            {
                all = [];
                foreach (var track in tracks)
                    track.Enlist(this, null, all);
            }
            return all;
        }
    }

    internal static DirectorAsset Read(AssetFile file)
    {
        var asset = AuthoredFile.Read<DirectorAsset>(file);
        asset.IsShared = true;
        return asset;
    }

    /// <summary>The first track of a name, or at a path such as "Heroine/Face".</summary>
    public Track? Find(string path)
    {
        var names = path.Split('/');
        var found = Everything.Find(track => track.Name == names[0]);
        foreach (var name in names.Skip(1))
            found = found?.Tracks.FirstOrDefault(track => track.Name == name);
        return found;
    }

    public T Add<T>(T track) where T : Track
    {
        tracks.Add(track);
        Forget();
        return track;
    }

    public void Remove(Track track)
    {
        if (track.Parent is { } group)
            group.Remove(track);
        else if (tracks.Remove(track))
            track.Leave();
        Forget();
    }

    /// <summary>The tracks have changed.</summary>
    internal void Forget() => all = outputs = null;
}
