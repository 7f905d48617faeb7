using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>What a gacha's points can be exchanged for.</summary>
public sealed partial class GachaExchangeListView
{
    /// <param name="targetNo">Which of the gacha's bonuses it is, from 1 to 3.</param>
    public readonly record struct ExchangeItemInfo(int itemIndex, ItemIconType itemIconType, int itemID, string itemName,
        string heroineName, int exchangePoint, int gachaID, int targetNo);
}
