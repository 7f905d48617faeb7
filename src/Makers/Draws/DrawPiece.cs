using System.Xml.Linq;
using Nerith.Makers.Scenes;
using Nerith.Makers.Shows;
using Nerith.Rules;
using static Nerith.Makers.Shows.TimelineXml;
using static Nerith.Rules.DrawNames;

namespace Nerith.Makers.Draws;

/// <summary>Builds one piece of the gacha draw from its script. content/Draws/README.md explains the verbs.</summary>
sealed partial class DrawPiece(ShowLibrary library, TimelineAssets assets, MasterTables master, string name)
{
    /// <summary>
    /// Seconds by which clips reach beyond the end, so that they are still active when the piece stops on its last
    /// frame.
    /// </summary>
    const float Beyond = 1 / 16f;

    /// <summary>Lines that add nodes to the piece. They begin with the verb, not with a time.</summary>
    static readonly Dictionary<string, Action<DrawPiece, ScriptLine>> things = new()
    {
        ["cast"] = (piece, line) => piece.Cast(line),
        ["mark"] = (piece, line) => piece.nodes.Add(Element("Node", ("name", line.Words[1]), ("position", line.Vector("at")))),
        ["place"] = (piece, line) => piece.nodes.Add(
            Element("Copy", ("of", $"{Stages.StageMaker.Scenes}/{line.Words[1]}"), ("Atmosphere.mood", line.Words[2]))),
        ["spare"] = (piece, line) => piece.Spare(line),
    };

    static readonly Dictionary<string, Action<DrawPiece, VerbCall>> verbs = new()
    {
        ["part"] = (piece, call) => piece.Part(call),
        ["room"] = (piece, call) => piece.Control(call, TrackOf(call), Spaced(call.Line["clip"]), source: "room", call.Time + Beyond),
        ["act"] = (piece, call) => piece.Act(call),
        ["shot"] = (piece, call) => piece.Shot(call),
        ["view"] = (piece, call) => piece.View(call),
        ["light"] = (piece, call) => piece.Light(call),
        ["move"] = (piece, call) => piece.Move(call, "Transform2", call[0], on: call[0]),
        ["effect"] = (piece, call) => piece.Effect(call),
        ["sound"] = (piece, call) => piece.Sound(call),
        ["veil"] = (piece, call) => piece.Veil(call),
        ["tint"] = (piece, call) => piece.Tint(call, TrackOf(call)),
        ["pose"] = (piece, call) => piece.Move(call, "TransformAngle", TrackOf(call), on: null),
        ["zoom"] = (piece, call) => piece.Zoom(call),
        ["name"] = (piece, call) => piece.Track("ActivationTrack", Tracks.Name).Add(Clip("ActivationClip", call.Time, piece.End(call))),
        ["line"] = (piece, call) => piece.Line(call),
        ["voice"] = (piece, call) => piece.Track("GachaVoiceTrack", Tracks.Voice)
            .Add(Clip("GachaVoiceClip", call.Time, piece.End(call), ("name", Clips.Voice)).With(Element("cue", ("soundId", -1)))),
        ["tag"] = (piece, call) => piece.Mark(call, "GachaTagMarker", "gachaTag"),
        ["color"] = (piece, call) => piece.Mark(call, "ChangeCardMarker", "productionType"),
    };

    readonly List<XElement> nodes = [], tracks = [];
    readonly Dictionary<XElement, TrackWriter> writers = [];
    readonly List<string> parts = [];
    readonly SortedSet<string> components = ["Director", "ResolveReferenceGacha"];
    float length;

    /// <summary>Whether the game inserts another piece at the end, which then decides the length.</summary>
    bool hasRoom;

