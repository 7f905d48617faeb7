namespace Nerith.General;

/// <summary>Names of the pictures for what a skill does.</summary>
public enum SkillCategoryIcon { IC_SkillPhy = 1, IC_Skillbuff, IC_SkillMagic, IC_SkillHeal, IC_SkillPassive }

/// <summary>Names of the pictures for a skill's element; S is for one target, M for all.</summary>
public enum SkillAttributeIcon
{
    IC_attNoneS = 1, IC_attNoneM, IC_attFireS, IC_attFireM, IC_attWaterS, IC_attWaterM, IC_attEarthS, IC_attEarthM,
    IC_attWindS, IC_attWindM, IC_attHealS, IC_attHealM, IC_attBuffS, IC_attBuffM
}

/// <summary>
/// Names of the pictures that tell a skill's category, element and range together; those with a C stand free, without a
/// plate.
/// </summary>
public enum SkillCardIcon
{
    IC_SkillPhy_NoneS = 0, IC_SkillPhy_NoneM, IC_SkillPhy_FireS, IC_SkillPhy_FireM, IC_SkillPhy_WaterS,
    IC_SkillPhy_WaterM, IC_SkillPhy_EarthS, IC_SkillPhy_EarthM, IC_SkillPhy_WindS, IC_SkillPhy_WindM,
    IC_SkillBuff_NoneS = 10, IC_SkillBuff_NoneM, IC_SkillBuff_FireS, IC_SkillBuff_FireM, IC_SkillBuff_WaterS,
    IC_SkillBuff_WaterM, IC_SkillBuff_EarthS, IC_SkillBuff_EarthM, IC_SkillBuff_WindS, IC_SkillBuff_WindM,
    IC_SkillMagic_NoneS = 20, IC_SkillMagic_NoneM, IC_SkillMagic_FireS, IC_SkillMagic_FireM, IC_SkillMagic_WaterS,
    IC_SkillMagic_WaterM, IC_SkillMagic_EarthS, IC_SkillMagic_EarthM, IC_SkillMagic_WindS, IC_SkillMagic_WindM,
    IC_SkillHeal_NoneS = 30, IC_SkillHeal_NoneM, IC_SkillHeal_FireS, IC_SkillHeal_FireM, IC_SkillHeal_WaterS,
    IC_SkillHeal_WaterM, IC_SkillHeal_EarthS, IC_SkillHeal_EarthM, IC_SkillHeal_WindS, IC_SkillHeal_WindM,
    CIC_SkillPhy_NoneS = 40, CIC_SkillPhy_NoneM, CIC_SkillPhy_FireS, CIC_SkillPhy_FireM, CIC_SkillPhy_WaterS,
    CIC_SkillPhy_WaterM, CIC_SkillPhy_EarthS, CIC_SkillPhy_EarthM, CIC_SkillPhy_WindS, CIC_SkillPhy_WindM,
    CIC_SkillBuff_S = 50, CIC_SkillBuff_M,
    CIC_SkillMagic_NoneS = 60, CIC_SkillMagic_NoneM, CIC_SkillMagic_FireS, CIC_SkillMagic_FireM, CIC_SkillMagic_WaterS,
    CIC_SkillMagic_WaterM, CIC_SkillMagic_EarthS, CIC_SkillMagic_EarthM, CIC_SkillMagic_WindS, CIC_SkillMagic_WindM,
    CIC_SkillHeal_S = 70, CIC_SkillHeal_M
}
