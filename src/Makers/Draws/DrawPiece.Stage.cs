using System.Numerics;
using System.Xml.Linq;
using Nerith.Makers.Scenes;
using Nerith.Makers.Shows;
using static Nerith.Makers.Shows.Sheet;
using static Nerith.Rules.DrawNames;
using Call = Nerith.Makers.Shows.Call;

namespace Nerith.Makers.Draws;

// Figures, cameras, light and effects.
sealed partial class DrawPiece
{
    const string Prefabs = "AssetBundle/Graphics/Prefabs", Garden = "flower_garden";

    /// <summary>The verbs that are the same as in a battle: their tracks here, and what those act on unless the game binds them.</summary>
    static readonly Dictionary<string, (string Name, string? On)> looks = new()
    {
        ["dark"] = ("Dark", Garden),
        ["focus"] = (Tracks.Focus, "Main Camera"),
        ["blur"] = (Tracks.Blur, null),
        ["bloom"] = (Tracks.Bloom, null),
        ["flash"] = (Tracks.Tones, null),
        ["filter"] = (Tracks.Filter, null),
    };

    /// <summary>Metres below her face that a shot shows.</summary>
    static readonly Dictionary<string, float> sizes = new() { ["close"] = 0.24f, ["bust"] = 0.5f, ["knees"] = 0.95f, ["full"] = 2 };

    readonly XElement spares = Element("Node", ("name", Spares.Folder));
    readonly Dictionary<string, Player> cast = [];

    Player First => cast.Values.FirstOrDefault() ?? throw new FormatException("nobody is cast");

    void Cast(Cue cue)
    {
        var id = (int)cue.Words[2].ToNumber();
        var row = master.Rows<MCharacter>().FirstOrDefault(row => row.Id == id) ?? throw new FormatException($"there is no character {id}");
        var figure = master.Rows<MHeroine>().First(heroine => heroine.Id == row.HeroineId).NameAlphabet.Words()[0].ToLowerInvariant();
        var player = cast[cue.Words[1]] = new(cue.Words[1], figure, cue.Number("toward") ?? 0);
        var node = Element("Copy", ("name", player.Name), ("of", $"{Prefabs}/{row.PrefabName}"), ("position", cue.Vector("at")),
            ("angles", FormattableString.Invariant($"0 {player.View + 180 + (cue.Number("turn") ?? 0)} 0")));
        if (cue["weapon"] is { } weapon and not "none")
            node.Add(Element("Copy", ("of", $"{Prefabs}/WEPs/{weapon[..2]}/WEP_{weapon}/WEP_{weapon}_R"))
                .With(new XElement("sources", Element("ConstraintSource", ("target", "SK_R_Weapon")))));
        nodes.Add(node);
    }

    /// <summary>Her clips are states, which go on while the draw waits for a touch. They lie below her face, and are muted with it.</summary>
    void Act(Call call)
    {
        var who = cast.Named(call[0], "figure");
        var face = Track("ExpressionTrack", TrackOf(call, who.Name), on: who.Name);
        if (call.Cue["face"]?.Split('/') is { } halves)
            Lane(face).Set(call.Time, Element("ExpressionClip", ("eyes", Calm(halves[0])), ("mouth", Calm(halves[^1])),
                ("speaks", call.Cue.Number("speaks")), ("looksAway", call.Cue["looks"] == "away")));
        if (call.Cue.Words.ElementAtOrDefault(3) is not { } clip)
            return;
        var next = call.Cue["then"];
        foreach (var played in new[] { clip, next }.OfType<string>())
            stock.Timing(who.Figure, played);
        if (face.Element("tracks") is null)
            face.Add(new XElement("tracks", Element("AnimationStateTrack", ("on", who.Name))));
        Lane(face.Element("tracks")!.Elements().First()).Set(call.Time, Element("AnimationStateClip", ("stateName", clip),
            ("blendRate", call.Cue.Number("in")), ("speedMultiplier", call.Cue.Number("speed")),
            ("nextStateName", next), ("relationAnimatorName", next is null ? null : who.Name), ("nextStateDuration", 0.5f)));

        static string? Calm(string word) => word == "calm" ? null : word;
    }

    void Shot(Call call)
    {
        var shown = call.Cue["of"]?.Split(',').Select(who => cast.Named(who, "figure")).ToList() ?? [.. cast.Values];
        var move = new CameraMove().Read(call.Cue);
        move.Shift("yaw", First.View, First.View);
        var clip = Element("StoryShotClip", ("camera", NewCamera(lens: null)), ("seconds", call.Cue.Number("for") ?? length - call.Time));
        move.WriteTo(clip);
        clip.Add(new XElement("subjects", shown.Select(who => Element("Subject", ("who", who.Name), ("reach", sizes.Named(call[0], "size"))))));
        Lane(Track("CameraTrack", Tracks.Camera)).Set(call.Time, clip);
    }

