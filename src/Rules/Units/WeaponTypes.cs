namespace Nerith.Rules;

/// <summary>What the player calls the kinds of weapons.</summary>
public static class WeaponTypes
{
    /// <summary>What the player reads, in the order of <see cref="eWeaponType"/>.</summary>
    public static readonly string[] Names = ["", "剣", "槍", "手甲", "浮晶", "鎌"];
}
