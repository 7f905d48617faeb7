using System.Numerics;
using System.Xml.Linq;
using Nerith.Makers.Scenes;
using Nerith.Makers.Shows;
using static Nerith.Makers.Shows.TimelineXml;
using static Nerith.Rules.DrawNames;

namespace Nerith.Makers.Draws;

// Figures, cameras, light and effects.
sealed partial class DrawPiece
{
    const string Prefabs = "AssetBundle/Graphics/Prefabs", Garden = "flower_garden";

    /// <summary>
    /// Verbs that draws share with skills: the name of their track here, and the node that it acts on. Null if the game
    /// binds the track.
    /// </summary>
    static readonly Dictionary<string, (string Name, string? On)> looks = new()
    {
        ["dark"] = ("Dark", Garden),
        ["focus"] = (Tracks.Focus, "Main Camera"),
        ["blur"] = (Tracks.Blur, null),
        ["bloom"] = (Tracks.Bloom, null),
        ["flash"] = (Tracks.Tones, null),
        ["filter"] = (Tracks.Filter, null),
    };

    /// <summary>For each size of a shot: how far below the face the picture reaches, in metres.</summary>
    static readonly Dictionary<string, float> sizes = new() { ["close"] = 0.24f, ["bust"] = 0.5f, ["knees"] = 0.95f,
        ["full"] = 2 };

    readonly XElement spares = Element("Node", ("name", Spares.Folder));
    readonly Dictionary<string, CastFigure> cast = [];

    CastFigure First => cast.Values.FirstOrDefault() ?? throw new FormatException("nobody is cast");

    void Cast(ScriptLine line)
    {
        var id = (int)line.Words[2].ToNumber();
        var row = master.Rows<MCharacter>().FirstOrDefault(row => row.Id == id)
            ?? throw new FormatException($"there is no character {id}");
        var file = master.Rows<MHeroine>().First(heroine => heroine.Id == row.HeroineId).NameAlphabet.Words()[0]
            .ToLowerInvariant();
        var figure = new CastFigure(line.Words[1], file, line.Number("toward") ?? 0);
        cast[figure.Name] = figure;
        var yaw = figure.View + 180 + (line.Number("turn") ?? 0);
        var node = Element("Copy", ("name", figure.Name), ("of", $"{Prefabs}/{row.PrefabName}"), ("position", line.Vector("at")),
            ("angles", FormattableString.Invariant($"0 {yaw} 0")));
        if (line["weapon"] is { } weapon and not "none")
            node.Add(Element("Copy", ("of", $"{Prefabs}/WEPs/{weapon[..2]}/WEP_{weapon}/WEP_{weapon}_R"))
                .With(new XElement("sources", Element("ConstraintSource", ("target", "SK_R_Weapon")))));
        nodes.Add(node);
    }

    /// <summary>
    /// Plays a face and a clip. Clips are animator states, which go on while the draw waits for a tap. Their track is a
    /// child of the face's track and is muted with it.
    /// </summary>
    void Act(VerbCall call)
    {
        var who = cast.Named(call[0], "figure");
        var face = Track("ExpressionTrack", TrackOf(call, who.Name), on: who.Name);
        if (call.Line["face"]?.Split('/') is { } halves)
            WriterOf(face).Set(call.Time, Element("ExpressionClip", ("eyes", Calm(halves[0])), ("mouth", Calm(halves[^1])),
                ("speaks", call.Line.Number("speaks")), ("looksAway", call.Line["looks"] == "away")));
        if (call.Line.Words.ElementAtOrDefault(3) is not { } clip)
            return;
        var next = call.Line["then"];
        foreach (var played in new[] { clip, next }.OfType<string>())
            assets.Timing(who.Figure, played);
        if (face.Element("tracks") is null)
            face.Add(new XElement("tracks", Element("AnimationStateTrack", ("on", who.Name))));
        WriterOf(face.Element("tracks")!.Elements().First()).Set(call.Time, Element("AnimationStateClip", ("stateName", clip),
            ("blendRate", call.Line.Number("in")), ("speedMultiplier", call.Line.Number("speed")),
            ("nextStateName", next), ("relationAnimatorName", next is null ? null : who.Name), ("nextStateDuration", 0.5f)));

        static string? Calm(string word) => word == "calm" ? null : word;
    }

    void Shot(VerbCall call)
    {
        var shown = call.Line["of"]?.Split(',').Select(who => cast.Named(who, "figure")).ToList() ?? [.. cast.Values];
        var move = new CameraMove().Read(call.Line);
        move.Shift("yaw", First.View, First.View);
        var clip = Element("StoryShotClip", ("camera", NewCamera(lens: null)),
            ("seconds", call.Line.Number("for") ?? length - call.Time));
        move.WriteTo(clip);
        clip.Add(new XElement("subjects",
            shown.Select(who => Element("Subject", ("who", who.Name), ("reach", sizes.Named(call[0], "size"))))));
        WriterOf(Track("CameraTrack", Tracks.Camera)).Set(call.Time, clip);
    }

