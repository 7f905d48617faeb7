using Nerith.UI;

namespace Nerith.General;

/// <summary>Shows something that the player has received, with its amount.</summary>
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
