/*
 * Checks how the server sells crystals against store receipts: one booking per receipt, the
 * monthly limit by age, the purchase history and the debug grant. A purchase takes two calls. The
 * first, begin_purchase, hands out a payment id, and commit_purchase then brings that id together
 * with a receipt and its signature. Paid makes the first call and builds the second without
 * sending it, so that a test can change, repeat or misdirect it. xUnit creates the class anew for
 * each test case, so each has its own server, players and clock.
 */
using Google.Protobuf;
using Nerith.Api.Product;

namespace Nerith.Server.Tests;

public sealed class PaymentTests : IDisposable
{
    const int Child = 1, Adult = 3, For3000Yen = 4, For10000Yen = 6;
    /// <summary>
    /// The product id carries the amounts: varcite_1500_200 brings 1500 paid and 200 free crystals.
    /// Tests replace that part to get other receipts, while the order id stays "one".
    /// </summary>
    const string Receipt = """{"orderId":"one","productId":"varcite_1500_200"}""";

    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Draws a new payment token from the player's server-side state for each request, because the
    /// payment calls are refused without one.
    /// </summary>
    static Visitor LoggedIn(Device device) =>
        device.Visit() with { PaymentToken = device.Read(static player => player.State<PaymentLogins>().NewToken()) };

    static T Call<T>(Device device, string operation, IMessage request) where T : IMessage, new() =>
        device.Call<T>("product/" + operation, request, LoggedIn(device));

    static GameError? Refusal(Device device, string operation, IMessage request) =>
        device.Refusal("product/" + operation, request, LoggedIn(device));

    static RequestBeginPurchase Beginning(int age) => new() { ProductId = For3000Yen, AgeRange = age };

    /// <summary>
    /// Calls the server at once to open a payment, so the age given here is already told even if
    /// the commit is never sent. The signature is made over exactly the receipt passed in, so
    /// whatever its text, a refusal has to come from the content.
    /// </summary>
    static RequestCommitPurchase Paid(Device device, string receipt = Receipt, int age = Adult) => new()
    {
        PaymentIdForPaxora = Call<ResponseBeginPurchase>(device, "begin_purchase", Beginning(age)).PaymentIdForPaxora,
        PlatformReceipt = receipt, AndroidSignature = StoreSignature.Of(receipt, StoreSignature.Key!)
    };

    [Fact]
    public void A_receipt_is_booked_once_and_for_one_account()
    {
        var device = server.NewPlayer();
        var thief = server.NewPlayer();
        var before = device.User;
        var commit = Paid(device);
        Call<ResponseCommitPurchase>(device, "commit_purchase", commit);
        // Sending the same commit again is accepted but must not add crystals a second time.
        Call<ResponseCommitPurchase>(device, "commit_purchase", commit);
        // A new payment with the old receipt adds nothing either: after three commits the gain is
        // still 1500 and 200, and the month's spending is 3000 yen.
        var after = Call<ResponseCommitPurchase>(device, "commit_purchase", Paid(device)).UserData;

        Assert.Equal((1500, 200, 3000),
            (after.PaidCrystal - before.PaidCrystal, after.FreeCrystal - before.FreeCrystal, after.PurchaseMonth));
        // The thief has opened a payment of their own, so what fails is the receipt, whose order
        // is already booked for the other account.
        Assert.Equal(ErrorCode.PaxoraReceiptVerificationFailed, Refusal(thief, "commit_purchase", Paid(thief))?.Code);
    }

    [Fact]
    public void A_changed_receipt_is_worth_nothing()
    {
        var device = server.NewPlayer();
        var commit = Paid(device);
        // The text changes after signing, so the signature no longer fits it.
        commit.PlatformReceipt = Receipt.Replace("1500_200", "5000_1200");
        Assert.Equal(ErrorCode.PaxoraReceiptVerificationFailed, Refusal(device, "commit_purchase", commit)?.Code);
    }

    [Theory]
    [InlineData("no receipt")]
    [InlineData("""{"productId":"varcite_1500_200"}""")]
    [InlineData("""{"orderId":"one","productId":"varcite_9999999_0"}""")]
    public void A_signature_alone_makes_no_receipt(string receipt)
    {
        var device = server.NewPlayer();
        Assert.Equal(ErrorCode.PaxoraReceiptVerificationFailed,
            Refusal(device, "commit_purchase", Paid(device, receipt))?.Code);
    }