    /// <summary>A camera that goes from one place to another, and looks from one point to another.</summary>
    void View(VerbCall call)
    {
        var camera = NewCamera(call.Line.Number("lens") ?? 32);
        var from = Ends(call[0]);
        var look = Ends(call.Line["look"] ?? "0,0,0");
        var roll = Ends(call.Line["roll"] ?? "0");
        var ease = call.Line["ease"];
        WriterOf(Track("CameraTrack", TrackOf(call, Tracks.Camera))).Set(call.Time, Element("CameraClip", ("camera", camera)));
        Lead(call, Track("Transform2Track", camera, on: camera), "Transform2Clip", ease,
            ("position", ScriptLine.VectorOf(from.From), ScriptLine.VectorOf(from.To)),
            ("angle", Aim(from.From, look.From, roll.From), Aim(from.To, look.To, roll.To)));

        static string Aim(string eye, string target, string roll)
        {
            var direction = Vector3.Normalize(PointOf(target) - PointOf(eye));
            return SceneTemplate.Text(new(
                float.RadiansToDegrees(-MathF.Asin(direction.Y)), float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z)), roll.ToNumber()));
        }

        static Vector3 PointOf(string text) => new([.. ScriptLine.VectorOf(text).Words().Select(Wording.ToNumber)]);
    }

    string NewCamera(float? lens)
    {
        var camera = $"camera{nodes.Count}";
        nodes.Add(Element("VirtualCamera", ("name", camera), ("enabled", false), ("fieldOfView", lens), ("near", 0.1f),
            ("far", 2600)));
        return camera;
    }

    void Move(VerbCall call, string kind, string track, string? on) =>
        Lead(call, Track(kind + "Track", track, on), kind + "Clip", call.Line["ease"],
        [.. from value in (string[])["position", "angle", "scale"]
            where call.Line[value] is not null
            let ends = Ends(call.Line[value]!)
            select (value, ends.From.Replace(',', ' '), ends.To.Replace(',', ' '))]);

    /// <summary>
    /// Adds a clip that changes values from start to end, and one after it that keeps the end values.
    /// </summary>
    void Lead(VerbCall call, XElement track, string kind, string? ease, params (string Name, string From, string To)[] values)
    {
        WriterOf(track).Set(call.Time, Element(kind).With(
            values.Select(value => Element(value.Name, ("start", value.From), ("end", value.To), ("easingPattern", ease)))));
        if (call.End() < length)
            WriterOf(track).Set(call.End(),
                Element(kind).With(values.Select(value => Element(value.Name, ("start", value.To), ("end", value.To)))));
    }

    void Light(VerbCall call) =>
        WriterOf(Track("KeyLightTrack", "Light", on: $"{Garden}/Gmap_01_{Garden}/Scenode")).Set(call.Time,
        Element("KeyLightClip", ("color", call[0]), ("pitch", call.Line.Number("pitch") ?? 25),
            ("yaw", First.View + call.Line.Number("yaw"))));

    void Look(VerbCall call, (string Name, string? On) track)
    {
        var kind = LookKind.All[call.Verb];
        var clip = kind.Clip(call);
        clip.SetAttributeValue("duration", (double)End(call) - call.Time);
        Track($"{kind.Name}Track", track.Name, track.On).Add(clip);
    }

    void Spare(ScriptLine line)
    {
        foreach (var row in line.Words.Skip(1).Select(assets.Effect))
            spares.Add(EffectNode(row, row.Name, line));
    }

    /// <summary>Plays an effect. For the name "?" the game chooses one of the spare effects.</summary>
    void Effect(VerbCall call)
    {
        var row = call[0] == "?" ? null : assets.Effect(call[0]);
        var node = $"effect{tracks.Count}_{nodes.Count}";
        if (row is not null)
            nodes.Add(EffectNode(row, node, call.Line));
        var flags = call.Line.Words.Skip(3).ToList();
        if (flags.Except(["free", "muted"]).FirstOrDefault() is { } stray)
            throw new FormatException($"\"{stray}\" means nothing here");
        var track = Track("FyrexTrack", TrackOf(call, node));
        track.SetAttributeValue("isMuted", flags.Contains("muted"));
        track.Add(Clip("FyrexClip", call.Time, End(call), ("name", call.Line["clip"]), ("effect", node),
            ("effectName", row?.Name),
            ("anchor", call.Line["on"] ?? "."), ("offset", call.Line.Vector("at")), ("angleOffset", call.Line.Vector("turn")),
            ("speed", call.Line.Number("speed")), ("runsFree", flags.Contains("free"))));
    }

    static XElement EffectNode(MEffect row, string node, ScriptLine line) =>
        Element("ParticleEffect", ("name", node), ("path", TimelineAssets.PathOf(row)), ("loadsOnCreate", false),
            ("scale", line.Number("size")));

    /// <param name="Figure">The name of the figure's authored file.</param>
    /// <param name="View">The direction of a camera that sees the figure from the front, in degrees.</param>
    sealed record CastFigure(string Name, string Figure, float View);
}
