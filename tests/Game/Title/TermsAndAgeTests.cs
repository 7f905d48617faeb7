using Nerith.Download;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Dialogs;

public sealed class TermsAndAgeTests
{
    public static readonly MProductAge[] Brackets =
    [
        new() { Id = 1, LowAge = 0, UpperAge = 12, PurchaseLimit = 5000 },
        new() { Id = 2, LowAge = 13, UpperAge = 17, PurchaseLimit = 20000 },
        new() { Id = 3, LowAge = 18, UpperAge = 999, PurchaseLimit = -1 }
    ];

    [Fact]
    public async Task The_terms_are_accepted_only_after_they_were_read_to_their_end()
    {
        await using var player = await Session.Offline();
        var answers = new List<DialogResponse>();
        Dialog.Instance.AddTermsOfServicesConfirmDialog().Subscribe(answers.Add);
        foreach (var turns in new[] { 1, 100 })
        {
            await player.Wait(0.5);
            await player.Tap("btnAgree");
            await player.WaitFor("toastText");
            await player.Tap("btnRead");
            await player.Wait(0.5);
            await player.Wheel("textScroll", turns);
            await player.Wait(1);
            await player.Back();
            Assert.Empty(answers);
        }
        await player.Tap("btnAgree");
        await player.Wait(0.5);
        Assert.Equal([DialogResponse.Yes], answers);
    }

    [Fact]
    public async Task A_text_that_is_seen_whole_counts_as_read()
    {
        await using var player = await Session.Offline();
        var (text, told) = (new TextScrollPartsArgument { Messages = ["第1条", "第2条"] }, new List<float>());
        text.ScrollChange.Subscribe(told.Add);
        Dialog.Instance.AddTermsOfServicesSubDialog(new() { TextScroll = text }).Subscribe();
        await player.Wait(0.5);
        Assert.Equal([0f], told);
    }

    [Theory]
    [InlineData(1, "btnOk", DialogResponse.Yes, 1)]
    [InlineData(1, "bracket[2] btnOk", DialogResponse.Yes, 3)]
    [InlineData(1, "bracket[2] btnCancel", DialogResponse.No, -1)]
    [InlineData(9, "bracket[1] btnOk", DialogResponse.Yes, 2)]   // none is chosen at first
    public async Task The_age_dialog_answers_with_the_chosen_bracket(int first, string taps, DialogResponse response,
        int chosen)
    {
        await using var player = await Session.Offline();
        SelectAgeTypeDialogResponse? answer = null;
        Dialog.Instance.AddSelectAgeTypeDialog(new(Brackets) { DefaultID = first }).Subscribe(given => answer = given);
        await player.Wait(0.5);
        Assert.Equal(first == 1, Dialog.Instance.AddDialogPresenter!.Node.FindBelow("btnOk")!.Get<Engine.Button>()!.Interactable);
        foreach (var control in taps.Split(' '))
            await player.Tap(control);
        await player.Wait(0.5);
        Assert.Equal(new(response, chosen), answer);
    }

    [Fact]
    public void Brackets_read_as_ages_and_limits() => Assert.Equal(
        ["13歳未満 月 5,000円まで", "13～17歳 月 20,000円まで", "18歳以上 制限なし"],
        Brackets.Select(age =>
            $"{SelectAgeTypeDialogToggle.TitleOf(age.LowAge, age.UpperAge)} {SelectAgeTypeDialogToggle.Explain(age.PurchaseLimit)}"));

    [Theory]
    [InlineData(1023, "1023 B")]
    [InlineData(1024, "1.0 KB")]
    [InlineData(943_717, "921.6 KB")]
    [InlineData(943_718, "0.9 MB")]
    [InlineData(3_221_225_472, "3.0 GB")]
    public void A_download_is_told_in_the_nearest_unit(long bytes, string text) =>
        Assert.Equal(text, AssetBundleDownloadManager.ByteSize(bytes));
}
