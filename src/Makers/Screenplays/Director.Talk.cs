using System.Numerics;

namespace Nerith.Makers.Screenplays;

// Who speaks to whom, with what face and gesture, and where everybody looks.
sealed partial class Director
{
    const float FurthestGaze = 55;
    const int LinesBetweenGestures = 3, BlendFrames = 26;

    static readonly string[] gestures = ["talk1", "talk4", "talk2", "talk3"];

    int stillLines, gesturesMade;

    /// <summary>An actor's line. One who is not on the stage is a voice: a letter, a memory, a call from outside.</summary>
    public void Say(string key, Cue cue, string text)
    {
        var speaker = stock.Actor(key);
        var motion = "";
        var feelsAnew = cue.Face is not null && cue.Face != Now.Find(key)?.Face;
        if (Now.Find(key) is { } actor)
        {
            var to = Addressee(key, cue.To);
            Now = Now.With(actor with { Face = cue.Face ?? actor.Face });
            Frame(key, to, cue, feelsAnew);
            Attend(key, to);
            motion = Gesture(Now[key], cue);
            Now = Now with { Last = (key, to) };
        }
        else if (cue.Motion is not null || cue.To is not null)
            throw new FormatException($"{key} is not here, so only her voice is heard");
        else
            FrameListeners(cue);
        Reveal();
        var row = Add("TALK", speaker, motion, cue.Face ?? Now.Find(key)?.Face ?? "Default", "", text);
        row["anim"] = BlendFrames;
        row["disp_name"] = cue.Alias ?? speaker.Name;
        row["voice"] = stock.VoiceOf(speaker, cue, feelsAnew);
    }

    /// <summary>A line of the player, of somebody unseen or, without a name, of the narrator.</summary>
    public void Tell(string name, Cue cue, string text)
    {
        if (cue is not { Face: null, Motion: null, To: null, Manner: null })
            throw new FormatException("only an actor has a face, a gesture and a voice");
        FrameListeners(cue);
        if (name == Lettering.PlayerName)
            AttendPlayer();
        Reveal();
        script.Add(new Row("TALK", "", "", "", text) { ["name"] = cue.Alias ?? name });
    }

    /// <summary>A face, a gesture or a look without words. It takes no time.</summary>
    public void Act(string key, Cue cue)
    {
        var actor = Now[key];
        if (cue.Shot is not null)
            Frame(key, cue.To, cue, feelsAnew: false);
        if (cue.To is not null)
            Look(actor, PlaceOf(Addressee(key, cue.To)));
        if (cue.Face is not null || cue.Motion is not null)
            Add("CHARA_MOTION_A", actor, cue.Motion ?? "", cue.Face ?? actor.Face ?? "")["anim"] = BlendFrames;
        Perform(key, cue.Motion, cue.Face);
    }

    /// <summary>Everybody waits for the player's answer.</summary>
    public void AttendPlayer()
    {
        foreach (var actor in Now.Cast)
            Look(actor, PlaceOf(Cue.Player));
        Now = Now with { Last = null };
    }

    /// <summary>She answers whoever spoke to her, goes on with whom she spoke to, or else speaks to the player.</summary>
    string? Addressee(string key, string? named) => named switch
    {
        Cue.Player => Now.HasPlayer ? named : throw new FormatException($"the player is not here; name \"{Cue.Player}\" in the cast"),
        not null => named != key ? Now[named].Key : null,
        _ when Now.Last is var (who, to) && (who == key || to == key) => who == key ? to : who,
        _ when Now.HasPlayer => Cue.Player,
        _ => Now.Last?.Who ?? Now.Cast.Find(other => other.Key != key)?.Key,
    };

    string Gesture(Actor actor, Cue cue)
    {
        var motion = cue.Motion;
        if (motion is null && ++stillLines >= LinesBetweenGestures && actor.Rest == Actor.Idle && Now.Shot?.Size != ShotSize.Close)
            motion = gestures[gesturesMade++ % gestures.Length];
        if (motion is not null)
            stillLines = 0;
        motion ??= actor.HoldsPose ? actor.Rest : null;
        Perform(actor.Key, motion, cue.Face ?? actor.Face ?? "Default");
        return motion ?? "";
    }

    void Perform(string key, string? motion, string? face)
    {
        var actor = Now[key];
        Now = Now.With(actor with
        {
            Face = face ?? actor.Face,
            HoldsPose = motion is null ? actor.HoldsPose : motion != actor.Rest && stock.Motions[motion].Loops,
        });
    }

    /// <summary>The speaker looks at whom she speaks to, and everybody else at her.</summary>
    void Attend(string key, string? to)
    {
        foreach (var actor in Now.Cast)
            Look(actor, actor.Key == key ? PlaceOf(to) : Now[key].Eyes);
    }

    /// <summary>The player is the camera.</summary>
    Vector3? PlaceOf(string? who) => who == Cue.Player ? Now.Shot?.Camera ?? Blocking.Player : Now.Find(who)?.Eyes;

    void Look(Actor actor, Vector3? at)
    {
        var turn = at is { } point ? Math.Clamp(Blocking.Glance(actor.Mark, point) - actor.Facing, -FurthestGaze, FurthestGaze) : 0;
        if (Math.Abs(turn - actor.Gaze ?? FurthestGaze) < 2)
            return;
        // No two turn in step.
        var lag = Now.Cast.FindIndex(one => one.Key == actor.Key) * 7 % 13;
        var frames = Now.IsDark ? 0 : 20 + lag + (int)Math.Abs(turn - actor.Gaze ?? 0) / 4;
        // Half of the turn is the head's, about its y; neck and spine take a quarter each, about their x.
        var (head, below) = (new Vector3(0, -turn / 2, 0), new Vector3(-turn / 4, 0, 0));
        Add("SET_BONES", actor, head, below, below, frames);
        Now = Now.With(Now[actor.Key] with { Gaze = turn });
    }
}
