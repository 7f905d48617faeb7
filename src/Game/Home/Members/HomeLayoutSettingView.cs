using Nerith.UI;

namespace Nerith.Home;

/// <summary>
/// Four slots for characters, four for cards, and the switch that puts the first party in the characters' place.
/// </summary>
public sealed class HomeLayoutSettingView : UIView
{
    [Authored] readonly List<MemberSlotView> characterIcons = [], cardIcons = [];
    [Authored] readonly Scenode applyFormationTouchGuard = null!;
    [Authored] readonly ButtonEx okButton = null!;

    [Authored] public ToggleEx ApplyFormationToggle { get; } = null!;

    public void Show(int[] characters, int[] cards, bool canSave)
    {
        var user = LocalUser.Instance;
        foreach (var (slot, id) in characterIcons.Zip(characters))
            slot.Show(id < 1 ? null : user.GetTUserCharacterInventoryByCharaId(id) is { } owned ? new CharacterData(owned) : new(id));
        foreach (var (slot, id) in cardIcons.Zip(cards))
            slot.Show(id < 1 ? null : user.GetTUserCardInventoryByCardId(id) is { } owned ? new CardData(owned) : new(id));
        applyFormationTouchGuard.ActiveSelf = ApplyFormationToggle.IsOn;
        if (canSave)
            okButton.SetOriginalColor();
        else
            okButton.SetDisabledColor();
    }
}

/// <summary>One slot: a unit with its name, or the sign that one can be put there.</summary>
public sealed class MemberSlotView : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Scenode placeholder = null!;
    [Authored] readonly Text caption = null!;

    public void Show(InventoryData? unit)
    {
        icon.Node.ActiveSelf = unit is not null;
        placeholder.ActiveSelf = unit is null;
        icon.LongClick = null;
        caption.Value = unit is CharacterData character ? HeroineUtility.GetPersonalName(character.Heroine_ID)
            : (unit as CardData)?.Card_Name ?? "未設定";
        if (unit is not null)
            icon.ShowUnit(unit);
    }
}
