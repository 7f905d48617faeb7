using Nerith.Battle.Containers;
using static Nerith.Battle.SkillPassiveEffectType;

namespace Nerith.Battle;

/// <summary>
/// A passive skill that has taken effect on a unit, and the last turn in which it works; −1 for the whole battle.
/// </summary>
public sealed record Passive(IPassiveSkillData skillData, int expireTurn);

/// <summary>
/// What a passive skill adds to one parameter: for the whole battle, unless its trigger is one that runs out.
/// </summary>
public sealed class Passive<TDuration> : IPassive where TDuration : ITurnBasedDuration, new()
{
    readonly TDuration duration = new();
    SkillPassiveEffectType type;

    public int Id { get; private set; }
    public int ValueInt { get => HasRunOut ? 0 : field; private set; }
    public Permillage Value { get => HasRunOut ? Permillage.Zero : field; private set; }
    public bool IsEnable { get; private set; } = true;
    public bool hasDuration => Trigger.HasDuration();
    public SkillPassiveTriggerType Trigger { get; private set; }
    public IReadOnlyTurnBasedDuration Duration => duration;

    bool HasRunOut => hasDuration && duration.HasExpired;

    public bool Set(int id, int turn, int valueInt, SkillPassiveTriggerType trigger, SkillPassiveEffectType type,
        Action? action = null)
    {
        ValueInt = valueInt;
        return Start(id, turn, trigger, type, action);
    }

    public bool Set(int id, int turn, Permillage value, SkillPassiveTriggerType trigger, SkillPassiveEffectType type,
        Action? action = null)
    {
        Value = value;
        return Start(id, turn, trigger, type, action);
    }

    public void Reset()
    {
        Id = -1;
        Value = Permillage.Zero;
        duration.Reset();
        duration.SetDuration(0);
    }

    public void SetActive(SkillPassiveEffectType type, bool isActive)
    {
        if (type == this.type)
            IsEnable = isActive;
    }

    public IDisposable Observe(ICharacterStatus source) => duration.Observe(source);

    public void Dispose() => duration.Dispose();

    bool Start(int id, int turn, SkillPassiveTriggerType trigger, SkillPassiveEffectType type, Action? progressEvent)
    {
        Id = id;
        Trigger = trigger;
        this.type = type;
        if (turn > 0)
        {
            duration.SetDuration(turn);
            duration.SetProgressEvent(progressEvent);
            duration.Begin();
        }
        return true;
    }
}

/// <summary>A passive skill as it acts on one unit.</summary>
public interface IPassive : ICharacterStatusObserver
{
    int Id { get; }
    int ValueInt { get; }

    /// <summary>
    /// What the passive adds: zero once its turns have run out. Whether it is switched on makes no difference here.
    /// </summary>
    Permillage Value { get; }

    bool IsEnable { get; }
    bool hasDuration { get; }
    SkillPassiveTriggerType Trigger { get; }
    IReadOnlyTurnBasedDuration Duration { get; }

    bool Set(int id, int turn, int valueInt, SkillPassiveTriggerType trigger, SkillPassiveEffectType type,
        Action? action = null);

    bool Set(int id, int turn, Permillage value, SkillPassiveTriggerType trigger, SkillPassiveEffectType type,
        Action? action = null);

    void Reset();

    /// <summary>Switches it on or off if it is of this type.</summary>
    void SetActive(SkillPassiveEffectType type, bool isActive);
}

/// <summary>The passives that act on one parameter.</summary>
public sealed class Passives : IPassives
{
    public List<IPassive> Passive { get; } = [];

    public IDisposable Observe(ICharacterStatus source) => Passive.ObserveAll(source);

    public void Dispose()
    {
        Subscription.DisposeAll(Passive);
        Passive.Clear();
    }
}

/// <summary>The passives that act on one parameter.</summary>
public interface IPassives : ICharacterStatusObserver
{
    List<IPassive> Passive { get; }
}

/// <summary>Adds, counts and removes the passives on a parameter.</summary>
public static class PassivesExtensions
{
    public static void Add(this IPassives parent, IPassive item) => parent.Passive.Add(item);

    public static IEnumerable<IPassive> AsEnumerable(this IPassives parent) => parent.Passive;

    public static int Count(this IPassives parent, Func<IPassive, bool> predicate) => parent.Passive.Count(predicate);

    public static bool Exists(this IPassives parent) => parent.Passive.Count > 0;

    public static IPassive? FirstOrDefault(this IPassives parent, Func<IPassive, bool> predicate) =>
        parent.Passive.FirstOrDefaultEx(predicate);

    public static void ForEach(this IPassives parent, Action<IPassive> action) => parent.Passive.ForEach(action);

    public static void Reset(this IPassives parent) => parent.ForEach(static passive => passive.Reset());

    public static void Remove(this IPassives parent, SkillPassiveTriggerType trigger) =>
        parent.Passive.RemoveAll(passive => passive.Trigger == trigger);

    /// <summary>The parameter that an effect raises, if any.</summary>
    public static eStatusType GeStatusTypeByEffectType(this SkillPassiveEffectType type) => type switch
    {
        AddResistedFire => eStatusType.Fire,
        AddResistedWater => eStatusType.Water,
        AddResistedEarth => eStatusType.Earth,
        AddResistedWind => eStatusType.Wind,
        AddResistedPoison => eStatusType.Poison,
        AddResistedStun => eStatusType.Stun,
        AddResistedBurn => eStatusType.Burn,
        AddResistedFreeze => eStatusType.Freeze,
        AddResistedSleep => eStatusType.Sleep,
        AddDef => eStatusType.PDEF,
        AddMgr => eStatusType.MDEF,
        AddAtk => eStatusType.PATK,
        AddInt => eStatusType.MATK,
        AddAgi => eStatusType.SPD,
        AddCriticalRate => eStatusType.CTR,
        AddCriticalDamage => eStatusType.CDAM,
        AddMaxHP => eStatusType.MaxHP,
        _ => eStatusType.None
    };
}
