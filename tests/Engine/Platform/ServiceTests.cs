namespace Nerith.Engine.Tests;

public sealed class ServiceTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("services").FullName;

    public ServiceTests()
    {
        DataFolder.Use(folder);
        Loop.Start();
    }

    public void Dispose()
    {
        Loop.Stop();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("https://example.com/help?a=1", true)]
    [InlineData("http://127.0.0.1:8080/news", true)]
    [InlineData("http://example.com", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("game://run/1", false)]
    [InlineData("-version", false)]
    [InlineData("", false)]
    public void Only_secure_pages_are_opened(string address, bool isOpened)
    {
        var former = Device.Browser;
        var opened = false;
        Device.Browser = _ => opened = true;
        try
        {
            // Both the answer and the call are checked, so a refused address must never reach the
            // browser.
            Assert.Equal(isOpened, Device.OpenPage(address));
            Assert.Equal(isOpened, opened);
        }
        finally
        {
            Device.Browser = former;
        }
    }

    sealed class HandClock : TimeProvider
    {
        public long Seconds;

        /// <summary>
        /// One tick is one second, so Seconds can be set in the same unit that reminders are
        /// planned in.
        /// </summary>
        public override long TimestampFrequency => 1;

        public override long GetTimestamp() => Seconds;
    }

    [Fact]
    public void A_reminder_comes_in_its_time_and_makes_way_for_another_of_its_id()
    {
        var former = Reminders.Show;
        var shown = new List<string>();
        var clock = new HandClock();
        Reminders.Show = (_, text) => shown.Add(text);
        Time.Clock = clock;
        try
        {
            Reminders.Plan(0, "Miravale", "early", 10);
            Reminders.Plan(0, "Miravale", "late", 20);
            Reminders.Plan(1, "Miravale", "never", 10);
            Reminders.Cancel(1);
            // At 15 the replaced reminder, due at 10, would already have come; the one that took
            // its id is due at 20.
            clock.Seconds = 15;
            Loop.Step(1);
            Assert.Equal((ReminderState.Planned, 0), (Reminders.StateOf(0), shown.Count));
            clock.Seconds = 20;
            Loop.Step(1);
            // A second step at the same time proves that a shown reminder does not come again.
            Loop.Step(1);
            Assert.Equal(["late"], shown);
            Assert.Equal(ReminderState.Shown, Reminders.StateOf(0));
        }
        finally
        {
            Reminders.Show = former;
        }
    }

    sealed class Buyer(bool closes) : IStoreListener
    {
        public List<string> Bought { get; } = [];
        public void OnInitialized(IStore store) => Bought.Add("ready");
        public void OnInitializeFailed(StoreFailure reason) => Bought.Add($"{reason}");
        public void OnPurchaseFailed(StoreProduct product, int reason) { }

        public bool OnPurchased(StorePurchase purchase)
        {
            Bought.Add(purchase.Product.StoreId);
            return closes;
        }
    }

    [Fact]
    public void A_purchase_stays_open_until_it_is_confirmed()
    {
        // Each visit builds a new store, so an open purchase has to outlive the store object. The
        // first visit leaves it open, the second gets it again without buying and closes it, and
        // the third hears only "ready".
        List<string> Visit(bool closes, string? buys = null)
        {
            var store = new FreeStore("key", static (_, answer) => answer(true));
            var buyer = new Buyer(closes);
            store.Initialize([new StoreProduct("1", "crystals.100")], buyer);
            if (buys is not null)
                store.Purchase(buys);
            Assert.Empty(buyer.Bought);
            Loop.Step(1);
            Loop.Step(1);
            return buyer.Bought;
        }

        Assert.Equal(["ready", "crystals.100"], Visit(closes: false, buys: "1"));
        Assert.Equal(["ready", "crystals.100"], Visit(closes: true));
        Assert.Equal(["ready"], Visit(closes: true));
    }
}
