using Nerith.Game.Tests.Battle;
using Nerith.Home;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.Robot.TestPlayer;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

/// <summary>The mark of the keys is always somewhere, and returns to where it was.</summary>
public sealed class KeyFrameTests
{
    [Fact]
    public async Task A_story_reads_on_after_its_menu_was_left_by_keys()
    {
        await using var player = await Story.Play("TALK name=3 | | | | こんにちは\nTALK name=3 | | | | さようなら");
        var line = await player.WaitForLine();
        await player.ChooseByKeys("menuToggle");
        await player.ChooseByKeys("btnSkip");
        await player.Read("スキップ");
        await player.Wait(1);
        await player.Back();
        await player.Wait(1);
        Assert.Equal("btnSkip", KeysAt);
        await player.Back();
        await player.Wait(1);
        await player.Press(Key.Enter);
        await player.WaitFor(() => Reader.Line is not null && Reader.Line != line, "the next line");
    }

    [Fact]
    public async Task The_side_menu_has_the_mark_where_it_was_left()
    {
        await using var player = await Session.AtHome();
        await player.ChooseByKeys("menuButton");
        await player.ChooseByKeys("settingButton");
        await player.WaitForFront<GameSettingView>();
        await player.Wait(1);
        await player.Back();
        await player.Wait(1);
        Assert.Equal("settingButton", KeysAt);
    }

    /// <summary>Whatever opens it, also a button that doesn't belong to the screen.</summary>
    [Theory]
    [InlineData("menuButton", "menuButton")]
    [InlineData("menuButton", null)]
    [InlineData("friendButton", null)]
    public async Task What_has_opened_a_window_has_the_mark_again_when_that_closes(string opener, string? closer)
    {
        await using var player = await Session.AtHome();
        await player.ChooseByKeys("hideUIButton");
        await player.Press(Key.Escape);
        await player.ChooseByKeys("menuButton");
        await player.Wait(1);
        if (opener != "menuButton")
        {
            await player.ChooseByKeys(opener);
            await player.WaitForFront<FriendTopView>();
            await player.Wait(1);
        }
        if (closer is null)
            await player.Back();
        else
            await player.ChooseByKeys(closer);
        await player.WaitForFront<HomeTopView>();
        await player.Wait(1);
        Assert.False(Header.Instance.IsMenuOpen);
        Assert.Equal("menuButton", KeysAt);
    }

    [Fact]
    public async Task Keys_begin_at_the_first_answer_of_a_story_and_no_hasty_press_chooses_it()
    {
        await using var player = await Story.Play(ReadingTests.Choice);
        for (var press = 0; press < 12; press++)
        {
            await player.Press(Key.Enter);
            await player.Wait(0.25);
        }
        Assert.True(Story.Host.ScenarioExecutor.IsSelectWaiting);
        await player.Wait(1.2);
        await player.Press(Key.Enter);
        await player.Wait(0.2);
        Assert.True(Story.Host.ScenarioExecutor.IsSelectWaiting);
        Assert.Equal("choice0", KeysAt);
        await player.Picture("keys/answers");
        await player.Press(Key.Down);
        await player.Wait(0.2);
        Assert.Equal("choice1", KeysAt);
        await player.Press(Key.Up);
        await player.Press(Key.Enter);
        Assert.Equal("一", await player.WaitForLine());
    }

    [Fact]
    public async Task Keys_reach_the_picture_of_a_campaign()
    {
        await using var player = await Session.AtHome();
        MainCanvas.AddHomeCampaignView([new() { Id = 1, ImageName = "event_9.png", Type = (int)CampaignType.Shop, Value = -3 }]);
        await player.WaitForFront<CampaignView>();
        await player.Wait(1);
        await player.Press(Key.Up);
        await player.Press(Key.Up);
        await player.Press(Key.Enter);
        await player.WaitForFront<ShopListView>();
    }