    /// <summary>A camera that goes from one place to another, and looks from one point to another.</summary>
    void View(Call call)
    {
        var (camera, from, look) = (NewCamera(call.Cue.Number("lens") ?? 32), Ends(call[0]), Ends(call.Cue["look"] ?? "0,0,0"));
        var (roll, ease) = (Ends(call.Cue["roll"] ?? "0"), call.Cue["ease"]);
        Lane(Track("CameraTrack", TrackOf(call, Tracks.Camera))).Set(call.Time, Element("CameraClip", ("camera", camera)));
        Lead(call, Track("Transform2Track", camera, on: camera), "Transform2Clip", ease,
            ("position", Cue.VectorOf(from.From), Cue.VectorOf(from.To)),
            ("angle", Aim(from.From, look.From, roll.From), Aim(from.To, look.To, roll.To)));

        static string Aim(string eye, string target, string roll)
        {
            var way = Vector3.Normalize(PointOf(target) - PointOf(eye));
            return Score.Text(new(
                float.RadiansToDegrees(-MathF.Asin(way.Y)), float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), roll.ToNumber()));
        }

        static Vector3 PointOf(string text) => new([.. Cue.VectorOf(text).Words().Select(Wording.ToNumber)]);
    }

    string NewCamera(float? lens)
    {
        var camera = $"camera{nodes.Count}";
        nodes.Add(Element("VirtualCamera", ("name", camera), ("enabled", false), ("fieldOfView", lens), ("near", 0.1f), ("far", 2600)));
        return camera;
    }

    void Move(Call call, string kind, string track, string? on) => Lead(call, Track(kind + "Track", track, on), kind + "Clip", call.Cue["ease"],
        [.. from value in (string[])["position", "angle", "scale"]
            where call.Cue[value] is not null
            let ends = Ends(call.Cue[value]!)
            select (value, ends.From.Replace(',', ' '), ends.To.Replace(',', ' '))]);

    /// <summary>A clip that leads values from a start to an end, and after it one that holds them there.</summary>
    void Lead(Call call, XElement track, string kind, string? ease, params (string Name, string From, string To)[] values)
    {
        Lane(track).Set(call.Time, Element(kind).With(
            values.Select(value => Element(value.Name, ("start", value.From), ("end", value.To), ("easingPattern", ease)))));
        if (call.End() < length)
            Lane(track).Set(call.End(), Element(kind).With(values.Select(value => Element(value.Name, ("start", value.To), ("end", value.To)))));
    }

    void Light(Call call) => Lane(Track("KeyLightTrack", "Light", on: $"{Garden}/Gmap_01_{Garden}/Scenode")).Set(call.Time,
        Element("KeyLightClip", ("color", call[0]), ("pitch", call.Cue.Number("pitch") ?? 25), ("yaw", First.View + call.Cue.Number("yaw"))));

    void Look(Call call, (string Name, string? On) track)
    {
        var kind = LookKind.All[call.Verb];
        var clip = kind.Clip(call);
        clip.SetAttributeValue("duration", (double)End(call) - call.Time);
        Track($"{kind.Name}Track", track.Name, track.On).Add(clip);
    }

    void Spare(Cue cue)
    {
        foreach (var row in cue.Words.Skip(1).Select(stock.Effect))
            spares.Add(EffectNode(row, row.Name, cue));
    }

    /// <summary>With "?" for a name, the game says which of the spares it is.</summary>
    void Effect(Call call)
    {
        var row = call[0] == "?" ? null : stock.Effect(call[0]);
        var node = $"effect{tracks.Count}_{nodes.Count}";
        if (row is not null)
            nodes.Add(EffectNode(row, node, call.Cue));
        var flags = call.Cue.Words.Skip(3).ToList();
        if (flags.Except(["free", "muted"]).FirstOrDefault() is { } stray)
            throw new FormatException($"\"{stray}\" means nothing here");
        var track = Track("FyrexTrack", TrackOf(call, node));
        track.SetAttributeValue("isMuted", flags.Contains("muted"));
        track.Add(Clip("FyrexClip", call.Time, End(call), ("name", call.Cue["clip"]), ("effect", node), ("effectName", row?.Name),
            ("anchor", call.Cue["on"] ?? "."), ("offset", call.Cue.Vector("at")), ("angleOffset", call.Cue.Vector("turn")),
            ("speed", call.Cue.Number("speed")), ("runsFree", flags.Contains("free"))));
    }

    static XElement EffectNode(MEffect row, string node, Cue cue) =>
        Element("ParticleEffect", ("name", node), ("path", ShowStock.PathOf(row)), ("loadsOnCreate", false), ("scale", cue.Number("size")));

    /// <param name="Figure">The name of her file.</param>
    /// <param name="View">Degrees in which a camera looks that has her face it.</param>
    sealed record Player(string Name, string Figure, float View);
}
