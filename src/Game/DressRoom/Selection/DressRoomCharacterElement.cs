using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>One costume in the list: its picture and name, and whether it is the one that she wears.</summary>
public sealed class DressRoomCharacterElement : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly TextEx costumeName = null!, costumeNote = null!;
    [Authored] readonly Scenode wornMark = null!;

    public TUserCharacterInventory? Data { get; private set; }

    public Action<DressRoomCharacterElement>? OnClick { get; set; }

    /// <summary>Without a costume it hides.</summary>
    public void SetUp(TUserCharacterInventory? costume)
    {
        Data = costume;
        Node.ActiveSelf = costume is not null;
        if (costume is null || MasterData.GetMCharacter(costume.CharacterId) is not { } row)
            return;
        icon.SetItem(costume);
        icon.DisableLevel();
        costumeName.Value = row.Name;
        // A description's first line tells what she wears.
        costumeNote.Value = row.Description.Split("<CR>")[0];
        wornMark.ActiveSelf = HeroineUtility.GetWornCostume(row.HeroineId)?.Id == costume.Id;
    }

    public void Select(bool isSelected) => button.LooksSelected = isSelected;

    void Click() => OnClick?.Invoke(this);
}
