using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>Plays an effect on a unit until it ends or is stopped.</summary>
sealed class PlayVFXView : CommandView<PlayVFX>
{
    public static readonly VFXID Shatter = "Shatter";

    readonly List<IVFXPlayHandle> handles = [];
    int stops;

    /// <summary>
    /// The effect to play. Some states that share an effect id in the rules have one of their own here, and so has a boss's
    /// end.
    /// </summary>
    VFXID Look => Command.Subject.State switch
    {
        _ when Command.VfxID == VFXID.Disappear && Command.Target.IsBoss() => Shatter,
        StateType.Paralyze when Command.VfxID == VFXID.Stun => "Paralyze",
        StateType.Sacrifice when Command.VfxID == VFXID.SkillSeal => VFXID.Shield,
        _ => Command.VfxID
    };

    /// <summary>
    /// The icon that tells which buff or debuff it is, since all buffs share one effect and all debuffs another. Null for
    /// the rest.
    /// </summary>
    BuffIconKey? Sign =>
        Command.VfxID == VFXID.Buff ? SignOf(Command.Subject, isGood: true)
        : Command.VfxID == VFXID.Debuff ? SignOf(Command.Subject, isGood: false)
        : null;

    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var context = state.Context;
        var stopsBefore = stops;
        // A barrier is seen at every hit. All other effects appear once, at the last.
        var isDue = Command.VfxID == VFXID.Barrier || TakeLastHit(state, eventContext);
        if (!isDue || context.GetCharacter(Command.Target) is not { } body)
            yield break;
        yield return Wait.For(context.Effects.Fetch(context.Path.ToVFXPrefab(Look), template =>
        {
            if (stops == stopsBefore && body.IsAlive)
                handles.Add(Start(context, body, template));
        }));
        context.RenderBuffs(Command.Target);
        if (Sign is { } sign)
            yield return Wait.For(EffectSign.Show(context, body, sign));
    }

    /// <summary>Ends the effect. One that is still loading will not be shown.</summary>
    public void Stop()
    {
        stops++;
        handles.ForEach(static handle => handle.Release());
        handles.Clear();
    }

    static BuffIconKey SignOf(BuffSubject subject, bool isGood) => subject switch
    {
        { Status: not eStatusType.None } => BuffIconKey.Create(subject.Status, isGood),
        { Element: not eElementType.Normal } => BuffIconKey.Create(subject.Element, isGood),
        _ => BuffIconKey.Create(subject.State, isGood)
    };

    IVFXPlayHandle Start(BattleContext context, BattleCharacter body, Scenode template)
    {
        return Command.Share switch
        {
            VFXPlayShare.Isolated => body.Playground.PlayIsolated(context, template, Copy),
            VFXPlayShare.Shared => body.Playground.PlayShared(context, template, Copy),
            _ => throw new ArgumentOutOfRangeException("share")
        };

        VFXObject Copy(Scenode original) => original.Instantiate(context.Effects.Node).Get<VFXObject>()!.On(body);
    }
}

/// <summary>Stops an effect that an earlier command has started.</summary>
sealed class StopVFXView : InstantView<StopVFX>
{
    protected override void Show(BattleContext context) => ((PlayVFXView)Player.ViewOf(Command.Started)).Stop();
}

/// <summary>Plays the spark that the skill's event names, or else the one for the blow's element and weight.</summary>
sealed class ShowFyrexInstanceView : CommandView<ShowFyrexInstance>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var effects = state.Context.Effects;
        if (state.Context.GetCharacter(Command.Target) is not { } body)
            yield break;
        effects.Impact.Name(Command.Element);
        if (eventContext is not { EffectPath.Length: > 0 })
        {
            effects.Burst(body, BattleEffects.SparkOf(Command.Element, effects.Impact.BlowOn(body)), BattleEffects.SparkFrame,
                BattleImpact.SparkSize(isLastHit: eventContext?.isLastEvent ?? true));
            yield break;
        }
        yield return Wait.For(effects.Fetch(state.Context.Path.ToInstancePrefab(eventContext.EffectPath), template =>
            effects.Play(body, template, copy =>
            {
                var spark = copy.Add<FyrexInstance>();
                spark.Transform.Position = body.Transform.Position;
                spark.Init(body.Transform, eventContext);
                return spark;
            })));
    }
}

/// <summary>Plays the light with which a unit regains SP.</summary>
sealed class PlaySPRecoverVFXView : CommandView<PlaySPRecoverVFX>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext) =>
        Player.ViewOf(new PlayVFX(Command.Target, VFXID.Sp)).Play(state, null);
}

/// <summary>Shows how an enemy's break gauge empties and its guard shatters.</summary>
sealed class PlayBreakEnemyView : CommandView<PlayBreakEnemy>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        if (!Command.IsBreak || Command.Chara.HP <= 0 || state.Context.GetCharacter(Command.Chara) is not { } body)
            yield break;
        state.Context.Effects.Impact.Strike(body, Blow.Break, isLastHit: true);
        yield return Wait.Seconds(1);
    }
}

/// <summary>Shows nothing, because the header counts the treasure when the wave is won.</summary>
sealed class PlayDropItemView : CommandView<PlayDropItem>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        yield return Wait.Frame;
    }
}
