using System.Xml.Linq;

namespace Nerith.Makers.Scenes;

/// <summary>
/// A track while it is written. Each clip lasts until the next is set, so that wherever playback jumps to, it finds how
/// things stand.
/// </summary>
/// <param name="blend">Seconds for which a clip reaches into the next.</param>
sealed class TrackWriter(XElement track, float blend = 0)
{
    readonly List<(double Start, XElement? Clip)> changes = [];

    public XElement? Last => changes.LastOrDefault().Clip;

    /// <summary>Binary fractions add up exactly, so that one clip ends just where the next begins.</summary>
    public static double Round(float seconds) => Math.Round(seconds * 64.0) / 64;

    /// <summary>From this time on, a clip or none. What was planned for later is dropped.</summary>
    public void Set(float time, XElement? clip)
    {
        changes.RemoveAll(change => change.Start >= Round(time));
        changes.Add((Round(time), clip));
    }

    /// <summary>A clip for so many seconds; without them, until something else is set.</summary>
    public void Set(float time, XElement clip, float? seconds)
    {
        Set(time, clip);
        if (seconds is { } length)
            Set(time + length, null);
    }

    /// <summary>Brings forward what was planned for later, since a branch ends here.</summary>
    public void Close(float time)
    {
        if (changes is [.., var last] && last.Start > Round(time))
            Set(time, last.Clip);
    }

    /// <summary>Goes on as it stood at an earlier time, since a branch begins here.</summary>
    public void Resume(float time, float asAt)
    {
        var then = changes.FindLast(change => change.Start <= Round(asAt)).Clip;
        if (then != Last)
            Set(time, then);
    }

    /// <summary>Puts the clips on the track; one that has none leaves the timeline.</summary>
    public void Write(float length)
    {
        foreach (var (index, (start, clip)) in changes.Index())
        {
            var (end, next) = index + 1 < changes.Count ? changes[index + 1] : (Round(length), null);
            if (clip is null || start >= end)
                continue;
            var placed = new XElement(clip);
            placed.Add(new XAttribute("start", start), new XAttribute("duration", end - start + (next is null ? 0 : Round(blend))));
            track.Add(placed);
        }
        if (!track.HasElements)
            track.Remove();
    }
}
