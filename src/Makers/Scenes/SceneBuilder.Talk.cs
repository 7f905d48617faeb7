using System.Xml.Linq;
using Nerith.Makers.Screenplays;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

// Lines of talk, at which the timeline waits for the reader.
public sealed partial class SceneBuilder
{
    /// <summary>Seconds from the beginning of a line to where the timeline waits for the reader.</summary>
    const float LineSeconds = 0.75f;

    const int FrameRate = 60, LinesInAPose = 3;

    const string PlayerName = "$$主人公$$", Narrator = "narrator";

    readonly List<int> lineFrames = [];
    Mark? lastSpeaker;
    int linesSpoken;

    /// <summary>The frames at which the script's own rows of talk belong.</summary>
    internal IReadOnlyList<int> LineFrames => lineFrames;

    /// <summary>The presenter binds these tracks by their names.</summary>
    TrackWriter Texts(string track) => template.Track("TextSwitcherTrack", track);

    void Talk(Step step)
    {
        var call = new SceneCall(step.Line, step.Line.Words, now);
        var lane = Texts(call.Says("caption") ? "Subtitle" : "Talk");
        var clip = Element("TextSwitcherClip");
        step.Line.Read(() =>
        {
            clip.SetAttributeValue("text", WithName(Lettering.Talk(step.Text!)));
            Speak(call, clip);
            call.CheckAllIsTaken();
        });
        lane.Set(now, clip);
        var done = Accompany(step, Lasting(LineSeconds), now);
        var pause = MathF.Max(done, quiet);
        template.Track("ScenarioPauseTrack", "Pause").Set(pause, Element("ScenarioPauseClip"), Gap);
        now = pause + Gap;
        lane.Set(now, null);
    }

    /// <summary>Reads what stands before the colon: who speaks, to whom, how, and in which shot.</summary>
    void Speak(SceneCall call, XElement clip)
    {
        var who = call.Peek is null ? Narrator : call.Next("the speaker");
        var speaker = who is Narrator or ['"', ..] ? null : MarkOf(who);
        var addressed = call.After("to");
        var shown = call.After("on");
        var manner = call.After("voice");
        var alias = call.After("as");
        var size = sizes.Keys.FirstOrDefault(call.Says);
        var stays = call.Says("stay");
        linesSpoken++;
        foreach (var tired in Actors.Where(actor => linesSpoken - actor.State.PosedAt >= LinesInAPose))
            Move(tired, tired.State.Rest, call.Time);
        if (speaker is not null)
            Address(speaker, addressed is null ? null : MarkOf(addressed), call.Time);
        if (speaker is Actor actor)
        {
            var before = actor.State.Face;
            Express(actor, call, isForLine: true);
            if (actor.State.Face != before && actor.Costumes[0].IsHeroine)
                manner ??= assets.Names.MannersOfFaces.GetValueOrDefault(actor.State.Face);
        }
        if (speaker is Actor { Name: { } name } person)
        {
            clip.SetAttributeValue("option", alias ?? name);
            clip.SetAttributeValue("chara", person.Costumes[0] is { IsHeroine: true, Heroine.Id: var id } ? id : null);
            clip.SetAttributeValue("tag", assets.Faces[person.State.Face].Tag);
        }
        else if (who == You)
            clip.SetAttributeValue("option", PlayerName);
        else
            clip.SetAttributeValue("option", who is ['"', .. var stranger, '"'] ? stranger : "");
        if (manner is not (null or "none"))
            clip.Add(Element("cue", ("voice", assets.VoiceOf((speaker as Actor)?.Costumes.FirstOrDefault(), manner))));
        if (size is not null || shown is not null)
            CutTo(shown is null ? speaker : MarkOf(shown), size ?? "medium", call.Time);
        Cover(speaker, call.Time, stays);
    }

    /// <summary>Turns the speaker's eyes to whom the line answers, and everybody else's to the speaker.</summary>
    void Address(Mark speaker, Mark? addressed, float time)
    {
        foreach (var actor in Actors.Where(actor => actor is { IsPerson: true, State.IsOnStage: true }
            && actor.State.Arrives <= time))
            if (actor == speaker && addressed is not null)
                Look(actor, addressed, time);
            else if (actor.State.Stares && actor != addressed)
                continue;
            else if (actor != speaker)
                Look(actor, speaker, time);
            else if (lastSpeaker != speaker || actor.State.Sight is null)
                Look(actor, lastSpeaker is Actor { State.IsOnStage: true } other && other != actor ? other : marks[You], time);
        lastSpeaker = speaker;
    }

    /// <summary>Leaves room for a row of talk that the script hands over, and stages it like any other line.</summary>
    float HandedLine(SceneCall call)
    {
        var start = MathF.Ceiling(MathF.Max(call.Time, quiet - LineSeconds) * FrameRate) / FrameRate;
        Speak(call, Element("handedOver"));
        lineFrames.Add((int)MathF.Round(start * FrameRate));
        return start + LineSeconds + Gap - call.Time;
    }

    void Reading(SceneCall call)
    {
        var mode = new Dictionary<string, string> { ["tap"] = "Tap", ["limit"] = "Limit", ["auto"] = "Auto" };
        var seconds = call.Line.Number("for");
        template.Track("TextModeTrack", "Text Mode Track", ".").Set(call.Time, Element("TextModeClip",
            ("mode", mode.Named(call.Next("tap, limit or auto"), "way of reading")),
            ("durationMode", seconds is null ? "Word" : "Frame"), ("durationFrame", (int?)(seconds * FrameRate))));
    }

    /// <summary>Timelines use another placeholder for the player's name than scripts.</summary>
    static string WithName(string text) => text == ""
        ? throw new FormatException("nothing is said after the colon")
        : text.Replace(Lettering.PlayerName, PlayerName);
}
