using System.Xml.Linq;

namespace Nerith.Makers.Shows;

/// <summary>The view with which a shot begins, the one with which it ends, and its pace between them.</summary>
sealed class CameraMove
{
    static readonly string[] values = ["yaw", "pitch", "roll", "lens", "fill", "x", "y"];

    static readonly Dictionary<string, string?> paces = new()
    {
        ["even"] = null,
        ["smooth"] = "smooth 0 0, 1 1",
        ["braking"] = "0 0, .1 .45, .25 .75, .5 .92, 1 1",
        ["rushing"] = "0 0, .5 .1, .8 .4, 1 1",
    };

    readonly Dictionary<string, (float From, float To)> ranges = [];

    public string Pace { get; set; } = "even";

    public (float From, float To) this[string name]
    {
        get => ranges.GetValueOrDefault(name);
        set => ranges[name] = value;
    }

    /// <summary>Takes over what a line says: <c>fill=.7</c> stands, <c>yaw=10..40</c> drifts.</summary>
    public CameraMove Read(ScriptLine line)
    {
        foreach (var name in values)
            if (line[name]?.Split("..") is { } ends)
                this[name] = (ends[0].ToNumber(), ends[^1].ToNumber());
        Pace = line["pace"] ?? Pace;
        return this;
    }

    public void Shift(string name, float from, float to) => this[name] = (this[name].From + from, this[name].To + to);

    public void WriteTo(XElement clip)
    {
        clip.SetAttributeValue("pace", paces.Named(Pace, "pace"));
        clip.Add(
            TimelineXml.Element("from", [.. ranges.Select(range => (range.Key, (object?)range.Value.From))]),
            TimelineXml.Element("to", [.. ranges.Select(range => (range.Key, (object?)range.Value.To))]));
    }
}
