using System.Numerics;
using Nerith.Makers.Screenplays;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

// Choices. Their branches follow each other in the timeline, and each jumps to where the scene goes on.
public sealed partial class SceneBuilder
{
    int choices;

    void Choose(Step choice)
    {
        if (choice.Below is not ([_] or [_, _])
            || choice.Below.Exists(step => step.Line.Words is not ["option"] || step.Text is null))
            throw choice.Line.Source.Fault("below \"choose\" stand one or two lines \"option: …\", each with its branch below it");
        var name = $"choice{++choices}";
        var asked = MathF.Max(now, quiet) + Gap;
        lastSpeaker = marks[You];
        foreach (var actor in Actors.Where(actor => actor is { IsPerson: true, State: { IsOnStage: true, Stares: false } }))
            Look(actor, lastSpeaker, asked - Gap);
        // The answers would lie over a face that fills the picture.
        if (coverage is { CloseOn: { State.IsOnStage: true } seen, Holds: false } && coverage.Start < now)
            CutTo(seen, "medium", now);
        foreach (var (index, answer) in choice.Below.Index())
            Texts($"Choice{index + 1}").Set(asked, Element("TextSwitcherClip", ("label", $"{name}_{index + 1}"),
                ("text", answer.Line.Source.Try(() => WithName(Lettering.Choice(answer.Text!))))), Gap);
        now = asked + Gap;

        var fork = Leave();
        List<Junction> goingOn = [];
        foreach (var (index, answer) in choice.Below.Index())
        {
            Enter($"{name}_{index + 1}", fork);
            Play(answer.Below);
            if (!isFinished)
            {
                now = MathF.Max(now, quiet) + Gap;
                Labels.Set(now, Element("LabelClip", ("destinatedLabel", name)), Gap);
                // Never reached; but the picture is kept before such a clip, and the scene may go on with a dissolve
                // from it.
                Dissolves.Set(now + Gap / 4, Element("StillFadeClip"), Gap / 2);
                now += Gap;
            }
            var end = Leave();
            if (!isFinished)
                goingOn.Add(end);
        }
        if (goingOn is [var first, var second]
            && Actors.FirstOrDefault(actor => !StandsAlike(actor, first, second)) is { } astray)
            throw choice.Line.Source.Fault($"the branches leave {astray.Node} in different places; lead her to the same one in both");
        if (goingOn is [.., var last])
            Enter(name, last);
        if (goingOn.Count == 2)
            Establish(now);
    }

    static bool StandsAlike(Actor actor, Junction first, Junction second)
    {
        var one = first.States.GetValueOrDefault(actor) ?? new();
        var other = second.States.GetValueOrDefault(actor) ?? new();
        if (!one.IsOnStage || !other.IsOnStage)
            return one.IsOnStage == other.IsOnStage;
        return Vector3.Distance(one.Position, other.Position) < 0.05f;
    }

    Junction Leave()
    {
        foreach (var track in template.Tracks)
            track.Close(now);
        return new(now, Actors.ToDictionary(actor => actor, actor => actor.State), coverage, lastSpeaker);
    }

    /// <summary>Begins a section of the timeline at a label, with all states as they were at a junction.</summary>
    void Enter(string label, Junction junction)
    {
        now += Gap;
        foreach (var track in template.Tracks)
            track.Resume(now, asAt: junction.Time);
        foreach (var actor in Actors)
        {
            actor.State = junction.States.GetValueOrDefault(actor) ?? new();
            // A gesture that is over would be made again by whoever jumps into its clip.
            if (actor.State.Pose is null)
                Move(actor, actor.State.Rest, now);
        }
        coverage = junction.Coverage;
        lastSpeaker = junction.LastSpeaker;
        isFinished = false;
        Labels.Set(now, Element("LabelClip", ("name", label)), Gap);
    }

    /// <summary>The scene's state where it branches, or where a branch ends.</summary>
    sealed record Junction(float Time, Dictionary<Actor, ActorState> States, Coverage Coverage, Mark? LastSpeaker);
}
