using static Nerith.Battle.SkillPassiveEffectType;

namespace Nerith.Battle;

/// <summary>A skill that takes effect by itself when its trigger is raised.</summary>
public sealed record PassiveSkillData(
    int SkillId, string Name, SkillPassiveTriggerType TriggerType, int TriggerValue, SkillEffectTargetType Target,
    SkillEffectRangeType Range, SkillPassiveEffectType EffectType, int EffectValue) : IPassiveSkillData;

/// <summary>What never changes of a passive skill.</summary>
public interface IPassiveSkillData
{
    int SkillId { get; }
    string Name { get; }
    SkillPassiveTriggerType TriggerType { get; }

    /// <summary>
    /// The number that the trigger needs: how many turns, which turn, which element or which type of weapon.
    /// </summary>
    int TriggerValue { get; }

    SkillEffectTargetType Target { get; }
    SkillEffectRangeType Range { get; }
    SkillPassiveEffectType EffectType { get; }

    /// <summary>In thousandths; what restores SP is in points of SP.</summary>
    int EffectValue { get; }
}

/// <summary>When a passive skill takes effect.</summary>
public enum SkillPassiveTriggerType
{
    Always = 1, HPRatioOver, HPRatioUnder, NormalAttack, SkillAttack, SkillAttackUnderRank, Damage, CriticalDamage, StartWave,
    Within, After, StartTurn, Pursuit, Element, Weapon
}

/// <summary>What a passive skill changes.</summary>
public enum SkillPassiveEffectType
{
    Invalid, AddResistedFire, AddResistedWater, AddResistedEarth, AddResistedWind, AddResistedPoison, AddResistedStun,
    AddResistedBurn, AddResistedFreeze, AddResistedSleep,
    AddResistedDeBuffAtk = 10, AddResistedDeBuffInt, AddResistedDeBuffDef, AddResistedDeBuffMgr,
    AddResistedDeBuffCriticalRate, AddResistedDeBuffCriticalDamage, AddDef, AddMgr, Recover, SPRecover,
    ReductPDamage = 20, ReductMDamage, AddAtk, AddInt, AddAgi, AddCriticalRate, AddCriticalDamage, AddSkillEffect,
    AddPursuitPoison, AddPursuitStun,
    AddPursuitBurn = 30, AddPursuitFreeze, AddPursuitSleep, Regenerate, AddMaxHP, SPRegenerate, BuffAll,
    Resurrection, LastStand
}

/// <summary>Groups the kinds of passive skills.</summary>
public static class SkillPassiveEffectTypeExtensions
{
    public static bool HasDuration(this SkillPassiveTriggerType type) =>
        type is SkillPassiveTriggerType.Within or SkillPassiveTriggerType.StartTurn;

    public static SkillPassiveEffectType GetResistType(this eElementType element) =>
        element is >= eElementType.Normal and <= eElementType.Wind
            ? (SkillPassiveEffectType)element
            : throw Unknown.Value(element);

    /// <summary>
    /// The state, element or parameter whose icon stands for a passive, which is always shown as a gain.
    /// </summary>
    public static BuffSubject? GetIconByPassiveEffectType(this SkillPassiveEffectType type) => type switch
    {
        >= AddResistedFire and <= AddResistedWind => new(Element: (eElementType)type),
        >= AddResistedPoison and <= AddResistedSleep => new(StateType.Barrier),
        AddPursuitPoison or SkillPassiveEffectType.SPRegenerate or LastStand => new(StateType.Barrier),
        SkillPassiveEffectType.Recover or SkillPassiveEffectType.Regenerate => new(StateType.Regenerate),
        SkillPassiveEffectType.SPRecover => new(StateType.SPRegenerate),
        _ => IconOf(type.GeStatusTypeByEffectType())
    };

    static BuffSubject? IconOf(eStatusType status) => status == eStatusType.None ? null : new(Status: status);
}
