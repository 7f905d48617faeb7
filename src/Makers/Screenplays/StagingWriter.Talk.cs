using System.Numerics;

namespace Nerith.Makers.Screenplays;

// Lines of talk: who speaks to whom, faces, gestures and gazes.
sealed partial class StagingWriter
{
    const float FurthestGaze = 55;

    /// <summary>How far heads turn away from the player if the body does too.</summary>
    const float FurthestWhenTurned = 72;

    const int LinesBetweenGestures = 3, FewestLettersWithGesture = 6, BlendFrames = 26;

    static readonly string[] gestures = ["talk1", "talk4", "talk2", "talk3"];

    /// <summary>Faces whose hands stay still: those of tears, sorrow and whispers.</summary>
    readonly HashSet<string?> quiet = [.. "cry mourn tearful pain sad gloomy closed hush breathless".Words().Select(face => names.Faces[face])];

    /// <summary>Motions in which she looks at what is in her hands.</summary>
    static readonly HashSet<string?> reading = [.. "read readStanding".Words()];

    int stillLines, gesturesMade;

    /// <summary>
    /// Adds a figure's line. If the figure is not on the stage, only the voice is heard: a letter, a memory, a call
    /// from outside.
    /// </summary>
    public void Say(string key, LineOptions options, string text)
    {
        options = OverGift(options);
        var speaker = names.CastMember(key);
        var motion = "";
        var feelsAnew = options.Face is not null && options.Face != State.Find(key)?.Face;
        if (State.Find(key) is { } actor)
        {
            GiveFor(key, options.Motion);
            options = options with { Motion = Holding(key, options.Motion) };
            var to = Addressee(key, options.To);
            State = State.With(State[key] with { Face = options.Face ?? actor.Face });
            FrameSpeaker(key, to, options, feelsAnew);
            Attend(key, to, ReachOf(options));
            Settle(key, makesGesture: options.Motion is not null);
            motion = Gesture(State[key], options, text, feelsAnew);
            LowerEyes(key, options.Motion);
            State = State with { Last = (key, to) };
        }
        else if (options.Motion is not null || options.To is not null)
            throw new FormatException($"{key} is not here, so only her voice is heard");
        else
            FrameListeners(options);
        Reveal();
        var face = options.Face ?? State.Find(key)?.Face ?? "Default";
        Chat(face);
        var row = Add("TALK", speaker, Felt(key, motion, face), face, "", text);
        row["anim"] = BlendFrames;
        row["disp_name"] = options.Alias ?? speaker.Name;
        row["voice"] = names.VoiceOf(speaker, options, feelsAnew);
        if (State.Find(key) is null)
            row["heard"] = "only";
        TakeGazes();
        spoken = State.Find(key) is null ? null : State;
    }

    /// <summary>Adds a line of the player, of an unseen speaker or, without a name, of the narrator.</summary>
    public void Tell(string name, LineOptions options, string text)
    {
        if (options is not { Face: null, Motion: null, To: null, Manner: null })
            throw new FormatException("only an actor has a face, a gesture and a voice");
        options = OverGift(options);
        FrameListeners(options, isPlayer: name == Lettering.PlayerName);
        if (name == Lettering.PlayerName)
            AttendPlayer();
        else
            KeepEyes();
        LowerEyes();
        Reveal();
        Chat();
        script.Add(new Row("TALK", "", "", "", text) { ["name"] = options.Alias ?? name });
        TakeGazes();
    }

    /// <summary>Adds a face, a gesture or a look without words. The script does not wait for it.</summary>
    public void Act(string key, LineOptions options)
    {
        GiveFor(key, options.Motion);
        options = options with { Motion = Holding(key, options.Motion) };
        var actor = State[key];
        if (options.Shot is not null)
            FrameSpeaker(key, options.To, options, feelsAnew: false);
        if (options.To is not null && !(options.To == LineOptions.Player && MeetLens(actor, ReachOf(options))))
            Look(actor, PositionOf(Addressee(key, options.To)));
        if (options.Face is not null || options.Motion is not null)
        {
            var face = options.Face ?? actor.Face ?? "";
            Add("CHARA_MOTION_A", actor, Felt(key, options.Motion ?? "", face), face)["anim"] = BlendFrames;
        }
        if (options.Shot is null && strongFaces.Contains(options.Face) && options.Face != actor.Face)
            reacting = key;
        Perform(key, options.Motion, options.Face);
        if (options.Motion is not null)
            LowerEyes(key, options.Motion);
    }

    /// <summary>Turns everybody to the player, whose answer they expect.</summary>
    public void AttendPlayer()
    {
        foreach (var actor in State.Cast.Concat(State.Crowd).Where(actor => !actor.IsAway))
            if (actor.HoldsPose || actor.IsPosed || !MeetLens(actor, ReachOfWords))
                Look(actor, PositionOf(LineOptions.Player));
        State = State with { Last = null };
    }

