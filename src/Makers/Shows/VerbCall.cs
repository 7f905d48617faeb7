namespace Nerith.Makers.Shows;

/// <summary>
/// A verb of a show's script at one time. A line whose moment occurs several times makes several calls.
/// </summary>
sealed class VerbCall(ScriptLine line, Beat beat, float time, float showEnd)
{
    public ScriptLine Line => line;
    public float Time => time;
    public string Verb => line.Words[1];

    /// <summary>The words after the verb.</summary>
    public string this[int index] => line.Words[index + 2];

    /// <summary>The end in seconds, from <c>for=</c> or <c>until=</c>, or else the end of the show.</summary>
    public float End()
    {
        var end = time + line.Number("for") ?? (line["until"] is { } until ? beat.Moment(until, showEnd) : showEnd);
        return end > time ? MathF.Min(end,
            showEnd) : throw new FormatException($"this ends {time - end:0.00} s before it begins");
    }

    public FormatException IsNoneOf(IEnumerable<string> verbs) =>
        new($"there is no verb \"{Verb}\"; there are {string.Join(", ", verbs)}");
}
