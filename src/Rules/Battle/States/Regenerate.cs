/*
 * Two states that give back HP or SP at set moments of their holder's turn. Beginning one hooks a
 * handler to an event of the holder, and State drops that hook at the end. Neither is an
 * ISingleState, so a unit can hold several, each restoring its own amount.
 */
namespace Nerith.Battle;

/// <summary>Heals its holder whenever it is picked, before any poison works.</summary>
public sealed class Regenerate(ICharacterStatus parent, int turn, int hp) : State(parent, new BeginOfCharacterInput(turn))
{
    public override StateType Type => StateType.Regenerate;
    public int Hp => hp;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Events.CharacterInputBeginEffect, OnCharacterInputBeginEffect);
        return ShowEffect(VFXID.RecoveryHP);
    }

    /// <summary>
    /// ShowEffect stops this state's last effect before starting a new one, so they don't pile up.
    /// </summary>
    IViewCommand OnCharacterInputBeginEffect() => new SerialViewCommand
    {
        Parent.AddHP(hp).command,
        new ShowNumberText(Parent, hp, NumberEffect.HP, IsRecover: true),
        ShowEffect(VFXID.RecoveryHP)
    };
}

/// <summary>Charges its holder's skills whenever one of its commands starts.</summary>
public sealed class SPRegenerate(ICharacterStatus parent, int turn, int sp) : State(parent, new EndOfTurn(turn))
{
    public override StateType Type => StateType.SPRegenerate;
    public int Sp => sp;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Events.CharacterTurnBegin,
            () => new SerialViewCommand { Parent.AddSP(sp), new ShowSpText(Parent, sp) });
        return ViewCommand.Null;
    }
}
