namespace Nerith.Makers.Screenplays;

// How figures stand while their author asks for nothing: with their feelings, and not for long in the same way.
sealed partial class StagingWriter
{
    const int LinesInPosture = 3;

    /// <summary>Counts the postures that have been taken, from a number of the script's own: not every story begins with the same ones.</summary>
    int postures = script.Number;

    /// <summary>Has everybody stand as suits the line that is about to be spoken. Postures change slowly, or behind a cut.</summary>
    void Settle(string speaker, bool makesGesture)
    {
        var isCut = State.IsDark || State.Shot is { Lines: <= 1 };
        foreach (var actor in State.Cast.Where(one => one.StandsFreely && (one.Key == speaker || !one.HoldsPose)))
        {
            var listens = actor.Key != speaker;
            var posture = PostureOf(actor, listens, mayChange: isCut && actor.LinesInPosture >= LinesInPosture);
            if (posture == actor.Posture)
            {
                State = State.With(actor with { LinesInPosture = actor.LinesInPosture + 1 });
                continue;
            }
            Stand(actor, posture, frames: isCut ? 0 : BlendFrames, isBusy: !listens && makesGesture);
        }
    }

    /// <param name="isBusy">Whether the figure takes the posture only after another motion.</param>
    void Stand(CastMember actor, string posture, int frames, bool isBusy = false)
    {
        if (posture == actor.Posture)
            return;
        if (!isBusy)
            Add("CHARA_MOTION_A", actor, posture)["anim"] = frames;
        Add("SET_BASE_ANIM", actor, posture);
        State = State.With(actor with { Posture = posture, LinesInPosture = 0, HoldsPose = isBusy && actor.HoldsPose });
    }

    /// <summary>
    /// The motion that shows what an author asks for: who stands "idle" and feels strongly has more than her face to say so. Full hands stay
    /// as they are, and so does who has settled somewhere.
    /// </summary>
    public string Felt(string who, string motion, string? face) =>
        motion == CastMember.Idle && State.Find(who) is { Held: null, HasSettled: false } actor ? names.Postures.BearingOf(actor.Key, face) : motion;

    string PostureOf(CastMember actor, bool listens, bool mayChange)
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
}
