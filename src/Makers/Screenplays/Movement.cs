using System.Collections.Immutable;
using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>Where figures stand, and to whom their bodies turn. Each has a mark, until her author leads her elsewhere.</summary>
sealed class Movement(Script script, Gazes gazes)
{
    /// <summary>The time in which somebody comes to rest after a walk.</summary>
    public const float SettleSeconds = 0.5f;

    /// <summary>How far two who talk turn to each other: a little less than all the way, so that their faces are seen.</summary>
    const float Openness = 0.76f;

    /// <summary>The direction of a body that has turned its back.</summary>
    const float FurthestAway = 150;

    /// <summary>Degrees beside her body to which she reaches without turning round.</summary>
    const float SideReach = 50;

    const float TurnSeconds = 0.9f, EaseSeconds = 0.3f;

    /// <summary>Speeds in metres a second. <c>UsualSpeed</c> is that of a walk whose row has the speed 1.</summary>
    const float WalkSpeed = 1.1f, RunSpeed = 2.6f, UsualSpeed = 1.3f;

    StageState State => script.State;

    /// <returns>The seconds that it takes.</returns>
    public float Walk(CastMember actor, Vector3 from, Vector3 to, float yaw, bool runs)
    {
        var seconds = Vector3.Distance(from, to) / (runs ? RunSpeed : WalkSpeed);
        var facing = new Vector3(0, yaw, 0);
        if (runs)
        {
            var run = script.Add("CHARA_WALK", actor, actor.Stance, actor.Face ?? "", "", Row.Frames(seconds + SettleSeconds));
            run["position"] = to;
            run["eye"] = facing;
            return seconds;
        }
        // At an even pace; the simple walk would hurry in the middle of its way.
        var ease = Row.Frames(EaseSeconds);
        script.Add("CHARA_WALK_DETAIL", actor, facing, WalkSpeed / UsualSpeed, $"{ease},{ease}", actor.Stance)["position"] = to;
        return seconds + EaseSeconds;
    }

    /// <summary>Has somebody turn her back to the others, until she turns back. She speaks over her shoulder.</summary>
    public void TurnAway(string key)
    {
        TurnAllBack();
        gazes.Look(State[key], at: null);
        Turn(State[key] with { IsAway = true }, State[key].Mark.X < 0 ? -FurthestAway : FurthestAway);
    }

    public void TurnBack(string key) => Turn(State[key] with { IsAway = false, IsTurned = false },
        State[key].IsAway || State[key].IsTurned ? null : throw new FormatException($"{key} has not turned away"));

    /// <summary>Has somebody turn to a direction, to the player, or to where somebody or something stands. Shots leave her so.</summary>
    public void TurnTo(string key, string goal)
    {
        var actor = State[key];
        var (mark, facing) = State.StandOf(key);
        var seen = PlaceNamed(goal);
        var body = seen is { } point ? CastLayout.Yaw(mark, point) : goal.ToNumber();
        if (actor.IsLed)
        {
            TurnBody(actor, mark, facing, body);
            actor = actor with { Place = actor.Place is null ? null : (mark, body), Walked = (mark, body) };
            gazes.LookAhead(actor, Row.Frames(TurnSeconds));
            return;
        }
        // Her head goes on to whom she turns to, and her face stays in the picture.
        Turn(actor with { IsAway = false, IsTurned = true }, State.Find(goal) is null ? body : body * Openness);
        gazes.Look(State[key], seen is null ? null : State.Find(goal)?.Eyes ?? seen);
    }

    /// <summary>Turns somebody round to a point if it is too far beside her to reach for it. The next cut turns her back.</summary>
    public void TurnToReach(string key, Vector3 point)
    {
        var actor = State[key];
        var yaw = CastLayout.Yaw(actor.Mark, point);
        if (actor.CanTurn && MathF.Abs(MathF.IEEERemainder(yaw - actor.Facing, 360)) > SideReach)
            Turn(actor, yaw * Openness);
    }

