using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Shows;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

/// <summary>
/// Builds the template of a timeline scene from its script. content/Scenario/Scenes/README.md explains the verbs.
/// </summary>
public sealed partial class SceneBuilder(SceneAssets assets)
{
    const string You = "you";

    /// <summary>Height of the player's eyes above the ground, in metres.</summary>
    const float EyeLevel = 1.45f;

    /// <summary>Seconds of the fades at the beginning and the end of a scene.</summary>
    const float Opening = 0.9f, Closing = 0.6f;

    /// <summary>
    /// Seconds between a jump and the next label; the presenter takes what lies within a frame of where it stands.
    /// </summary>
    const float Gap = 0.25f;

    /// <summary>Handlers of the verbs. Each returns the seconds that the scene waits for it.</summary>
    static readonly Dictionary<string, Func<SceneBuilder, SceneCall, float>> verbs = new()
    {
        ["place"] = Instant((scene, call) => scene.SetStage(call)),
        ["cast"] = Instant((scene, call) => scene.Cast(call)),
        [You] = Instant((scene, call) => scene.PlaceYou(PositionOf(call))),
        ["mark"] = Instant((scene, call) => scene.AddMark(call.Next("the mark's name"), PositionOf(call))),
        ["prop"] = Instant((scene, call) => scene.Prop(call)),
        ["wait"] = (_, call) => call.Next("the number of seconds").ToNumber(),
        ["shot"] = Instant((scene, call) => scene.Shot(call)),
        ["effect"] = Instant((scene, call) => scene.Effect(call)),
        ["sound"] = Instant((scene, call) => scene.Sound(call)),
        ["voice"] = Instant((scene, call) => scene.DrawVoice(call)),
        ["music"] = Instant((scene, call) => scene.Music(call)),
        ["fade"] = (scene, call) => scene.Fade(call),
        ["flash"] = Instant((scene, call) => scene.Flash(call)),
        ["dissolve"] = Instant((scene, call) => scene.Dissolve(call)),
        ["shake"] = Instant((scene, call) => scene.Shake(call)),
        ["dark"] = Instant((scene, call) => scene.Dark(call)),
        ["lines"] = Instant((scene, call) => scene.Lines(call)),
        ["memory"] = Instant((scene, call) => scene.Memory(call)),
        ["still"] = Instant((scene, call) => scene.Still(call)),
        ["reading"] = Instant((scene, call) => scene.Reading(call)),
        ["line"] = (scene, call) => scene.HandedLine(call),
        ["finish"] = (scene, call) => scene.Finish(call.Time),
    };

    readonly SceneTemplate template = new();
    readonly Dictionary<string, Mark> marks = [];

    /// <summary>The first place of each figure, so that others can face it before it is cast.</summary>
    readonly Dictionary<string, string> entrances = [];

    /// <summary>The time of the scene's next line, in seconds.</summary>
    float now;

    /// <summary>
    /// The time from which nothing moves that must not be stopped halfway while the timeline waits for the reader.
    /// </summary>
    float quiet;

    bool isFinished;

    IEnumerable<Actor> Actors => marks.Values.OfType<Actor>();

    TrackWriter Labels => template.Track("LabelTrack", "Label");

    public XElement Write(string file)
    {
        var steps = Step.ReadAll(file);
        foreach (var line in steps.Select(step => step.Line))
            if (line.Words is ["cast", var name, ..] && line["at"] is { } position)
                entrances.TryAdd(name, position);
        PlaceYou(new Vector3(0, 0, -2.5f));
        Veil.Set(0, Element("VeilClip", ("easeOut", Opening)), Opening);
        quiet = Opening;
        Play(steps);
        if (Stages.Last is null)
            throw new InvalidDataException($"{Path.GetFileName(file)}:1: a scene needs a line such as \"place meadow noon\"");
        if (!isFinished)
            now += Finish(now);
        return template.Write(now);
    }

    static Func<SceneBuilder, SceneCall, float> Instant(Action<SceneBuilder, SceneCall> verb) => (scene, call) =>
    {
        verb(scene, call);
        return 0;
    };

    static Vector3 PositionOf(SceneCall call) => (call.Line["at"] ?? throw new FormatException("at=x,z is missing")).ToPosition();

