namespace Nerith.UI;

/// <summary>A price in gold, which warns when the player has less.</summary>
public sealed class PriceTag : Component
{
    [Authored] readonly Text price = null!;

    public int Value
    {
        get;
        set
        {
            field = value;
            price.Value = $"{value:N0}";
            price.Color = LocalUser.Instance.Gold.CurrentValue >= value
                ? StrengthenUtility.EtherDefaultColor
                : StrengthenUtility.HighlightColor;
        }
    }
}
