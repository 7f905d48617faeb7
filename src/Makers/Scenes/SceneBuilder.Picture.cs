using System.Numerics;
using System.Xml.Linq;
using Nerith.Makers.Shows;
using Nerith.Makers.Stages;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

// Props, effects, sounds, and effects on the whole picture.
public sealed partial class SceneBuilder
{
    /// <summary>Seconds after which an effect that does not loop is taken to be over.</summary>
    const float EffectLife = 6;

    static readonly Dictionary<string, string> bones = new()
    {
        ["face"] = "Face",
        ["chest"] = "SK_Spine02",
        ["right"] = "SK_R_Weapon",
        ["left"] = "SK_L_Weapon",
    };

    readonly Dictionary<string, List<TrackWriter>> effects = [];

    TrackWriter Veil => template.Track("VeilTrack", "Veil", SceneTemplate.Veil);

    /// <summary>Sets a clip that lasts as <c>for=</c> says, or until the same verb says "off".</summary>
    static void Keep(TrackWriter lane, SceneCall call, Func<XElement> clip)
    {
        if (call.Says("off"))
            lane.Set(call.Time + (lane.Last is { } last ? (float?)last.Attribute("easeOut") ?? 0 : 0), null);
        else
            lane.Set(call.Time, clip(), call.Line.Number("for"));
    }

    static XElement Eased(string kind, SceneCall call, params (string, object?)[] attributes) =>
        Element(kind, [("easeIn", call.Line.Number("in") ?? 0.4f), ("easeOut", call.Line.Number("out") ?? 0.4f), .. attributes]);

    void Prop(SceneCall call)
    {
        var name = call.Next("the prop");
        if (call.Says("off"))
        {
            Presence(MarkOf(name)).Set(call.Time, null);
            return;
        }
        var address = $"{StageMaker.Props}/{assets.Props.Named(call.Line["as"] ?? name, "prop")}";
        AddMark(name, PositionOf(call), "Copy").Add(
            Element("values", ("of", address), ("angles", call.Line.Vector("turn")), ("scale", call.Line.Number("size")))
                .Attributes());
        Presence(marks[name]).Set(call.Time, Element("ActivationClip"));

        TrackWriter Presence(Mark prop) => template.Track("ActivationTrack", prop.Node, prop.Node);
    }

    void Effect(SceneCall call)
    {
        var name = call.Next("the effect");
        if (call.Says("off"))
        {
            effects.Named(name, "effect playing called").ForEach(lane => lane.Set(call.Time, null));
            return;
        }
        var row = assets.Effect(name);
        var node = template.NameFor("effect");
        var loops = call.Says("loops");
        var where = call.Next("where it plays");
        var bearer = marks.GetValueOrDefault(where) as Actor;
        var offset = call.Line["at"]?.ToPosition() ?? Vector3.Zero;
        var turn = call.Line.Vector("turn");
        template.Add(Element("ParticleEffect", ("name", node), ("path", TimelineAssets.PathOf(row)),
            ("loadsOnCreate", false), ("seed", effects.Count),
            ("position", SceneTemplate.Text(Where(where) + offset)), ("angles", turn), ("scale", call.Line.Number("size"))));
        var clip = Element("FyrexClip", ("effect", node), ("effectName", row.Name), ("runsFree", true), ("loop", loops),
            ("speed", call.Line.Number("speed")));
        if (bearer is not null)
        {
            var bone = call.Peek is null ? null : bones.Named(call.Next("the bone"), "bone");
            clip.Add(Element("values", ("anchor", bearer.Node), ("childName", bone), ("offset", SceneTemplate.Text(offset)),
                ("angleOffset", turn), ("followsRotation", bone is null)).Attributes());
        }
        var track = template.Track("FyrexTrack", node);
        track.Set(call.Time, clip, call.Line.Number("for") ?? (loops ? null : EffectLife));
        effects.TryAdd(name, []);
        effects[name].Add(track);
    }

    void Sound(SceneCall call)
    {
        var id = assets.Names.SoundOf(call.Next("the sound"));
        var isCut = call.Line["for"] is not null || $"{id}".EndsWith("_loop", StringComparison.Ordinal);
        var lane = template.Track("SeTrack", $"{id}");
        Keep(lane, call, () => Element("SeClip").With(Element("cue", ("soundId", (int)id), ("stopClipEnd", isCut))));
        if (!isCut)
            lane.Set(call.Time + Gap, null);
    }

