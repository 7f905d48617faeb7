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
        foreach (var (slot, id) in characterIcons.Zip(characters))
            slot.Show(id < 1 ? null : CharacterOf(id));
        foreach (var (slot, id) in cardIcons.Zip(cards))
            slot.Show(id < 1 ? null : CardOf(id));
        applyFormationTouchGuard.ActiveSelf = ApplyFormationToggle.IsOn;
        if (canSave)
            okButton.SetOriginalColor();
        else
            okButton.SetDisabledColor();
    }

    static CharacterData CharacterOf(int id) =>
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(id) is { } owned ? new(owned) : new(id);

    static CardData CardOf(int id) => LocalUser.Instance.GetTUserCardInventoryByCardId(id) is { } owned ? new(owned) : new(id);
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
        // On the lists of units the slot only shows the choice.
        var button = placeholder.Get<Button>()!;
        button.IsTouchable = button.Clicked.IsHeard;
        icon.LongClick = null;
        caption.Value = unit switch
        {
            CharacterData character => HeroineUtility.GetPersonalName(character.Heroine_ID),
            CardData card => card.Card_Name,
            _ => "未設定"
        };
        if (unit is not null)
            icon.ShowUnit(unit);
    }
}
