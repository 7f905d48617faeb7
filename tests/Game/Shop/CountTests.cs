using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Game.Tests.Dialogs;

public sealed class CountTests
{
    readonly List<(DialogResponse, int)> decided = [];

    static CountDialogView Shown => Dialog.Instance.AddDialogPresenter!.Node.Get<CountDialogView>()!;

    [Fact]
    public async Task Each_picker_keeps_to_its_bounds()
    {
        await using var player = await Session.LoggedIn();
        var (dialog, tea) = (Dialog.Instance, MasterData.GetMItem(1)!);
        // The newcomer has 100 stamina, 10 skip tickets, and none of the 100 tiers.
        (Observable<DialogResponse> Picker, int Start, int Least, int Most)[] pickers =
        [
            (dialog.AddAmountDialog("", tea, 20, 7, null), 7, 1, 7),
            (dialog.AddAmountDialog("", tea, -3, 12000, null), 1, 1, 9999),
            (dialog.AddAmountDialog("", tea, 2, 5, null, isSetZero: true), 2, 0, 5),
            (dialog.AddAmountDialog("", tea, 2, -1, null), 1, 1, 1),
            (dialog.AddTierPurchaseDialog(null), 1, 1, 100),
            (dialog.AddPieceAmountDialog("", new() { CharacterId = 1 }, "", "", 0, 6, null), 0, 1, 6),
            (dialog.AddPieceAmountDialog("", new() { CharacterId = 1 }, "", "", 1, 0, null), 0, 0, 0),
            (dialog.AddQuestAutoDialog(new("", 101), null), 0, 0, 0),
            (dialog.AddQuestAutoDialog(new("", 0), null), 1, 1, 99),
            (dialog.AddQuestAutoDialog(new("", 1), null), 1, 1, 100),
            (dialog.AddQuestAutoDialog(new("", 10, 3), null), 1, 1, 3),
            (dialog.AddQuestSkipDialog(new("", 0), null), 0, 0, 10),
            (dialog.AddQuestSkipDialog(new("", 30), null), 0, 0, 3),
        ];
        foreach (var (picker, start, least, most) in pickers)
        {
            using var open = picker.Subscribe();
            var first = Shown.Amount;
            Shown.CountUp(20000);
            var highest = Shown.Amount;
            Shown.CountDown(20000);
            Assert.Equal((start, least, most), (first, Shown.Amount, highest));
        }
    }

    [Theory]
    [InlineData(false, "200", "0")]
    [InlineData(true, "-300", "500")]
    public async Task Free_crystals_are_spent_first_where_they_count(bool isPaidOnly, string paid, string free)
    {
        await using var player = await Session.LoggedIn();
        Dialog.Instance.AddAmountDialog("", AmountDialogSheet.GoodsOf(204), 4, 9, 300, 500, isPaidOnly, null).Subscribe();
        Assert.Equal((paid, free), (After("paidGem"), After("freeGem")));

        static string After(string row) => Shown.Node.FindBelow(row)!.FindBelow("after")!.Get<Text>()!.Value;
    }

    [Fact]
    public async Task A_cancel_reports_the_start_and_a_shortage_reports_nothing()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var (goods, shortages, exchanged) = (AmountDialogSheet.GoodsOf(304), 0, new List<int>());
        Dialog.Instance.AddAmountDialog("", goods, 2, 5, 10000, Decide).Subscribe();
        await player.Tap("btnPlus");
        await player.Back();
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
        Dialog.Instance.AddAmountDialog("", goods, 1, 0, 0, Decide, () => shortages++).Subscribe();
        await player.Read("Lumeが足りません");
        await player.Tap("btnOk");
        foreach (var button in (string[])["btnOk", "btnCancel"])
        {
            await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
            Dialog.Instance.AddExchangeAmountDialog(AmountDialogSheet.Hearts, 2, 2).Subscribe(exchanged.Add);
            await player.Tap(button);
        }
        await player.WaitFor(() => exchanged.Count == 2, "both answers");
        Assert.Equal([(DialogResponse.No, 2)], decided);
        Assert.Equal([2, 0], exchanged);
        Assert.Equal(1, shortages);
    }

    [Fact]
    public async Task Runs_that_the_stamina_no_longer_covers_are_asked_about()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        Dialog.Instance.AddQuestAutoDialog(new("光の泉", 10), Decide).Subscribe();
        await player.Tap("btnPluses");
        LocalUser.Instance.UpdateStamina(99);
        foreach (var button in (string[])["btnCancel", "btnOk"])
        {
            Assert.Empty(decided);
            await player.Tap("btnOk");
            await player.Tap($"UI_SubWin_OP(Clone)/{button}");
            await player.WaitFor(static () => Dialog.Instance.DialogCount < 2, "the question to close");
        }
        Assert.Equal([(DialogResponse.Yes, 10)], decided);
    }

    [Theory]
    [InlineData(1, 20, 2)]
    [InlineData(10, 20, 11)]
    [InlineData(1, 1, 1)]     // nothing to raise: straight to OK
    public async Task The_first_use_is_guided_to_its_end(int forced, int limit, int amount)
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        TutorialFlag.Instance.SetForceNumSelectPlus(true, forced);
        Dialog.Instance.AddAmountDialog("アイテム個数選択", MasterData.GetMItem(21)!, 1, limit, Decide).Subscribe();
        await player.Back();
        if (limit > 1)
        {
            await player.WaitFor("highlightObject");
            await player.Picture("dialogs/amount-tutorial");
            await player.Tap(forced == 1 ? "btnPlus(Clone)" : "btnPluses(Clone)");
        }
        await player.Tap("btnOk(Clone)");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
        Assert.Equal([(DialogResponse.Yes, amount)], decided);
        Assert.False(TutorialFlag.Instance.IsForceNumSelectPlus());
    }

    void Decide(DialogResponse response, int amount) => decided.Add((response, amount));
}
