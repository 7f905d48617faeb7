using Nerith.Scenario.Timeline;
using static Nerith.Scenario.ScenarioDefine;

namespace Nerith.Scenario;

/// <summary>
/// The stops of a timeline, in seconds, and which one is next. However long a frame is, none is missed or taken twice.
/// </summary>
public sealed class TimelineMarkers
{
    /// <summary>
    /// Times that differ by less than this are treated as equal, because some are rounded to single precision.
    /// </summary>
    public const double Tolerance = 1e-4;

    /// <summary>Seconds from a pause to the end of its line, where a skip forward lands.</summary>
    const double PauseOvershoot = 0.25;

    readonly DirectorAsset timeline;
    readonly List<Stop> stops;
    int next;

    /// <param name="pauses">Pauses in addition to those of the timeline's own track.</param>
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
        // Stops at the same time keep the order above.
        stops = [.. all.OrderBy(static stop => Math.Round(stop.Time / Tolerance))];
    }

    public Dictionary<string, double> DicLabel { get; } = [];

    public IReadOnlyList<double> ListTalk { get; }

    public IReadOnlyList<double> ListSubtitle { get; }

    /// <summary>Time of the next stop.</summary>
    public double NextTime => next < stops.Count ? stops[next].Time : timeline.Duration;

    /// <summary>
    /// Returns the next stop if playback has reached it, and moves on to the one after it; null otherwise.
    /// </summary>
    public Stop? Take(double now)
    {
        if (NextTime > now + Tolerance)
            return null;
        if (next >= stops.Count)
            return new Ending(timeline.Duration);
        var reached = stops[next];
        next++;
        return reached;
    }

    /// <summary>Continues from another time. Stops at exactly that time are still to come.</summary>
    public void Seek(double time) => next = stops.Count(stop => stop.Time < time - Tolerance);

    /// <summary>
    /// The time to which a tap during playback skips: to the next event, or to the end of the line if that is a pause.
    /// </summary>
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

    /// <summary>
    /// A choice with one or two answers. An answer without a label continues at <paramref name="End"/>.
    /// </summary>
    public sealed record Choice(double Time, double End, IReadOnlyList<TextSwitcherClip> Answers) : Stop(Time);
}
