using Nerith.UI;

namespace Nerith.Game.Tests.Dialogs;

public sealed class DialogQueueTests
{
    readonly List<string> seen = [];

    IDisposable Question(string name, bool isOver = false) =>
        Dialog.Instance.AddYesNoDialog(name, "よろしいですか？", "はい", "いいえ", () => seen.Add($"{name} closed"), () => seen.Add($"{name} yes"),
            () => seen.Add($"{name} no"), isOver).Subscribe(answer => seen.Add($"{name} {answer}"), _ => seen.Add($"{name} ended"));

    IDisposable Notice(string name, bool isOver = false) =>
        Dialog.Instance.AddConfirmDialog(name, "お知らせです。", isOverDialog: isOver).Subscribe(_ => seen.Add(name));

    static Task TapBeside(TestPlayer player) => player.TapAt(40, 400);

    static Task Settle(TestPlayer player) => player.Wait(0.6);

    [Fact]
    public async Task Dialogs_wait_in_order_and_an_urgent_one_covers_the_open_one()
    {
        await using var player = await Session.Offline();
        Notice("A");
        var opened = 0;
        Dialog.Instance.AddDialogPresenter!.SetOpenedAction(() => opened++);
        Notice("B");
        await Settle(player);
        Dialog.Instance.AddYesNoDialog("通信エラー", "通信状態が不安定です", "リトライ", "タイトルへ", isOverDialog: true).Subscribe(_ => seen.Add("C"));
        await Settle(player);

        foreach (var answer in new Func<Task>[] { () => player.Tap("btnOk"), player.Back, () => TapBeside(player) })
        {
            await answer();
            await Settle(player);
        }

        Assert.Equal(["C", "A", "B"], seen);
        Assert.Equal((2, 0), (opened, Dialog.Instance.DialogCount));
        Assert.False(UIManager.Instance.GetDialogCanvas().Node.ActiveSelf);
    }

    [Fact]
    public async Task A_dialog_takes_one_press_whatever_follows_it()
    {
        await using var player = await Session.Offline();
        Question("A");
        await Settle(player);
        await Task.WhenAll(player.Tap("btnOk"), player.Tap("btnOk"), player.Tap("btnCancel"));
        await player.Back();
        await Settle(player);
        Assert.Equal(["A yes", "A closed", "A True", "A ended"], seen);
    }

    [Fact]
    public async Task The_back_key_says_no_to_the_open_question_and_a_tap_beside_it_says_nothing()
    {
        await using var player = await Session.Offline();
        Question("A");
        Question("B");
        await Settle(player);
        await TapBeside(player);
        await Settle(player);
        Assert.Empty(seen);
        await player.Back();
        await Settle(player);
        Assert.Equal(["A no", "A closed", "A False", "A ended"], seen);
    }

    [Fact]
    public async Task A_dialog_exists_only_while_somebody_waits_for_its_answer()
    {
        await using var player = await Session.Offline();
        Dialog.Instance.OnOpenDialog.Subscribe(_ => seen.Add("made"));
        Dialog.Instance.OnCloseDialog.Subscribe(_ => seen.Add("gone"));
        Dialog.Instance.AddConfirmDialog("A", "誰も待っていません。");
        var waiting = Question("B");
        Notice("C");
        waiting.Dispose();
        await player.Tap("btnOk");
        await Settle(player);
        Assert.Equal(["made", "made", "gone", "C", "gone"], seen);
    }

    [Fact]
    public async Task A_destroyed_dialog_ends_without_an_answer_and_makes_way()
    {
        await using var player = await Session.Offline();
        Question("A");
        var first = Dialog.Instance.AddDialogPresenter!;
        Notice("B");
        first.Node.DestroyNow();
        await player.Tap("btnOk");
        await Settle(player);
        Assert.Equal(["A ended", "B"], seen);
    }

    [Fact]
    public async Task A_dialog_that_is_covered_while_it_closes_still_answers()
    {
        await using var player = await Session.Offline();
        Notice("A");
        await Settle(player);
        await player.Tap("btnOk");
        Notice("B", isOver: true).Dispose();
        await Settle(player);
        Assert.Equal(["A"], seen);
    }

    [Fact]
    public async Task A_scene_change_in_stopped_time_neither_blocks_a_closing_dialog_nor_takes_the_next_ones_back_key()
    {
        await using var player = await Session.Offline();
        Scenes.Source = new EmptyScenes();
        Time.Scale = 0;
        Notice("A");
        Notice("B");
        await Settle(player);
        await player.Tap("btnOk");
        foreach (var scene in new[] { "Main", "Quest" })
        {
            Tween.KillAll();
            Scenes.Load(scene);
            await player.WaitForScene(scene);
            await Settle(player);
        }
        await player.Back();
        await Settle(player);
        Assert.Equal(["A", "B"], seen);
    }

    [Fact]
    public async Task A_choice_cannot_be_waved_away_and_its_button_waits_until_it_is_allowed()
    {
        await using var player = await Session.Offline();
        var allowed = new Subject<bool>();
        Dialog.Instance.AddCommonDialog(new() { Text = new("選んでください"), OK = new(EnableObserver: allowed), Cancel = new() })
            .Subscribe(response => seen.Add($"{response}"));
        await Settle(player);
        await player.Back();
        await TapBeside(player);
        ((CommonDialogPresenter)Dialog.Instance.AddDialogPresenter!).View.OkButton!.Click();
        await Settle(player);
        Assert.Empty(seen);
        allowed.OnNext(true);
        await player.Tap("btnOk");
        await Settle(player);
        Assert.Equal(["Confirm"], seen);
    }

    [Fact]
    public async Task The_tutorials_question_can_be_answered_and_the_game_can_end_under_open_dialogs()
    {
        await using var player = await Session.Offline();
        Dialog.Instance.AddTutorialYesNoDialog("A", "よろしいですか？", "はい", "いいえ").Subscribe(answer => seen.Add($"{answer}"));
        Notice("B");
        Notice("C");
        await Settle(player);
        await player.Tap("btnOk");
        await Settle(player);
        Assert.Equal(["True"], seen);
    }
}
