namespace Nerith.UI;

/// <summary>
/// The ways to the screens on which a unit grows. Each pages through a list: all of the kind, unless one is given.
/// </summary>
public static class Strengthening
{
    public static UIView? Open(CharacterData? character, IReadOnlyList<CharacterData>? list = null) => character.IsNull()
        ? null
        : MainCanvas.AddStrengthCharaView(
            new StrengthenCharaPresenter.Argument(character, list ?? OwnedUnitLists.Characters()));

    public static UIView? Open(CardData? card, IReadOnlyList<CardData>? list = null) => card.IsNull()
        ? null
        : MainCanvas.AddStrengthCardView(new StrengthenCardPresenter.Argument(card, list ?? OwnedUnitLists.Cards()));

    public static UIView? Open(WeaponData? weapon, IReadOnlyList<WeaponData>? list = null) => weapon.IsNull()
        ? null
        : MainCanvas.AddStrengthWeaponView(new StrengthenWeaponPresenter.Argument(weapon, list ?? OwnedUnitLists.Weapons()));

    /// <summary>For a unit of any of the three kinds, among others of its kind.</summary>
    public static UIView? OpenAny(InventoryData? unit, IEnumerable<InventoryData>? list = null) => unit switch
    {
        CharacterData character => Open(character, list?.Cast<CharacterData>().ToList()),
        CardData card => Open(card, list?.Cast<CardData>().ToList()),
        _ => Open(unit as WeaponData, list?.Cast<WeaponData>().ToList())
    };
}

public sealed partial class StrengthenCharaPresenter
{
    public sealed record Argument(CharacterData Character, IReadOnlyList<CharacterData> List, bool IsLimitBreak = false);
}

public sealed partial class StrengthenCardPresenter
{
    public sealed record Argument(CardData Card, IReadOnlyList<CardData> List);
}

public sealed partial class StrengthenWeaponPresenter
{
    public sealed record Argument(WeaponData Weapon, IReadOnlyList<WeaponData> List);
}