    /// <summary>
    /// The figure to whom a line is spoken. Unless named, it is whoever has spoken to the speaker, then the speaker's
    /// last listener, then the player.
    /// </summary>
    string? Addressee(string key, string? named) => named switch
    {
        LineOptions.Player =>
            State.HasPlayer ? named : throw new FormatException($"the player is not here; name \"{LineOptions.Player}\" in the cast"),
        not null => named != key ? State[named].Key : null,
        _ when State.Last is var (who, to) && (who == key || to == key) => who == key ? to : who,
        _ when State.HasPlayer => LineOptions.Player,
        _ => State.Last?.Who ?? State.Cast.Find(other => other.Key != key)?.Key,
    };

    /// <summary>
    /// The motion of a line: the author's, what a new feeling has the body do, or now and then a gesture. None for a pause, a word, tears
    /// or a whisper.
    /// </summary>
    string Gesture(CastMember actor, LineOptions options, string text, bool feelsAnew)
    {
        var motion = options.Motion;
        var isQuiet = quiet.Contains(actor.Face) || text.Count(char.IsLetter) < FewestLettersWithGesture;
        var canGesture = actor.CanGesture && !isQuiet && State.Shot?.Size != ShotSize.Close;
        var acts = feelsAnew ? names.Postures.ActsOf(actor) : [];
        stillLines++;
        if (motion is null && canGesture && (acts.Length > 0 || stillLines >= LinesBetweenGestures))
        {
            var choice = acts.Length > 0 ? acts : gestures;
            motion = choice[gesturesMade % choice.Length];
            gesturesMade++;
        }
        if (motion is not null)
            stillLines = 0;
        motion ??= actor.Keeps ?? (actor.HoldsPose ? actor.Stance : null);
        Perform(actor.Key, motion, options.Face ?? actor.Face ?? "Default");
        return motion ?? "";
    }

    void Perform(string key, string? motion, string? face)
    {
        var actor = State[key];
        if (motion is not null && CastMember.NeedsSeat(actor.Rest) && CastMember.NeedsLegs(motion))
            throw new FormatException($"{key} sits, and would stand up for \"{motion}\"; write \"{key} rests {CastMember.Idle}\" before it");
        State = State.With(actor with
        {
            Face = face ?? actor.Face,
            Answer = null,
            HoldsPose = motion is null ? actor.HoldsPose : motion != actor.Stance && names.Motions[motion].Loops,
            IsPosed = motion is null && actor.IsPosed,
        });
    }

    /// <summary>Turns the speaker's eyes to the listener, and everybody else's to the speaker.</summary>
    /// <param name="reach">How far a speaker turns her head to look into a camera that the author has placed.</param>
    void Attend(string key, string? to, float reach = NoReach)
    {
        foreach (var actor in State.Cast.Concat(State.Crowd))
            if (actor.Id != State[key].Id)
                Look(actor, actor.IsAway ? null : State[key].Eyes);
            else if (to != LineOptions.Player || !MeetLens(actor, reach))
                Look(actor, actor.IsAway && sorrowful.Contains(actor.Face) ? null : PositionOf(to));
    }

    /// <summary>Those who read have their eyes on the page, and look up for words of their own.</summary>
    /// <param name="key">Who speaks or moves.</param>
    void LowerEyes(string? key = null, string? motion = null)
    {
        foreach (var actor in State.Cast)
        {
            var reads = actor.Held is not null
                && (actor.Key == State.Find(key)?.Key ? reading.Contains(motion) : actor.Reads is true || reading.Contains(actor.Rest));
            if (reads == actor.Reads)
                continue;
            Add("SET_EYELINE", actor, reads ? "下" : "中央");
            State = State.With(actor with { Reads = reads });
        }
    }

    /// <summary>The eyes of a figure. The player's are at the camera.</summary>
    Vector3? PositionOf(string? who) => who == LineOptions.Player ? State.Shot?.Camera ?? CastLayout.Player : State.Find(who)?.Eyes;

    void Look(CastMember actor, Vector3? at)
    {
        if (actor.IsBusy || actor.IsGazeLed)
            return;
        var turn = GazeOf(actor, at);
        var index = State.Crowd.FindIndex(one => one.Id == actor.Id);
        // A crowd minds the great turns of a conversation only, and late.
        if (actor.Met is null && Math.Abs(turn - actor.Gaze ?? FurthestGaze) < (index < 0 ? 2 : 12))
            return;
        // Each figure turns with a delay of its own.
        var lag = index < 0 ? State.Cast.FindIndex(one => one.Key == actor.Key) * 7 % 13 : 30 + index * 17 % 50;
        var isHiddenByCut = State.IsDark || actor.Met is not null && State.Shot is { Lines: <= 1 };
        var frames = isHiddenByCut ? 0 : 20 + lag + (int)Math.Abs(turn - actor.Gaze ?? 0) / 4;
        Bend(actor, turn, frames);
        State = State.With((index < 0 ? State[actor.Key] : actor) with { Gaze = turn, Met = null });
    }

    /// <summary>The angle between body and head of somebody who looks at a point.</summary>
    static float GazeOf(CastMember actor, Vector3? at)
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
        Add("SET_BONES", actor, new Vector3(0, -turn / 2, 0), below, below, frames);
    }
}
