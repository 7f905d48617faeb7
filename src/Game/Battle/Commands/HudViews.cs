namespace Nerith.Battle;

sealed class StatusChangeView : InstantView<StatusChange>
{
    protected override void Show(BattleContext context) => NotBuilt.Yet("redrawing the party's plates");
}

sealed class SetStatusViewView : InstantView<SetStatusView>
{
    protected override void Show(BattleContext context) => NotBuilt.Yet("hiding the party's plates");
}

sealed class HideBreakIconView : InstantView<HideBreakIcon>
{
    protected override void Show(BattleContext context)
    {
        context.CharacterOf(Command.Target)?.SetBroken(false);
        NotBuilt.Yet("hiding the sign of a break");
    }
}

/// <summary>Redraws the plate over an enemy. The rules have finished the whole action, so a bar runs to its end at the first hit.</summary>
static class Plates
{
    public static void RenderHP(this BattleContext context, ICharacterStatus unit) => NotBuilt.Yet("an enemy's plate");

    public static void RenderBreakGauge(this BattleContext context, ICharacterStatus unit) => NotBuilt.Yet("an enemy's plate");

    public static void RenderBuffs(this BattleContext context, ICharacterStatus unit) => NotBuilt.Yet("an enemy's plate");
}