    [Fact]
    public void A_receipt_brings_what_was_paid_for_and_only_on_the_players_own_payment()
    {
        var device = server.NewPlayer();
        var thief = server.NewPlayer();
        var before = device.User.PaidCrystal;
        // The payment was begun for the 3000 yen product, but the receipt names varcite_80_0. The
        // 80 crystals credited below show that the receipt decides.
        var commit = Paid(device, Receipt.Replace("1500_200", "80_0"));
        // Gives the thief an open payment too, so the refusal is about using someone else's
        // payment id and not about having none.
        Paid(thief);
        Assert.Equal(ErrorCode.PaxoraGetPaymentFailed, Refusal(thief, "commit_purchase", commit)?.Code);
        Assert.Equal(before + 80, Call<ResponseCommitPurchase>(device, "commit_purchase", commit).UserData.PaidCrystal);
    }

    [Theory]
    [InlineData(Child)]
    [InlineData(0)]    // who tells no age counts as the youngest
    public void The_limit_of_a_month_holds_until_the_next_but_never_against_what_is_paid(int age)
    {
        var device = server.NewPlayer();
        var commit = Paid(device, age: age);
        Call<ResponseCommitPurchase>(device, "commit_purchase", commit);
        // A child who now claims to be an adult is still held to the limit; the age told first
        // counts.
        Assert.Contains("上限", Refusal(device, "begin_purchase", Beginning(age == Child ? Adult : age))?.Message);
        // Beginning with a receipt that is already paid passes although the month's limit is
        // reached.
        Assert.Null(Refusal(device, "begin_purchase",
            new RequestBeginPurchase { PlatformReceipt = commit.PlatformReceipt, AndroidSignature = commit.AndroidSignature }));

        // One second before six in the morning of 1 July at UTC+9 it still counts as June; the
        // next second opens the new month.
        server.Now = new DateTimeOffset(2026, 7, 1, 5, 59, 59, TimeSpan.FromHours(9)).ToUniversalTime();
        Assert.NotNull(Refusal(device, "begin_purchase", Beginning(age)));
        server.Now += TimeSpan.FromSeconds(1);
        Assert.Null(Refusal(device, "begin_purchase", Beginning(age)));
    }

    [Fact]
    public void An_age_that_was_told_holds_also_when_the_purchase_was_refused()
    {
        var device = server.NewPlayer();
        var tooDear = new RequestBeginPurchase { ProductId = For10000Yen, AgeRange = Child };
        Assert.Contains("上限", Refusal(device, "begin_purchase", tooDear)?.Message);
        tooDear.AgeRange = Adult;
        Assert.Contains("上限", Refusal(device, "begin_purchase", tooDear)?.Message);
    }

    [Fact]
    public void The_history_has_pages_and_spends_the_oldest_crystals_first()
    {
        var device = server.NewPlayer(static player =>
        {
            // With the balance at zero, the crystals come only from the twelve deliveries below.
            player.User.PaidCrystal = 0;
            for (var i = 0; i < 12; i++)
                player.Deliver(player.Realm.Master.Rows<Master.MasterData2.Types.MProduct>()[0]);
            player.User.PaidCrystal -= 100;
        });
        var page = Call<ResponseGetHistory>(device, "get_history", new RequestGetHistory { Type = 1, PageNo = 2 });
        Assert.Equal(2, page.TotalPageNum);
        // Twelve purchases fill two pages, and the second holds the two oldest, newest first.
        // Spending 100 empties the oldest and takes 20 from the next, which leaves 60 of its 80.
        Assert.Equal([60, 0], page.PurchaseList.Select(static purchase => purchase.Remain));
    }

    [Fact]
    public void Crystals_are_granted_only_for_development_and_sold_only_after_the_login()
    {
        var device = server.NewPlayer();
        var wish = new Api.Debugcrystal.RequestAddCrystal { Quantity = 5 };
        // This visit carries no payment token, unlike those made through Refusal and Call above.
        Assert.NotNull(device.Refusal("product/begin_purchase", Beginning(Adult)));
        Assert.NotNull(device.Refusal("debugcrystal/add_crystal", wish));
        server.Dispatcher.Realm.IsForDevelopment = true;
        Assert.Null(device.Refusal("debugcrystal/add_crystal", wish));
    }
}
