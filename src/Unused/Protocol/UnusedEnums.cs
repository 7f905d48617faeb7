namespace Nerith.General;

// Nothing refers to these enums yet.

public enum eEffectType { ATK = 1, INT = 2, DEF = 3, MGR = 4, CTR = 5, CDAM = 6 }

/// <summary>Places of the battle and gacha lines in a heroine's list of voices.</summary>
public enum eCharacterVoiceType
{
    BtlStart_1, BtlStart_2, BtlStartBoss_1, BtlEnd_1, BtlEnd_2, BtlEnd_3, BtlDown_1, BtlDamage_1, BtlDamage_2, BtlGetSupport_1,
    BtlSupport_1, BtlNormalAttack_1, BtlNormalAttack_2, BtlSupportAttack_1, BtlAttackFire_1, BtlAttackWater_1, BtlAttackEarth_1,
    BtlAttackWind_1, BtlAttackNormal_1, BtlAttackNormal_2, BtlSupportRecover_1, BtlSupportRecover_2, BtlSupportBuf_1,
    BtlSupportDebuf_1, BtlUnique00_1, BtlUnique01_1, BtlUnique02_1, BtlUnique03_1, BtlUnique04_1, BtlUnique05_1, BtlUnique06_1,
    GachaCard_1, GachaCard_2, GachaCard_3, GachaCard_4
}
