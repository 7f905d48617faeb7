namespace Nerith.Battle;

/// <summary>
/// Shows a number, divided among the hits of a skill, and reports each of these hits to <see cref="BattleImpact"/>.
/// </summary>
sealed class ShowNumberTextView : CommandView<ShowNumberText>
{
    int shown;

    Blow? Blow => Command.Effect switch
    {
        NumberEffect.Break => Battle.Blow.Break,
        NumberEffect.HP or NumberEffect.SP or NumberEffect.None => null,
        _ when Command.IsCritical => Battle.Blow.Critical,
        NumberEffect.Week => Battle.Blow.Weak,
        NumberEffect.Resist => Battle.Blow.Resist,
        _ => Battle.Blow.Normal
    };

    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var context = state.Context;
        var isBreak = Command.Effect == NumberEffect.Break;
        if (isBreak && !TakeLastHit(state, eventContext))
            yield break;
        if (context.GetCharacter(Command.Target) is not { } body)
            yield break;
        if (Command.Effect == NumberEffect.None)
        {
            context.RenderBreakGauge(Command.Target);
            yield break;
        }
        var number = TakeShare(isBreak ? null : eventContext);
        SetUnfinished(state, shown < Command.Number);
        if (isBreak)
            body.SetBroken(true);
        else if (!Command.IsSP)
            context.RenderHP(Command.Target);
        if (Command.IsRecover && !Command.IsSP)
        {
            // Whoever returns has a full gauge again, and whoever is whole already is healed without a word.
            context.RenderBreakGauge(Command.Target);
            if (Command.Number == 0)
                yield break;
        }
        if (Blow is { } blow)
            context.Effects.Impact.Strike(body, blow, isLastHit: eventContext is { isLastEvent: true });
        yield return Wait.For(context.Effects.Fetch(context.Path.ToVFXPrefab(VFXID.NumberText), template =>
            context.Effects.Play(body, template, copy => Fill(copy.Get<NumberText>()!, body, number), context.PopUps.Node)));
    }

    /// <summary>The part of the number that a hit shows. The last hit shows all that is left.</summary>
    int TakeShare(IEventContext? hit)
    {
        var rest = Command.Number - shown;
        var portion = rest;
        if (hit is { isLastEvent: false, Value: > 0 })
            portion = (int)Math.Min((long)hit.Value * Command.Number / 1000, rest);
        shown += portion;
        return portion;
    }

    NumberText Fill(NumberText text, BattleCharacter body, int number)
    {
        if (Command.Ward != StateType.None)
            text.InitWard(Vector3.Lerp(body.Middle, body.Top, 0.4f), Command.Ward);
        else
            text.Init(body.Top, Command.Effect, number, Command.IsCritical);
        text.IsDelay = Command.IsDelay;
        return text;
    }
}

/// <summary>Shows how much SP a unit has gained: once, however many hits the skill has.</summary>
sealed class ShowSpTextView : CommandView<ShowSpText>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        if (TakeLastHit(state, eventContext))
            state.Context.GetCharacter(Command.Target)?.Common.RecoverSP(Command.Number);
        yield break;
    }
}
