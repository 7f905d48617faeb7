namespace Nerith.UI;

/// <summary>Sums and describes what weapons add, for menus and battles alike.</summary>
public static class WeaponDataUtil
{
    extension(MainStatus status)
    {
        public string Title => MasterData.GetStatusTypeName(status.StatusType, false);
    }

    extension(OptionStatus option)
    {
        public string Title => option.Status?.Name ?? " - ";
    }

    public static int GetStatus(int valueType, eStatusType type, eStatusType matchType, int value) =>
        WeaponStatuses.Share(IWeaponStatus.Flat, matchType, valueType, type, value);

    public static float GetStatusRate(int valueType, eStatusType type, eStatusType matchType, int value) =>
        WeaponStatuses.Share(IWeaponStatus.Rate, matchType, valueType, type, value);

    /// <summary>The main statuses of a new weapon, such as ("ATK", "+1.5%").</summary>
    public static List<(string Name, string Value)> GetEffectNameAndValueText(int weaponId) =>
    [
        .. new WeaponData(weaponId, 1).MainStatus.Where(static status => status.Status is not null)
            .Select(static status => (status.Title, GetValueText(status)))
    ];

    public static string GetValueText(IWeaponStatus status) => GetValueText(status, status.Value);

    /// <summary>Writes a value that the status has at another level.</summary>
    public static string GetValueText(IWeaponStatus status, int value) => FormattableString.Invariant(
        status.ValueType == IWeaponStatus.Rate ? (FormattableString)$"+{value / 10f}%" : $"+{value:#,0}");
}
