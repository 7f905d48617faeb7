using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// Where heads and eyes go: listeners look at the speaker, and she at whom she speaks to. Who talks with the player looks into the camera,
/// also where the author has placed it.
/// </summary>
sealed class Gazes(Script script, NameResolver names)
{
    /// <summary>
    /// How many degrees beside her body the camera may stand. An author who turns somebody further away wants her so, unless he writes
    /// that she speaks to the player; and who is silent only takes her eyes along with the camera.
    /// </summary>
    const float ReachOfName = 112, ReachOfWords = 48, ReachOfSilence = 30, NoReach = -1;

    /// <summary>The angle between head and body at most.</summary>
    const float FurthestGaze = 55;

    /// <summary>How far heads turn away from the player if the body does too.</summary>
    const float FurthestWhenTurned = 72;

    /// <summary>Motions whose point is that she looks elsewhere.</summary>
    static readonly HashSet<string?> averted =
        [.. "lookAway lookDown lookUp lookAround droop weep peer read readStanding kneelOver listenAt doze".Words()];

    /// <summary>Motions in which she looks at what is in her hands.</summary>
    static readonly HashSet<string?> reading = [.. "read readStanding".Words()];

    StageState State => script.State;

    /// <summary>Turns the speaker's eyes to the listener, and everybody else's to the speaker.</summary>
    public void Attend(string speaker, string? to, LineOptions options)
    {
        foreach (var actor in State.Cast.Concat(State.Crowd))
            if (actor.Id != State[speaker].Id)
                Look(actor, actor.IsAway ? null : State[speaker].Eyes);
            else if (to != LineOptions.Player || !MeetLens(actor, ReachOf(options)))
                Look(actor, actor.IsAway && names.Feelings.Sorrowful.Contains(actor.Face) ? null : State.EyesOf(to));
    }

    /// <summary>Turns everybody's eyes to somebody who walks, while she looks ahead.</summary>
    public void Watch(string key) => Attend(key, to: null, new());

    /// <summary>Turns everybody to the player, whose answer they expect.</summary>
    public void AttendPlayer()
    {
        foreach (var actor in State.Cast.Concat(State.Crowd).Where(actor => !actor.IsAway))
            if (actor.HoldsPose || actor.IsPosed || !MeetLens(actor, ReachOfWords))
                Look(actor, State.EyesOf(LineOptions.Player));
        script.State = State with { Last = null };
    }

    /// <summary>Has somebody look at whom the author names, without a word.</summary>
    public void LookTo(CastMember actor, LineOptions options)
    {
        if (options.To != LineOptions.Player || !MeetLens(actor, ReachOf(options)))
            Look(actor, State.EyesOf(State.AddresseeOf(actor.Key, options.To)));
    }

    /// <summary>Turns a head to a point, or straight on; slowly, unless a cut hides it.</summary>
    public void Look(CastMember actor, Vector3? at)
    {
        if (actor.IsBusy || actor.IsGazeLed)
            return;
        var turn = AngleTo(actor, at);
        var index = State.Crowd.FindIndex(one => one.Id == actor.Id);
        // A crowd minds the great turns of a conversation only, and late.
        if (actor.Met is null && Math.Abs(turn - actor.Gaze ?? FurthestGaze) < (index < 0 ? 2 : 12))
            return;
        // Each figure turns with a delay of its own.
        var lag = index < 0 ? State.Cast.FindIndex(one => one.Key == actor.Key) * 7 % 13 : 30 + index * 17 % 50;
        var isHiddenByCut = State.IsDark || actor.Met is not null && State.Shot is { Lines: <= 1 };
        var frames = isHiddenByCut ? 0 : 20 + lag + (int)Math.Abs(turn - actor.Gaze ?? 0) / 4;
        Bend(actor, turn, frames);
        script.Note((index < 0 ? State[actor.Key] : actor) with { Gaze = turn, Met = null });
    }

    /// <summary>Turns a head behind a cut. If she looked into the camera before, she no longer does.</summary>
    public void LookAtOnce(CastMember actor, Vector3? at)
    {
        var turn = AngleTo(actor, at);
        Bend(actor, turn, frames: 0);
        script.Note(actor with { Gaze = turn, Met = null });
    }

