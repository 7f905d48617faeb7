using Nerith.Battle;
using Nerith.Game.Tests.Quests;
using Nerith.Home;
using Nerith.Networking;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.PRODUCT;
using Nerith.UI.SHOP;

namespace Nerith.Game.Tests;

public sealed class ShopRoadTests
{
    const int RunningEvent = 2;

    static LocalUser User => LocalUser.Instance;

    static async Task EnterShop(TestPlayer player)
    {
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.SHOP);
        await player.Tap("shopToggle");
        await player.WaitForFront<ShopListView>();
    }

    static async Task FollowThePedlar(TestPlayer player, string cell)
    {
        await player.TapUntil(static () => Dialog.Instance.DialogCount > 0);
        if (player.Texts().Contains("フォロー"))
            await player.Confirm("フォローしますか", "btnCancel");
        await player.Confirm("旅の行商人がやってきました");
        await player.Buy<LimitedTimeShopView>(cell);
    }

    [Fact]
    public async Task A_player_buys_on_every_tab_and_from_the_pedlar()
    {
        await using var player = await Session.AtHome(static account =>
        {
            var user = account.User;
            (user.PaidCrystal, user.FreeCrystal, user.Money, user.FriendPoint) = (1000, 100, 50_000, 120);
            account.Give(eRewardTypes.Item, GameDefine.GENERAL_PIECE_ITEM_ID, 40);
            account.CountForPedlar(LimitedShop.StaminaPerVisit);
        });
        await player.Tap("shopToggle");
        await player.Read("いらっしゃい");
        while (!TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.SHOP))
        {
            await player.TapAt(667, 700);
            await player.Wait(0.5);
        }
        await player.Buy<ShopListView>("goods102", "bought");
        await player.Screenshot("shop/offers");
        await player.Tap("goods102");
        await player.Confirm("既に購入済み");
        await player.Hold("goods101", 1);
        await player.Confirm("取得できるアイテム", "btnCancel");

        foreach (var (tab, cell) in new[] { ("crystal", "goods3"), ("money", "goods304"), ("friend", "goods404"), ("piece", "piece1") })
        {
            await player.Tap($"{tab}Tab");
            await player.Buy<ShopListView>(cell, tab == "piece" ? "exchanged" : null);
            await player.Screenshot($"shop/{tab}");
        }
        Assert.Equal((700, 50, 48_400, 20),
            (User.PaidCrystal.CurrentValue, User.FreeCrystal.CurrentValue, User.Gold.CurrentValue,
            User.FriendPoint.CurrentValue));
        await player.Read("あと24個");
        await player.Tap("friendTab");
        await player.Tap("goods401");
        await player.Confirm("個数選択");
        await player.Confirm("が不足しています");

        await player.Tap("limitedShopBannerObject");
        await player.Buy<LimitedTimeShopView>("goods511");
        await player.Screenshot("shop/limited");
        Assert.Equal(48_400 - 7000, Backstage.Own(static account => account.User.Money));
        await player.Tap("immediateEndLimitedShopButton");
        await player.Confirm("あと2回");
        await player.WaitForFront<ShopListView>();
        Assert.False(player.CanTap("limitedShopBannerObject"));

        await player.Become(static account => account.CountForPedlar(LimitedShop.StaminaPerVisit));
        await player.Tap("moneyTab");
        await player.Tap("limitedShopBannerObject");
        await player.WaitForFront<LimitedTimeShopView>();
        Session.Clock.Advance(TimeSpan.FromHours(1));
        await player.Read("あと 00:00");
        await player.Tap("goods521");
        await player.Confirm("開店時間は終了しました");
        await player.WaitForFront<ShopListView>();
        await player.Back();
        await player.WaitForFront<HomeTopView>();
    }

    [Fact]
    public async Task A_skip_and_a_victory_bring_the_pedlar_whose_shop_leads_back_to_the_quests()
    {
        await using var player = await Outset.InChapter(2, static account =>
        {
            account.MakeSkippable(BattleCategory.MainQuest, 202);
            account.User.Money = 100_000;
            account.CountForPedlar(LimitedShop.StaminaPerVisit - 1);
        });
        await player.OpenParty(202);
        await player.Tap("skipButton");
        await player.Tap("btnPlus");
        await player.Confirm("1回スキップ");
        await FollowThePedlar(player, "goods512");
        await player.BackTo<QuestEnemyView>();

        await player.Become(static account =>
        {
            account.User.CloseLimitedAt = 0;
            account.CountForPedlar(LimitedShop.StaminaPerVisit - 1);
        });
        await player.Win();
        await FollowThePedlar(player, "goods522");
        await player.Tap("normalShopButton");
        await player.Tap("limitedShopBannerObject");
        await player.WaitForFront<LimitedTimeShopView>();
        await player.BackTo<QuestSelectView>();
    }

    [Theory]
    [InlineData("moneyTab", "goods304", "api/shop/buy")]
    [InlineData("pieceTab", "piece1", "api/piece/exchange")]
    public async Task What_is_paid_for_arrives_although_the_player_has_left_the_shop(string tab, string cell,
        string purchase)
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.User.Money = 50_000;
            account.Give(eRewardTypes.Item, GameDefine.GENERAL_PIECE_ITEM_ID, 40);
        });
        await EnterShop(player);
        await player.Tap(tab);
        await player.Tap(cell);
        await player.Read("個数選択");
        var (before, wire) = (Paid(), new Wiretap(player));
        await player.Tap("btnOk");
        await player.WaitFor(() =>
            wire.Sent<Google.Protobuf.WellKnownTypes.Empty>(purchase).Count > 0, "the purchase to be on its way");
        MainCanvas.Instance.DeleteAllView();
        await player.WaitFor(() => Paid() != before, "the price to be gone");
        Assert.Equal(Backstage.Own(static account =>
            (account.User.Money, account.Quantity(GameDefine.GENERAL_PIECE_ITEM_ID))), Paid());

        static (int, int) Paid() =>
            (User.Gold.CurrentValue, User.GetTUserItemMaterialQuantity(GameDefine.GENERAL_PIECE_ITEM_ID));
    }

    [Fact]
    public async Task Too_few_crystals_lead_through_the_store_and_back_to_the_goods()
    {
        await using var player = await Session.AtHome(static account => account.User.PaidCrystal = 0);
        await EnterShop(player);
        await player.Tap("goods101");
        await player.Confirm("個数選択");
        await player.Read("Varciteが足りません");
        await player.Screenshot("shop/shortage");
        await player.Tap("okButton");
        await player.WaitFor("product4");
        await player.Screenshot("shop/store");

        await player.Tap("product4/buy_button");
        await player.Confirm("16歳未満", "btnCancel");
        await player.Confirm("の購入をキャンセルしました");
        await player.Tap("product4/buy_button");
        await player.Confirm("16歳未満");
        await player.Confirm("を購入しますか？");
        await player.Read("実際のお金は一切かかりません");
        await player.Screenshot("shop/store-sheet");
        await player.Tap("btnOk");
        await player.Confirm("の購入が完了しました");
        await player.Tap("product4/buy_button");
        await player.Confirm("月の購入額の上限を超える");
        await player.Tap("crystalDetail");
        await player.Screenshot("shop/balance");
        await player.Tap("closeButton");
        await player.Tap("history");
        await player.Read("購入日");
        await player.Screenshot("shop/history");
        Assert.Contains("￥3,000", player.Texts());
        await player.Back();
        await player.WaitForFront<PurchaseView>();

        await player.Back();
        await player.Confirm("個数選択");
        await player.Read("着任祝いセット");
        await player.WaitFor(static () => User.PaidCrystal.CurrentValue == 500, "the purchase");
        await player.WaitForFront<ShopListView>();

        MainCanvas.AddCrystalInsufficiencyView(new(1500, DispCrystalInfoType.PaidCrystalOnly, IsOverlayCrystalShop: true));
        await player.Tap("okButton");
        await player.WaitFor("product4");
        await player.Screenshot("shop/store-overlay");
        await player.Tap("backButtonForOverlay");
        await player.WaitForFront<ShopListView>();
        Assert.True(player.CanTap("menuButton"));
    }

    [Fact]
    public async Task A_player_spends_medals_and_the_currency_of_an_event()
    {
        await using var player = await Session.AtHome(static account =>
        {
            account.User.Medal = 650;
            account.Give(eRewardTypes.EventPoint, RunningEvent, 12_345);
        });
        MissionUtility.GoToShop(ShopCategoryType.RankMedal);
        await player.Buy<RankMedalShopView>("goods601");
        await player.Screenshot("shop/medals");
        Assert.Contains("450", player.Texts());

        MissionUtility.GoToEventShop(RunningEvent);
        await player.WaitForFront<EventPointShopView>();
        await player.Tap("goods2201");
        await player.Read("個数選択");
        await player.Screenshot("shop/event-amount");
        // The purse and the question name the currency alike.
        Assert.Equal(2, player.Texts().Count(static text => text == "イベント通貨"));
        await player.Tap("btnCancel");
        await player.Buy<EventPointShopView>("goods2201");
        await player.Screenshot("shop/event");
        Assert.Contains("12,045", player.Texts());
    }

    [Fact]
    public async Task The_screens_that_nothing_opens_work()
    {
        await using var player = await Session.AtHome(static account => account.User.FreeCrystal = 5000);
        var offers = (await player.WaitFor(API.GachaGet())).Response.GachaList;
        var tenDraws = offers.First(static offer => offer is { DrawTimes: 10, PriceType: 1, Price: > 0, PaidFlag: 0 });
        var gacha = MainCanvas.AddEventPointGachaView(new(RunningEvent, [tenDraws]))!;
        await player.Tap("draw1");
        await player.Tap("okButton");
        await player.WaitFor("card9");
        await player.Screenshot("shop/event-gacha", after: 1);
        Assert.False(player.CanTap("draw2"));
        gacha.Close();

        var page = (PurchaseTextView)MainCanvas.Instance.Load(CanvasLayer.Overlay, PurchaseTextView.Template)!;
        page.SetTitle(Word.DIALOG_NOTE_RETURNS_TITLE);
        page.SetText(Word.DIALOG_NOTE_RETURNS_TEXT);
        var line = Assets.Load<Scenode>(PurchaseShopSheet.Template)!.Instantiate(page.Node).Get<PurchaseShopSheet>()!;
        line.SetProduct((await player.WaitFor(PurchasePresenter.APIProductGet())).ProductDatas.Find(3)!);
        await player.Screenshot("shop/text");
        page.Close();
        await player.WaitFor(() => !page.IsAlive, "the page to close");
        MainCanvas.Instance.Load(CanvasLayer.Overlay, BattleLimitedShopPresenter.Template,
            new BattleLimitedShopPresenter.Context());
        await player.Screenshot("shop/opening", after: 1.2);
    }

    [Theory]
    [InlineData(5000, 100, -1, 50)]
    [InlineData(5000, 100, 3, 3)]
    [InlineData(200_000, 100, -1, 999)]
    [InlineData(200_000, 100, 1500, 1500)]
    [InlineData(5000, 0, -1, 0)]
    public void Purse_and_stock_limit_the_amount(int currency, int price, int stock, int most) =>
        Assert.Equal(most, ShopCommon.GetPurchasableQuantity(currency,
            new() { ConsumeQuantity = price, LimitCount = stock }));

    [Theory]
    [InlineData(3, 25, 100, 0, 25)]
    [InlineData(5, -1, 1000, 9950, 49)]
    [InlineData(1, 25, 1000, 9990, 9)]    // room counts beside a stock, too
    public void Pieces_are_limited_by_funds_stock_and_room(int rate, int stock, int funds, int held, int most) =>
        Assert.Equal(most, PieceShopItem.Limit(new() { Rate = rate, Stock = stock }, funds, held));
}
