namespace Nerith.UI;

/// <summary>Icons whose surroundings tell the rest, so that they show no amount or level themselves.</summary>
public static class ItemIconShows
{
    /// <summary>The thing that a dialog is about: holding it opens nothing more.</summary>
    public static void ShowAlone(this ItemIcon icon, ItemIconType type, int id)
    {
        icon.LongClick = null;
        icon.ShowBare(type, id);
    }

    public static void ShowBare(this ItemIcon icon, eRewardTypes type, int id) => icon.ShowBare(ItemIcon.ConvertItemIconType(type), id);

    public static void ShowBare(this ItemIcon icon, ItemIconType type, int id)
    {
        icon.SetItemType(type);
        // These two kinds take no content by id, but have their pictures.
        if (type is ItemIconType.PassiveSkill or ItemIconType.Armor)
            icon.ReflectUI(id);
        else
            icon.SetItem(id);
        icon.DisableQuantity();
    }
}