    /// <summary>Brings a head back to the middle, where it stays for her next line.</summary>
    public void LookAhead(CastMember actor, int frames)
    {
        Bend(actor, 0, frames);
        script.Note(actor with { Gaze = 0, Met = null, IsGazeLed = true });
    }

    /// <summary>Has a figure look into the camera that the author has placed.</summary>
    /// <returns>False if there is none, or if it is out of her reach.</returns>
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
        script.Add("LOOK_AT", actor, "CAMERA", "", State.IsDark || State.Shot.Lines <= 1 ? 0 : Gestures.BlendFrames);
        script.Note(State[actor.Key] with { Met = (camera, place, facing) });
        return true;
    }

    /// <summary>
    /// Takes the eyes of those who have talked with the player along with the camera, and brings the heads of others back who looked
    /// into one that is gone.
    /// </summary>
    public void KeepEyes()
    {
        foreach (var actor in State.Cast)
        {
            var attends = actor.Met is not null || State.Last is (var who, LineOptions.Player) && who == actor.Key;
            var isFree = !actor.HoldsPose && !actor.IsPosed && actor.Reads is false;
            var followsCamera = attends && isFree && MeetLens(actor, ReachOfSilence);
            if (followsCamera || actor.Met is null)
                continue;
            Bend(actor, actor.Gaze ?? 0, frames: 0);
            script.Note(actor with { Met = null });
        }
    }

    /// <summary>Those who read have their eyes on the page, and look up for words of their own.</summary>
    /// <param name="key">Who speaks or moves.</param>
    public void LowerEyes(string? key = null, string? motion = null)
    {
        foreach (var actor in State.Cast)
        {
            var reads = actor.Held is not null
                && (actor.Key == State.Find(key)?.Key ? reading.Contains(motion) : actor.Reads is true || reading.Contains(actor.Rest));
            if (reads == actor.Reads)
                continue;
            script.Add("SET_EYELINE", actor, reads ? "下" : "中央");
            script.Note(actor with { Reads = reads });
        }
    }

    /// <summary>Leaves it to the author, for her next line, where somebody looks whom a row that is written out turns.</summary>
    /// <param name="isLook">Whether she looks at something, and so turns as far as it takes.</param>
    /// <param name="turns">Whether her head isn't only brought back to the middle.</param>
    public void LeaveToAuthor(string[] arguments, bool isLook, bool turns)
    {
        foreach (var actor in State.CastIn(arguments))
            script.Note(actor with
            {
                IsGazeLed = isLook || turns, IsGazeSpent = script.IsBesideLine, Met = isLook ? CastMember.SomeLens : null
            });
    }

    /// <summary>After a line, looks are left to the staging again.</summary>
    public void TakeBack()
    {
        foreach (var actor in State.Cast.Where(static actor => actor.IsGazeLed))
            script.Note(actor with { IsGazeLed = false });
    }

    /// <summary>How far a speaker turns her head to look into a camera that the author has placed.</summary>
    static float ReachOf(LineOptions options) =>
        averted.Contains(options.Motion) ? NoReach : options.To == LineOptions.Player ? ReachOfName : ReachOfWords;

    /// <summary>The angle between body and head of somebody who looks at a point.</summary>
    static float AngleTo(CastMember actor, Vector3? at)
    {
        if (at is not { } point)
            return 0;
        var furthest = actor.Turned is { } body ? Math.Max(FurthestWhenTurned, Math.Abs(body)) : CastLayout.FurthestGlance;
        var yaw = CastLayout.Glance(actor.Mark, point, furthest);
        return Math.Clamp(MathF.IEEERemainder(yaw - actor.Facing, 360), -FurthestGaze, FurthestGaze);
    }

    void Bend(CastMember actor, float turn, int frames)
    {
        // The head takes half of the rotation, about its y axis; neck and spine a quarter each, about their x axis.
        var below = new Vector3(-turn / 4, 0, 0);
        script.Add("SET_BONES", actor, new Vector3(0, -turn / 2, 0), below, below, frames);
    }
}
