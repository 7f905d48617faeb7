using System.Xml.Linq;

namespace Nerith.Makers.Shows;

/// <summary>A camera movement: the view at the start and at the end of a shot, and the easing between them.</summary>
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

    /// <summary>
    /// Reads a line's options: <c>fill=.7</c> is constant, <c>yaw=10..40</c> changes during the shot.
    /// </summary>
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
