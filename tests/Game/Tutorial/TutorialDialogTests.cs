using System.Numerics;
using Nerith.Auralis;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialGuideCharaSkeletalManager;
using Speech = Nerith.General.TutorialSpeechDialogPresenter.Context;

namespace Nerith.Game.Tests.Tutorial;

public sealed class TutorialDialogTests
{
    static readonly Speech[] speech = [new(Utility.CHARA_GUIDE_A, "ひとつめ"), new(Utility.CHARA_GUIDE_B, "ふたつめ")];

    int answers;

    static Scenode Shown => Dialog.Instance.AddDialogPresenter!.Node;

    static Arrival Start() => Session.LoggedIn(static _ =>
    {
        Loading.Instance.Hide();
        return Task.CompletedTask;
    });

    static async Task TapAnywhere(TestPlayer player)
    {
        await player.TapAt(1300, 400);
        await player.Wait(0.5);
    }

    void Count() => answers++;

    [Fact]
    public async Task Pages_turn_by_button_arrow_swipe_and_back_key()
    {
        await using var player = await Start();
        Utility.TutorialDialogs([new("一", "いち", 1600), new("二", "に", 1600), new("三", "さん"), new("四", "よん", 1603)], Count);
        var (view, strip) = (Shown.Get<TutorialDialogView>()!, (Quadnode)Shown.FindBelow("strip")!.Transform);
        async Task Expect(Task action, int page, int picture)
        {
            await action;
            await player.Wait(0.5);
            Assert.Equal((page, -picture * strip.Width), (view.CurrentPage, strip.AnchoredPosition.X));
        }
        await Expect(player.Wait(0.5), 1, 0);
        Shown.Get<TutorialDialogPresenter>()!.CloseAction();
        await Expect(player.Wait(0), 1, 0);
        await Expect(player.Tap("nextButton"), 2, 0);
        await Expect(player.Drag("imageTextArea", -300, 0), 2, 0);
        await Expect(player.Drag("imageTextArea", -420, 260), 2, 0);
        await Expect(player.Drag("imageTextArea", -420, 40), 3, 0);
        await Expect(player.Tap("nextArrowButton"), 4, 1);
        await Expect(player.Back(), 3, 1);
        await Expect(player.Drag("imageTextArea", 420, 0), 2, 0);
        await player.Tap("nextButton");
        await player.Tap("nextButton");
        await player.Tap("closeButton");
        await player.Wait(0.5);
        Assert.Equal((1, 0), (answers, Dialog.Instance.DialogCount));
        Assert.Throws<ArgumentOutOfRangeException>(() => Dialog.Instance.AddTutorialDialogs([]));

        // The key leaves from the first page.
        Utility.TutorialDialogs([new("一", "いち", 1600), new("二", "に", 1600)], Count);
        await player.Tap("nextButton");
        await player.Back();
        await player.Wait(0.5);
        Assert.Equal(1, answers);
        await player.Back();
        await player.Wait(0.5);
        Assert.Equal((2, 0), (answers, Dialog.Instance.DialogCount));
    }

    [Fact]
    public async Task The_tutorial_ends_with_the_login()
    {
        await using var player = await Start();
        Utility.TutorialSpeechDialogs(speech, Utility.IS_UPPER, Count);
        Utility.TutorialDialogs([new("一", "いち", 1600)], Count);
        Dialog.Instance.AddTutorialSpeechDialogs(speech, Utility.IS_UPPER).Subscribe(_ => { }, _ => Count());
        UIManager.Instance.GetDialogCanvas().EmphasisButton(Snippet.Read("<Button/>"));
        LevelManager.Instance.ResetToFirstScene();
        await player.WaitForTitle();
        Assert.Equal((0, 0), (answers, Dialog.Instance.DialogCount));
        await player.Tap("btnTapStart");
    }

    [Fact]
    public async Task For_a_second_after_a_waiting_dialog_nothing_can_be_touched()
    {
        await using var player = await Start();
        var (taps, backs) = (0, 0);
        var below = Snippet.Read("<HitArea with='Button' fill='0'/>").Instantiate(Canvas.Create("Screen").Node);
        below.Get<Button>()!.Clicked.Subscribe(_ => taps++);
        BackButtonManager.RegisterBackAction(() => backs++);
        Utility.TutorialDialogsWithWait(Utility.TUTORIAL_IPU_BATTLE_001, Count);
        await player.Tap("closeButton");
        await player.Wait(0.75);
        await player.TapAt(100, 100);
        await player.Back();
        Assert.Equal((0, 0, 0), (answers, taps, backs));
        await player.Wait(0.7);
        await player.TapAt(100, 100);
        await player.Back();
        Assert.Equal((1, 1, 1), (answers, taps, backs));
    }

    [Fact]
    public async Task Speech_that_its_caller_ends_stays_on_its_last_line()
    {
        await using var player = await Start();
        Action? close = Count;
        Utility.TutorialSpeechDialogs(speech, Utility.IS_UPPER, ref close, Count);
        await player.Read("ひとつめ");
        for (var tap = 0; tap < 3; tap++)
            await TapAnywhere(player);
        await player.Back();
        await player.Read("ふたつめ");
        Assert.Equal(0, answers);
        close!();
        await player.Wait(1);
        Assert.Equal((2, 0), (answers, Dialog.Instance.DialogCount));
    }

