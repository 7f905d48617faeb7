using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>A row of the exchange list: a prize and its price in points.</summary>
public sealed class GachaExchangeItem : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text itemName = null!, heroineName = null!, exchangePointNum = null!;
    [Authored] readonly Color sufficientPointColor = Color.White, insufficientPointColor = Color.White;

    Action? itemSelectAction;

    public void Show(GachaExchangeListView.ExchangeItemInfo entry, bool isAffordable, Action selected)
    {
        icon.ShowBare(entry.itemIconType, entry.itemID);
        if (entry.itemIconType == ItemIconType.Item)
            icon.SetQuantity(entry.Quantity, immediate: true);
        itemName.Value = entry.itemName;
        heroineName.Value = entry.itemIconType == ItemIconType.Item ? GachaItemType.Titem.Name() : entry.heroineName;
        exchangePointNum.Value = $"{entry.exchangePoint}";
        exchangePointNum.Color = isAffordable ? sufficientPointColor : insufficientPointColor;
        itemSelectAction = selected;
    }

    void Select() => itemSelectAction?.Invoke();
}
