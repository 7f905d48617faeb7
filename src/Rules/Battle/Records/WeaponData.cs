namespace Nerith.Battle;

/// <summary>A weapon that a heroine carries into battle.</summary>
public sealed record WeaponData(int WeaponID, int WeaponType, string PrefabName, string Name = "") : IWeaponData
{
    public MainStatus[] MainStatus { get; init; } = [];
    public OptionStatus[] OptionStatus { get; init; } = [];
}

/// <summary>The weapon that a body holds in a battle.</summary>
public interface IWeaponData
{
    /// <summary>An <see cref="eWeaponType"/>.</summary>
    int WeaponType { get; }

    int WeaponID { get; }
    string PrefabName { get; }
    string Name { get; }
    MainStatus[] MainStatus { get; }

    /// <summary>The options that its level has opened.</summary>
    OptionStatus[] OptionStatus { get; }
}

/// <summary>The codes of weapons in the names of files.</summary>
public static class WeaponTypeExtensions
{
    /// <summary>The two letters by which the names of shows and models tell the weapon.</summary>
    public static string Code(this eWeaponType type) => type switch
    {
        eWeaponType.Sword => "SW",
        eWeaponType.Spear => "SP",
        eWeaponType.Knuckle => "KN",
        eWeaponType.Bit => "BI",
        eWeaponType.Scythe => "SC",
        _ => ""
    };
}
