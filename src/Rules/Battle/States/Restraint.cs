namespace Nerith.Battle;

/// <summary>
/// Keeps its holder from acting for a number of turns. A second one of its kind counts only if it lasts longer.
/// </summary>
public abstract class Restraint(ICharacterStatus parent, int turn, VFXID effect)
    : State(parent, new EndOfTurn(turn)), ISingleState<Restraint>
{
    public bool CanOverride(Restraint existing) => Outlasts(existing);

    protected virtual bool LetsAct() => false;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Delegates.GetActionability, OnGetActionability);
        return ShowEffect(effect);
    }

    protected override IViewCommand OnStateEndCore() => StopEffect();

    IViewCommand OnGetActionability(ref bool actionability)
    {
        actionability = LetsAct();
        return ViewCommand.Null;
    }
}

/// <summary>Takes its holder's turns.</summary>
public sealed class Stun(ICharacterStatus parent, int turn) : Restraint(parent, turn, VFXID.Stun)
{
    public override StateType Type => StateType.Stun;
}

/// <summary>Takes its holder's turns, in ice.</summary>
public sealed class Freeze(ICharacterStatus parent, int turn) : Restraint(parent, turn, VFXID.Freeze)
{
    public override StateType Type => StateType.Freeze;
}

/// <summary>Ends with the first hit; poison does not wake.</summary>
public sealed class Sleep(ICharacterStatus parent, int rate, int turn) : Restraint(parent, turn, VFXID.Sleep)
{
    public override StateType Type => StateType.Sleep;

    /// <summary>The chance with which it was cast.</summary>
    public int Rate => rate;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Delegates.GetDamageApplied, (_, _, _, ref _) => Parent.States.RemoveState(this));
        return base.OnStateBeginCore();
    }
}

/// <summary>Takes an action when a draw from 0 to 999 is not above its rate.</summary>
public sealed class Paralyze(ICharacterStatus parent, int turn, int rate) : Restraint(parent, turn, VFXID.Stun)
{
    public override StateType Type => StateType.Paralyze;
    public int Rate => rate;

    protected override bool LetsAct() => Parent.Random.Range(0, 1000) > rate;
}
