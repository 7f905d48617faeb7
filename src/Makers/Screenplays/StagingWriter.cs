using System.Collections.Immutable;
using System.Numerics;
using Nerith.Makers.Places;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// Writes the rows that stage a script: places figures, and adds the gazes, gestures and shots that the author has left
/// open.
/// </summary>
sealed partial class StagingWriter(Script script, NameResolver names)
{
    /// <summary>Metres from the ground to the seat of a chair, for which sitting motions are made.</summary>
    const float SeatHeight = 0.42f;

    /// <summary>The direction of a body that has turned its back.</summary>
    const float FurthestAway = 150;

    const float TurnSeconds = 0.9f, FadeSeconds = 0.6f, SettleSeconds = 0.5f, EaseSeconds = 0.3f;

    /// <summary>Speeds in metres a second. <c>UsualSpeed</c> is that of a walk whose row has the speed 1.</summary>
    const float WalkSpeed = 1.1f, RunSpeed = 2.6f, UsualSpeed = 1.3f;

    string darkness = "black";

    public StageState State { get; set; } = new();

    /// <summary>Whether the screenplay has changed the colour grading of this place.</summary>
    public bool IsTinted { get; set; }

    /// <summary>Whether the screenplay has changed a figure's clothes.</summary>
    public bool HasDressed { get; set; }

    /// <summary>Whether an outing continues on this stage, so that the script must not clear it.</summary>
    public bool HasHandedOver { get; private set; }

    /// <param name="everybody">Who will appear here, from left to right.</param>
    public void OpenPlace(string stage, Spot spot, string time, IReadOnlyList<string> everybody)
    {
        Clear();
        script.Add(new Row("STAGE", spot.Name, "0,0,0", time) { ["name"] = stage });
        var marks = everybody.Zip(CastLayout.Marks(everybody.Count), KeyValuePair.Create);
        // Nobody is loaded while the player watches.
        foreach (var key in everybody.Except(State.Loaded))
            Load(names.CastMember(key));
        State = new()
        {
            Stage = stage, Furniture = [.. spot.InTheWay], Marks = marks.ToImmutableDictionary(), Lens = State.Lens,
            Loaded = State.Loaded.Union(everybody)
        };
    }

    /// <summary>
    /// Fades out and removes the stage and its figures, as another script may follow in the same scene.
    /// </summary>
    /// <param name="isOver">Whether the script is over, so that changed clothes need not be kept.</param>
    public void Clear(bool isOver = false)
    {
        FadeOut();
        PutGiftAway();
        ClearLight();
        foreach (var actor in State.Cast)
        {
            Take(actor);
            Add(isOver && HasDressed ? "MEMOUT" : "OUT", actor);
        }
        SendCrowdAway();
        if (State.Stage is not null)
            script.Add(new Row("STAGEOUT") { ["name"] = State.Stage });
    }

    /// <param name="thing">What the figure holds, if anything.</param>
    public void Cast(string key, string? thing = null)
    {
        if (key == LineOptions.Player)
        {
            State = State with { HasPlayer = true };
            return;
        }
        var actor = Admit(key);
        Put(actor, actor.Mark, actor.Facing);
        Give(key, thing);
    }

    /// <param name="thing">What the figure holds, if anything.</param>
    public void Enter(string key, bool runs, string? thing = null)
    {
        var actor = Admit(key);
        var door = CastLayout.Exit(actor.Mark, InTheWayOf(actor));
        Put(actor, door, CastLayout.Yaw(door, actor.Mark));
        Give(key, thing);
        ShowAll();
        var seconds = Walk(actor, door, actor.Mark, actor.Facing, runs);
        Attend(key, to: null);
        script.Wait(seconds + SettleSeconds);
    }

    public void Leave(string key, bool runs)
    {
        var actor = State[key];
        if (actor is { IsLed: true, Stand.Mark: var stand } && CastLayout.IsOutOfSight(stand))
        {
            State = State with { Cast = State.Cast.Remove(actor), Last = null, Shot = null };
            Take(actor);
            Add("OUT", actor);
            return;
        }
        var door = CastLayout.Exit(actor.Mark, InTheWayOf(actor));
        ShowAll();
        Attend(key, to: null);
        Look(State[key], at: null);
        var seconds = Walk(actor, actor.Mark, door, CastLayout.Yaw(actor.Mark, door), runs);
        script.Wait(seconds * 0.85f);
        State = State with { Cast = State.Cast.Remove(State[key]), Last = null };
        // The next shot hides that the figure stops there.
        Take(actor);
        Add("OUT", actor);
        if (State.Cast.Count > 0)
            Cut(State.Cast.Count > 1 ? ShotSize.Group : ShotSize.Medium, [.. State.Cast.Select(one => one.Key)], toward: null);
        else
            Cut(ShotSize.Wide, [], toward: null);
    }