    static ClipTiming Lasting(float seconds) => new(seconds, [], []);

    void Play(List<Step> steps)
    {
        foreach (var step in steps)
        {
            if (isFinished)
                throw step.Line.Source.Fault("the scene is over before this line");
            if (step.Line.Words is ["choose"] && step.Text is null)
                Choose(step);
            else if (step.Text is not null)
                Talk(step);
            else
                now = Perform(step, step.Line.Words, now);
            if (now > 0 && Shots.Last is null)
                Establish(0);
        }
    }

    /// <summary>Performs a line and those below it, and returns the time at which the next may follow.</summary>
    float Perform(Step step, string[] words, float time)
    {
        var timing = Lasting(0);
        var call = new SceneCall(step.Line, words, time);
        step.Line.Read(() =>
        {
            timing = step.Text is null
                ? Do(call) : throw new FormatException("nobody can talk during another line; move this one out");
            call.CheckAllIsTaken();
        });
        return Accompany(step, timing, time);
    }

    /// <summary>Performs the lines below one, each at its moment of it. The scene does not wait for them.</summary>
    float Accompany(Step step, ClipTiming timing, float start)
    {
        var beat = new Beat(step.Line.Words.LastOrDefault("talk"), timing, start, From: 0, timing.Length, Speed: 1);
        var calls = step.Below.SelectMany(below => below.Line.Source.Try(() =>
            below.Line.Words is [var moment, .. var words] && Moment().IsMatch(moment)
                ? beat.Moments(moment, beat.End)
                    .Select(time => (Step: below, Words: words, Time: MathF.Max(time, start))).ToList()
                : [(below, below.Line.Words, start)])).OrderBy(call => call.Time).ToList();
        foreach (var call in calls)
            Perform(call.Step, call.Words, call.Time);
        return MathF.Max(beat.End, calls.LastOrDefault().Time);
    }

    ClipTiming Do(SceneCall call)
    {
        var word = call.Next("a verb");
        if (verbs.TryGetValue(word, out var verb))
            return Lasting(verb(this, call));
        return marks.GetValueOrDefault(word) is Actor actor
            ? Act(actor, call)
            : throw new FormatException($"\"{word}\" is neither cast nor a verb; there are choose, {string.Join(", ", verbs.Keys)}");
    }

    void Occupy(float until) => quiet = MathF.Max(quiet, until);

    float Finish(float time)
    {
        var end = Veil.Last is null ? MathF.Max(time, quiet) + Closing : MathF.Max(time, quiet);
        if (Veil.Last is null)
            Veil.Set(end - Closing, Element("VeilClip", ("easeIn", Closing)));
        Labels.Set(end, Element("LabelClip", ("isEnd", true)), Gap);
        isFinished = true;
        return end + Gap - time;
    }

    TrackWriter Stages => template.Track("AdditiveSceneTrack", "Additive Scene Track");

    void SetStage(SceneCall call) => Stages.Set(call.Time,
        Element("AdditiveSceneClip", ("sceneName", assets.SceneOf(call.Next("the stage"), call.Next("the time of day")))));

    void PlaceYou(Vector3 position)
    {
        marks.Remove(You);
        AddMark(You, position).Add(Element("Node", ("name", "Face"), ("position", SceneTemplate.Text(Vector3.UnitY * EyeLevel))));
    }

    XElement AddMark(string name, Vector3 position, string kind = "Node")
    {
        var node = template.NameFor(name);
        Name(name, new Mark(node, position));
        return template.Add(Element(kind, ("name", node), ("position", SceneTemplate.Text(position))));
    }

    void Name(string name, Mark mark)
    {
        if (name != You && verbs.ContainsKey(name) || !marks.TryAdd(name, mark))
            throw new FormatException($"\"{name}\" means something else already");
    }

    Mark MarkOf(string name) => marks.Named(name, "one and nothing called");

    /// <summary>The position of a figure or mark, or one written as "x,z".</summary>
    Vector3 Where(string word) => word.Contains(',') ? word.ToPosition()
        : !marks.ContainsKey(word) && entrances.TryGetValue(word, out var entrance) ? entrance.ToPosition()
        : MarkOf(word).Position;

    [GeneratedRegex(@"^([\d.]|(first|last|hits|early|end)\b)")]
    private static partial Regex Moment();
}
