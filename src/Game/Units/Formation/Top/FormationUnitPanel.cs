using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>One row of a deck as a card: its main character, its power, and how many of its slots are filled.</summary>
public sealed class FormationUnitPanel : Component
{
    [Authored] readonly Text charaName = null!, personalName = null!, battlePowerText = null!, specialEffectText = null!;
    [Authored] readonly Scenode specialEffectObject = null!;
    [Authored] readonly RarityGems gems = null!;
    [Authored] readonly SlotCount subCharaCount = null!, supportCardCount = null!, weaponCount = null!;

    [Authored] public ItemIcon CharaIcon { get; } = null!;

    public Observable<Unit> SelectButtonEvent => CharaIcon.Button!.Clicked;

    public void Set(Deck row, int eventId)
    {
        var unit = new DeckCharacterData(row);
        var main = unit.CharacterData;
        CharaIcon.SetItem(main);
        if (!main.IsNull())
            CharaIcon.SetWeaponType(main.WeaponType, immediate: true);
        gems.Show(main.Rare);
        charaName.Value = main.Name;
        personalName.Value = main.IsNull() ? "" : HeroineUtility.GetPersonalName(main.Heroine_ID);
        battlePowerText.Value = $"{unit.Power}";

        Deck[] rows = [row];
        subCharaCount.Show(rows.Filled(DeckSlot.Subs).Count, DeckSlot.OpenSubs(main.Rare));
        supportCardCount.Show(rows.Filled(DeckSlot.Cards).Count,
            DeckSlot.AbilityCards + DeckSlot.OpenStatusCards(main.Rare));
        weaponCount.Show(rows.Filled(DeckSlot.Weapon).Count, 1);

        var rate = eventId > 0 ? CharaMenuUtility.GetDeckUnitSpecialRate(row, eventId) : 0;
        specialEffectObject.ActiveSelf = rate > 0;
        specialEffectText.Value = rate > 0 ? $"{rate}%" : "";
    }
}

/// <summary>"2/3", in a colour that says whether all, some or none of the open slots are filled.</summary>
public sealed class SlotCount : Component
{
    [Authored] readonly Text num = null!, maxNum = null!;
    [Authored] readonly Color fullColor = Color.White;

    public void Show(int filled, int open)
    {
        num.Value = $"{filled}";
        maxNum.Value = $"/{open}";
        var partColor = filled == 0 ? GameDefine.DOWN_COLOR : GameDefine.DEFAULT_COLOR;
        num.Color = filled == open ? fullColor : partColor;
    }
}
