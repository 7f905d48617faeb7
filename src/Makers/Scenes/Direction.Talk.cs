using System.Text;
using System.Text.RegularExpressions;
using static Nerith.Makers.Shows.Sheet;

namespace Nerith.Makers.Scenes;

// Lines of talk, at which the timeline waits for the reader.
public sealed partial class Direction
{
    /// <summary>Seconds from the beginning of a line to its pause. One that a voice still sounds at is passed over in auto mode.</summary>
    const float SilentLine = 0.75f, VoicedLine = 2.25f;

    const int MostLines = 3, MostLetters = 32, FrameRate = 60;

    const string PlayerName = "$$主人公$$";

    readonly List<int> lineFrames = [];
    Mark? lastSpeaker;

    /// <summary>The frames at which the script's own rows of talk belong.</summary>
    public IReadOnlyList<int> LineFrames => lineFrames;

    /// <summary>The scene's director knows the text that shows a track by the track's name.</summary>
    Lane Texts(string track) => score.Lane("TextSwitcherTrack", track, track);

    void Talk(Step step)
    {
        var call = new Call(step.Cue, step.Cue.Words, now);
        var lane = Texts(call.Says("subtitle") ? "Subtitle" : "Talk");
        var seconds = SilentLine;
        step.Cue.Read(() =>
        {
            var clip = Element("TextSwitcherClip", ("text", Fitting(step.Text!, MostLines, MostLetters)));
            var who = call.Peek is null ? "" : call.Next("the speaker");
            var speaker = Ascii.IsValid(who) && who != "" ? MarkOf(who) : null;
            if (speaker is not null)
                Address(speaker, call);
            if (speaker is Actor { IsHeroine: true } actor)
            {
                Express(actor, call, isForLine: true);
                clip.SetAttributeValue("option", actor.Name);
                clip.SetAttributeValue("chara", actor.Name);
                clip.SetAttributeValue("tag", company.Faces[actor.Now.Face].Tag);
                if (call.Cue["voice"] is { } manner)
                {
                    var bank = $"Voice_{actor.Costumes[0].Heroine.Id:D2}";
                    clip.Add(Element("cue", ("voice", $"{bank}/{company.Manners.Named(manner, "manner of speaking")}")));
                    seconds = VoicedLine;
                }
            }
            else
                clip.SetAttributeValue("option", who == You ? PlayerName : speaker is null ? who : "");
            Cover(speaker, now);
            call.CheckAllIsTaken();
            lane.Set(now, clip);
        });
        var done = Accompany(step, Lasting(seconds), now);
        var pause = MathF.Max(done, quiet);
        score.Lane("ScenarioPauseTrack", "Pause").Set(pause, Element("ScenarioPauseClip"), Gap);
        now = pause + Gap;
        lane.Set(now, null);
    }

    /// <summary>The speaker looks at whom she answers, and all others at her.</summary>
    void Address(Mark speaker, Call call)
    {
        var addressed = call.Cue["to"] is { } name ? MarkOf(name) : null;
        foreach (var actor in Actors.Where(actor => actor is { IsHeroine: true, Now.IsOnStage: true } && actor.Now.Arrives <= call.Time))
            if (actor == speaker && addressed is not null)
                Look(actor, addressed, call.Time);
            else if (actor.Now.Stares && actor != addressed)
                continue;
            else if (actor != speaker)
                Look(actor, speaker, call.Time);
            else if (lastSpeaker != speaker || actor.Now.Sight is null)
                Look(actor, lastSpeaker is Actor { Now.IsOnStage: true } other && other != actor ? other : marks[You], call.Time);
        lastSpeaker = speaker;
    }

    float HandedLine(Call call)
    {
        var start = MathF.Ceiling(MathF.Max(call.Time, quiet - SilentLine) * FrameRate) / FrameRate;
        var speaker = call.Peek is null ? null : MarkOf(call.Next("the speaker"));
        if (speaker is not null)
            Address(speaker, call);
        if (speaker is Actor actor)
            Express(actor, call, isForLine: true);
        Cover(speaker, call.Time);
        lineFrames.Add((int)MathF.Round(start * FrameRate));
        return start + SilentLine + Gap - call.Time;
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
        var shown = Tag().Replace(text, "").Replace(PlayerName, "＿＿＿＿＿＿");
        var needed = shown.Split('\n').Sum(line => Math.Max(1, (line.Length + letters - 1) / letters));
        return text == "" ? throw new FormatException("nothing is said after the colon")
            : needed > lines ? throw new FormatException($"this needs {needed} lines of {letters} letters, and there is room for {lines}")
            : text;
    }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tag();
}
