namespace Nerith.Makers.Screenplays;

/// <summary>
/// How figures stand and what they do as they talk, while their author asks for nothing: with their feelings, and not for long in the same
/// way.
/// </summary>
sealed class Gestures(Script script, NameResolver names)
{
    /// <summary>The frames in which one pose becomes the next.</summary>
    public const int BlendFrames = 26;

    const int LinesInPosture = 3, LinesBetweenGestures = 3, FewestLettersWithGesture = 6;

    static readonly string[] usual = ["talk1", "talk4", "talk2", "talk3"];

    /// <summary>
    /// Counts the postures that have been taken, from a number of the script's own: not every story begins with the same ones.
    /// </summary>
    int postures = script.Number;

    int stillLines, gesturesMade;

    StageState State => script.State;

    /// <summary>Brings a figure into her stance, whatever she did before.</summary>
    public void Reset(CastMember actor)
    {
        script.Add("SET_BONES", actor, "中央", "中央", "中央", 0);
        script.Add("SET_BASE_ANIM", actor, actor.Stance);
        script.Add("CHARA_MOTION_A", actor, actor.Stance, actor.Face!)["anim"] = 0;
    }

    /// <summary>Has everybody stand as suits the line that is about to be spoken. Postures change slowly, or behind a cut.</summary>
    public void Settle(string speaker, bool makesGesture)
    {
        var isCut = State.IsDark || State.Shot is { Lines: <= 1 };
        foreach (var actor in State.Cast.Where(one => one.StandsFreely && (one.Key == speaker || !one.HoldsPose)))
        {
            var listens = actor.Key != speaker;
            var posture = PostureOf(actor, listens, mayChange: isCut && actor.LinesInPosture >= LinesInPosture);
            if (posture == actor.Posture)
                script.Note(actor with { LinesInPosture = actor.LinesInPosture + 1 });
            else
                Stand(actor, posture, frames: isCut ? 0 : BlendFrames, isBusy: !listens && makesGesture);
        }
    }

    /// <summary>Has somebody stand as suits what she holds by now.</summary>
    public void Adapt(string key)
    {
        if (State[key] is { StandsFreely: true, HoldsPose: false } actor)
            Stand(actor, PostureOf(actor, listens: false, mayChange: false), frames: State.IsDark ? 0 : BlendFrames);
    }

    /// <summary>
    /// The motion of a line: the author's, what a new feeling has the body do, or now and then a gesture. None for a pause, a word, tears
    /// or a whisper.
    /// </summary>
    public string? Choose(CastMember actor, LineOptions options, string text, bool feelsAnew)
    {
        var motion = options.Motion;
        var isQuiet = names.Feelings.Quiet.Contains(actor.Face) || text.Count(char.IsLetter) < FewestLettersWithGesture;
        var canGesture = actor.CanGesture && !isQuiet && State.Shot?.Size != ShotSize.Close;
        var acts = feelsAnew ? names.Postures.ActsOf(actor) : [];
        stillLines++;
        if (motion is null && canGesture && (acts.Length > 0 || stillLines >= LinesBetweenGestures))
        {
            var choice = acts.Length > 0 ? acts : usual;
            motion = choice[gesturesMade % choice.Length];
            gesturesMade++;
        }
        if (motion is not null)
            stillLines = 0;
        return motion ?? actor.Keeps ?? (actor.HoldsPose ? actor.Stance : null);
    }

    /// <summary>Sets the motion to which a figure returns after others.</summary>
    public void Keep(string key, string motion)
    {
        var actor = State[key];
        // On a seat she keeps a gesture without getting up for it.
        if (CastMember.NeedsSeat(actor.Rest) && motion != CastMember.Idle && !CastMember.NeedsSeat(motion) && !CastMember.NeedsLegs(motion))
        {
            script.Note(actor with { Keeps = motion });
            return;
        }
        script.Add("SET_BASE_ANIM", actor, names.Resolve("motion", motion));
        script.Note(actor with { Rest = motion, Posture = motion, Keeps = null });
    }

    /// <summary>Notes what somebody does from now on, and with which face. Null leaves either as it is.</summary>
    public void Note(string key, string? motion, string? face)
    {
        var actor = State[key];
        if (motion is not null && CastMember.NeedsSeat(actor.Rest) && CastMember.NeedsLegs(motion))
            throw new FormatException(
                $"{key} sits, and would stand up for \"{motion}\"; write \"{key} rests {CastMember.Idle}\" before it");
        script.Note(actor with
        {
            Face = face ?? actor.Face,
            Answer = null,
            HoldsPose = motion is null ? actor.HoldsPose : motion != actor.Stance && names.Motions[motion].Loops,
            IsPosed = motion is null && actor.IsPosed,
        });
    }

    /// <summary>
    /// The motion that shows what an author asks for: who stands "idle" and feels strongly has more than her face to say so. Full hands
    /// stay as they are, and so does who has settled somewhere.
    /// </summary>
    public string Felt(string who, string motion, string? face) =>
        motion == CastMember.Idle && State.Find(who) is { Held: null, HasSettled: false }
            ? names.Postures.BearingOf(who, face) : motion;

    /// <summary>Leaves it to the author how somebody stands whom a row that is written out moves.</summary>
    public void LeaveToAuthor(string[] arguments)
    {
        foreach (var actor in State.CastIn(arguments).Concat(State.CrowdIn(arguments)))
            script.Note(actor with { IsPosed = true });
    }

    /// <summary>How somebody stands by herself.</summary>
    /// <param name="mayChange">Whether she takes another posture although hers still suits her.</param>
    public string PostureOf(CastMember actor, bool listens, bool mayChange)
    {
        var fitting = names.Postures.For(actor, names.Things.PoseOf(actor.Held), listens);
        if (!mayChange && fitting.Contains(actor.Posture))
            return actor.Posture!;
        var turn = postures++ % fitting.Length;
        string[] inTurn = [.. fitting[turn..], .. fitting[..turn]];
        // No two stand alike, if there is a choice.
        return inTurn.FirstOrDefault(posture => posture != actor.Posture && !State.Cast.Exists(one =>
                one.Key != actor.Key && names.Postures.AreAlike(one.Posture, posture)))
            ?? inTurn.FirstOrDefault(posture => posture != actor.Posture) ?? inTurn[0];
    }

    /// <param name="isBusy">Whether the figure takes the posture only after another motion.</param>
    void Stand(CastMember actor, string posture, int frames, bool isBusy = false)
    {
        if (posture == actor.Posture)
            return;
        if (!isBusy)
            script.Add("CHARA_MOTION_A", actor, posture)["anim"] = frames;
        script.Add("SET_BASE_ANIM", actor, posture);
        script.Note(actor with { Posture = posture, LinesInPosture = 0, HoldsPose = isBusy && actor.HoldsPose });
    }
}
