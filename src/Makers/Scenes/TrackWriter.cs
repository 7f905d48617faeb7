using System.Xml.Linq;

namespace Nerith.Makers.Scenes;

/// <summary>
/// Writes the clips of a track. Each lasts until the next is set, so that the state is right wherever playback jumps
/// to.
/// </summary>
/// <param name="blend">Seconds for which a clip reaches into the next.</param>
sealed class TrackWriter(XElement track, float blend = 0)
{
    readonly List<(double Start, XElement? Clip)> changes = [];

    public XElement? Last => changes.LastOrDefault().Clip;

    /// <summary>Binary fractions add up exactly, so that one clip ends just where the next begins.</summary>
    public static double Round(float seconds) => Math.Round(seconds * 64.0) / 64;

    /// <summary>Sets the clip from a time on; null for none. Later changes are dropped.</summary>
    public void Set(float time, XElement? clip)
    {
        changes.RemoveAll(change => change.Start >= Round(time));
        changes.Add((Round(time), clip));
    }

    /// <summary>Sets a clip for some seconds; null lets it last until the next change.</summary>
    public void Set(float time, XElement clip, float? seconds)
    {
        Set(time, clip);
        if (seconds is { } length)
            Set(time + length, null);
    }

    /// <summary>Ends a branch: a change that was planned for later happens now.</summary>
    public void Close(float time)
    {
        if (changes is [.., var last] && last.Start > Round(time))
            Set(time, last.Clip);
    }

    /// <summary>
    /// Sets the clip that was active at an earlier time, because a branch of the story continues from there.
    /// </summary>
    public void Resume(float time, float asAt)
    {
        var then = changes.FindLast(change => change.Start <= Round(asAt)).Clip;
        if (then != Last)
            Set(time, then);
    }

    /// <summary>Adds the clips to the track's element, and removes that if there are none.</summary>
    public void Write(float length)
    {
        foreach (var (index, (start, clip)) in changes.Index())
        {
            var (end, next) = index + 1 < changes.Count ? changes[index + 1] : (Round(length), null);
            if (clip is null || start >= end)
                continue;
            var placed = new XElement(clip);
            placed.Add(new XAttribute("start", start),
                new XAttribute("duration", end - start + (next is null ? 0 : Round(blend))));
            track.Add(placed);
        }
        if (!track.HasElements)
            track.Remove();
    }
}
