using System.Numerics;
using System.Xml.Linq;
using Nerith.Makers.Shows;
using Nerith.Makers.Stages;
using static Nerith.Makers.Shows.Sheet;

namespace Nerith.Makers.Scenes;

// What is seen and heard besides the cast: props, effects, sounds, and what is done to the picture.
public sealed partial class Direction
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

    readonly Dictionary<string, List<Lane>> effects = [];

    Lane Veil => score.Lane("VeilTrack", "Veil", Score.Veil);

    /// <summary>Sets a clip that lasts as <c>for=</c> says, or until the same verb says "off".</summary>
    static void Keep(Lane lane, Call call, Func<XElement> clip)
    {
        if (call.Says("off"))
            lane.Set(call.Time + (lane.Last is { } last ? (float?)last.Attribute("easeOut") ?? 0 : 0), null);
        else
            lane.Set(call.Time, clip(), call.Cue.Number("for"));
    }

    static XElement Eased(string kind, Call call, params (string, object?)[] attributes) =>
        Element(kind, [("easeIn", call.Cue.Number("in") ?? 0.4f), ("easeOut", call.Cue.Number("out") ?? 0.4f), .. attributes]);

    void Prop(Call call)
    {
        var name = call.Next("the prop");
        if (call.Says("off"))
        {
            Presence(MarkOf(name)).Set(call.Time, null);
            return;
        }
        var address = $"{StageMaker.Props}/{company.Props.Named(call.Cue["as"] ?? name, "prop")}";
        AddMark(name, PlaceOf(call), "Copy").Add(
            Element("values", ("of", address), ("angles", call.Cue.Vector("turn")), ("scale", call.Cue.Number("size"))).Attributes());
        Presence(marks[name]).Set(call.Time, Element("ActivationClip"));

        Lane Presence(Mark prop) => score.Lane("ActivationTrack", prop.Node, prop.Node);
    }

    void Effect(Call call)
    {
        var name = call.Next("the effect");
        if (call.Says("off"))
        {
            effects.Named(name, "effect playing called").ForEach(lane => lane.Set(call.Time, null));
            return;
        }
        var (row, node, loops) = (company.Effect(name), score.NameFor("effect"), call.Says("loops"));
        var where = call.Next("where it plays");
        var bearer = marks.GetValueOrDefault(where) as Actor;
        var offset = call.Cue["at"]?.ToPlace() ?? Vector3.Zero;
        var turn = call.Cue.Vector("turn");
        score.Add(Element("ParticleEffect", ("name", node), ("path", ShowStock.PathOf(row)),
            ("loadsOnCreate", false), ("seed", effects.Count),
            ("position", Score.Text(Where(where) + offset)), ("angles", turn), ("scale", call.Cue.Number("size"))));
        var clip = Element("FyrexClip", ("effect", node), ("effectName", row.Name), ("runsFree", true), ("loop", loops),
            ("speed", call.Cue.Number("speed")));
        if (bearer is not null)
        {
            var bone = call.Peek is null ? null : bones.Named(call.Next("the bone"), "bone");
            clip.Add(Element("values", ("anchor", bearer.Node), ("childName", bone), ("offset", Score.Text(offset)),
                ("angleOffset", turn), ("followsRotation", bone is null)).Attributes());
        }
        var track = score.Lane("FyrexTrack", node);
        track.Set(call.Time, clip, call.Cue.Number("for") ?? (loops ? null : EffectLife));
        (effects.TryGetValue(name, out var same) ? same : effects[name] = []).Add(track);
    }

    void Sound(Call call)
    {
        var id = company.Names.SoundOf(call.Next("the sound"));
        var isCut = call.Cue["for"] is not null || $"{id}".EndsWith("_loop", StringComparison.Ordinal);
        var lane = score.Lane("SeTrack", $"{id}");
        Keep(lane, call, () => Element("SeClip").With(Element("cue", ("soundId", (int)id), ("stopClipEnd", isCut))));
        if (!isCut)
            lane.Set(call.Time + Gap, null);
    }

    void DrawVoice(Call call) => score.Lane("GachaVoiceTrack", "Voice").Set(call.Time,
        Element("GachaVoiceClip").With(Element("cue", ("soundId", company.DrawVoice((int)call.Next("the voice's id").ToNumber())))), Gap);

    void Music(Call call) => score.Lane("MusicTrack", "Music").Set(call.Time,
        Element("MusicClip",
            ("piece", call.Says("off") ? null : company.Names.MusicOf(call.Next("the piece"))), ("fade", call.Cue.Number("for"))));

    float Fade(Call call)
    {
        var seconds = call.Cue.Number("for") ?? Closing;
        var isOut = !call.Says("in");
        if (isOut && !call.Says("out"))
            throw new FormatException("fade \"in\" or \"out\"?");
        if (isOut)
            Veil.Set(call.Time, Element("VeilClip", ("easeIn", seconds), ("color", call.Cue["color"])));
        else
            Veil.Set(call.Time, Element("VeilClip", ("easeOut", seconds),
                ("color", call.Cue["color"] ?? (string?)Veil.Last?.Attribute("color"))), seconds);
        Occupy(call.Time + seconds);
        return isOut ? seconds : 0;
    }

    void Flash(Call call)
    {
        var seconds = call.Cue.Number("for") ?? 0.4f;
        Veil.Set(call.Time, Element("VeilClip", ("easeOut", seconds), ("color", call.Cue["color"] ?? "#FFFFFFD0")), seconds);
        Occupy(call.Time + seconds);
    }

    Lane Dissolves => score.Lane("StillFadeTrack", "Dissolve", Score.Camera);

    void Dissolve(Call call) => Burst(Dissolves, call, 0.8f, _ => Element("StillFadeClip"));

    void Shake(Call call)
    {
        var strength = call.Peek is null ? 0.5f : call.Next("the strength").ToNumber();
        if (Stills.Last is null)
            Burst(score.Lane("CameraEpicenterTrack", "Shake", Score.Shot), call, 0.4f,
                seconds => Element("CameraEpicenterClip", ("amplitudeGain", strength), ("easeOut", seconds / 2)));
        else
            Burst(score.Lane("StillAnimationTrack", "Still Shake", Score.Still), call, 0.8f,
                _ => Element("StillAnimationClip", ("range", $"0 {(int)(strength * 40)}")));
    }

    void Lines(Call call) =>
        Burst(score.Lane("ConcentrationLineTrack", "Lines", score.Pass("ConcentrationLine")), call, 0.8f,
            _ => Element("ConcentrationLineClip", ("startLineAmount", 0.55f), ("endLineAmount", 0)));

    /// <summary>Sets a clip that has to be over before the timeline waits for the reader.</summary>
    void Burst(Lane lane, Call call, float usualSeconds, Func<float, XElement> clip)
    {
        var seconds = call.Cue.Number("for") ?? usualSeconds;
        lane.Set(call.Time, clip(seconds), seconds);
        Occupy(call.Time + seconds + Gap / 2);
    }

    void Dark(Call call) => Keep(score.Lane("BlackOutTrack", "Dark", "BlackOuter"), call,
        () => Eased("BlackOutClip", call, ("blackness", call.Peek is null ? 0.7f : call.Next("how dark").ToNumber())));

    void Memory(Call call) =>
        Burst(score.Lane("PostEffectSepiaTrack", "Memory", score.Pass("Sepia", ("fadeValue", 0))), call, Closing,
            _ => Element("PostEffectSepiaClip", ("fadeType", call.Says("off") ? "FADE_OUT" : "FADE_IN")));

    Lane Stills => score.Lane("StillControlTrack", "Still", Score.Still);

    void Still(Call call) => Keep(Stills, call,
        () => Eased("StillControlClip", call, ("texture", company.StillOf((int)call.Next("the card's id").ToNumber()))));
}
