using System.Text.RegularExpressions;
using Nerith.Makers.Figures.Motions;

namespace Nerith.Makers.Shows;

/// <summary>
/// A section of a show in which the skill's user plays one clip, or a part of it. Times of the lines below are relative
/// to it.
/// </summary>
/// <param name="From">Seconds of the clip at which the beat begins.</param>
sealed partial record Beat(string Clip, ClipTiming Timing, float Start, float From, float Until, float Speed)
{
    public float End => TimeOf(Until);

    /// <summary>When its blows land, in seconds of the show.</summary>
    public IReadOnlyList<float> Impacts => [.. Timing.Impacts.Where(impact => impact >= From && impact < Until).Select(TimeOf)];

    public IEnumerable<(float From, float To)> Trails =>
        Timing.Trails.Where(trail => trail.To > From && trail.From < Until)
            .Select(trail => (TimeOf(MathF.Max(trail.From, From)), TimeOf(MathF.Min(trail.To, Until))));

    /// <summary>
    /// Reads <c>play clip from= until= speed= lasts= within=</c>; the first two are moments of the whole clip.
    /// </summary>
    public static Beat Read(ScriptLine line, ClipTiming timing, float start)
    {
        var whole = new Beat(line.Words[1], timing, 0, 0, timing.Length, 1);
        var from = Math.Clamp(whole.Moment(line["from"] ?? "0", 0), 0, timing.Length);
        var until = MathF.Min(whole.Moment(line["until"] ?? "end", 0), timing.Length);
        if (until <= from)
            throw new FormatException($"nothing of \"{whole.Clip}\" lies between {from:0.##} s and {until:0.##} s");
        var speed = (until - from) / line.Number("lasts") ?? line.Number("speed") ?? 1;
        speed = MathF.Max(speed, (until - from) / line.Number("within") ?? 0);
        return whole with { Start = start, From = from, Until = until, Speed = speed };
    }

    /// <summary>
    /// The seconds of the show that a word means: <c>.4</c> or <c>80%</c> into the beat, its <c>first</c> or
    /// <c>last</c> impact, all <c>hits</c>, the <c>early</c> ones before the last, its <c>end</c>, or when the show is
    /// <c>over</c>; then perhaps <c>+.1</c>.
    /// </summary>
    public IEnumerable<float> Moments(string word, float showEnd)
    {
        var parts = MomentWord().Match(word).Groups;
        var name = parts[1].Value;
        var shift = parts[2].Success ? parts[2].Value.ToNumber() : 0;
        if (name is "first" or "last" or "hits" && Impacts.Count == 0)
            throw new FormatException($"this part of the clip \"{Clip}\" has no impact");
        IEnumerable<float> times = name switch
        {
            "first" => [Impacts[0]],
            "last" => [Impacts[^1]],
            "hits" => Impacts,
            "early" => Impacts.SkipLast(1),
            "end" => [End],
            "over" => [showEnd],
            [.. var share, '%'] => [float.Lerp(Start, End, share.ToNumber() / 100)],
            [var digit, ..] when !char.IsLetter(digit) => [Start + name.ToNumber()],
            _ => throw new FormatException($"\"{word}\" is not a moment; there are seconds, 80%, first, last, hits, early, end and over")
        };
        return times.Select(time => MathF.Max(0, time + shift));
    }

    public float Moment(string word, float showEnd) => Moments(word, showEnd).ToList() is [var only]
        ? only
        : throw new FormatException($"\"{word}\" is not one moment");

    float TimeOf(float secondOfClip) => Start + (secondOfClip - From) / Speed;

    [GeneratedRegex(@"^([^+-]+)([+-].+)?$")]
    private static partial Regex MomentWord();
}
