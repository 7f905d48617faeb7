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

    /// <summary>The length in seconds; null takes the end of the last clip.</summary>
    [Authored] public double? Length { get; set; }

    /// <summary>The frames a second by which content counts times.</summary>
    [Authored, DefaultValue(60.0)] public double FrameRate { get; set; } = 60;

    /// <summary>The tracks outside of groups.</summary>
    public IReadOnlyList<Track> Tracks => Everything.Count == 0 ? [] : tracks;

    /// <summary>Every track but the groups, in their order.</summary>
    public IReadOnlyList<Track> Outputs => outputs ??= Everything.FindAll(static track => track is not TrackGroup);

    /// <summary>
    /// The duration in seconds. It is a number that single precision can hold, so that the game may store it either
    /// way.
    /// </summary>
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

    /// <summary>Whether this object is shared by all who load it, so that nobody may change it.</summary>
    internal bool IsShared { get; set; }

    /// <summary>The director that owns this copy.</summary>
    internal Director? Director { get; set; }

    /// <summary>All tracks, groups before their content. Reading it first tells the tracks where they belong.</summary>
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

    /// <summary>The first track with a name, or the one at a path such as "Heroine/Face".</summary>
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

    /// <summary>Drops the lists of tracks, because a track was added or removed.</summary>
    internal void Forget()
    {
        all = null;
        outputs = null;
    }
}