    /// <summary>Turns two to each other for shots that show it, and everybody else back. The cut hides it.</summary>
    /// <param name="toward">Over whose shoulder the camera looks.</param>
    public void TurnFor(ShotSize size, ImmutableArray<string> subjects, string? toward)
    {
        var (speaker, listener) = size switch
        {
            ShotSize.Profile when subjects is [var one, var other, ..] => (one, other),
            ShotSize.Over => (subjects[0], toward),
            _ => (null, null),
        };
        foreach (var actor in State.Cast.Where(actor => actor.CanTurn))
        {
            var partner = State.Find(actor.Key == speaker ? listener : actor.Key == listener ? speaker : null);
            // A listener over whose shoulder the camera looks shows no face.
            var openness = size == ShotSize.Over && actor.Key == listener ? 1 : Openness;
            float? body = partner is null ? null : CastLayout.Yaw(actor.Mark, partner.Mark) * openness;
            if (body == actor.Turned)
                continue;
            var turned = actor with { Turned = body };
            script.Add("MOVE_CHARA_A", actor.Id, 0, actor.Mark, new Vector3(0, turned.Facing, 0));
            var talksWith = State.Last?.Who == actor.Key ? State.Last?.To : State.Last?.Who;
            gazes.LookAtOnce(turned, (partner ?? State.Find(talksWith))?.Eyes);
        }
    }

    public void TurnAllBack() => TurnFor(ShotSize.Wide, [], toward: null);

    /// <summary>Leaves it to the author where somebody stands who is named in a row that is written out.</summary>
    public void LeaveToAuthor(string[] arguments)
    {
        foreach (var actor in State.CastIn(arguments))
            script.Note(actor with { IsLed = true, Place = null, Walked = null });
        foreach (var person in State.CrowdIn(arguments))
            script.Note(person with { Goal = null, IsPosed = true });
    }

    /// <summary>Notes where such a row puts somebody; null if only its author knows.</summary>
    public void NotePlace(string key, (Vector3 Mark, float Facing)? stand)
    {
        if (State.Find(key) is { } actor)
            script.Note(actor with { Place = stand });
    }

    /// <summary>Notes where she walks.</summary>
    public void NoteWalk(string key, (Vector3 Mark, float Facing)? stand)
    {
        if (State.Find(key) is { } actor)
            script.Note(actor with { Walked = stand });
    }

    /// <summary>Puts a figure whom written-out rows have led elsewhere back to her mark, where she is staged again.</summary>
    public void Return(string key)
    {
        var actor = State[key] with { IsLed = false, Place = null, Walked = null, IsPosed = false, IsTurned = false, Turned = null };
        script.Note(actor);
        script.Add("MOVE_CHARA_A", actor.Id, 0, actor.Mark, new Vector3(0, actor.Facing, 0));
    }

    /// <summary>The place of the player, of somebody or of a thing; null for other words.</summary>
    Vector3? PlaceNamed(string word) => word == LineOptions.Player ? State.Shot?.Placed ?? State.Shot?.Camera ?? CastLayout.Player
        : State.Find(word) is not null ? State.StandOf(word).Mark
        : State.Things.GetValueOrDefault(word)?.Place;

    void Turn(CastMember actor, float? body)
    {
        var turned = actor with { Turned = body };
        TurnBody(actor, actor.Mark, State[actor.Key].Facing, turned.Facing);
        script.Note(turned);
    }

    /// <summary>Turns a body the shorter way round.</summary>
    void TurnBody(CastMember actor, Vector3 mark, float from, float to)
    {
        var degrees = (int)MathF.IEEERemainder(to - from, 360);
        if (State.IsDark)
            script.Add("MOVE_CHARA_A", actor.Id, 0, mark, new Vector3(0, to, 0));
        else
            script.Add("TURN_ABOUT", actor, Row.Frames(TurnSeconds), degrees, degrees > 0 ? "true" : "false");
    }
}
