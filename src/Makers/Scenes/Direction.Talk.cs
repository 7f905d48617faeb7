using System.Text.RegularExpressions;
using System.Xml.Linq;
using static Nerith.Makers.Shows.Sheet;

namespace Nerith.Makers.Scenes;

// Lines of talk, at which the timeline waits for the reader.
public sealed partial class Direction
{
    /// <summary>Seconds from the beginning of a line to where the timeline waits for the reader.</summary>
    const float LineSeconds = 0.75f;

    const int MostLines = 3, MostLetters = 38, FrameRate = 60;

    const string PlayerName = "$$主人公$$", Narrator = "narrator";

    readonly List<int> lineFrames = [];
    Mark? lastSpeaker;

    /// <summary>The frames at which the script's own rows of talk belong.</summary>
    public IReadOnlyList<int> LineFrames => lineFrames;

    /// <summary>The presenter binds these tracks by their names.</summary>
    Lane Texts(string track) => score.Lane("TextSwitcherTrack", track);

    void Talk(Step step)
    {
        var call = new Call(step.Cue, step.Cue.Words, now);
        var lane = Texts(call.Says("caption") ? "Subtitle" : "Talk");
        var clip = Element("TextSwitcherClip");
        step.Cue.Read(() =>
        {
            clip.SetAttributeValue("text", Fitting(step.Text!, MostLines, MostLetters));
            Speak(call, clip);
            call.CheckAllIsTaken();
        });
        lane.Set(now, clip);
        var done = Accompany(step, Lasting(LineSeconds), now);
        var pause = MathF.Max(done, quiet);
        score.Lane("ScenarioPauseTrack", "Pause").Set(pause, Element("ScenarioPauseClip"), Gap);
        now = pause + Gap;
        lane.Set(now, null);
    }

    /// <summary>Reads what stands before the colon: who speaks, to whom, how, and in which shot.</summary>
    void Speak(Call call, XElement clip)
    {
        var who = call.Peek is null ? Narrator : call.Next("the speaker");
        var speaker = who is Narrator or ['"', ..] ? null : MarkOf(who);
        var (addressed, shown, manner) = (call.After("to"), call.After("on"), call.After("voice"));
        var size = sizes.Keys.FirstOrDefault(call.Says);
        var stays = call.Says("stay");
        if (speaker is not null)
            Address(speaker, addressed is null ? null : MarkOf(addressed), call.Time);
        if (speaker is Actor actor)
            Express(actor, call, isForLine: true);
        if (speaker is Actor { Name: { } name } person)
        {
            clip.SetAttributeValue("option", name);
            clip.SetAttributeValue("chara", person.Costumes[0] is { IsHeroine: true, Heroine.Id: var id } ? id : null);
            clip.SetAttributeValue("tag", company.Faces[person.Now.Face].Tag);
        }
        else
            clip.SetAttributeValue("option", who == You ? PlayerName : who is ['"', .. var stranger, '"'] ? stranger : "");
        if (manner is not null)
            clip.Add(Element("cue", ("voice", company.VoiceOf((speaker as Actor)?.Costumes.FirstOrDefault(), manner))));
        if (size is not null || shown is not null)
            CutTo(shown is null ? speaker : MarkOf(shown), size ?? "medium", call.Time);
        Cover(speaker, call.Time, stays);
    }

    /// <summary>The speaker looks at whom she answers, and all others at her.</summary>
    void Address(Mark speaker, Mark? addressed, float time)
    {
        foreach (var actor in Actors.Where(actor => actor is { IsPerson: true, Now.IsOnStage: true } && actor.Now.Arrives <= time))
            if (actor == speaker && addressed is not null)
                Look(actor, addressed, time);
            else if (actor.Now.Stares && actor != addressed)
                continue;
            else if (actor != speaker)
                Look(actor, speaker, time);
            else if (lastSpeaker != speaker || actor.Now.Sight is null)
                Look(actor, lastSpeaker is Actor { Now.IsOnStage: true } other && other != actor ? other : marks[You], time);
        lastSpeaker = speaker;
    }

    /// <summary>Leaves room for a row of talk that the script hands over, and stages it like any other line.</summary>
    float HandedLine(Call call)
    {
        var start = MathF.Ceiling(MathF.Max(call.Time, quiet - LineSeconds) * FrameRate) / FrameRate;
        Speak(call, Element("handedOver"));
        lineFrames.Add((int)MathF.Round(start * FrameRate));
        return start + LineSeconds + Gap - call.Time;
    }

    void Reading(Call call)
    {
        var mode = new Dictionary<string, string> { ["tap"] = "Tap", ["limit"] = "Limit", ["auto"] = "Auto" };
        var seconds = call.Cue.Number("for");
        score.Lane("TextModeTrack", "Text Mode Track", ".").Set(call.Time, Element("TextModeClip",
            ("mode", mode.Named(call.Next("tap, limit or auto"), "way of reading")),
            ("durationMode", seconds is null ? "Word" : "Frame"), ("durationFrame", (int?)(seconds * FrameRate))));
    }

    /// <summary>A text that fits where it is shown. The player's name counts as six letters.</summary>
    static string Fitting(string text, int lines, int letters)
    {
        text = text.Replace('|', '\n').Replace("@", PlayerName);
        var shown = Tag().Replace(text, "").Replace(PlayerName, "＿＿＿＿＿＿");
        var needed = shown.Split('\n').Sum(line => Math.Max(1, (line.Length + letters - 1) / letters));
        return text == "" ? throw new FormatException("nothing is said after the colon")
            : needed > lines ? throw new FormatException($"this needs {needed} lines of {letters} letters, and there is room for {lines}")
            : text;
    }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tag();
}
