using Nerith.Api.DataUserDeck;
using static Nerith.UI.CharaMenuUtility;

namespace Nerith.UI;

public sealed class FormationEditUnitView : UIView
{
    [Authored] readonly FormationPointer unitPointer = null!;
    [Authored] readonly RarityGems gems = null!;

    [Authored] public DeckCharacterStausInfo DeckCharacterStausInfo { get; } = null!;
    [Authored] public List<DeckSlotIcon> SubCharas { get; } = [];
    [Authored] public List<DeckSlotIcon> SupportCards { get; } = [];
    [Authored] public DeckSlotIcon Weapon { get; } = null!;

    /// <summary>The heroine herself, rather than the arrow to the unit before.</summary>
    public override Control? FirstControl => DeckCharacterStausInfo.CharaInfo.Icon?.Button;

    public void Show(Deck row, int unitIndex, int eventId)
    {
        var rarity = LocalUser.Instance.Units.RarityOf(row.CharacterId);
        gems.Show(rarity);
        unitPointer.Show(unitIndex + 1);
        DeckCharacterStausInfo.Set(row, eventId);
        foreach (var (index, slot) in DeckSlot.Subs.Index())
            SubCharas[index].Show(GetSubCharacterDataByIndex(row, index), LockOf(slot),
                GetCharacterSpecialRate(slot.Get(row), eventId));
        foreach (var (index, slot) in DeckSlot.Cards.Index())
            SupportCards[index].Show(GetCardDataByIndex(row, index), LockOf(slot),
                GetCardSpecialRate(slot.Get(row), eventId));
        Weapon.Show(GetWeaponData(row), opensAt: null, specialRate: 0);

        int? LockOf(DeckSlot slot) => DeckSlot.Locked(rarity).Contains(slot) ? slot.OpeningRarity : null;
    }
}
