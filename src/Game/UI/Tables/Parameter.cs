namespace Nerith.UI;

/// <summary>Constants of the interface, and its frame rate.</summary>
public static class Parameter
{
    public const int MAX_LIST_ICON = 20;
    public const int MAX_DUNGEON_CHELLENGE_TIMES = GameDefine.MAX_DUNGEON_CHELLENGE_TIMES;
    public const int MAX_DUNGEON_RECOVERY_TIMES = GameDefine.MAX_DUNGEON_RECOVERY_TIMES;

    /// <summary>The inventory id of an empty place.</summary>
    public const int REMOVAL_INVENTORY_ID = 0;

    /// <summary>The letter of each rank.</summary>
    public static readonly IReadOnlyList<string> SKILL_RANK = ["-", "-", "D", "C", "B", "A", "S"];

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
