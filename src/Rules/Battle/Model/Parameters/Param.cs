namespace Nerith.Battle;

/// <summary>
/// One parameter of a unit: a base that stays, and what changes it for now. The value is worked out at every read.
/// </summary>
public abstract class Param<TValue> : IParam<TValue> where TValue : struct, IComparable<TValue>
{
    public eStatusType Type { get; private set; }
    public TValue BaseValue { get; private set; }
    public TValue Value => After(0);
    public IBuffs Buffs { get; } = new Buffs();
    public IBuffs Debuffs { get; } = new Buffs();
    public IPassives Passives { get; } = new Passives();

    public abstract TValue After(int actions);

    public IParam<TValue> Init(eStatusType type, TValue baseValue)
    {
        Type = type;
        BaseValue = baseValue;
        return this;
    }

    public void Reset()
    {
        Buffs.Reset();
        Debuffs.Reset();
        Passives.Reset();
    }

    /// <summary>Points compare with points and rates with rates.</summary>
    public int CompareTo(IParam? other) =>
        Value.CompareTo((other as IParam<TValue> ?? throw new InvalidCastException($"{Type} is of another kind.")).Value);

    public IDisposable Observe(ICharacterStatus source) =>
        Buffs.Observe(source).And(Debuffs.Observe(source)).And(Passives.Observe(source));

    public void Dispose() => Subscription.DisposeAll(Buffs, Debuffs, Passives);
}

/// <summary>Points. Buffs, debuffs and passives add up to one factor on the base.</summary>
public sealed class ValueParam : Param<int>
{
    public override int After(int actions)
    {
        var rate = Permillage.Identity + Buffs.Sum(actions) - Debuffs.Sum(actions);
        foreach (var passive in Passives.Passive)
            if (passive.IsEnable && (actions == 0 || !passive.hasDuration || passive.Duration.RemainingTurn > actions))
                rate += passive.Value;
        return (int)MathF.Max(BaseValue * rate, 0);
    }

    public override string ToString() => $"({BaseValue}):{Value}";
}

/// <summary>Thousandths. Buffs and debuffs are added to the base without bounds; passives do not enter.</summary>
public sealed class RateParam : Param<Permillage>
{
    public override Permillage After(int actions) => BaseValue + Buffs.Sum(actions) - Debuffs.Sum(actions);

    public override string ToString() => $"({BaseValue.Percentage}%):{Value.Percentage}%";
}

/// <summary>A parameter of a unit, of any type of number.</summary>
public interface IParam : ICharacterStatusObserver, IComparable<IParam>
{
    /// <summary>The kind of status. Every resistance, whatever its element, is <see cref="eStatusType.RES"/>.</summary>
    eStatusType Type { get; }

    IBuffs Buffs { get; }
    IBuffs Debuffs { get; }
    IPassives Passives { get; }

    void Reset();
}

/// <summary>A parameter with its value before and after buffs and passives.</summary>
public interface IParam<TValue> : IParam
{
    TValue Value { get; }
    TValue BaseValue { get; }

    /// <summary>The value when the unit has acted so many times more, and nothing else has changed it.</summary>
    TValue After(int actions);

    IParam<TValue> Init(eStatusType type, TValue baseValue);
}

/// <summary>The parameters as the graphs of enemies name them.</summary>
public enum ParameterType { None, MaxHP, PAtk, MAtk, PDef, MDef, Spd, Ctr, CDamage, Res, InitialSP, RecoverySP, Element }
