/*
 * Maps a passive skill effect to the BuffIconKey of the picture that stands for it, through one
 * switch without state. The key is only a lookup value: BuffIconParameterTable.GetBuffIcon
 * compares it whole, Good included, so a picture appears only if an authored entry has an equal
 * key.
 */
using static Nerith.Battle.SkillPassiveEffectType;

namespace Nerith.Battle.UI;

/// <summary>
/// Several effects may share a key: AddResistedPoison gives the key of the state Barrier, not one
/// with StateResistType Poison. Parameters and elements pass good: true, while for states Create
/// derives Good from the state's category.
/// </summary>
public static class PassiveIcons
{
    /// <summary>The picture of a passive skill's effect; many have none.</summary>
    public static BuffIconKey? GetIconByPassiveEffectType(this SkillPassiveEffectType effect) => effect switch
    {
        AddResistedFire => BuffIconKey.Create(eElementType.Fire, good: true),
        AddResistedWater => BuffIconKey.Create(eElementType.Water, good: true),
        AddResistedEarth => BuffIconKey.Create(eElementType.Earth, good: true),
        AddResistedWind => BuffIconKey.Create(eElementType.Wind, good: true),
        AddResistedPoison or AddResistedStun or AddResistedBurn or AddResistedFreeze or AddResistedSleep
            or AddPursuitPoison or SkillPassiveEffectType.SPRegenerate or LastStand => BuffIconKey.Create(StateType.Barrier),
        AddDef => BuffIconKey.Create(eStatusType.PDEF, good: true),
        AddMgr => BuffIconKey.Create(eStatusType.MDEF, good: true),
        AddAtk => BuffIconKey.Create(eStatusType.PATK, good: true),
        AddInt => BuffIconKey.Create(eStatusType.MATK, good: true),
        AddAgi => BuffIconKey.Create(eStatusType.SPD, good: true),
        AddCriticalRate => BuffIconKey.Create(eStatusType.CTR, good: true),
        AddCriticalDamage => BuffIconKey.Create(eStatusType.CDAM, good: true),
        AddMaxHP => BuffIconKey.Create(eStatusType.MaxHP, good: true),
        SkillPassiveEffectType.Recover or SkillPassiveEffectType.Regenerate => BuffIconKey.Create(StateType.Regenerate),
        SkillPassiveEffectType.SPRecover => BuffIconKey.Create(StateType.SPRegenerate),
        _ => null
    };
}
