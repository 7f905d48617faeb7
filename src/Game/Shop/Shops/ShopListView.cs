using Nerith.Api.Piece;
using Nerith.Api.Shop;
using Nerith.Networking;

namespace Nerith.UI.SHOP;

/// <summary>
/// The main shop: four tabs of goods and one of pieces, with buttons for the store and the limited-time shop.
/// </summary>
public sealed class ShopListView : UIView
{
    /// <summary>The tabs. The first four have the numbers of their <see cref="ShopCategoryType"/>.</summary>
    public enum ShopTabType { NoneShopTabType, LimitedCrystal, ConstancyCrystal, DailyEther, FriendPoint, PieceShop }

    /// <summary>The number of goods in a row.</summary>
    const int Columns = 5;

    static readonly PerGame<bool> isToggleTransition = new(static () => false);

    [Authored] readonly ToggleGroupEx tabs = null!;
    [Authored] readonly CellList offerList = null!, goodsList = null!, pieceList = null!;
    [Authored] readonly Scenode panelCrystalTop = null!, panelMoneyTop = null!, panelFriendPointTop = null!,
        panelGeneralPieceTop = null!;
    [Authored] readonly Scenode limitedShopBannerObject = null!, keeper = null!;
    [Authored] readonly Text keeperLine = null!;

    ShopData data = null!;
    Checkout checkout = null!;
    TransitionType transitionType;
    IEnumerable<ExchangePiece> exchangePieceList = [];

    /// <summary>
    /// Whether the player has opened the shop from the main menu at least once. Only then does the guide speak.
    /// </summary>
    public static bool IsToggleTransition
    {
        get => isToggleTransition.Value;
        set => isToggleTransition.Value = value;
    }

    public ShopTabType CurrentTabType { get; private set; }

    /// <summary>Says that the goods for which the shop was opened are sold out.</summary>
    public static Observable<Unit> LackDialog() =>
        Dialog.Instance.AddConfirmDialog(Word.SHOP_LACK_DIALOG_TITLE, Word.SHOP_LACK_DIALOG);

    public void Init(ShopToggleGroupPresenter.Context context)
    {
        data = context.ShopData;
        transitionType = context.TransitionType;
        checkout = new Checkout(this, data, Refresh);
        HeaderMode = transitionType switch
        {
            TransitionType.None => HeaderMode.UITop,
            TransitionType.BackButtonOnly => HeaderMode.ShopInDate,
            _ => HeaderMode.UI
        };
        var first = data.EShopType == ShopType.Normal ? (ShopTabType)data.EShopCategoryType : ShopTabType.LimitedCrystal;
        TabOf(first).IsOn = true;
        tabs.OnChange += toggle => OnToggleChange(ShopTabType.LimitedCrystal + toggle!.Node.SiblingIndex);
        Preparation(first, keepPosition: false);
        if (context.PurchaseID > 0)
            AfterOpen += () => Offer(context.PurchaseID);
    }

    /// <summary>Updates the present tab without scrolling.</summary>
    public void Refresh() => Preparation(CurrentTabType, keepPosition: true);

    Toggle TabOf(ShopTabType tab) => tabs.Node.Children[tab - ShopTabType.LimitedCrystal].Get<Toggle>()!;

    void Offer(int purchaseID)
    {
        if (data.ShopList.Find(goods => goods.Id == purchaseID) is { LimitCount: not 0 } wanted)
            checkout.ClickSellItem(wanted);
        else
            LackDialog().Subscribe(_ => Close()).AddTo(this);
    }

    void OnToggleChange(ShopTabType tab)
    {
        if (tab == CurrentTabType)
            return;
        Preparation(tab, keepPosition: false);
        if (tab == ShopTabType.PieceShop)
            API.PieceGet().Subscribe(call => ShowPieces(call.Response.ExchangePieceList)).AddTo(this);
    }

    void Preparation(ShopTabType tab, bool keepPosition)
    {
        CurrentTabType = tab;
        var list = tab switch
        {
            ShopTabType.LimitedCrystal => offerList,
            ShopTabType.PieceShop => pieceList,
            _ => goodsList
        };
        foreach (var each in (CellList[])[offerList, goodsList, pieceList])
            each.Node.ActiveSelf = each == list;
        if (tab == ShopTabType.PieceShop)
            CreatePieceShopItemList(keepPosition);
        else
        {
            var goods = GoodsOf(tab).ToList();
            list.Show<ShopSellItem>(goods.Count,
                (cell, i) => cell.Set(goods[i], checkout.ClickSellItem, checkout.LongTapSellItem), keepPosition);
            ShowKeeper(goods.Count);
        }
        PanelChange();
    }