    public XElement Write()
    {
        var (heading, lines) = library.Read(name, new() { ["id"] = name.Split('_')[^1] });
        // Binary fractions add up exactly, so that a piece within another ends with it.
        length = heading.Source.Try(() => (float)TrackWriter.Round(heading.Values.Named("length", "value").ToNumber()));
        var whole = new Beat(name, new(length, [], []), Start: 0, From: 0, Until: length, Speed: 1);
        var calls = new List<VerbCall>();
        foreach (var line in lines)
            if (things.TryGetValue(line.Words[0], out var add))
                line.Read(() => add(this, line));
            else
                line.Source.Try(() =>
                {
                    var time = (float)TrackWriter.Round(whole.Moment(line.Words[0], length));
                    calls.Add(new VerbCall(line, whole, time, length));
                });
        foreach (var call in calls.OrderBy(call => call.Time))
            call.Line.Read(() => Do(call));
        foreach (var writer in writers.Values)
            writer.Write(hasRoom ? length : length + Beyond);

        // Pieces inside this one act last.
        var asset = Element("asset", ("length", hasRoom ? null : (double)length))
            .With(tracks.OrderBy(track => track.Name == "ControlTrack"));
        return Element("GachaProductionObject", ("with", string.Join(' ', components)), ("active", false),
                ("resolveReferences", parts.Count > 0 ? string.Join(", ", parts) : "."),
                ("effectObject", spares.HasElements ? string.Join(", ", spares.Elements().Attributes("name").Select(a => a.Value)) : null))
            .With(asset, spares.HasElements ? spares : null, nodes);
    }

    void Do(VerbCall call)
    {
        if (call.Time > length)
            throw new FormatException($"{name} is over {call.Time - length:0.00} s before this");
        if (verbs.TryGetValue(call.Verb, out var verb))
            verb(this, call);
        else if (looks.TryGetValue(call.Verb, out var track))
            Look(call, track);
        else
            throw call.IsNoneOf(verbs.Keys.Concat(looks.Keys));
    }

    /// <summary>Finds a track by name, or adds it.</summary>
    XElement Track(string kind, string trackName, string? on = null)
    {
        if (tracks.Find(track => (string?)track.Attribute("name") == trackName) is { } known)
            return known;
        tracks.Add(Element(kind, ("name", trackName), ("on", on)));
        return tracks[^1];
    }

    /// <summary>Writes the clips of a track that lie one after the other.</summary>
    TrackWriter WriterOf(XElement track)
    {
        if (!writers.TryGetValue(track, out var writer))
        {
            writer = new TrackWriter(track);
            writers.Add(track, writer);
        }
        return writer;
    }

    /// <summary>The end of a call's clip. A clip that lasts to the end of the piece lasts a little longer.</summary>
    float End(VerbCall call)
    {
        var end = call.End();
        return end >= length && !hasRoom ? length + Beyond : end;
    }

    static string? Spaced(string? word) => word?.Replace('+', ' ');

    static string TrackOf(VerbCall call, string? otherwise = null) =>
        Spaced(call.Line["track"]) ?? otherwise ?? throw new FormatException("this needs a track=");

    /// <summary>Splits <c>a..b</c> into start and end. A single value is both.</summary>
    static (string From, string To) Ends(string range) => (range.Split("..")[0], range.Split("..")[^1]);

    /// <summary>Plays another show, from a copy that stands in this one.</summary>
    void Part(VerbCall call)
    {
        if (!library.Shows.Contains(call[0]))
            throw new FormatException($"there is no show \"{call[0]}\"");
        var seconds = (float)TrackWriter.Round(library.Read(call[0], []).Heading.Values["length"].ToNumber());
        nodes.Add(Element("Copy", ("name", call[0]), ("of", $"{Folder}/{call[0]}")));
        parts.Add(call[0]);
        Control(call, call[0], call[0], source: call[0], call.Time + seconds);
    }

    void Control(VerbCall call, string track, string? clip, string source, float end)
    {
        hasRoom |= call.Verb == "room";
        Track("ControlTrack", track).Add(Element("ControlClip",
            ("name", clip ?? track), ("start", (double)call.Time), ("duration", (double)end - call.Time), ("source", source)));
    }

    void Sound(VerbCall call)
    {
        var id = call[0] == "?" ? null : (int?)Enum.Parse<SoundDefine.eSoundIDs>(TimelineAssets.Sound(call[0]));
        // Overlapping clips of a track would cross-fade, and a sound starts only at full weight.
        Track("SeTrack", TrackOf(call, $"Sound {tracks.Count}"))
            .Add(Clip("SeClip", call.Time, call.Time + Beyond, ("name", Clips.Sound)).With(Element("cue", ("soundId", id))));
    }

    void Mark(VerbCall call, string kind, string field)
    {
        components.Add(kind + "Receiver");
        Track("MarkerTrack", "Markers").Add(Element(kind, ("time", call.Time), (field, call[0])));
    }
}
