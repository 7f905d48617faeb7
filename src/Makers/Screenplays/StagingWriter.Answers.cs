namespace Nerith.Makers.Screenplays;

// A feeling is seen in those who listen, too, a moment after it has come.
sealed partial class StagingWriter
{
    const float AnswerSeconds = 0.9f, BetweenAnswers = 0.25f;

    /// <summary>The stage as the last line of talk began; null if it has been answered.</summary>
    StageState? spoken;

    /// <summary>Has those who listen to the last line take in what the speaker feels, unless the author has had them do something meanwhile.</summary>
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
            script.Cue(seconds, () => Add("CHARA_MOTION_A", actor, "", answer ?? actor.Face!)["anim"] = BlendFrames);
            State = State.With(actor with { Answer = answer });
            seconds += BetweenAnswers;
        }
    }
}