    [Fact]
    public async Task Who_is_covered_or_waits_in_the_queue_neither_speaks_nor_takes_taps()
    {
        await using var player = await Start();
        Utility.TutorialSpeechDialogs(speech, Utility.IS_LOWER, Count);
        Utility.TutorialGuideCharaDialogs(Utility.TUTORIAL_GCSET_002_1, Count);
        await player.Wait(1);
        Dialog.Instance.AddYesNoDialog("通信エラー", "もう一度試しますか？", "はい", "いいえ", isOverDialog: true).Subscribe();
        await player.Wait(0.5);
        await TapAnywhere(player);
        await player.Tap("btnOk");
        await player.Wait(0.5);
        await player.Read("ひとつめ");
        Assert.Empty(SoundManager.Instance.VoicePlayer.Sounds);
        await TapAnywhere(player);
        await TapAnywhere(player);
        await player.Read("敵を選ぼう");
        Assert.Equal(1, answers);
        await TapAnywhere(player);
        Assert.Equal(2, answers);
    }

    [Fact]
    public async Task The_guide_ignores_taps_while_she_appears_and_acts_each_line()
    {
        await using var player = await Start();
        var (voiced, silent) = (Utility.TUTORIAL_GCSET_008_0[0], Utility.TUTORIAL_GCSET_008_3[0]);
        Utility.TutorialGuideCharaDialogs([voiced, silent, voiced], Count);
        var figure = Shown.Below<SkeletalPicture>(inactive: true)!;
        await player.Frames(2);
        await player.TapAt(1300, 400);
        await player.Read("先頭の頼れる人");
        Assert.Equal(("poseTalk", "lipsync"), (figure.Playing(PoseTrack), figure.Playing(LipsyncTrack)));
        await TapAnywhere(player);
        await player.Wait(4);
        Assert.Equal(("halfEyes", null, null), (figure.Playing(EyeTrack), figure.Playing(BlinkTrack), figure.Playing(LipsyncTrack)));
        await TapAnywhere(player);
        await player.WaitFor(() => figure.Playing(BlinkTrack) == "blink", "a blink");
        await TapAnywhere(player);
        Assert.Equal((1, false), (answers, SoundManager.Instance.VoicePlayer.IsPlaying()));
    }

    [Fact]
    public async Task Only_the_button_that_is_pointed_at_can_be_pressed_and_it_acts_once()
    {
        await using var player = await Start();
        var said = new List<bool>();
        Dialog.Instance.AddTutorialYesNoDialog("強化", "強化しますか？", "はい", "いいえ", yes: Count).Subscribe(said.Add);
        await player.WaitFor("highlightObject");
        var (ok, cancel) = (PositionOf("btnOk"), PositionOf("btnCancel"));
        await player.TapAt(cancel.X, cancel.Y);
        await player.Back();
        await player.Wait(0.5);
        Assert.Empty(said);
        await player.TapAt(ok.X, ok.Y);
        await player.Wait(0.5);
        Assert.Equal([true], said);
        Assert.Equal(1, answers);
        BackButtonManager.Instance.SetDisplay(true);
        Assert.False(BackButtonManager.Instance.IsDisplay(), "Something still holds the back key.");

        static Vector2 PositionOf(string name)
        {
            var position = ((Quadnode)Shown.FindBelow(name)!.Transform).ToScreen(default);
            return position with { Y = Display.Current!.Height - position.Y };
        }
    }

    [Fact]
    public async Task A_copy_covers_its_source_and_leaves_the_work_to_who_points()
    {
        await using var player = await Start();
        var page = Snippet.Read("""
            <Node at="top" size="400 200" offset="100 -50">
              <TextButton name="go" fill="20" with="TutorialEmphasisButton" sourceObject="." clicked="mark.Destroy"/>
              <TextButton name="mark" with="TutorialEmphasisButton"/>
            </Node>
            """).Instantiate(Canvas.Create("Screen").Node);
        Assert.Null(page.Find("mark")!.Get<TutorialEmphasisButton>()!.CreateTutorialClone());
        var copy = page.Find("go")!.Get<TutorialEmphasisButton>()!.CreateTutorialClone()!;
        Assert.Equal(((Quadnode)page.Find("go")!.Transform).Corners, ((Quadnode)copy.Transform).Corners);
        var taps = copy.Get<TutorialEmphasisButton>()!.AddTutorialEmphasisButtonEvent().ToLiveList();
        await player.Tap("go(Clone)");
        copy.DestroyNow();
        await player.Frames();
        Assert.Equal((1, true, true), (taps.Count, taps.IsCompleted, page.Find("mark") is not null));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public async Task A_how_to_panel_offers_ok_with_its_last_picture(int steps)
    {
        await using var player = await Session.Offline();
        var panel = Snippet.Read("""
            <DescriptionText fill="0">
              <Node name="panelObj" fill="0" active="false">
                <Image name="description"/><TextButton name="btnNext" at="bottom"/><TextButton name="btnOk" at="bottom"/>
              </Node>
            </DescriptionText>
            """).Instantiate(Canvas.Create("Screen").Node).Get<DescriptionText>()!;
        panel.SetOnFinish(Count);
        panel.Init([.. Enumerable.Range(1, steps).Select(static step => new DescriptionText.HowTo { Dy = step })]);
        for (var step = 1; step < steps; step++)
            await player.Tap("btnNext");
        Assert.Equal(steps, panel.Node.Below<Image>()!.Quad.AnchoredPosition.Y);
        await player.Tap("btnOk");
        await player.Frames();
        Assert.Equal((1, false), (answers, panel.IsAlive));
    }
}
