using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// Which side of the place is seen behind whom. People stand in an open ring before the player, so that all of them would speak before the
/// same wall. Whoever is alone in the picture has a side of the place to herself instead: the stage turns behind her, in the cut.
/// </summary>
sealed class Room(Script script, Light light)
{
    /// <summary>Degrees for each metre that somebody stands beside the middle, and at most.</summary>
    const float SidePerMetre = 62, FurthestSide = 66;

    /// <summary>How far around people and camera a stage is empty on all sides.</summary>
    const float PeopleRoom = 1.9f, CameraRoom = 3.4f;

    /// <summary>From so near, neither feet nor ground are in the picture.</summary>
    const float FurthestFromFace = 2.6f;

    /// <summary>What stands further behind a face than this was put up as its background.</summary>
    const float Beside = 0.9f;

    /// <summary>Who is alone with the player is seen before one of these sides, and before the next one after each wider picture.</summary>
    static readonly float[] sidesInTurn = [36, -40, 0, 58, -20];

    StageState State => script.State;

    /// <summary>Leaves the place as it is behind everybody, until the next one.</summary>
    public void Fix()
    {
        script.State = State with { IsRoomFixed = true };
        Turn(0);
    }

    /// <summary>Notes what the author's thing of this name is from now on; null if it is gone.</summary>
    public void Note(string name, Thing? thing) =>
        script.State = State with { Things = thing is null ? State.Things.Remove(name) : State.Things.SetItem(name, thing) };

    /// <summary>Turns the stage by degrees for the picture that begins now.</summary>
    public void Turn(float degrees)
    {
        if (State.Stage is not { } stage || State.Side == degrees)
            return;
        script.Add(new Row("STAGE_ANIM", "TURN", degrees) { ["name"] = stage });
        script.State = State with { Side = degrees };
    }

    /// <summary>Turns the stage for a view of it.</summary>
    public void TurnFor(View view)
    {
        var shown = AloneIn(view);
        if (shown is null)
            script.State = State with { HasSeenRoom = true };
        else if (State.IsAloneWithPlayer && State.HasSeenRoom)
            script.State = State with { HasSeenRoom = false, SidesSeen = State.SidesSeen + 1 };
        Turn(shown is null ? 0
            : State.Cast.Count > 1 ? Math.Clamp(shown.Mark.X * SidePerMetre, -FurthestSide, FurthestSide)
            : sidesInTurn[State.SidesSeen % sidesInTurn.Length]);
    }

    /// <summary>Whose face fills a picture in which nothing else depends on the place; null if there is nobody like that.</summary>
    CastMember? AloneIn(View view)
    {
        if (State.IsRoomFixed || light.IsTinted || (view.Position with { Y = 0 }).Length() > CameraRoom
            || State.Crowd.Exists(person => IsSeen(person.Eyes)))
            return null;
        CastMember? shown = null;
        foreach (var actor in State.Cast)
        {
            if (actor is { IsLed: true, Place: null })
                return null;
            var (mark, facing) = actor.Place ?? (actor.Mark, actor.Facing);
            var eyes = actor.Eyes - actor.Mark + mark;
            if (!IsSeen(eyes))
                continue;
            var turned = MathF.Abs(MathF.IEEERemainder(CastLayout.Yaw(mark, view.Position) - facing, 360));
            if (shown is not null || mark.Length() > PeopleRoom || view.Depth(eyes) > FurthestFromFace || turned > 100
                || actor.IsAway || actor.Rest.StartsWith("lean"))
                return null;
            shown = actor;
        }
        return shown is not null && State.Things.Values.Any(thing => thing.Place is { } spot && IsSeen(spot) && IsBehind(spot, shown))
            ? null : shown;

        bool IsBehind(Vector3 point, CastMember one) =>
            view.Depth(point) > view.Depth((one.Place?.Mark ?? one.Mark) with { Y = 1.4f }) + Beside;

        bool IsSeen(Vector3 point) =>
            view.Depth(point) > 0.3f && view.Span(point, 0.5f) is var (left, right) && left < 1 && right > -1;
    }
}
