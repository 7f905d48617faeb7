namespace Nerith.Battle;

/// <summary>
/// Cancels a hit and strikes back with thousandths of the attacker's own strength, for so many turns or so many uses.
/// No state of the attacker softens that. A unit that hits itself takes both: the hit, and the answer.
/// </summary>
public abstract class Retaliation(ICharacterStatus parent, int count, int rate, DurationType durationType, VFXID effect)
    : State(parent, durationType == DurationType.Turn ? new EndOfTurn(count) : new EndOfTimes(count)), ISingleState<Retaliation>
{
    public int Rate => rate;
    public DurationType DurationType => durationType;

    /// <summary>Whether it turned back the last hit.</summary>
    public bool IsReflect { get; private set; }

    public bool CanOverride(Retaliation existing) => durationType != existing.DurationType || Outlasts(existing);

    /// <summary>Whether it turns back a blow of this kind.</summary>
    public virtual bool Answers(SkillType skillType) => skillType == SkillType.Skill;

    protected abstract int StrengthOf(IParams attacker);

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Delegates.GetDamageApplied, OnGetDamageApplied);
        return ViewCommand.Null;
    }

    IViewCommand OnGetDamageApplied(ICharacterStatus user, SkillType skillType, int srcDamage, ref int dstDamage)
    {
        IsReflect = Answers(skillType);
        if (!IsReflect)
            return ViewCommand.Null;

        if (user != Parent)
            dstDamage = 0;
        var amount = WithCritical(Parent, (long)StrengthOf(user.Params) * rate / 1000f, out var isCritical);
        var harm = user.SubtractHP(amount, user);
        return new ParallelViewCommand
        {
            harm.command,
            DamageNumber(user, harm.abs, isCritical),
            new PlayVFX(Parent, effect),
            Duration is EndOfTimes uses ? uses.OnTimes() : ViewCommand.Null
        };
    }
}

/// <summary>Turns back skills, by the attacker's physical attack.</summary>
public sealed class CounterAttack(ICharacterStatus parent, int count, int rate, DurationType durationType)
    : Retaliation(parent, count, rate, durationType, VFXID.Counter)
{
    public override StateType Type => StateType.CounterAttack;

    /// <summary>Creates the state; null for an unknown kind of duration.</summary>
    public static CounterAttack? Create(ICharacterStatus parent, int count, int rate, DurationType durationType) =>
        Enum.IsDefined(durationType) ? new(parent, count, rate, durationType) : null;

    protected override int StrengthOf(IParams attacker) => attacker.PATK.Value;
}

/// <summary>Turns back skills, by the attacker's magic attack.</summary>
public sealed class Reflection(ICharacterStatus parent, int count, int rate, DurationType durationType)
    : Retaliation(parent, count, rate, durationType, VFXID.Reflect)
{
    public override StateType Type => StateType.Reflection;

    /// <inheritdoc cref="CounterAttack.Create"/>
    public static Reflection? Create(ICharacterStatus parent, int count, int rate, DurationType durationType) =>
        Enum.IsDefined(durationType) ? new(parent, count, rate, durationType) : null;

    protected override int StrengthOf(IParams attacker) => attacker.MATK.Value;
}

/// <summary>Turns back everything but an assist, by both of the attacker's attack values.</summary>
public sealed class ReflectAll(ICharacterStatus parent, int count, int rate, DurationType durationType)
    : Retaliation(parent, count, rate, durationType, VFXID.AllReflect)
{
    public override StateType Type => StateType.ReflectAll;

    /// <inheritdoc cref="CounterAttack.Create"/>
    public static ReflectAll? Create(ICharacterStatus parent, int count, int rate, DurationType durationType) =>
        Enum.IsDefined(durationType) ? new(parent, count, rate, durationType) : null;

    public override bool Answers(SkillType skillType) => skillType != SkillType.Assist;

    protected override int StrengthOf(IParams attacker) => attacker.PATK.Value + attacker.MATK.Value;
}
