using Nerith.Api.DataUserInventory;

namespace Nerith.Rules;

/// <summary>
/// The statuses of a character, a card, a growth board or a whole row of a party. Blocks can be added up to totals and
/// previews.
/// </summary>
public sealed class UnitStatus
{
    /// <summary>The order in which panels list a block.</summary>
    public enum DisplayStatus { POWER, HP, ATK, DEF, MAG, MGR, SPD, CRT_RATE, CRT_DAM, SP_RECOVER, Count }

    static readonly eStatusType[] displayOrder =
    [
        eStatusType.POWER, eStatusType.MaxHP, eStatusType.PATK, eStatusType.PDEF, eStatusType.MATK, eStatusType.MDEF,
        eStatusType.SPD, eStatusType.CTR, eStatusType.CDAM, eStatusType.RSP
    ];

    /// <summary>The level it was computed for: -1 while it is empty, 0 where no level counts.</summary>
    public int CalcLevel { get; set; } = -1;
    public int Power { get; set; }
    public int Hp { get; set; }
    public int Atk { get; set; }
    public int Def { get; set; }
    public int Int { get; set; }
    public int Mgr { get; set; }
    public int Agi { get; set; }
    public float CrtRate { get; set; }
    public float CrtDamage { get; set; }
    public int SpRecover { get; set; }

    public bool IsInit => CalcLevel >= 0;

    public static UnitStatus Of(MCharacter? row, int level) => Filled(status => status.SetStatus(row, level));

    public static UnitStatus Of(MCard? row, int level) => Filled(status => status.SetStatus(row, level));

    /// <summary>What a character's growth board adds.</summary>
    public static UnitStatus OfBoard(TUserCharacterInventory? owned) =>
        Filled(status => status.SetHeartScopeStatus(owned));

    /// <summary>
    /// Fills the block with a character's statuses at a level. Every character grows along the whole line to the last
    /// rarity's level cap, whatever her own rarity allows.
    /// </summary>
    public void SetStatus(MCharacter? row, int level)
    {
        if (row is null)
            return;
        int At(int first, int last) =>
            CalcStatus(first, last, level, GameDefine.GetCharacterMaxLevel(GameDefine.MAX_CHARA_RARITY));
        Fill(level, At(row.Hp, row.MaxHp), At(row.Atk, row.MaxAtk), At(row.Def, row.MaxDef),
            At(row.Int, row.MaxInt), At(row.Mgr, row.MaxMgr), At(row.Agi, row.MaxAgi),
            row.CriticalRate / 10f, row.CriticalDamageRate / 10f, row.SpResilience);
    }

    public void SetStatus(MCard? row, int level)
    {
        if (row is null)
            return;
        int At(int first, int last) =>
            CalcStatus(first, last, level, GameDefine.GetCardMaxLevel(row.Rare, GameDefine.MAX_LIMIT_BREAK));
        Fill(level, At(row.Hp, row.MaxHp), At(row.Atk, row.MaxAtk), At(row.Def, row.MaxDef),
            At(row.Int, row.MaxInt), At(row.Mgr, row.MaxMgr), At(row.Agi, row.MaxAgi),
            row.CriticalRate / 10f, row.CriticalDamageRate / 10f, 0);
    }

    public void SetHeartScopeStatus(TUserCharacterInventory? owned)
    {
        if (owned is not null)
            Fill(0, owned.Hp, owned.Atk, owned.Def, owned.Int, owned.Mgr, owned.Agi, owned.CriticalRate,
                owned.CriticalDamageRate, 0);
    }

    public void SetDeckStatus(DeckUnit? unit)
    {
        if (unit is not null)
            Fill(0, unit.Hp, unit.Atk, unit.Def, unit.Int, unit.Mgr, unit.Agi, unit.CRI, unit.CD, unit.Sp_Resilience);
    }

    public int GetPower() => StatusUtil.CalcStatusPower(Hp, Atk, Def, Int, Mgr, Agi, CrtRate, CrtDamage);

    public float GetParam(eStatusType type) => type switch
    {
        eStatusType.MaxHP => Hp,
        eStatusType.PATK => Atk,
        eStatusType.MATK => Int,
        eStatusType.PDEF => Def,
        eStatusType.MDEF => Mgr,
        eStatusType.SPD => Agi,
        eStatusType.CTR => CrtRate,
        eStatusType.CDAM => CrtDamage,
        eStatusType.RSP => SpRecover,
        eStatusType.POWER => Power,
        _ => 0
    };

    public static bool IsRateStatus(eStatusType type) => type is eStatusType.CTR or eStatusType.CDAM;

    public static eStatusType ExchangeStatusType(int index) =>
        index >= 0 && index < displayOrder.Length ? displayOrder[index] : eStatusType.POWER;

    public static eStatusType ExchangeStatusType(DisplayStatus status) => ExchangeStatusType((int)status);

    /// <summary>
    /// A status at a level: interpolated between its values at level 1 and at the highest level, also beyond these. The
    /// order of the calculation matters, because it decides how the result is rounded.
    /// </summary>
    public static int CalcStatus(int value, int max_value, int selectedLevel, int max_level) =>
        max_level <= 1 ? value : (int)((float)(max_value - value) / (max_level - 1) * (selectedLevel - 1) + value);

    public static UnitStatus operator +(UnitStatus a, UnitStatus b) => Sum(a, b, 1);

    public static UnitStatus operator -(UnitStatus a, UnitStatus b) => Sum(a, b, -1);

    /// <summary>Whole numbers are rounded up.</summary>
    public static UnitStatus operator *(UnitStatus a, float factor)
    {
        int Scaled(int value) => (int)MathF.Ceiling(value * factor);
        return new UnitStatus().Fill(a.CalcLevel, Scaled(a.Hp), Scaled(a.Atk), Scaled(a.Def), Scaled(a.Int), Scaled(a.Mgr), Scaled(a.Agi),
            a.CrtRate * factor, a.CrtDamage * factor, Scaled(a.SpRecover));
    }

    public static UnitStatus operator /(UnitStatus a, float divisor) => a * (1 / divisor);

    static UnitStatus Filled(Action<UnitStatus> fill)
    {
        var status = new UnitStatus();
        fill(status);
        return status;
    }

    static UnitStatus Sum(UnitStatus a, UnitStatus b, int sign) => new UnitStatus().Fill(
        a.CalcLevel, a.Hp + sign * b.Hp, a.Atk + sign * b.Atk, a.Def + sign * b.Def, a.Int + sign * b.Int, a.Mgr + sign * b.Mgr,
        a.Agi + sign * b.Agi, a.CrtRate + sign * b.CrtRate, a.CrtDamage + sign * b.CrtDamage, a.SpRecover + sign * b.SpRecover);

    UnitStatus Fill(
        int level, int hp, int atk, int def, int magic, int mgr, int agi, float crtRate, float crtDamage, int spRecover)
    {
        CalcLevel = level;
        Hp = hp;
        Atk = atk;
        Def = def;
        Int = magic;
        Mgr = mgr;
        Agi = agi;
        CrtRate = crtRate;
        CrtDamage = crtDamage;
        SpRecover = spRecover;
        Power = GetPower();
        return this;
    }
}
