namespace Nerith.UI;

/// <summary>Shows items without amount or level, where the screen shows these beside the icon.</summary>
public static class ItemIconShows
{
    /// <summary>Shows an item without amount, level and long press, for a dialog about that item.</summary>
    public static void ShowAlone(this ItemIcon icon, ItemIconType type, int id)
    {
        icon.LongClick = null;
        icon.ShowBare(type, id);
    }

    public static void ShowBare(this ItemIcon icon, eRewardTypes type, int id) =>
        icon.ShowBare(ItemIcon.ConvertItemIconType(type), id);

    public static void ShowBare(this ItemIcon icon, ItemIconType type, int id)
    {
        icon.SetItemType(type);
        // These two kinds have no content that could be found by an id, only pictures.
        if (type is ItemIconType.PassiveSkill or ItemIconType.Armor)
            icon.ReflectUI(id);
        else
            icon.SetItem(id);
        icon.DisableQuantity();
    }
}
