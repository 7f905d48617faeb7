using System.Xml.Linq;
using static Nerith.Makers.Shows.Sheet;

namespace Nerith.Makers.Shows;

// What the camera sees, and what is done to its picture.
sealed partial class Production
{
    const string MainCamera = "MainCamera";

    /// <summary>
    /// Verbs that are one clip of a track: the word after the verb is the first field, and the others are options.
    /// </summary>
    static readonly Dictionary<string, LookKind> looks = new()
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

    static readonly Dictionary<string, string> subjects = "face bust user party target both".Words().ToDictionary(name => name);

    readonly List<(float Start, XElement Clip)> shots = [];

    void Look(Call call, LookKind kind)
    {
        if (kind.Tag == "Prefab")
            sheet.Need($"{kind.Name}RenderComponent");
        var fields = kind.Fields.Words().Select((field, index) => (field, (object?)Checked(index == 0 ? call[0] : call.Cue[field])));
        sheet.Track($"{kind.Name}Track", kind.Name, kind.Tag).Add(Clip($"{kind.Name}Clip", call.Time, call.End(),
            [.. fields, ("easeIn", call.Cue.Number("in")), ("easeOut", call.Cue.Number("out"))]));

        static object? Checked(string? word) => word is null or ['#', ..] ? word : word.ToNumber();
    }

    void Glitch(Call call)
    {
        Mark("VanticGlitchMarker", call.Time, ("isEnable", true));
        Mark("VanticGlitchMarker", call.End(), ("isEnable", false));
    }

    void Shot(Call call)
    {
        var clip = Element("ShotClip", ("camera", Sheet.Camera), ("subject", subjects.Named(call[0], "subject")));
        new CameraMove().Read(call.Cue).WriteTo(clip);
        // Of two shots in one frame only the later would be seen, as where a clip has a single impact.
        shots.RemoveAll(shot => shot.Start > call.Time - 0.1f);
        shots.Add((shots.Count == 0 && call.Time < 0.1f ? 0 : call.Time, clip));
    }

    /// <summary>Each shot lasts until the next.</summary>
    void WriteShots()
    {
        foreach (var (index, (start, clip)) in shots.Index())
        {
            clip.Add(Clip("times", start, index + 1 < shots.Count ? shots[index + 1].Start : Length + 0.01f).Attributes());
            sheet.Track("CameraTrack", "Camera Track", MainCamera).Add(clip);
        }
    }

    /// <param name="Name">What the names of its track and its clip begin with.</param>
    /// <param name="Tag">The part that its track acts on.</param>
    sealed record LookKind(string Name, string? Tag, string Fields);
}
