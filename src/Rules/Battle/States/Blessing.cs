namespace Nerith.Battle;

/// <summary>
/// A good state that lasts so many of its holder's actions. A second one of its kind counts only if it lasts longer.
/// </summary>
public abstract class Blessing(ICharacterStatus parent, int actions)
    : State(parent, new EndOfAction(actions)), ISingleState<Blessing>
{
    public virtual bool CanOverride(Blessing existing) => Outlasts(existing);
}

/// <summary>Lowers the SP that its holder's skills cost, by a rate in thousandths.</summary>
public sealed class SPSaving(ICharacterStatus parent, int actions, int cutRate) : Blessing(parent, actions)
{
    public override StateType Type => StateType.SPSaving;
    public int CutRate => cutRate;

    /// <summary>A deeper cut counts too.</summary>
    public override bool CanOverride(Blessing existing) =>
        existing is SPSaving held && cutRate > held.CutRate || Outlasts(existing);

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Delegates.GetConsumeSP, OnGetConsumeSP);
        return ViewCommand.Null;
    }

    IViewCommand OnGetConsumeSP(int srcSP, ref int dstSP)
    {
        dstSP = Math.Max(0, dstSP - new Permillage(cutRate).Of(srcSP));
        return ViewCommand.Null;
    }
}

/// <summary>Lowers each hit, or only those of skills, first by a rate in thousandths and then by points.</summary>
public sealed class Barrier(ICharacterStatus parent, int actions, int rate, int fix, bool isSoft = false) : Blessing(parent, actions)
{
    public override StateType Type => StateType.Barrier;
    public int Rate => rate;
    public int Fix => fix;

    /// <summary>Whether plain attacks go through it as if it weren't there.</summary>
    public bool IsSoft => isSoft;

    /// <summary>The thousandths that it takes from a blow of this kind.</summary>
    public int RateFor(SkillType blow) => isSoft && blow == SkillType.Normal ? 0 : rate;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Delegates.GetDamageApplied, OnGetDamageApplied);
        return ShowEffect(VFXID.Barrier);
    }

    IViewCommand OnGetDamageApplied(ICharacterStatus user, SkillType skillType, int srcDamage, ref int dstDamage)
    {
        if (isSoft && skillType == SkillType.Normal)
            return ViewCommand.Null;
        dstDamage = Math.Max(0, dstDamage - new Permillage(rate).Of(dstDamage) - fix);
        return new PlayVFX(Parent, VFXID.Barrier);
    }
}

/// <summary>
/// Heals its holder with a share of each hit that it deals, up to a limit. The share is taken before the target softens
/// the hit.
/// </summary>
public sealed class Absorption(ICharacterStatus parent, int actions, int rate, int max) : Blessing(parent, actions)
{
    public override StateType Type => StateType.Absorption;
    public int Rate => rate;
    public int Max => max;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Delegates.GetDamageApply, OnGetDamageApply);
        return ViewCommand.Null;
    }

    IViewCommand OnGetDamageApply(int damage)
    {
        var healing = Parent.AddHP(Math.Min(max, new Permillage(rate).Of(damage)));
        return new ParallelViewCommand
        {
            healing.command, new ShowNumberText(Parent, healing.abs, NumberEffect.HP), new PlayVFX(Parent, VFXID.RecoveryHP)
        };
    }
}

/// <summary>Its holder takes the hits that are meant for another.</summary>
public sealed class Sacrifice(ICharacterStatus parent, int actions, ICharacterStatus target) : Blessing(parent, actions)
{
    public override StateType Type => StateType.Sacrifice;

    /// <summary>The unit that is protected.</summary>
    public ICharacterStatus Target => target;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(target.Delegates.GetDamageApplied, OnGetDamageApplied);
        return ViewCommand.Null;
    }

    IViewCommand OnGetDamageApplied(ICharacterStatus user, SkillType skillType, int srcDamage, ref int dstDamage)
    {
        var damage = dstDamage;
        if (target != Parent)
            dstDamage = 0;
        return new ParallelViewCommand(
            Parent.SubtractHP(damage, user).command,
            new PlayVFX(target, VFXID.SkillSeal) { Subject = new(Type) },
            new ShowNumberText(Parent, damage, NumberEffect.Normal));
    }
}
