using Nerith.Home;
using Nerith.UI;

namespace Nerith.Game.Tests;

public sealed class BrokenPurchaseTests
{
    const int Product = 1, Crystals = 80, Adult = 3;
    const string Begin = "api/product/begin_purchase", Commit = "api/product/commit_purchase";
    const string Check = "api/paxora/check_transaction", Nowhere = "http://127.0.0.1:1/";

    static int Booked => Backstage.Own(static account => account.User.PaidCrystal);

    [Fact]
    public async Task Wherever_it_is_cut_off_it_is_booked_once_if_it_was_paid_and_else_not_at_all()
    {
        await using var player = await Session.ThroughTitle();
        var wire = new Wiretap(player);
        var server = Environment.Server;
        PurchasePresenter.Context.AgeType = Adult;

        (string Cut, bool IsPaid, Func<Task> Play)[] cases =
        [
            ("the server is gone at the beginning", false, () => FailToBegin(() => Environment.Server = Nowhere)),
            ("the answer to the beginning is lost", false, () => FailToBegin(() => wire.LoseAnswer(Begin))),
            ("the game is killed at the store's sheet", false, () => player.GoToPay(Product)),
            ("the player cancels at the store's sheet", false, async () =>
            {
                await player.GoToPay(Product);
                await player.Tap("btnCancel");
                await player.Confirm("の購入をキャンセルしました");
            }),
            ("the disk is full at the store's sheet", false, async () =>
            {
                await player.GoToPay(Product);
                var obstacle = FillDisk();
                await player.Tap("btnOk");
                await player.Confirm("空き容量をご確認ください");
                obstacle.Delete();
            }),
            ("the disk is full as all is booked", true, async () =>
            {
                await Pay(static () => FreeStore.Open.Count > 0);
                var obstacle = FillDisk();
                await player.Confirm("の購入が完了しました");
                obstacle.Delete();
                Assert.Single(FreeStore.Open);
            }),
            ("the game is killed as the store is paid", true, () => Pay(static () => FreeStore.Open.Count > 0)),
            ("the server is gone at the commit", true, () => FailToCommit(() => Environment.Server = Nowhere)),
            ("the answer to the commit is lost", true, async () =>
            {
                await player.GoToPay(Product);
                wire.LoseAnswer(Commit);
                await player.Tap("btnOk");
                await player.Confirm("の購入が完了しました");
                Assert.Empty(FreeStore.Open);
            }),
            ("nobody answers for a while after the commit", true, async () =>
            {
                await FailToCommit(() =>
                {
                    wire.LoseAnswer(Commit);
                    wire.LoseAnswer(Check);
                });
                // Who has paid is not asked to pay again.
                await player.Tap($"product{Product}/buy_button");
                await player.Confirm("の購入が完了しました");
                await player.Wait(1);
                Assert.DoesNotContain("購入確認", player.Texts());
                Assert.Empty(FreeStore.Open);
            }),
            ("the answer to its restore is lost as well", true, async () =>
            {
                await FailToCommit(() => Environment.Server = Nowhere);
                Environment.Server = server;
                wire.LoseAnswer(Commit);
                await player.Tap($"product{Product}/buy_button");
                await player.Confirm("処理途中の購入を復元します");
                await player.Confirm("復元することに成功しました");
                Assert.Empty(FreeStore.Open);
            }),
            ("the game is killed when all is booked", true, () => Pay(() => player.Texts().Contains("購入完了")))
        ];
        foreach (var (cut, isPaid, play) in cases)
        {
            var before = Booked;
            Header.Instance.GetPresenter.AddCrystalButtonClick();
            await play();
            Environment.Server = server;
            await StartAgain();

            var due = before + (isPaid ? Crystals : 0);
            Assert.Equal((cut, due, due, 0),
                (cut, Booked, LocalUser.Instance.PaidCrystal.CurrentValue, FreeStore.Open.Count));
        }

        // A folder in the file's place makes the write fail as a full disk does.
        static DirectoryInfo FillDisk() => Directory.CreateDirectory(DataFolder.At("store.json.next"));

        async Task FailToBegin(Action fault)
        {
            await player.Tap($"product{Product}/buy_button");
            await player.Read("を購入しますか？");
            fault();
            await player.Tap("btnOk");
            await player.Confirm("の購入に失敗しました");
        }

        async Task FailToCommit(Action fault)
        {
            await player.GoToPay(Product);
            fault();
            await player.Tap("btnOk");
            await player.Confirm("もう一度購入する必要はありません");
            Assert.Single(FreeStore.Open);
        }

        async Task Pay(Func<bool> until)
        {
            await player.GoToPay(Product);
            await player.Tap("btnOk");
            await player.WaitFor(until, "the moment of the kill");
        }

        async Task StartAgain()
        {
            await player.RestartGame();
            await player.Tap("btnTapStart");
            await player.WaitForHome();
            if (HomeManager.Instance.IsReady)
                return;
            await player.WaitFor("btnOk");
            if (player.Texts().Contains("購入完了"))
                await player.Confirm("の購入が完了しました");
            else
            {
                await player.Confirm("処理途中の購入を復元します");
                await player.Confirm("復元することに成功しました");
            }
            await player.WaitForHome();
        }
    }
}