    /// <summary>Sets a figure's idle motion.</summary>
    public void Rest(string key, string motion)
    {
        GiveFor(key, motion);
        TurnBodiesBack();
        // On a seat she keeps a gesture without getting up for it.
        if (CastMember.NeedsSeat(State[key].Rest) && motion != CastMember.Idle && !CastMember.NeedsSeat(motion) && !CastMember.NeedsLegs(motion))
            State = State.With(State[key] with { Keeps = motion }) with { Shot = null };
        else
        {
            Add("SET_BASE_ANIM", State[key], names.Resolve("motion", motion));
            State = State.With(State[key] with { Rest = motion, Posture = motion, Keeps = null }) with { Shot = null };
        }
        Act(key, new LineOptions { Motion = motion });
    }

    /// <summary>Has somebody turn her back to the others, until she turns back. She speaks over her shoulder.</summary>
    public void TurnAway(string key)
    {
        TurnBodiesBack();
        Look(State[key], at: null);
        Turn(State[key] with { IsAway = true }, State[key].Mark.X < 0 ? -FurthestAway : FurthestAway);
    }

    public void TurnBack(string key) => Turn(State[key] with { IsAway = false, IsTurned = false },
        State[key].IsAway || State[key].IsTurned ? null : throw new FormatException($"{key} has not turned away"));

    /// <summary>Has somebody turn to a direction, to the player, or to where somebody or something stands. Shots leave her so.</summary>
    public void TurnTo(string key, string goal)
    {
        var actor = State[key];
        var (mark, facing) = StandOf(key);
        var seen = PlaceNamed(goal);
        var body = seen is { } point ? CastLayout.Yaw(mark, point) : goal.ToNumber();
        if (actor.IsLed)
        {
            TurnBody(actor, mark, facing, body);
            Bend(actor, 0, Row.Frames(TurnSeconds));
            State = State.With(actor with { Place = actor.Place is null ? null : (mark, body), Walked = (mark, body), Gaze = 0, Met = null, IsGazeLed = true });
            return;
        }
        // Her head goes on to whom she turns to, and her face stays in the picture.
        Turn(actor with { IsAway = false, IsTurned = true }, State.Find(goal) is null ? body : body * Openness);
        Look(State[key], seen is null ? null : State.Find(goal)?.Eyes ?? seen);
    }

    /// <summary>Where somebody stands, and the direction of her body.</summary>
    (Vector3 Mark, float Facing) StandOf(string key) => State[key].Stand
        ?? throw new FormatException($"only you know where {key} is by now; write \"{key} stands x,z degrees\" or \"{key} walks to x,z degrees\" before");

    /// <summary>The place of the player, of somebody or of a thing; null for other words.</summary>
    Vector3? PlaceNamed(string word) => word == LineOptions.Player ? State.Shot?.Placed ?? State.Shot?.Camera ?? CastLayout.Player
        : State.Find(word) is not null ? StandOf(word).Mark
        : State.Things.GetValueOrDefault(word)?.Place;

    void Turn(CastMember actor, float? body)
    {
        var turned = actor with { Turned = body };
        TurnBody(actor, actor.Mark, State[actor.Key].Facing, turned.Facing);
        State = State.With(turned);
    }

    /// <summary>Turns a body the shorter way round.</summary>
    void TurnBody(CastMember actor, Vector3 mark, float from, float to)
    {
        var degrees = (int)MathF.IEEERemainder(to - from, 360);
        if (State.IsDark)
            script.Add("MOVE_CHARA_A", actor.Id, 0, mark, new Vector3(0, to, 0));
        else
            Add("TURN_ABOUT", actor, Row.Frames(TurnSeconds), degrees, degrees > 0 ? "true" : "false");
    }

    /// <summary>Leaves it to the author how somebody stands whom a row that is written out moves.</summary>
    public void LeavePosed(IReadOnlyCollection<string> arguments)
    {
        foreach (var actor in Named(arguments))
            State = State.With(actor with { IsPosed = true });
        KeepPosed(arguments);
    }

    /// <summary>Leaves it to the author where somebody stands who is named in a row that is written out.</summary>
    public void Lead(IReadOnlyCollection<string> arguments)
    {
        foreach (var actor in Named(arguments))
            State = State.With(actor with { IsLed = true, Place = null, Walked = null });
        KeepPlaced(arguments);
        KeepPosed(arguments);
    }

