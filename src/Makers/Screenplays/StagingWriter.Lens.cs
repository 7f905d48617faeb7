using System.Numerics;

namespace Nerith.Makers.Screenplays;

// Who talks with the player looks into the camera, also where the author has placed it.
sealed partial class StagingWriter
{
    /// <summary>
    /// How many degrees beside her body the camera may stand. An author who turns somebody further away wants her so, unless he writes
    /// that she speaks to the player; and who is silent only takes her eyes along with the camera.
    /// </summary>
    const float ReachOfName = 112, ReachOfWords = 48, ReachOfSilence = 30, NoReach = -1;

    /// <summary>Motions whose point is that she looks elsewhere.</summary>
    static readonly HashSet<string?> averted =
        [.. "lookAway lookDown lookUp lookAround droop weep peer read readStanding kneelOver listenAt doze".Words()];

    /// <summary>Leaves it to the author, for her next line, where somebody looks whom a row that is written out turns.</summary>
    /// <param name="isLook">Whether she looks at something, and so turns as far as it takes.</param>
    /// <param name="turns">Whether her head isn't only brought back to the middle.</param>
    public void LeaveGaze(IReadOnlyCollection<string> arguments, bool isLook, bool turns)
    {
        foreach (var actor in Named(arguments))
            State = State.With(actor with
            {
                IsGazeLed = isLook || turns, IsGazeSpent = script.IsBesideLine, Met = isLook ? CastMember.SomeLens : null
            });
    }

    /// <summary>Notes where a row that is written out puts somebody, if it says so in numbers.</summary>
    public void Note(string key, Vector3? place, Vector3? angles)
    {
        if (State.Find(key) is { } actor)
            State = State.With(actor with { Place = place is { } mark && angles is { } turned ? (mark, turned.Y) : null });
    }

    /// <summary>Notes where somebody walks.</summary>
    public void NoteWalk(string key, Vector3? place, Vector3? angles)
    {
        if (State.Find(key) is { } actor)
            State = State.With(actor with { Walked = place is { } mark && angles is { } turned ? (mark, turned.Y) : null });
    }

    static float ReachOf(LineOptions options) =>
        averted.Contains(options.Motion) ? NoReach : options.To == LineOptions.Player ? ReachOfName : ReachOfWords;

    /// <summary>Has a figure look into the camera that the author has placed; false if there is none, or if it is out of her reach.</summary>
    bool MeetLens(CastMember actor, float reach)
    {
        var isLed = actor.IsGazeLed && !(actor.IsGazeSpent && reach >= ReachOfName);
        if (State.Shot?.Placed is not { } camera || actor.IsAway || isLed || !State.Cast.Exists(one => one.Id == actor.Id))
            return false;
        // Of those who have walked, only their author knows where they are.
        var mayBeAnywhere = actor is { IsLed: true, Place: null };
        if (mayBeAnywhere && reach < ReachOfName)
            return false;
        var (place, facing) = actor.Place ?? (actor.Mark, actor.Facing);
        var turn = MathF.Abs(MathF.IEEERemainder(CastLayout.Yaw(place, camera) - facing, 360));
        if (!mayBeAnywhere && turn > reach)
            return false;
        if (actor.Met == (camera, place, facing))
            return true;
        script.Add(new Row("LOOK_AT", "CAMERA", "", State.IsDark || State.Shot.Lines <= 1 ? 0 : BlendFrames) { ["name"] = actor.Id });
        State = State.With(State[actor.Key] with { Met = (camera, place, facing) });
        return true;
    }

    /// <summary>
    /// Takes the eyes of those who have talked with the player along with the camera, and brings the heads of others back who looked
    /// into one that is gone.
    /// </summary>
    void KeepEyes()
    {
        foreach (var actor in State.Cast)
        {
            var attends = actor.Met is not null || State.Last is (var who, LineOptions.Player) && who == actor.Key;
            var isFree = !actor.HoldsPose && !actor.IsPosed && actor.Reads is false;
            var followsCamera = attends && isFree && MeetLens(actor, ReachOfSilence);
            if (followsCamera || actor.Met is null)
                continue;
            Bend(actor, actor.Gaze ?? 0, frames: 0);
            State = State.With(actor with { Met = null });
        }
    }

    /// <summary>After a line, looks are left to the staging again.</summary>
    void TakeGazes()
    {
        foreach (var actor in State.Cast.Where(static actor => actor.IsGazeLed))
            State = State.With(actor with { IsGazeLed = false });
    }
}
