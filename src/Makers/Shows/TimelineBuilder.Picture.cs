using System.Xml.Linq;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Shows;

// Shots, and effects on the picture.
sealed partial class TimelineBuilder
{
    static readonly Dictionary<string, string> subjects = "face bust user party target both".Words().ToDictionary(name => name);

    readonly List<(float Start, XElement Clip)> shots = [];

    void Look(VerbCall call, LookKind kind)
    {
        if (kind.Tag == "Prefab")
            template.Need($"{kind.Name}RenderComponent");
        template.Track($"{kind.Name}Track", kind.Name, kind.Tag).Add(kind.Clip(call));
    }

    void Glitch(VerbCall call)
    {
        Mark("VanticGlitchMarker", call.Time, ("isEnable", true));
        Mark("VanticGlitchMarker", call.End(), ("isEnable", false));
    }

    void Shot(VerbCall call)
    {
        var clip = Element("ShotClip", ("camera", SkillTemplate.Camera), ("subject", subjects.Named(call[0], "subject")));
        new CameraMove().Read(call.Line).WriteTo(clip);
        // If two shots fall into one frame, as with a clip of a single impact, only the later counts.
        shots.RemoveAll(shot => shot.Start > call.Time - 0.1f);
        shots.Add((shots.Count == 0 && call.Time < 0.1f ? 0 : call.Time, clip));
    }

    /// <summary>Each shot lasts until the next.</summary>
    void WriteShots()
    {
        foreach (var (index, (start, clip)) in shots.Index())
        {
            clip.Add(Clip("times", start, index + 1 < shots.Count ? shots[index + 1].Start : Length + 0.01f).Attributes());
            template.Track("CameraTrack", "Camera Track", LookKind.MainCamera).Add(clip);
        }
    }
}
