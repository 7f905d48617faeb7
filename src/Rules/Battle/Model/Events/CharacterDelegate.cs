namespace Nerith.Battle;

/// <summary>The questions that states may answer for their holder, such as whether it can act.</summary>
public sealed class CharacterDelegate : ICharacterDelegate
{
    public IMultiDelegate<OnGetActionability> GetActionability { get; } = new GetActionability();
    public IMultiDelegate<OnGetConsumeSP> GetConsumeSP { get; } = new GetConsumeSP();
    public IMultiDelegate<OnGetDamageApplied> GetDamageApplied { get; } = new GetDamageApplied();
    public IMultiDelegate<OnGetDamageApply> GetDamageApply { get; } = new GetDamageApply();

    public void Dispose() => Subscription.DisposeAll(GetActionability, GetConsumeSP, GetDamageApplied, GetDamageApply);
}

/// <summary>
/// Hooks by which a unit's states change its actions, costs and damage. Each handler gets what the handlers before it
/// have left.
/// </summary>
public interface ICharacterDelegate : IDisposable
{
    /// <summary>Whether the unit may act. The first handler that says no is the last to be asked.</summary>
    IMultiDelegate<OnGetActionability> GetActionability { get; }

    /// <summary>What the unit's skill costs.</summary>
    IMultiDelegate<OnGetConsumeSP> GetConsumeSP { get; }

    /// <summary>How much of a hit the unit takes.</summary>
    IMultiDelegate<OnGetDamageApplied> GetDamageApplied { get; }

    /// <summary>Called before the unit deals this much damage.</summary>
    IMultiDelegate<OnGetDamageApply> GetDamageApply { get; }
}

public delegate IViewCommand OnGetActionability(ref bool actionability);

public delegate IViewCommand OnGetConsumeSP(int srcSP, ref int dstSP);

public delegate IViewCommand OnGetDamageApplied(ICharacterStatus user, SkillType skillType, int srcDamage, ref int dstDamage);

public delegate IViewCommand OnGetDamageApply(int damage);

/// <summary>Whether a unit can act. One state that forbids it is enough.</summary>
public sealed class GetActionability : MultiDelegate<OnGetActionability>
{
    protected override OnGetActionability CreateExecutor() => (ref actionability) =>
    {
        actionability = true;
        foreach (var handler in this)
        {
            handler(ref actionability);
            if (!actionability)
                break;
        }
        return ViewCommand.Null;
    };
}

/// <summary>How much SP a skill takes, after all states have changed it.</summary>
public sealed class GetConsumeSP : MultiDelegate<OnGetConsumeSP>
{
    protected override OnGetConsumeSP CreateExecutor() => (srcSP, ref dstSP) =>
    {
        var commands = new SerialViewCommand();
        foreach (var handler in this)
            commands.Add(handler(srcSP, ref dstSP));
        return commands;
    };
}

/// <summary>How much damage a unit takes, after all its states have changed it.</summary>
public sealed class GetDamageApplied : MultiDelegate<OnGetDamageApplied>
{
    protected override OnGetDamageApplied CreateExecutor() => (user, skillType, srcDamage, ref dstDamage) =>
    {
        var commands = new SerialViewCommand();
        foreach (var handler in this)
            commands.Add(handler(user, skillType, srcDamage, ref dstDamage));
        return commands;
    };
}

/// <summary>What follows when a unit has dealt damage, such as healing itself by it.</summary>
public sealed class GetDamageApply : MultiDelegate<OnGetDamageApply>
{
    protected override OnGetDamageApply CreateExecutor() => damage =>
    {
        var commands = new SerialViewCommand();
        foreach (var handler in this)
            commands.Add(handler(damage));
        return commands;
    };
}
