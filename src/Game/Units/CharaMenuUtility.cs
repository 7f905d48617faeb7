/*
 * Stateless helpers that turn a party row's ids into unit data, bonuses and levels, and open the
 * screens that change its slots. An id of 0 or less counts as an empty slot and gives null instead
 * of an inventory lookup. The Tap methods pass a row to a change screen and report through the
 * callback which part to refresh, as an EditType.
 */
using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>
/// Questions about the rows of a party and their members, and the ways to the screens that change them.
/// </summary>
public static partial class CharaMenuUtility
{
    /// <summary>The combat power of a party.</summary>
    public static int DeckPower(int deckNo) => LocalUser.Instance.GetDeckTotalPower(deckNo);

    /// <summary>The bonus in percent that the members of a row bring to an event.</summary>
    public static int GetDeckUnitSpecialRate(Deck? row, int eventId) =>
        row is null ? 0 : MasterData.Tables.BonusOf(row, eventId);

    /// <summary>
    /// Looks the master row up by id and leaves the sum to the overload, which also accepts null.
    /// </summary>
    public static int GetCharacterSpecialRate(int characterId, int eventId) =>
        GetCharacterSpecialRate(MasterData.GetMCharacter(characterId), eventId);

    public static int GetCharacterSpecialRate(MCharacter? row, int eventId) => EventBonus.Of(row, eventId);

    public static int GetCardSpecialRate(int cardId, int eventId) =>
        GetCardSpecialRate(MasterData.GetMCard(cardId), eventId);

    public static int GetCardSpecialRate(MCard? row, int eventId) => EventBonus.Of(row, eventId);

    /// <summary>
    /// CalcExp takes only the gain, but Split needs the total: with 250 owned and 100 added, the
    /// calls are CalcExp(100) and Split(350). No cap at Max_Level is applied here;
    /// GetGrowUppedLevel does that.
    /// </summary>
    public static (int Level, int Exp, int Width) CalcCharaExp(CharacterData unit, int addExp) =>
        unit.CalcExp(addExp).Split(unit.Exp + addExp);

    public static (int Level, int Exp, int Width) CalcCardExp(CardData unit, int addExp) =>
        unit.CalcExp(addExp).Split(unit.Exp + addExp);

    public static (int Level, int Exp, int Width) CalcWeaponExp(WeaponData unit, int addExp) =>
        unit.CalcExp(addExp).Split(unit.Exp + addExp);

    /// <summary>
    /// The level after the gain, capped at the unit's own maximum: a computed 42 with Max_Level 40
    /// gives 40.
    /// </summary>
    public static int GetGrowUppedLevel<T>(UnitData<T> unit, int addExp) where T : class =>
        Math.Min(unit.CalcExp(addExp).Level, unit.Max_Level);

    public static int GetGrowUppedLevel(WeaponData unit, int addExp) =>
        Math.Min(unit.CalcExp(addExp).Level, unit.Max_Level);

    /// <summary>
    /// An index outside the list yields id 0 and so null, but the row itself must not be null,
    /// unlike in the card and weapon methods.
    /// </summary>
    public static CharacterData? GetSubCharacterDataByIndex(Deck row, int index) =>
        CharacterOf(row.SubCharacterIds().ElementAtOrDefault(index));

    /// <summary>
    /// Null stands for a missing row, an index out of range and an empty slot alike.
    /// </summary>
    public static CardData? GetCardDataByIndex(Deck? row, int index)
    {
        var id = GetCardIdByIndex(row, index);
        return id > 0 ? new CardData(LocalUser.Instance.GetTUserCardInventoryByCardId(id)) : null;
    }

    public static int GetCardIdByIndex(Deck? row, int index) => row?.CardIds().ElementAtOrDefault(index) ?? 0;

    /// <summary>
    /// The id is that of the player's own inventory entry, not of a kind of weapon, hence a
    /// different lookup from the one for cards.
    /// </summary>
    public static WeaponData? GetWeaponData(Deck? row)
    {
        var id = row?.MainUserWeaponInventoryId ?? 0;
        return id > 0 ? new WeaponData(LocalUser.Instance.GetTUserWeaponInventory(id)) : null;
    }

    // Each opens the change screen of one slot. The action runs when that screen begins to close, with or without a change.

    public static void TapMainChara(Deck row, int eventId, Action<EditType> closing) =>
        MainCanvas.AddFormationCharacterChangeView(new(row, IsMain: true, 0, eventId))?.BeforeClose += () =>
            closing(EditType.All);

    /// <summary>
    /// Reports SubChara, whereas the main character's slot reports All. If no view was opened, the
    /// handler is never attached and the callback does not run.
    /// </summary>
    public static void TapSubChara(Deck row, int index, int eventId, Action<EditType> closing) =>
        MainCanvas.AddFormationCharacterChangeView(new(row, IsMain: false, index, eventId))
            ?.BeforeClose += () => closing(EditType.SubChara);

    public static void TapSupportCard(Deck row, int index, int eventId, Action<EditType> closing) =>
        MainCanvas.AddFormationSupportChangeView(new(row, index, eventId))?.BeforeClose += () =>
            closing(EditType.Support);

    /// <summary>
    /// Takes no index because a row has one main weapon.
    /// </summary>
    public static void TapWeapon(Deck row, int eventId, Action<EditType> closing) =>
        MainCanvas.AddFormationWeaponChangeView(new(row, eventId))?.BeforeClose += () => closing(EditType.Weapon);

    /// <summary>
    /// Any element but the four named ones falls to PatternE.
    /// </summary>
    public static SwitchMode GetSwitchModeFromElemnt(eElementType element) => element switch
    {
        eElementType.Earth => SwitchMode.PatternA,
        eElementType.Water => SwitchMode.PatternB,
        eElementType.Fire => SwitchMode.PatternC,
        eElementType.Wind => SwitchMode.PatternD,
        _ => SwitchMode.PatternE
    };

    /// <summary>Nothing calls this.</summary>
    public static SwitchMode GetSwitchModeFromWeaponType(eWeaponType type) => type switch
    {
        eWeaponType.Spear => SwitchMode.PatternB,
        eWeaponType.Knuckle => SwitchMode.PatternC,
        eWeaponType.Bit => SwitchMode.PatternD,
        _ => SwitchMode.PatternA
    };

    /// <summary>
    /// Categories outside 1 to 4 give an empty text rather than an error.
    /// </summary>
    public static string GetSkillCategoryEnglishText(int category) =>
        category switch { 1 => "Attack", 2 => "Support", 3 => "Magic", 4 => "Heal", _ => "" };

    /// <summary>
    /// The check comes before the lookup so that an empty slot's 0 is never searched for in the
    /// inventory.
    /// </summary>
    static CharacterData? CharacterOf(int id) =>
        id > 0 ? new CharacterData(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(id)) : null;
}

/// <summary>Which part of a row of a party has been edited.</summary>
public enum EditType { None = -1, Chara, Support, SubChara, Weapon, All }