    [Fact]
    public async Task A_battle_marks_the_target_again_after_its_menu_and_the_question_to_give_up()
    {
        await using var player = await HudScenes.Ordinary.Start();
        await player.WaitForTurn();
        await player.Wait(0.5);
        await player.Press((Key)'1');
        await player.Wait(1);
        var target = Selection.Current;
        await player.Press((Key)'m');
        await player.Wait(1);
        Assert.NotEqual("nothing", KeysAt);
        await player.ChooseByKeys("btnRetire");
        await player.Wait(1);
        Assert.Equal("btnCancel", KeysAt);
        await player.Back();
        await player.Wait(1);
        Assert.Equal("btnRetire", KeysAt);
        await player.Back();
        await player.Wait(1);
        Assert.Same(target, Selection.Current);
        Assert.True(Selection.IsReady);
        await player.Press(Key.Enter);
        await player.WaitFor(static () => !Fighting.Manager!.IsUserInput, "the command to be taken");
    }

    [Fact]
    public async Task A_storys_menu_begins_at_skip_and_keeps_the_mark()
    {
        await using var player = await Story.Play("TALK name=3 | | | | こんにちは");
        await player.WaitForLine();
        await player.ChooseByKeys("menuToggle");
        await player.Wait(1);
        Assert.Equal("btnSkip", KeysAt);
        foreach (var key in new[] { Key.Left, Key.Left, Key.Left, Key.Down, Key.Left })
            await player.Press(key);
        Assert.Equal("btnAuto", KeysAt);
    }

    [Theory]
    [InlineData(SceneType.Main, "UI_view_home")]
    [InlineData(SceneType.Communicate, "UI_view_heroine")]
    public async Task Any_key_only_brings_a_hidden_interface_back(SceneType scene, string screen)
    {
        await using var player = await Session.In(scene);
        await player.WaitFor(() => player.CanTap("hideUIButton"), "the button that hides the interface");
        foreach (var key in new[] { Key.Enter, Key.Left, Key.Up, Key.Escape })
        {
            await player.ChooseByKeys("hideUIButton");
            await player.Wait(0.5);
            Assert.False(player.CanTap("hideUIButton"));
            await player.Press(key);
            await player.Wait(0.5);
            Assert.Equal("hideUIButton", KeysAt);
            Assert.Equal(screen, MainCanvas.Instance.CurrentView!.Node.Name.Replace("(Clone)", ""));
            Assert.Equal(0, Dialog.Instance.DialogCount);
        }
    }

    [Fact]
    public async Task The_back_key_leads_from_the_targets_to_the_commands_and_only_then_asks_to_give_up()
    {
        await using var player = await HudScenes.Ordinary.Start();
        await player.WaitForTurn();
        await player.Wait(0.5);
        await player.Press((Key)'2');
        await player.Wait(1);
        await player.Press(Key.Down);
        Assert.Equal("skill1", Selection.Current!.Node.Parent!.Name);
        await player.Press(Key.Up);
        await player.Back();
        await player.Wait(0.5);
        Assert.Equal(0, Dialog.Instance.DialogCount);
        Assert.Equal("skill1", Selection.Current!.Node.Parent!.Name);
        Assert.False(IsAiming());
        await player.Press(Key.Enter);
        await player.Wait(1);
        Assert.True(IsAiming());
        await player.Back();
        await player.Back();
        await player.Read("リタイアしますか");

        static bool IsAiming() => HudScenes.Hud.Binding.SelectorPlates.Any(static plate => plate.Node.ActiveSelf);
    }

