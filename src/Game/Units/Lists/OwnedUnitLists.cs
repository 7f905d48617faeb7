namespace Nerith.UI;

/// <summary>The player's characters, cards or weapons, as new models in the order of the inventory.</summary>
public static class OwnedUnitLists
{
    public static List<CharacterData> Characters() =>
        [.. LocalUser.Instance.GetTUserCharacterInventoryPossessAll().Select(static owned => new CharacterData(owned))];

    public static List<CardData> Cards() =>
        [.. LocalUser.Instance.GetTUserCardInventoryAll().Select(static owned => new CardData(owned))];

    public static List<WeaponData> Weapons() =>
        [.. LocalUser.Instance.GetTUserWeaponInventoryAll().Select(static owned => new WeaponData(owned))];

    public static IEnumerable<InventoryData> Of(ListManager.DisplayType type) => type switch
    {
        ListManager.DisplayType.Character => Characters(),
        ListManager.DisplayType.Card => Cards(),
        ListManager.DisplayType.Weapon => Weapons(),
        _ => []
    };
}