    void DrawVoice(SceneCall call) => template.Track("GachaVoiceTrack", "Voice").Set(call.Time,
        Element("GachaVoiceClip")
            .With(Element("cue", ("soundId", assets.DrawVoice((int)call.Next("the voice's id").ToNumber())))), Gap);

    void Music(SceneCall call) => template.Track("MusicTrack", "Music").Set(call.Time,
        Element("MusicClip",
            ("piece", call.Says("off") ? null : assets.Names.MusicOf(call.Next("the piece"))), ("fade", call.Line.Number("for"))));

    float Fade(SceneCall call)
    {
        var seconds = call.Line.Number("for") ?? Closing;
        var isOut = !call.Says("in");
        if (isOut && !call.Says("out"))
            throw new FormatException("fade \"in\" or \"out\"?");
        if (isOut)
            Veil.Set(call.Time, Element("VeilClip", ("easeIn", seconds), ("color", call.Line["color"])));
        else
            Veil.Set(call.Time, Element("VeilClip", ("easeOut", seconds),
                ("color", call.Line["color"] ?? (string?)Veil.Last?.Attribute("color"))), seconds);
        Occupy(call.Time + seconds);
        return isOut ? seconds : 0;
    }

    void Flash(SceneCall call)
    {
        var seconds = call.Line.Number("for") ?? 0.4f;
        Veil.Set(call.Time, Element("VeilClip", ("easeOut", seconds), ("color", call.Line["color"] ?? "#FFFFFFD0")), seconds);
        Occupy(call.Time + seconds);
    }

    TrackWriter Dissolves => template.Track("StillFadeTrack", "Dissolve", SceneTemplate.Camera);

    void Dissolve(SceneCall call) => Burst(Dissolves, call, 0.8f, _ => Element("StillFadeClip"));

    void Shake(SceneCall call)
    {
        var strength = call.Peek is null ? 0.5f : call.Next("the strength").ToNumber();
        if (Stills.Last is null)
            Burst(template.Track("CameraEpicenterTrack", "Shake", SceneTemplate.Shot), call, 0.4f,
                seconds => Element("CameraEpicenterClip", ("amplitudeGain", strength), ("easeOut", seconds / 2)));
        else
            Burst(template.Track("StillAnimationTrack", "Still Shake", SceneTemplate.Still), call, 0.8f,
                _ => Element("StillAnimationClip", ("range", $"0 {(int)(strength * 40)}")));
    }

    void Lines(SceneCall call) =>
        Burst(template.Track("ConcentrationLineTrack", "Lines", template.Pass("ConcentrationLine")), call, 0.8f,
            _ => Element("ConcentrationLineClip", ("startLineAmount", 0.55f), ("endLineAmount", 0)));

    /// <summary>Adds a clip that must end before the timeline next stops for the reader's tap.</summary>
    void Burst(TrackWriter lane, SceneCall call, float usualSeconds, Func<float, XElement> clip)
    {
        var seconds = call.Line.Number("for") ?? usualSeconds;
        lane.Set(call.Time, clip(seconds), seconds);
        Occupy(call.Time + seconds + Gap / 2);
    }

    void Dark(SceneCall call) => Keep(template.Track("BlackOutTrack", "Dark", "BlackOuter"), call,
        () => Eased("BlackOutClip", call, ("blackness", call.Peek is null ? 0.7f : call.Next("how dark").ToNumber())));

    void Memory(SceneCall call) =>
        Burst(template.Track("PostEffectSepiaTrack", "Memory", template.Pass("Sepia", ("fadeValue", 0))), call, Closing,
            _ => Element("PostEffectSepiaClip", ("fadeType", call.Says("off") ? "FADE_OUT" : "FADE_IN")));

    TrackWriter Stills => template.Track("StillControlTrack", "Still", SceneTemplate.Still);

    void Still(SceneCall call) => Keep(Stills, call,
        () => Eased("StillControlClip", call, ("texture", assets.StillOf((int)call.Next("the card's id").ToNumber()))));
}