    ImmutableList<CastMember> Named(IReadOnlyCollection<string> arguments) =>
        State.Cast.FindAll(actor => arguments.Any(word => word.Split('=')[^1] == actor.Key));

    /// <summary>Puts a figure whom written-out rows have led elsewhere back to her mark, where she is staged again.</summary>
    public void Return(string key)
    {
        var actor = State[key] with { IsLed = false, Place = null, Walked = null, IsPosed = false, IsTurned = false, Turned = null };
        State = State.With(actor);
        script.Add("MOVE_CHARA_A", actor.Id, 0, actor.Mark, new Vector3(0, actor.Facing, 0));
    }

    public void FadeOut(string colour = "black")
    {
        if (State.IsDark)
            return;
        script.Add("FO", "ALL", Row.Frames(FadeSeconds), colour, "false");
        darkness = colour;
        State = State with { IsDark = true, Shot = null };
    }

    /// <summary>Lifts the dark, if it is dark. Where no shot has been asked for, the place comes first.</summary>
    public void Reveal()
    {
        if (!State.IsDark)
            return;
        if (State is { Stage: not null, Shot: null })
            Cut(ShotSize.Wide, Everybody, toward: null);
        SetOut();
        // The next rows begin while the picture still fades in.
        script.Add("FI_A", "ALL", Row.Frames(FadeSeconds), darkness);
        script.Wait(FadeSeconds / 3);
        State = State with { IsDark = false };
    }

    /// <summary>
    /// Ends the script for an outing, which continues with the heroine alone on the stage, and with the music.
    /// </summary>
    public void HandOver(string key)
    {
        var heroine = State[key];
        FadeOut();
        foreach (var actor in State.Cast)
            Take(actor);
        foreach (var actor in State.Cast.Where(actor => actor.Id != heroine.Id))
            Add("OUT", actor);
        SendCrowdAway();
        TurnRoom(0);
        SetLens(SharpLens);
        ClearSky();
        script.Add("SET_BUC", "DATE");
        script.Add("MOVE_CHARA_A", heroine.Id, 0, "C1");
        Pose(heroine with { Rest = CastMember.Idle, Posture = null, Face = "Smile" });
        Reveal();
        HasHandedOver = true;
    }

    void Load(CastMember actor)
    {
        if (actor.Model is null)
        {
            Add("MEMLOAD", actor);
            return;
        }
        Add("LOAD_NPC", actor, "", "", "", actor.Model);
        Add("OUT", actor);
    }

    CastMember Admit(string key)
    {
        var actor = names.CastMember(key);
        if (State.Stage is null)
            throw new FormatException("a place must come first");
        if (State.Find(key) is not null)
            throw new FormatException($"{key} is here already");
        actor = actor with { Mark = State.Marks[key], Posture = PostureOf(actor, listens: true, mayChange: false) };
        State = State with { Cast = State.Cast.Add(actor) };
        return actor;
    }

    /// <summary>Places a figure with a neutral pose, whatever it did before.</summary>
    void Put(CastMember actor, Vector3 position, float yaw)
    {
        script.Add("MOVE_CHARA_A", actor.Id, 0, position, new Vector3(0, yaw, 0));
        Pose(actor);
    }

    void Pose(CastMember actor)
    {
        Add("SET_BONES", actor, "中央", "中央", "中央", 0);
        Add("SET_BASE_ANIM", actor, actor.Stance);
        Add("CHARA_MOTION_A", actor, actor.Stance, actor.Face!)["anim"] = 0;
    }

    float Walk(CastMember actor, Vector3 from, Vector3 to, float yaw, bool runs)
    {
        var seconds = Vector3.Distance(from, to) / (runs ? RunSpeed : WalkSpeed);
        var facing = new Vector3(0, yaw, 0);
        if (runs)
        {
            var run = Add("CHARA_WALK", actor, actor.Stance, actor.Face ?? "", "", Row.Frames(seconds + SettleSeconds));
            run["position"] = to;
            run["eye"] = facing;
            return seconds;
        }
        // At an even pace; the simple walk would hurry in the middle of its way.
        var ease = Row.Frames(EaseSeconds);
        Add("CHARA_WALK_DETAIL", actor, facing, WalkSpeed / UsualSpeed, $"{ease},{ease}", actor.Stance)["position"] = to;
        return seconds + EaseSeconds;
    }

    List<Vector3> InTheWayOf(CastMember actor) =>
        [.. State.Cast.Where(other => other.Key != actor.Key).Select(other => other.Mark), .. State.Furniture];

    Row Add(string command, CastMember actor, params object[] parameters) =>
        script.Add(new Row(command, parameters) { ["name"] = actor.Id });
}
