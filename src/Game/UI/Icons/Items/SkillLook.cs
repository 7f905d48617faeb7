namespace Nerith.UI;

/// <summary>The properties of a skill on which its icons depend.</summary>
public readonly record struct SkillLook(SkillLook.Kind Category, eElementType Element, bool HitsAll)
{
    const int RangeAll = 2;

    public enum Kind { Physical = 1, Buff, Magical, Heal }

    public SkillCategoryIcon CategoryIcon =>
        Enum.IsDefined(Category) ? (SkillCategoryIcon)Category : SkillCategoryIcon.IC_SkillPhy;

    public SkillAttributeIcon AttributeIcon => RangeStep + Category switch
    {
        Kind.Buff => SkillAttributeIcon.IC_attBuffS,
        Kind.Heal => SkillAttributeIcon.IC_attHealS,
        _ => SkillAttributeIcon.IC_attNoneS + ElementStep
    };

    // The icons are ordered by element. Each element has two: for a single target, then for all targets.
    int RangeStep => HitsAll ? 1 : 0;

    int ElementStep => Element is > eElementType.Normal and < eElementType.MAX ? (int)Element * 2 : 0;

    /// <summary>Reads the properties from the skill's row and its first effect; null if one of them is missing.</summary>
    public static SkillLook? Of(int skillId) =>
        MasterData.GetMSkill(skillId) is { } skill && MasterData.GetMSkillEffect(skill.SkillEffectId1) is { } effect
            ? new SkillLook((Kind)effect.SkillCategory, (eElementType)skill.Attribute, effect.RangeType == RangeAll)
            : null;

    public SkillCardIcon CardIcon(bool isClear) => RangeStep + (Category, isClear) switch
    {
        (Kind.Physical, true) => SkillCardIcon.CIC_SkillPhy_NoneS + ElementStep,
        (Kind.Buff, true) => SkillCardIcon.CIC_SkillBuff_S,
        (Kind.Magical, true) => SkillCardIcon.CIC_SkillMagic_NoneS + ElementStep,
        (Kind.Heal, true) => SkillCardIcon.CIC_SkillHeal_S,
        (Kind.Buff, _) => SkillCardIcon.IC_SkillBuff_NoneS + ElementStep,
        (Kind.Magical, _) => SkillCardIcon.IC_SkillMagic_NoneS + ElementStep,
        (Kind.Heal, _) => SkillCardIcon.IC_SkillHeal_NoneS + ElementStep,
        _ => SkillCardIcon.IC_SkillPhy_NoneS + ElementStep
    };
}
