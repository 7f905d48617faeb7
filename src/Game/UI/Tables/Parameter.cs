namespace Nerith.UI;

/// <summary>Constants of the interface, and its frame rate.</summary>
public static class Parameter
{
    public const float LONG_TAP_TIME = 0.25f;
    public const float WEAPON_EXP_LEVEL_MIN_FACTOR = 1f;
    public const float WEAPON_EXP_LEVEL_MAX_FACTOR = 3f;
    public const int MAX_SET_EFFECT = 2;
    public const int MATERIAL_MAX_COUNT = 20;
    public const int GROW_SELECT_MATERIAL_MAX_COUNT = 20;
    public const int MAX_RARITY = 4;
    public const int MAX_LIMIT_BREAK = 4;
    public const int EVOLVED_MAX_LEVEL_EXTENSION = 10;
    public const int MAX_SKILL_RANK = 6;
    public const int SUB_CARD_MAX_NUM = StatusRateUtil.CardShare;
    public const int LEVEL_UPED_WARNING_VALUE = 2;
    public const int RANK_WARNING_VALUE = 4;
    public const int DECRIMENT_CRYSTAL = 5;
    public const int MAX_LIST_ICON = 20;
    public const int MAX_DUNGEON_CHELLENGE_TIMES = GameDefine.MAX_DUNGEON_CHELLENGE_TIMES;
    public const int MAX_DUNGEON_RECOVERY_TIMES = GameDefine.MAX_DUNGEON_RECOVERY_TIMES;
    public const int SUB_CHARACTER_MAX_NUM = 3;
    public const int SUPPORT_CARD_MAX_NUM = 5;
    public const float SUB_CHARACTER_PARAMETER_RATE = 5f;
    public const int ADD_CANDY_SPOT_NUM = 6;
    public const int USED_ITEM_NUM = 1;
    public const int CANDY_SPOT_MAX_LEVEL = 5;
    public const int CANDY_LINE_MAX_LEVEL = 5;
    public const int BATTLE_MISSION_NUM = 3;
    public const int DECK_LENGTH = 5;
    public const int MAX_DATE_SATISFACTION = 75;

    /// <summary>The time of a raid, rounded for display. The rules use <see cref="RaidRules.Seconds"/>.</summary>
    public const int TARSK_CHALLENGE_TIME = GameDefine.SECOND_OF_HOUR;

    /// <summary>The inventory id of an empty place.</summary>
    public const int REMOVAL_INVENTORY_ID = 0;

    /// <summary>The letter of each rank.</summary>
    public static readonly IReadOnlyList<string> SKILL_RANK = ["-", "-", "D", "C", "B", "A", "S"];

    /// <summary>Nothing uses this yet.</summary>
    public enum FacilityType
    {
        None, School, Convini, Steak, DragStore, Candy, Weapon, Select, Stationery, Massage, ElectricShop, Dormitory,
        Clinic, Max
    }

    public enum ItemType
    {
        LegacyRecoverStamina = 1,
        CandyEnergy = 10,
        CandyBoost = 11,
        CandyCrystal = 12,
        CardLimitBreakPieceDedicated = 21,
        CardLimitBreakPieceCommon = 22,
        ArmorLimitBreakPieceDedicated = 30,
        ArmorLimitBreakPieceCommon = 31,
        SphereBoardKey = 60,
        RecoverStamina = 1100,
        RecoverDungeonChallenge = 1102,
        CharaGrowMaterial = 1200,
        CardGrowFireMaterial = 1211,
        CardGrowWaterMaterial = 1212,
        CardGrowWindMaterial = 1213,
        CardGrowEarthMaterial = 1214,
        AbilityGrowMaterial = 1220,
        WeaponGrowMaterial = 1230,
        BattleSkipTicketNormal = 1500
    }

    public enum ValueType { Percent = 1, Numeric }

    public enum Resistance { None, Sleep, Poison, Stunning, Freezing, burn }

    public enum LimitBreakKind { STATUS_UP = 1, FRAME_UNLOCK, FRAME_RANK_UP }

    public enum FrameRateType { FPSMAX, FPS60, FPS30 }

    /// <summary>The frames per second; −1 for no limit.</summary>
    public static int TargetFrameRate => Time.TargetRate > 0 ? Time.TargetRate : -1;

    public static FrameRateType TargetFrameRateType
    {
        set => Time.TargetRate = value switch { FrameRateType.FPSMAX => 0, FrameRateType.FPS60 => 60, _ => 30 };
    }
}
