namespace Nerith.Battle;

/// <summary>
/// Takes HP each time its holder's turn to act begins. A unit may hold several, and each hurts by itself.
/// </summary>
public abstract class DamageOverTime(ICharacterStatus parent, ICharacterStatus user, int turn, VFXID effect)
    : State(parent, new EndOfTurn(turn))
{
    /// <summary>The unit that caused the state. Its chance of a critical hit counts at every tick.</summary>
    public ICharacterStatus User => user;

    protected abstract OperationResult Hurt(out bool isCritical);

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Events.CharacterInputBegin, OnCharacterInputBegin);
        return ShowEffect(effect);
    }

    IViewCommand OnCharacterInputBegin()
    {
        var harm = Hurt(out var isCritical);
        if (Parent.IsDead())
        {
            Parent.BadStateDead = true;
            Parent.DeadState = Type;
        }
        return harm.abs == 0
            ? harm.command
            : new ParallelViewCommand(harm.command, DamageNumber(Parent, harm.abs, isCritical), ShowEffect(effect));
    }
}

/// <summary>Takes points, or thousandths of the holder's maximum HP.</summary>
public sealed class Poison(ICharacterStatus parent, ICharacterStatus user, int turn, DamageType type, int damage)
    : DamageOverTime(parent, user, turn, VFXID.Poison)
{
    public override StateType Type => StateType.Poison;
    public DamageType DamageType => type;
    public int Damage => damage;

    protected override OperationResult Hurt(out bool isCritical) => DamageHP(User, type, new(damage), out isCritical);
}

/// <summary>Takes thousandths of both attack values of the unit that caused it, as they are at the tick.</summary>
public sealed class Burn(ICharacterStatus parent, ICharacterStatus user, int turn, int rate)
    : DamageOverTime(parent, user, turn, VFXID.Burn)
{
    public override StateType Type => StateType.Burn;
    public int Rate => rate;

    protected override OperationResult Hurt(out bool isCritical)
    {
        var points = new Permillage(rate).Of(User.Params.PATK.Value + User.Params.MATK.Value);
        return DamageHP(User, DamageType.Fix, new(points), out isCritical);
    }
}