    [Fact]
    public async Task Arrows_go_straight_down_the_menu_and_from_goods_to_the_tabs_above_them()
    {
        await using var player = await Session.AtHome();
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.SHOP);
        await player.ChooseByKeys("menuButton");
        await player.Wait(1);
        foreach (var entry in new[] { "itemButton", "campaignButton", "helpButton", "dataDownloadButton" })
        {
            Assert.Equal(entry, KeysAt);
            await player.Press(Key.Down);
            await player.Frames(2);
        }
        await player.Back();
        await player.ChooseByKeys("shopToggle");
        await player.WaitForFront<ShopListView>();
        await player.Wait(1);
        await player.Press(Key.Up);
        await player.Frames(2);
        Assert.EndsWith("Tab", KeysAt);
    }

    [Fact]
    public async Task Keys_begin_at_no_answer_that_leaves_or_loses_something()
    {
        await using var player = await Session.AtHome();
        await player.Press(Key.Up);
        Action[] questions =
        [
            static () => BackButtonManager.Instance.Click(),
            static () => FriendUtility.ReleaseFollow("1"),
            static () => FriendUtility.ReleaseFollower("1"),
            static () =>
            {
                Registrant.Doubt();
                Registrant.AskIfDoubted().Subscribe();
            }
        ];
        foreach (var ask in questions)
        {
            ask();
            await player.WaitFor("btnCancel");
            await player.Wait(1);
            Assert.Equal("btnCancel", KeysAt);
            await player.Press(Key.Enter);
            await player.WaitUntilGone("btnCancel");
        }
        Assert.Equal("Main", Scenes.Active.Name);
    }

    [Fact]
    public async Task A_name_that_was_typed_outlives_the_back_key()
    {
        await using var player = await Session.AtHome();
        Dialog.Instance.AddInputUserNameDialog(new("アオバ")).Subscribe();
        await player.WaitFor("inputField");
        await player.Wait(1);
        await player.Type("ミナト");
        await player.Back();
        await player.Wait(0.5);
        await player.Press(Key.Enter);
        await player.WaitUntilGone("inputField");
        Assert.Equal("ミナト", LocalUser.Instance.UserName.CurrentValue);
    }

    [Fact]
    public async Task Where_a_press_anywhere_begins_the_mark_surrounds_the_words_that_say_so()
    {
        await using var player = await Session.AtTitle();
        await player.Press(Key.Up);
        await player.Wait(1);
        var ring = Scenes.FindFirst<SelectionRing>()!;
        Assert.True(ring.Node.Get<Shape>()!.Enabled);
        Assert.InRange(((Quadnode)ring.Transform).Width, 700, 760);
        await player.Picture("keys/title");
    }

    [Fact]
    public async Task Arrow_keys_turn_the_pages_of_a_guide()
    {
        await using var player = await Session.AtHome();
        Utility.TutorialDialogs(Utility.TUTORIAL_TIPS_GACHA_TOP);
        await player.WaitFor("nextButton");
        // The first key only shows where the keys are.
        await player.Press(Key.Up);
        await player.Wait(1);
        var first = player.Texts();
        await player.Press(Key.Right);
        await player.Wait(0.5);
        Assert.NotEqual(first, player.Texts());
        await player.Press(Key.Left);
        await player.Wait(0.5);
        Assert.Equal(first, player.Texts());
    }

    [Fact]
    public async Task Enter_leads_through_a_skipped_quest_and_closes_the_level_up_of_the_season_pass()
    {
        var skip = Havoc.Places.Single(static place => place.Name == "skip");
        await using var player = await Session.As(skip.Needs + (static account => account.GainTierXp(GameDefine.BATTLEPASS_RANK_UP_NEED_XP - 1)),
            static player =>
            {
                LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
                return player.WaitForHome();
            }, new ServerOptions(ContentFolder.Public, HasResidents: true));
        await skip.Enter(player, new Random(1));
        await Pass<BattlePassGetRewardAnimView>(isThere: true);
        await Pass<BattlePassGetRewardAnimView>(isThere: false);

        async Task Pass<T>(bool isThere)
        {
            for (var press = 0; MainCanvas.Instance.CurrentView is T != isThere; press++)
            {
                Assert.True(press < 20, $"Enter leads no further than {MainCanvas.Instance.CurrentView}.");
                await player.Press(Key.Enter);
                await player.Wait(1);
            }
        }
    }
}
