namespace Nerith.Makers.Screenplays;

/// <summary>What figures say and do: lines of talk, with all that goes with them, and deeds without words.</summary>
sealed class Acting(
    Script script, NameResolver names, Gazes gazes, Gestures gestures, Movement movement, Hands hands, Crowd crowd, Shots shots)
{
    const float AnswerSeconds = 0.9f, BetweenAnswers = 0.25f;

    /// <summary>The stage as the last line of talk began; null if it has been answered.</summary>
    StageState? spoken;

    StageState State => script.State;

    /// <summary>
    /// Adds a figure's line. If the figure is not on the stage, only the voice is heard: a letter, a memory, a call
    /// from outside.
    /// </summary>
    public void Say(string key, LineOptions options, string text)
    {
        options = shots.KeepGift(options);
        var speaker = names.CastMember(key);
        var isHere = State.Find(key) is not null;
        var feelsAnew = options.Face is not null && options.Face != State.Find(key)?.Face;
        var motion = "";
        if (isHere)
            motion = Prepare(key, options, text, feelsAnew);
        else if (options.Motion is not null || options.To is not null)
            throw new FormatException($"{key} is not here, so only her voice is heard");
        else
            shots.FrameListeners(options);
        shots.Reveal();
        var face = options.Face ?? State.Find(key)?.Face ?? "Default";
        crowd.Chat(face);
        var row = script.Add("TALK", speaker, gestures.Felt(key, motion, face), face, "", text);
        row["anim"] = Gestures.BlendFrames;
        row["disp_name"] = options.Alias ?? speaker.Name;
        row["voice"] = names.VoiceOf(speaker, options, feelsAnew);
        if (!isHere)
            row["heard"] = "only";
        gazes.TakeBack();
        spoken = isHere ? State : null;
    }

    /// <summary>Brings the picture, eyes and bodies to what a line needs.</summary>
    /// <returns>What the speaker does as she speaks.</returns>
    string Prepare(string key, LineOptions options, string text, bool feelsAnew)
    {
        options = options with { Motion = hands.HoldFor(key, options.Motion) };
        var to = State.AddresseeOf(key, options.To);
        gestures.Note(key, motion: null, options.Face);
        // The picture goes first: it suits her face, eyes turn to where its camera stands, and its cut hides how bodies change.
        shots.FrameSpeaker(key, to, options, feelsAnew);
        gazes.Attend(key, to, options);
        gestures.Settle(key, makesGesture: options.Motion is not null);
        var motion = gestures.Choose(State[key], options, text, feelsAnew);
        gestures.Note(key, motion, State[key].Face ?? "Default");
        gazes.LowerEyes(key, options.Motion);
        script.State = State with { Last = (key, to) };
        return motion ?? "";
    }

    /// <summary>Adds a line of the player, of an unseen speaker or, without a name, of the narrator.</summary>
    public void Tell(string name, LineOptions options, string text)
    {
        if (options is not { Face: null, Motion: null, To: null, Manner: null })
            throw new FormatException("only an actor has a face, a gesture and a voice");
        var isPlayer = name == Lettering.PlayerName;
        shots.FrameListeners(shots.KeepGift(options), isPlayer);
        if (isPlayer)
            gazes.AttendPlayer();
        else
            gazes.KeepEyes();
        gazes.LowerEyes();
        shots.Reveal();
        crowd.Chat();
        script.Add(new Row("TALK", "", "", "", text) { ["name"] = options.Alias ?? name });
        gazes.TakeBack();
    }

    /// <summary>
    /// Has those who listen to the last line take in what the speaker feels, a moment after it has come, unless the author has had them do
    /// something meanwhile.
    /// </summary>
    public void Answer()
    {
        if (spoken is not { Last: var (speaker, _) } line)
            return;
        spoken = null;
        var seconds = AnswerSeconds;
        foreach (var actor in State.Cast.Where(one => one.Key != speaker && one is { Face: not null, IsAway: false, Reads: false }
            && ReferenceEquals(one, line.Find(one.Key))))
        {
            var answer = names.Postures.AnswerOf(actor, State.Find(speaker)?.Face);
            if (answer == actor.Answer)
                continue;
            script.Cue(seconds, () => script.Add("CHARA_MOTION_A", actor, "", answer ?? actor.Face!)["anim"] = Gestures.BlendFrames);
            script.Note(actor with { Answer = answer });
            seconds += BetweenAnswers;
        }
    }

    /// <summary>Adds a face, a gesture or a look without words. The script does not wait for it.</summary>
    public void Act(string key, LineOptions options)
    {
        options = options with { Motion = hands.HoldFor(key, options.Motion) };
        var actor = State[key];
        if (options.Shot is not null)
            shots.FrameSpeaker(key, options.To, options, feelsAnew: false);
        if (options.To is not null)
            gazes.LookTo(actor, options);
        if (options.Face is not null || options.Motion is not null)
        {
            var face = options.Face ?? actor.Face ?? "";
            script.Add("CHARA_MOTION_A", actor, gestures.Felt(key, options.Motion ?? "", face), face)["anim"] = Gestures.BlendFrames;
        }
        if (options.Shot is null && options.Face != actor.Face)
            shots.NoteFeeling(key, options.Face);
        gestures.Note(key, options.Motion, options.Face);
        if (options.Motion is not null)
            gazes.LowerEyes(key, options.Motion);
    }

    /// <summary>Sets the motion that a figure keeps, and to which she returns.</summary>
    public void Rest(string key, string motion)
    {
        hands.HoldFor(key, motion);
        movement.TurnAllBack();
        gestures.Keep(key, motion);
        script.EndShot();
        Act(key, new LineOptions { Motion = motion });
    }
}
