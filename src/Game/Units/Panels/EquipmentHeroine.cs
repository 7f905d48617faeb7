namespace Nerith.UI;

/// <summary>One of the heroines who can carry a weapon.</summary>
public sealed class EquipmentHeroine : Component
{
    [Authored] readonly ItemIcon? itemIcon = null;
    [Authored] readonly Text? heroineName = null;

    public void Set(MHeroine row)
    {
        itemIcon?.SetItem(ItemIconType.HeroineFace, row.Id);
        heroineName?.Value = row.Name;
    }
}
