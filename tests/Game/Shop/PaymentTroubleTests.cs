using Nerith.Api.Paxora;
using Nerith.Api.Product;
using Nerith.Home;
using Nerith.Migrate;
using Nerith.Networking;
using Nerith.Purchase;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>What other stores and servers may answer, though ours never do.</summary>
public sealed class PaymentTroubleTests
{
    const int Product = 1, Adult = 3;
    const string Buy = "product1/buy_button", Question = "を購入しますか？";
    const string Check = "api/paxora/check_transaction", Delete = "api/paxora/delete_payment";
    const string Begin = "api/product/begin_purchase", PayWithPoints = "api/product/pay_purchase_orvex";

    static void OpenStore()
    {
        PurchasePresenter.Context.AgeType = Adult;
        Header.Instance.GetPresenter.AddCrystalButtonClick();
    }

    static ResponseCheckTransaction Open(string status, string id) =>
        new() { PaxoraType = "credit", PaxoraStatus = status, PaymentIdForPaxora = id };

    static async Task Decline(TestPlayer player)
    {
        await player.Confirm(Question, "btnCancel");
        await player.Confirm("の購入をキャンセルしました");
    }

    [Fact]
    public async Task A_store_that_fails_to_start_says_why_and_gets_another_try_and_a_forged_receipt_is_given_up()
    {
        await using var player = await Session.LoggedIn();
        var products = (await player.WaitFor(API.GetProductList())).Response;
        var (wire, listed) = (new Wiretap(player), new ResponseGetList());
        wire.Answer("api/product/get_list", () => listed);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitForHome();

        // The screen gets the products, but the store gets none.
        PurchasePresenter.Context.AgeType = Adult;
        MainCanvas.AddPurchaseView(new(new(products.ProductList)));
        await player.Confirm("ストアから商品情報が取得出来ません");
        await player.Tap(Buy);
        await player.Confirm(Question);
        await player.Confirm("の購入に失敗しました");
        Assert.Empty(wire.Sent<RequestBeginPurchase>(Begin));
        await player.Back();
        await player.WaitForFront<HomeTopView>();
        await player.Tap("menuButton");
        await player.WaitFor(static () => Header.Instance.IsMenuOpen, "the menu");
        await player.Wait(0.5);
        await player.Back();

        listed = products;
        OpenStore();
        await player.WaitFor(Buy);
        Assert.Null(PurchaseInterface.InitializationFailure);

        var engine = PurchaseManager.Instance;
        engine.OnPurchased(new(engine.ProductDatas!.Find(Product)!.ProductDefinition, "forged", "no receipt"));
        await player.Tap(Buy);
        await player.Confirm("処理途中の購入を復元します");
        await player.Confirm("レシートの検証に失敗しました");
        await player.WaitForTitle();
        Assert.False(engine.HasRestoreInfo);
    }

    [Fact]
    public async Task A_payment_in_error_is_told_once_and_one_on_another_platform_ends_at_the_title()
    {
        await using var player = await Session.AtHome();
        var wire = new Wiretap(player);
        var check = new ResponseCheckTransaction();
        wire.Answer(Check, () => check);
        wire.Refuse("api/product/commit_purchase");
        OpenStore();
        await player.GoToPay(Product);
        await player.Tap("btnOk");
        await player.Read("もう一度購入する必要はありません");
        await player.Screenshot("shop/outstanding");
        await player.Confirm("もう一度購入する必要はありません");
        Assert.True(PurchaseManager.IsExistInterruptInfo);

        check = Open("error", PaxoraPurchase.Info.PaxoraPaymentID);
        await player.Tap(Buy);
        await player.Confirm("決済処理においてエラーが発生しました");
        Assert.Empty(FreeStore.Open);
        await player.Tap(Buy);
        await Decline(player);
        Assert.Equal([true, false],
            wire.Sent<RequestDeletePayment>(Delete)
                .Select(static call => call.Message.Contains("hasNotDisplayReceipt:True")));

        check = new() { ErrorCode = 1 };
        await player.Tap(Buy);
        await player.Confirm("別プラットフォームで未決済");
        await player.WaitForTitle();
        Assert.Single(wire.Sent<RequestBeginPurchase>(Begin));
    }

    [Fact]
    public async Task The_points_of_a_platform_pay_without_a_store_and_an_open_order_is_committed()
    {
        await using var player = await Session.AtHome(
            static account => account.Deliver(account.Realm.Master.Rows<Master.MasterData2.Types.MProduct>()[0]));
        var wire = new Wiretap(player);
        Environment.CurrentAppStoreType = Environment.AppStoreType.Orvex;
        OpenStore();
        await player.WaitFor(Buy);
        await player.Screenshot("shop/points");
        await player.Tap(Buy);
        await player.Confirm(Question);
        await player.Confirm("ポイントチャージ画面に遷移しますか？", "btnCancel");

        var user = (await player.WaitFor(API.UserGet())).Response.UserData;
        user.PaidCrystal = 4321;
        wire.Answer(PayWithPoints, () => new ResponsePayPurchaseOrvex { UserData = user });
        await player.Tap(Buy);
        await player.Confirm(Question);
        await player.Confirm("の購入が完了しました");
        Assert.Equal(4321, LocalUser.Instance.PaidCrystal.CurrentValue);
        Assert.Empty(wire.Sent<RequestBeginPurchase>(Begin));

        await player.Tap("history");
        await player.Read("購入日");
        await player.Tap("possessionToggle");
        await player.Read("失効日");
        await player.Screenshot("shop/points-history");
        await player.Back();
        await player.WaitForFront<PurchaseView>();

        const string Commit = "api/paxora/commit_transaction";
        wire.Answer(Check, static () => Open("order", "seven"));
        wire.Answer(Commit, static () => new ResponseCommitTransaction());
        await player.Tap(Buy);
        await player.Confirm("処理途中の購入を復元します");
        await player.Confirm("復元することに成功しました");
        await player.Confirm("を検出しました");
        await Decline(player);
        Assert.Equal("seven", Assert.Single(wire.Sent<RequestCommitTransaction>(Commit)).PaymentIdForPaxora);
        Assert.Single(wire.Sent<RequestDeletePayment>(Delete));
    }
}
