using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>One costume in a list; its button calls <see cref="Click"/>.</summary>
public abstract class DressRoomElement : Component
{
    [Authored] readonly ButtonEx button = null!;

    public TUserCharacterInventory? Data { get; private set; }

    public Action<DressRoomElement>? OnClick { get; set; }

    /// <summary>Shows a costume, or hides the cell without one.</summary>
    public void SetUp(TUserCharacterInventory? costume)
    {
        Data = costume;
        Node.ActiveSelf = costume is not null;
        if (costume is not null)
            Show(costume);
    }

    public void Select(bool isSelected) => button.LooksSelected = isSelected;

    public void Selectable(bool isSelectable) => button.Interactable = isSelectable;

    public void Click() => OnClick?.Invoke(this);

    protected abstract void Show(TUserCharacterInventory costume);
}

/// <summary>Shows a costume's picture and name, and whether the heroine wears it.</summary>
public sealed class DressRoomCharacterElement : DressRoomElement
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly TextEx costumeName = null!, costumeNote = null!;
    [Authored] readonly Scenode wornMark = null!;

    protected override void Show(TUserCharacterInventory costume)
    {
        var row = MasterData.GetMCharacter(costume.CharacterId)!;
        icon.SetItem(costume);
        icon.DisableLevel();
        costumeName.Value = row.Name;
        // A description's first line tells what the heroine wears.
        costumeNote.Value = row.Description.Split("<CR>")[0];
        wornMark.ActiveSelf = HeroineUtility.GetWornCostume(row.HeroineId)?.Id == costume.Id;
    }
}
