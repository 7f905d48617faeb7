using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

/// <summary>The cell in which every shop shows its goods.</summary>
public sealed class ShopSellItem : Component, IUpdate
{
    /// <summary>The currencies, in the order of their pictures in the template.</summary>
    public enum PaidType { NonePaidType = -1, Crystal, Ether, FriendPoint, EventPoint, RankMedal }

    [Authored] readonly Button selfButton = null!;
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Text itemName = null!, price = null!, priceDown = null!, itemRestCount = null!, salePercent = null!;
    [Authored] readonly Text remainTimeText = null!;
    [Authored] readonly Scenode paidTypeImageList = null!, crystalPaidInfo = null!, disable = null!;
    [Authored] readonly Scenode restCountTopObject = null!, saleTopObject = null!, remainTimeTopObject = null!;

    // Only tall cells have these.
    [Authored] readonly Text? description = null;
    [Authored] readonly Scenode? contents = null;

    Action<Goods>? buy, explain;
    DateTime? sellEndTime;

    public Goods Data { get; private set; } = null!;

    public bool Soldout => Data.LimitCount == 0;

    /// <summary>The end of the sale; null if it has none, or if it is too far away to be shown.</summary>
    public static DateTime? EndOfSale(Goods goods)
    {
        if (goods.LimitAt >= 1)
            return TimeEx.IsRunningUntil(goods.LimitAt) ? TimeEx.UnixTimeToDateTime(goods.LimitAt) : null;
        if (GameCalendar.Parse(MasterData.GetMShop(goods.Id)?.EndAt) is not { } end)
            return null;
        var left = TimeEx.TimeUntil(end);
        return left > TimeSpan.Zero && left.Days <= GameDefine.HIDE_LIMIT_AT_DAYS ? end : null;
    }

    public void Set(Goods goods, Action<Goods> buyAction, Action<Goods> longTapAction)
    {
        Data = goods;
        buy = buyAction;
        explain = longTapAction;
        Node.Name = $"goods{goods.Id}";
        var isOffer = goods.CategoryId == (int)ShopCategoryType.PaidCrystal;
        var rewards = ShopCommon.GetValidRewardDataList(goods);
        itemName.Value = MessageUtility.DescriptionReplace(goods.Name);
        description?.Value = MessageUtility.DescriptionReplace(MasterData.GetMShop(goods.Id)?.Description ?? "");
        if (isOffer)
            itemIcon.SetItem(ItemIconType.LimitedCrystalShop, goods.Id);
        else
            rewards[0].ShowIn(itemIcon);
        foreach (var (index, cell) in (contents?.Children ?? []).Index())
        {
            cell.ActiveSelf = index < rewards.Count;
            rewards.ElementAtOrDefault(index)?.ShowIn(cell.Get<ItemIcon>()!);
        }

        restCountTopObject.ActiveSelf = goods.LimitCount >= 0;
        itemRestCount.Value = $"残り {goods.LimitCount:#,0}";
        disable.ActiveSelf = Soldout;
        sellEndTime = isOffer ? EndOfSale(goods) : null;
        remainTimeTopObject.ActiveSelf = sellEndTime is not null;
        UpdatePriceText();
        Update();
    }

    public void Update()
    {
        if (sellEndTime is { } end)
            remainTimeText.Value = TimeUtility.RemainingInOneUnit(TimeEx.TimeUntil(end));
    }

    protected override void OnCreate()
    {
        selfButton.Clicked.Subscribe(_ => buy!(Data)).AddTo(this);
        selfButton.OnLongPointerDownAsObservable().Where(static isHeld => isHeld).Subscribe(_ => explain!(Data)).AddTo(this);
    }

    void UpdatePriceText()
    {
        var paidType = (eRewardTypes)Data.ConsumeType switch
        {
            eRewardTypes.Crystal => PaidType.Crystal,
            eRewardTypes.Money => PaidType.Ether,
            eRewardTypes.FriendPoint => PaidType.FriendPoint,
            eRewardTypes.EventPoint => PaidType.EventPoint,
            eRewardTypes.RankMedal => PaidType.RankMedal,
            _ => PaidType.NonePaidType
        };
        foreach (var (index, picture) in paidTypeImageList.Children.Index())
            picture.ActiveSelf = index == (int)paidType;
        crystalPaidInfo.ActiveSelf = ShopCommon.IsPaidOnly(Data);
        var cost = ShopCommon.GetCounsumeQuantityIncludeSale(Data);
        price.Value = ShopCommon.PriceText(cost, isShortage: ShopCommon.GetNowCurrencyValue(Data) < cost);
        saleTopObject.ActiveSelf = priceDown.Node.ActiveSelf = Data.ConsumeDiscount >= 1;
        priceDown.Value = $"{Data.ConsumeQuantity:#,0}";
        salePercent.Value = $"{Data.ConsumeDiscount}%OFF";
    }
}
