namespace Nerith.Battle;

/// <summary>Draws the party's gauges anew after a change.</summary>
sealed class StatusChangeView : InstantView<StatusChange>
{
    protected override void Show(BattleContext context)
    {
        context.StatusView.RenderCharacters(active: null, isChangeActiveChara: true);
        context.Hud.HeaderMenuView.UpdatePvPStatusView();
    }
}

/// <summary>Shows or hides the party's status strip.</summary>
sealed class SetStatusViewView : InstantView<SetStatusView>
{
    protected override void Show(BattleContext context) => context.StatusView.SetActive(Command.IsVisible);
}

/// <summary>Takes the signs of a broken guard off an enemy.</summary>
sealed class HideBreakIconView : InstantView<HideBreakIcon>
{
    protected override void Show(BattleContext context)
    {
        context.GetCharacter(Command.Target)?.SetBroken(false);
        context.Hud.PlateOf(Command.Target)?.ShowBreakIcon(false);
        context.CharaForecast.UpdateForecast(animate: true);
    }
}

/// <summary>Takes a fallen unit out of the order of turns.</summary>
sealed class UpdateForecastView : CommandView<UpdateForecast>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext) =>
        state.Context.CharaForecast.RemoveChara(Command.Chara);
}

/// <summary>
/// Redraws parts of the plate over an enemy. The rules have finished the action by then, so its bars go to their final
/// values.
/// </summary>
static class Plates
{
    public static void RenderHP(this BattleContext context, ICharacterStatus unit) =>
        context.Hud.PlateOf(unit)?.RenderHP(unit.HP, unit.Params.MaxHP.Value, animate: true);

    public static void RenderBreakGauge(this BattleContext context, ICharacterStatus unit) =>
        context.Hud.PlateOf(unit)?.RenderBreakGauge(unit.BreakPoint, unit.CurrentMaxBreakPoint, animate: true);

    public static void RenderBuffs(this BattleContext context, ICharacterStatus unit) =>
        context.Hud.PlateOf(unit)?.RenderBuff(unit);
}
