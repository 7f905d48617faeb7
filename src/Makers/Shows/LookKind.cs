using System.Xml.Linq;

namespace Nerith.Makers.Shows;

/// <summary>A kind of effect on the stage or the picture that lasts for a time.</summary>
/// <param name="Name">What the names of its track and its clip begin with.</param>
/// <param name="Tag">The part that its track acts on in a battle.</param>
sealed record LookKind(string Name, string? Tag, string Fields)
{
    public const string MainCamera = "MainCamera";

    /// <summary>
    /// Verbs that are one clip of a track: the word after the verb is the first field, and the others are options.
    /// </summary>
    public static readonly Dictionary<string, LookKind> All = new()
    {
        ["dark"] = new("BlackOut", "MapObjectRoot", "blackness"),
        ["slow"] = new("TimeController", null, "timescale"),
        ["shake"] = new("CameraEpicenter", "CameraEpicenter", "amplitudeGain frequencyGain"),
        ["bloom"] = new("BloomIntensity", MainCamera, "intensity threshold"),
        ["focus"] = new("DOFShifter", MainCamera, "focusDistance aperture focalLength"),
        ["flash"] = new("LiftGammaGain", MainCamera, "gain gamma lift"),
        ["invert"] = new("ColorInversion", MainCamera, ""),
        ["filter"] = new("BlackOutPass", MainCamera, "targetColor fadeInBaseTime fadeOutBaseTime"),
        ["blur"] = new("RadialBlur", "Prefab", "blur centerX centerY"),
        ["split"] = new("ChromaticAberration", "Prefab", "size"),
        ["tear"] = new("GlitchNoise", "Prefab", "frequency frameRate"),
        ["fade"] = new("StillFade", MainCamera, ""),
    };

    public XElement Clip(VerbCall call)
    {
        var fields = Fields.Words().Select((field, index) => (field, Checked(index == 0 ? call[0] : call.Line[field])));
        return TimelineXml.Clip($"{Name}Clip", call.Time, call.End(),
            [.. fields, ("easeIn", call.Line.Number("in")), ("easeOut", call.Line.Number("out"))]);

        static object? Checked(string? word) => word is null or ['#', ..] ? word : word.ToNumber();
    }
}
