namespace Nerith.Rules;

/// <summary>One thing that a weapon adds to its bearer.</summary>
public interface IWeaponStatus
{
    /// <summary>Value types: thousandths of the bearer's own status, or points on top of it.</summary>
    const int Rate = 1, Flat = 2;

    eStatusType StatusType { get; }
    int ValueType { get; }
    int Value { get; }
}

/// <summary>A status that every weapon of a kind has; it grows with the level.</summary>
public sealed class MainStatus(MasterTables master, int id, int currentLevel, int maxLevel) : IWeaponStatus
{
    public MWeaponMainStatus? Status { get; } = master.Find<MWeaponMainStatus>(id);
    public eStatusType StatusType => (eStatusType)(Status?.Type ?? 0);
    public int ValueType => Status?.ValueType ?? 0;
    public int Value => GetValue(currentLevel);

    /// <summary>The rows hold rates in ten-thousandths.</summary>
    public int GetValue(int level) =>
        Status is { } row
            ? CalcValue(row.MinValue, row.MaxValue, level, maxLevel) / (ValueType == IWeaponStatus.Rate ? 10 : 1)
            : 0;

    public static int CalcValue(int value, int maxValue, int level, int maxLevel) =>
        Calculator.Along(value, maxValue, level, maxLevel);
}

/// <summary>A status that was drawn for one weapon, with a rank from 1 to 20.</summary>
public sealed class OptionStatus(MasterTables master, int id, int rank) : IWeaponStatus
{
    public MWeaponOptionLot? Status { get; } = master.Find<MWeaponOptionLot>(id);
    public eStatusType StatusType => (eStatusType)(Status?.Type ?? 0);
    public int ValueType => Status?.ValueType ?? 0;
    public int Rank => rank;
    public int Value => GetValue(rank);

    public int GetValue(int atRank)
    {
        ReadOnlySpan<int> values = Status is not { } row ? [] :
        [
            row.Rank1, row.Rank2, row.Rank3, row.Rank4, row.Rank5, row.Rank6, row.Rank7, row.Rank8, row.Rank9, row.Rank10,
            row.Rank11, row.Rank12, row.Rank13, row.Rank14, row.Rank15, row.Rank16, row.Rank17, row.Rank18, row.Rank19, row.Rank20
        ];
        return atRank >= 1 && atRank <= values.Length ? values[atRank - 1] : 0;
    }
}

/// <summary>How many statuses and options a weapon has.</summary>
public static class WeaponStatuses
{
    /// <summary>
    /// How many options a weapon ever has: one more than it has main statuses, because a battle counts one main status
    /// fewer than there are options.
    /// </summary>
    public static int OptionsOf(MWeapon weapon) =>
        weapon.WeaponMainStatusId2 != 0 ? GameDefine.OPTION_MAX : GameDefine.OPTION_MAX - 1;

    /// <summary>
    /// Whether a weapon of some level has opened its first, second or third option; they count from 0.
    /// </summary>
    public static bool IsOptionOpen(int index, int level) => level >= GameDefine.OPTION_OPEN_LEVEL[index];

    public static int Points(this IEnumerable<IWeaponStatus> statuses, eStatusType type) =>
        statuses.Sum(status => Share(IWeaponStatus.Flat, type, status.ValueType, status.StatusType, status.Value));

    /// <summary>In thousandths of the bearer's own status.</summary>
    public static float Rate(this IEnumerable<IWeaponStatus> statuses, eStatusType type) =>
        statuses.Sum(status => Share(IWeaponStatus.Rate, type, status.ValueType, status.StatusType, status.Value));

    /// <summary>What a value adds to the sum of one kind of values of one status.</summary>
    public static int Share(int summedKind, eStatusType summedType, int kind, eStatusType type, int value) =>
        kind == summedKind && type == summedType ? value : 0;
}
