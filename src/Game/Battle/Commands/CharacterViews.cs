namespace Nerith.Battle;

/// <summary>Plays a unit's motion, such as a flinch or a fall. Of several hits only the last can fell it.</summary>
sealed class PlayMotionView : CommandView<PlayMotion>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var motion = Command.Animation;
        var isFall = motion is CharacterAnimation.Dead or CharacterAnimation.Down;
        // A unit that is beaten by the first of several hits flinches until the last one, and falls then.
        var isTooEarly = isFall && !TakeLastHit(state, eventContext);
        if (isTooEarly)
        {
            if (HasHadLastHit)
                yield break;
            motion = CharacterAnimation.Flinch;
        }
        else if (Command.Target.Team == Team.Friend)
            Command.VoiceTag.Speak(Command.Target.Data.HeroineID);
        if (state.Context.GetCharacter(Command.Target) is not { } body)
            yield break;
        var isBossFall = motion == CharacterAnimation.Dead && Command.Target.IsBoss();
        if (isBossFall)
            state.Context.Effects.BossFall.Film(state.Context, body);
        if (body.PlayAnimation(motion) is { } steps)
            yield return Wait.For(steps);
        // A victory has a picture of its own. A fight that goes on waits for the end of this one.
        if (isBossFall && state.Context.Enemies.Exists(static foe => foe.Status.IsAlive()))
            yield return Wait.Until(() => !state.Context.Effects.BossFall.IsFilming);
    }
}

/// <summary>Lets a heroine speak, once for all hits of a skill.</summary>
sealed class PlayVoiceView : CommandView<PlayVoice>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        if (TakeLastHit(state, eventContext))
            Command.Tag.Speak(Command.HeroineId);
        yield break;
    }
}

/// <summary>Shows or hides bodies, for example while a skill's own stage is seen.</summary>
sealed class SetCharacterVisibilityView : InstantView<SetCharacterVisibility>
{
    protected override void Show(BattleContext context)
    {
        foreach (var character in context.Characters)
        {
            var isShown = Command.Show == SetCharacterVisibility.Mode.ShowAll
                || Command.Tracker!.IsUsed(character.Status) == (Command.Show == SetCharacterVisibility.Mode.ShowUsed);
            character.ResetPositionAndRotation(includeChild: isShown);
            character.Show(isShown);
        }
    }
}

/// <summary>Points the camera at a unit and holds it there for a time.</summary>
sealed class OperateCameraView : CommandView<OperateCamera>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        if (state.Context.GetCharacter(Command.Target) is { } character)
            state.Context.BattleCamera.PointCharacter(character.Transform);
        yield return Wait.Seconds(Command.Duration);
    }
}

/// <summary>Fades from a skill's last shot to the one of both sides.</summary>
sealed class CameraCrossFadeView : InstantView<CameraCrossFade>
{
    protected override void Show(BattleContext context)
    {
        if (context.Friends.Any(IsStanding) && context.Enemies.Any(IsStanding))
        {
            foreach (var character in context.Characters)
                character.ResetPositionAndRotation(includeChild: true);
            context.CreateWaitObject?.Invoke();
        }
        if (!context.IsAuto)
            context.BattleCamera.CrossFade();
    }

    static bool IsStanding(BattleCharacter character) => character.Status.HP > 0;
}

/// <summary>Brings all bodies back to their slots after a skill.</summary>
sealed class ResetCharacterPositionAndRotationView : InstantView<ResetCharacterPositionAndRotation>
{
    protected override void Show(BattleContext context)
    {
        if (!context.IsAuto)
            context.BattleCamera.CrossFade();
        foreach (var character in context.Characters)
            character.ResetPositionAndRotation(includeChild: true);
    }
}
