namespace Nerith.UI;

/// <summary>
/// The ways to the screens on which a unit grows. Each pages through a list: all of the kind, unless one is given.
/// </summary>
public static class Strengthening
{
    public static UIView? Open(CharacterData? character) => OpenAny(character);

    public static UIView? Open(CardData? card) => OpenAny(card);

    public static UIView? Open(WeaponData? weapon) => OpenAny(weapon);

    /// <summary>For a unit of any of the three kinds, among others of its kind.</summary>
    /// <param name="increment">Called with the index of the unit to which the player has paged.</param>
    public static UIView? OpenAny(InventoryData? unit, IEnumerable<InventoryData>? list = null, Action<int>? increment = null) =>
        unit switch
        {
            CharacterData character when !character.IsNull() =>
                MainCanvas.AddStrengthCharaView(new(character, Among(list, OwnedUnitLists.Characters), Increment: increment)),
            CardData card when !card.IsNull() =>
                MainCanvas.AddStrengthCardView(new(card, Among(list, OwnedUnitLists.Cards), increment)),
            WeaponData weapon when !weapon.IsNull() =>
                MainCanvas.AddStrengthWeaponView(new(weapon, Among(list, OwnedUnitLists.Weapons), increment)),
            _ => null
        };

    static List<T> Among<T>(IEnumerable<InventoryData>? list, Func<List<T>> all) => list is null ? all() : [.. list.Cast<T>()];
}
