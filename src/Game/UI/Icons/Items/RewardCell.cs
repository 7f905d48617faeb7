using Nerith.UI;

namespace Nerith.General;

/// <summary>Something that the player has received, with its amount below it.</summary>
public sealed class RewardCell : Component
{
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Text quantityText = null!;

    public void Set(eRewardTypes type, int id, int quantity)
    {
        itemIcon.ShowBare(type, id);
        quantityText.Value = FormattableString.Invariant($"x{quantity}");
    }
}
