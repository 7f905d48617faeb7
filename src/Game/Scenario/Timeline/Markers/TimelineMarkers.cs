using Nerith.Scenario.Timeline;
using static Nerith.Scenario.ScenarioDefine;

namespace Nerith.Scenario;

/// <summary>
/// The moments of a timeline at which its presenter acts, in seconds, and which of them comes next. Each is met exactly once
/// on the way, however long a frame is.
/// </summary>
public sealed class TimelineMarkers
{
    /// <summary>Times that lie closer together than this are the same: some have been rounded to single precision.</summary>
    public const double Tolerance = 1e-4;

    /// <summary>How far beyond a pause a skip forward lands: where the line that waits there ends.</summary>
    const double PauseOvershoot = 0.25;

    readonly DirectorAsset timeline;
    readonly List<Stop> stops;
    int next;

    /// <param name="pauses">Further pauses than those of the timeline's own track.</param>
    public TimelineMarkers(DirectorAsset timeline, IEnumerable<double> pauses)
    {
        this.timeline = timeline;
        var labels = Clips<LabelClip>(ScenarioDefine.LabelTrack).ToList();
        foreach (var label in labels.Where(static clip => clip is { IsEnd: false, DestinatedLabel: "" }))
            DicLabel.TryAdd(label.Name, label.Start);
        ListTalk = [.. Starts(TalkTrack).Concat(Starts(EventMacro.Timeline.TalkTrack.UniqueName)).Order()];
        ListSubtitle = [.. Starts(SubtitleTrack).Order()];
        IEnumerable<Stop> all =
        [
            .. labels.Where(static clip => clip.IsEnd).Select(static clip => new Ending(clip.Start)),
            .. Starts(PauseTrack).Concat(pauses).Select(static time => new Pause(time)).Distinct(),
            .. labels.Where(static clip => clip is { IsEnd: false, DestinatedLabel: not "" })
                .Select(static clip => new Goto(clip.Start, clip.DestinatedLabel)),
            .. Clips<TextSwitcherClip>(Choice1Track).Select(Paired).OrderByDescending(static choice => choice.Answers.Count),
            new Ending(timeline.Duration),
        ];
        // Of stops at one time, those named first above come first.
        stops = [.. all.OrderBy(static stop => Math.Round(stop.Time / Tolerance))];
    }

    public Dictionary<string, double> DicLabel { get; } = [];

    public IReadOnlyList<double> ListTalk { get; }

    public IReadOnlyList<double> ListSubtitle { get; }

    /// <summary>When playback meets the next stop.</summary>
    public double NextTime => next < stops.Count ? stops[next].Time : timeline.Duration;

    /// <summary>The next stop, if playback has come to it; it is then behind.</summary>
    public Stop? Take(double now) =>
        NextTime > now + Tolerance ? null : next < stops.Count ? stops[next++] : new Ending(timeline.Duration);

    /// <summary>Playback goes on from another time. What stands exactly there is still ahead.</summary>
    public void Seek(double time) => next = stops.Count(stop => stop.Time < time - Tolerance);

    /// <summary>Where an impatient reader's tap leads: past the next pause, but past nothing else.</summary>
    public double NextSeparation(double now) => stops.Skip(next)
        .Select(static stop => stop is Pause ? stop.Time + PauseOvershoot : stop.Time)
        .Concat(ListTalk.Concat(ListSubtitle).Concat(Starts(InputGuardTrack)).Concat(Starts(RuleTransitionTrack))
            .Where(time => time > now))
        .DefaultIfEmpty(now).Min();

    IEnumerable<T> Clips<T>(string track) => ScenarioUtility.getTrackGroupByName(timeline, track)?.Clips.OfType<T>() ?? [];

    IEnumerable<double> Starts(string track) => Clips<TrackClip>(track).Select(static clip => clip.Start);

    Choice Paired(TextSwitcherClip first) =>
        new(first.Start, first.End, [first, .. Clips<TextSwitcherClip>(Choice2Track)
            .Where(second => Math.Abs(second.Start - first.Start) < Tolerance).Take(1)]);

    public abstract record Stop(double Time);

    public sealed record Ending(double Time) : Stop(Time);

    public sealed record Pause(double Time) : Stop(Time);

    public sealed record Goto(double Time, string Label) : Stop(Time);

    /// <summary>One or two answers. One without a label goes on at <paramref name="End"/>.</summary>
    public sealed record Choice(double Time, double End, IReadOnlyList<TextSwitcherClip> Answers) : Stop(Time);
}
