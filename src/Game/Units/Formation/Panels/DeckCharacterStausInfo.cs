using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>
/// One row of a deck in full: its main character, its statuses, and the effects of its cards and its weapon.
/// </summary>
public sealed class DeckCharacterStausInfo : Component
{
    [Authored] readonly StatusInfo statusInfo = null!;
    [Authored] readonly SkillInfo? mainSkill = null;
    [Authored] readonly CharacterPassiveInfo? characterPassiveInfo = null;

    /// <summary>
    /// Panels for the first card slots, in their order; a template may have fewer than there are slots.
    /// </summary>
    [Authored] readonly List<DeckCardInfo> abilities = [], supportEffectsList = [];

    [Authored] readonly DeckWeaponInfo? weaponInfo = null;

    [Authored] public FormationCommonItemInfo CharaInfo { get; } = null!;

    public void Set(Deck row, int eventId)
    {
        SetMembers(row, eventId);
        statusInfo.Set(new DeckCharacterData(row));
    }

    /// <summary>Shows the members after a change, and the present statuses with what each would gain or lose.</summary>
    public void Preview(Deck row, Deck changed, int eventId)
    {
        SetMembers(changed, eventId);
        statusInfo.Set(new DeckCharacterData(row), new DeckCharacterData(changed));
    }

    void SetMembers(Deck row, int eventId)
    {
        var main = new CharacterData(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.CharacterId));
        CharaInfo.SetItemInfo(main);
        CharaInfo.SetSpecialRate(CharaMenuUtility.GetCharacterSpecialRate(row.CharacterId, eventId));
        mainSkill?.SetSkillInfo(main.IsNull() ? null : main.MainSkill);
        characterPassiveInfo?.SetInfo(main);
        foreach (var (slot, info) in abilities.Index().Concat(supportEffectsList.Index()))
            info.Set(CharaMenuUtility.GetCardDataByIndex(row, slot));
        weaponInfo?.Set(CharaMenuUtility.GetWeaponData(row));
    }
}

/// <summary>
/// The ability or the support effects of the card in one slot, or a line that says that the slot is empty.
/// </summary>
public sealed class DeckCardInfo : Component
{
    [Authored] readonly Scenode filled = null!, empty = null!;
    [Authored] readonly SkillInfo? ability = null;
    [Authored] readonly StatusInfo? effects = null;

    public void Set(CardData? card)
    {
        empty.ActiveSelf = card.IsNull();
        filled.ActiveSelf = !empty.ActiveSelf;
        if (card.IsNull())
            return;
        ability?.SetSkillInfo(card.Ability);
        effects?.Set(card);
    }
}

/// <summary>The name and the statuses of a row's weapon, or a line that says that it has none.</summary>
public sealed class DeckWeaponInfo : Component
{
    [Authored] readonly Scenode filled = null!, empty = null!;
    [Authored] readonly Text weaponName = null!;
    [Authored] readonly WeaponStatusInfo? statuses = null;

    public void Set(WeaponData? weapon)
    {
        empty.ActiveSelf = weapon.IsNull();
        filled.ActiveSelf = !empty.ActiveSelf;
        if (weapon.IsNull())
            return;
        weaponName.Value = weapon.Name;
        statuses?.Set(weapon);
    }
}