    IEnumerable<Goods> GoodsOf(ShopTabType tab)
    {
        var goods = data.Of((ShopCategoryType)tab);
        return tab switch
        {
            ShopTabType.LimitedCrystal => goods.OrderBy(static entry => entry.LimitAt <= 0),
            ShopTabType.ConstancyCrystal when TimeEx.IsRunningUntil(LocalUser.Instance.AccelerationAt.CurrentValue) =>
                goods.Where(static entry => entry.RewardType1 != (int)eRewardTypes.SubScription),
            _ => goods
        };
    }

    void PanelChange()
    {
        panelCrystalTop.ActiveSelf = CurrentTabType <= ShopTabType.ConstancyCrystal;
        panelMoneyTop.ActiveSelf = CurrentTabType == ShopTabType.DailyEther;
        panelFriendPointTop.ActiveSelf = CurrentTabType == ShopTabType.FriendPoint;
        panelGeneralPieceTop.ActiveSelf = CurrentTabType == ShopTabType.PieceShop;
        limitedShopBannerObject.ActiveSelf = LimitedTimeShopView.IsOpenNow;
    }

    void ShowPieces(IEnumerable<ExchangePiece> rows)
    {
        var (rate, stock) = ShopRules.PieceRate(taken: 0);
        var untouched = LocalUser.Instance.GetTUserCharacterInventoryPossessAll()
            .Select(owned => new ExchangePiece { CharacterId = owned.CharacterId, Rate = rate, Stock = stock });
        exchangePieceList = [.. rows.UnionBy(untouched, static row => row.CharacterId)];
        Refresh();
    }

    void CreatePieceShopItemList(bool keepPosition)
    {
        var rows = exchangePieceList.OrderBy(static row => (row.Stock == 0, row.CharacterId)).ToList();
        pieceList.Show<PieceShopItem>(rows.Count, (cell, i) => cell.Set(rows[i], OnPurchaseConfirmPieceShop), keepPosition);
        ShowKeeper(rows.Count);
    }

    /// <summary>
    /// Shows the shopkeeper in the place of a second row of goods, if there is only one row. The cells of the first tab
    /// are too high for that.
    /// </summary>
    void ShowKeeper(int goods)
    {
        keeper.ActiveSelf = CurrentTabType != ShopTabType.LimitedCrystal && goods is > 0 and <= Columns;
        keeperLine.Value = CurrentTabType switch
        {
            ShopTabType.DailyEther => "現金払い、大歓迎！　値切るのはなしよ？",
            ShopTabType.FriendPoint => "縁も立派な元手よ。さ、使ってちょうだい！",
            ShopTabType.PieceShop => "かけらだって、集めりゃお宝ってわけ",
            _ => "欲しいものは、買えるときに買うのが吉よ！"
        };
    }

    void OnPurchaseConfirmPieceShop(ExchangePiece row)
    {
        var detail = string.Format(Word.EXCLUSIVE_PIECE, MasterData.GetMCharacter(row.CharacterId)?.Name);
        if (PieceShopItem.IsComplete(row))
            detail += $"\n<color=warn>{Word.LIMIT_BREAKS_COMPLETE}</color>";
        var limit = PieceShopItem.Limit(row, PieceShopItem.GeneralPieces, PieceShopItem.HeldOf(row));
        Dialog.Instance.AddPieceAmountDialog(Word.SELECT_PIECE_AMOUNT, row, GameDefine.GetFragmentName(row.CharacterId),
            detail, startValue: 1, limit,
            (response, amount) =>
            {
                if (response == DialogResponse.Yes && amount != 0)
                    Exchange(row, amount);
            },
            static () => Checkout.ShowShortageDialog(MasterData.GetRewardName(eRewardTypes.Item,
                GameDefine.GENERAL_PIECE_ITEM_ID)))
            .Subscribe().AddTo(this);
    }

    void Exchange(ExchangePiece row, int amount) => API.PieceExchange(row.CharacterId, amount).Subscribe(call =>
    {
        LocalUser.Instance.Merge(call.Response);
        if (IsAlive)
            MainCanvas.AddPieceExchangeAnimView(new(row, amount))?.BeforeClose +=
                () => ShowPieces(call.Response.ExchangePieceList);
    });

    void OpenStore() => PurchasePresenter.APIProductGet()
        .Subscribe(static products => MainCanvas.AddPurchaseView(products)).AddTo(this);

    void OpenLimitedShop()
    {
        if (!LimitedTimeShopView.IsOpenNow)
            LimitedTimeShopView.EndedDialog().Subscribe(_ => PanelChange()).AddTo(this);
        else if (transitionType == TransitionType.FromLimitedShop)
            Close();
        else
            // The pedlar offers no way out that this shop lacks: an outing may be waiting below.
            API.ShopGet(eventId: 0)
                .Subscribe(call => LimitedTimeShopView.Open(call.Response.GoodsList, TransitionType.FromNormalShop,
                    HeaderMode == HeaderMode.UITop ? HeaderMode.UI : HeaderMode)).AddTo(this);
    }
}
