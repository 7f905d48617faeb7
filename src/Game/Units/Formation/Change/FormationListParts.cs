using Nerith.Api.DataUserDeck;
using static Nerith.UI.ChangeFilterType;

namespace Nerith.UI;

/// <summary>The cells of a change screen. Each marks whether and where the deck uses its unit already.</summary>
public sealed class FormationListParts : Component
{
    const string WORD_IS_UNSELECTABLE = "選択不可", WORD_IS_MISMATCH_WEAPON_TYPE = "武器種不一致";
    const string WORD_IS_FORMED = Word.DECK_MEMBER, WORD_IS_EQUIPED = "装備中";

    [Authored] readonly List<FormationCell> cells = [];
    [Authored] readonly Text noPossessionText = null!;

    /// <summary>The page on which an entry lies. For -1 it is the first.</summary>
    public int PageOf(int index) => Math.Max(index, 0) / cells.Count + 1;

    public Button GetButton(int index) => cells[index].Icon.Button!;

    public void SetNoPossessionText(string text) => noPossessionText.Value = text;

    /// <param name="tapped">Gets the unit, or null for the entry that empties the slot.</param>
    /// <param name="held">Gets the unit. A long press on the entry that empties the slot does nothing.</param>
    public void SetActions(Action<InventoryData?> tapped, Action<InventoryData> held)
    {
        foreach (var cell in cells)
        {
            cell.Icon.Button!.Clicked.Subscribe(_ => tapped(cell.Data)).AddTo(this);
            cell.Icon.LongClick = _ =>
            {
                if (cell.Data is { } unit)
                    held(unit);
            };
        }
    }

    public void Show(
        FormationChangeModel model, List<FormationChangeModel.Entry> entries, int page, SortUtility.SortCategory key,
        int eventId)
    {
        noPossessionText.Node.Parent!.ActiveSelf = entries.Count == 0;
        foreach (var (index, cell) in cells.Index())
        {
            var entry = entries.ElementAtOrDefault((page - 1) * cells.Count + index);
            cell.Node.ActiveSelf = entry is not null;
            if (entry is null)
                continue;
            cell.Show(entry.Unit, key);
            MarkUse(cell.Icon, entry.Unit, model.Rows, eventId);
            ApplyChangeFilter(cell.Icon, entry.FilterType);
            if (model.IsShownAsPicked(entry.Unit))
                cell.Icon.SetSelected(true);
        }
    }

    static void MarkUse(ItemIcon icon, InventoryData? unit, IReadOnlyList<Deck> deck, int eventId)
    {
        switch (unit)
        {
            case CharacterData { Character_ID: var id }:
                if (deck.Filled(DeckSlot.Main).Contains(id))
                    icon.SetEquipMain(immediate: true);
                else if (deck.Filled(DeckSlot.Subs).Contains(id))
                    icon.SetEquipSub(immediate: true);
                icon.SetSpecialRate(CharaMenuUtility.GetCharacterSpecialRate(id, eventId), immediate: true);
                break;
            case CardData { Card_ID: var id }:
                var holder = deck.FirstOrDefault(row => row.CardIds().Contains(id));
                MarkHolder(icon, holder);
                if (holder?.CardIds().IndexOf(id) < DeckSlot.AbilityCards)
                    icon.SetEquipAbility(immediate: true);
                else if (holder is not null)
                    icon.SetEquipStatus(immediate: true);
                icon.SetSpecialRate(CharaMenuUtility.GetCardSpecialRate(id, eventId), immediate: true);
                break;
            case WeaponData weapon:
                MarkHolder(icon, deck.FirstOrDefault(row => row.MainUserWeaponInventoryId == weapon.InventoryID));
                break;
        }
    }

    static void MarkHolder(ItemIcon icon, Deck? holder)
    {
        if (holder is not null)
            icon.SetEquip(MasterData.GetMCharacter(holder.CharacterId)?.HeroineId, immediate: true);
    }

    static void ApplyChangeFilter(ItemIcon icon, ChangeFilterType type)
    {
        var cover = type switch
        {
            Unselectable => WORD_IS_UNSELECTABLE,
            IsUsedMainChara or IsUsedMyMainChara or IsUsedOtherMainChara => "",
            IsUsedMyAbility or IsUsedMyStatus => WORD_IS_FORMED,
            IsUsedMyWeapon => WORD_IS_EQUIPED,
            IsMismatchWeaponType => WORD_IS_MISMATCH_WEAPON_TYPE,
            _ => null
        };
        icon.SetDisable(cover is not null, cover);
        icon.Button!.Interactable = type != Unselectable;
    }
}

/// <summary>A unit with its name below it, or the cross that empties the slot.</summary>
public sealed class FormationCell : Component
{
    [Authored] readonly Scenode remove = null!;
    [Authored] readonly Text caption = null!;

    [Authored] public ItemIcon Icon { get; } = null!;

    public InventoryData? Data { get; private set; }

    public void Show(InventoryData? unit, SortUtility.SortCategory key)
    {
        Data = unit;
        remove.ActiveSelf = unit is null;
        caption.Value = unit switch
        {
            CharacterData character => HeroineUtility.GetPersonalName(character.Heroine_ID),
            CardData card => HeroineUtility.GetPersonalName(card.Heroine_ID),
            WeaponData weapon => weapon.Name,
            _ => "はずす"
        };
        if (unit is null)
        {
            Icon.Clear();
            return;
        }
        Icon.ShowUnit(unit);
        Icon.ShowSortValue(unit, key);
    }
}
