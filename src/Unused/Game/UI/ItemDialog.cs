using Nerith.UI;

namespace Nerith.General;

/// <summary>The presenter of a dialog with an icon and a message.</summary>
public sealed class ItemDialogPresenter : InfoDialogPresenter<ItemDialogView>
{
    public void OnAwake(ItemIconType type, int itemID, string message, Action<DialogResponse, ItemDialogView>? decide)
    {
        OnDecide = decide;
        View.ItemIcon.ShowAlone(type, itemID);
        View.Message.Value = message;
    }
}

public sealed class ItemDialogView : DialogView
{
    [Authored] public ItemIcon ItemIcon { get; } = null!;
    [Authored] public Text Message { get; } = null!;
}
