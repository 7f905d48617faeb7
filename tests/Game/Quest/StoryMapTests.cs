using Nerith.Game.Tests.Battle;
using Nerith.Quests;
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Travel;
using static Nerith.General.TutorialDefine;
using static Nerith.UI.QuestNode;

namespace Nerith.Game.Tests.Quests;

public sealed class StoryMapTests
{
    [Fact]
    public async Task A_scene_is_read_and_rewarded_once_and_its_map_then_opens_the_next_place()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Before(208));
        var crystals = Backstage.Own(static account => account.User.FreeCrystal);
        await player.Tap("mainQuestButton");
        await player.WaitForFront<QuestSelectView>();
        await player.Tap("208");
        await player.WaitForFront<ScenarioStartView>();
        await player.TapAt(888, 513);   // the costumes, which are locked
        await player.Read("シナリオを一度閲覧する事で");
        await player.Tap("voiceOff");
        await player.Tap("confirmButton");
        var told = (await player.ReadScenario()).flashParameters!;
        Assert.Equal(("3", "False", "False"), (told["$episode_no$"], told["$enable_voice$"], told["$enable_costume_change$"]));

        await player.Read("クリア報酬を入手しました！");
        await player.Screenshot("quests/reward");
        Assert.Contains("x50", player.Texts());
        await player.Tap("buttonEx");
        await player.WaitForFront<QuestSelectView>();
        Assert.Equal((Cleared, Locked), (LookOf(208), LookOf(209)));
        await player.Film("quests/opening", every: 0.17);
        await player.WaitFor(static () => LookOf(209) == New, "the next place");
        Assert.True(IsInMiddle(209));

        await player.Tap("208");
        await player.Read("獲得済み");
        await player.Tap("confirmButton");
        await player.ReadScenario();
        await player.WaitForFront<QuestSelectView>();
        Assert.Equal((crystals + 50, New, true),
            (Backstage.Own(static account => account.User.FreeCrystal), LookOf(209), IsInMiddle(209)));
    }

    [Fact]
    public async Task A_press_ends_the_opening_of_a_quest()
    {
        await using var player = await OnStoryMap(Before(208));
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        var left = QuestKind.MainStory.LastVisit!;
        QuestKind.MainStory.LastVisit = new([.. left.QuestList.Where(static record => record.QuestId != 208)], left.ScrollPos);
        await player.Tap("mainQuestButton");
        await player.WaitFor(static () => TouchGuard.IsShown, "the opening");
        Assert.Equal(Locked, LookOf(208));
        await player.Wait(0.6);
        await player.TapAt(667, 375);
        await player.Frames(3);
        Assert.Equal((New, false), (LookOf(208), TouchGuard.IsShown));
        await player.Tap("208");
        await player.WaitForFront<ScenarioStartView>();
    }

    [Fact]
    public async Task Keys_begin_at_the_quest_that_is_new()
    {
        await using var player = await OnStoryMap(Before(203));
        await player.Press(Key.Right);
        Assert.Equal(Strip.Find(203)!.Button, Selection.Current);
        await player.Screenshot("quests/keys");
    }

    [Fact]
    public async Task A_story_that_was_left_in_its_middle_is_marked_on_each_step_back_to_it_and_a_locked_one_says_what_opens_it()
    {
        await using var player = await OnStoryMap(Before(208));
        foreach (var locked in MasterData.GetMMainStoryQuestAll().Where(static row => row is { Id: > 208 and < 212 }))
        {
            await player.Tap($"{locked.Id}");
            await player.Read("をクリアで解放");
            if (locked.BattleId != 0)
                await player.Tap("closeButton");
            await player.WaitForFront<QuestSelectView>();
        }
        Assert.Empty(Marks());
        await player.Tap("208");
        await player.WaitForFront<ScenarioStartView>();
        await player.Tap("confirmButton");
        for (var lines = 0; lines < 4; lines++)
        {
            await player.WaitForLine();
            await player.TapPicture();
        }
        await player.WaitForLine();

        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitForHome();
        await player.WaitFor(static () => Marks() is ["questToggle"], "the mark at home");
        await player.Screenshot("quests/home-tells-of-a-story");
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        await player.Wait(1.5);
        Assert.Equal(["mainQuestButton"], Marks());
        await player.Screenshot("quests/portal-tells-of-a-story");
        await player.Tap("mainQuestButton");
        await player.WaitForFront<QuestSelectView>();
        await player.Wait(1);
        Assert.Equal(["208"], Marks());
        await player.Screenshot("quests/map-tells-of-a-story");
        await player.Tap("caseSelectButton");
        await player.WaitForFront<QuestCaseSelectView>();
        await player.Wait(1);
        Assert.Contains("case2", Marks());
        await player.Screenshot("quests/chapters-tell-of-a-story");

        static List<string> Marks() =>
        [
            .. from text in Scenes.FindAll<Text>()
               where text is { Value: "つづきから", Node.ActiveInHierarchy: true }
               select text.Node.Above<Button>()?.Node.Name ?? text.Node.Above<Toggle>()?.Node.Name ?? text.Node.Above<QuestNode>()!.Node.Name
        ];
    }

    [Fact]
    public async Task A_tap_that_comes_too_late_for_the_rewards_presses_nothing_behind_them()
    {
        await using var player = await OnStoryMap(Before(104));
        var position = Strip.Find(103)!.Button.ScreenCenter / Canvas.PixelsPerUnit;
        LocalUser.Instance.SetQuestRewards([new() { RewardType = (int)eRewardTypes.Money, Quantity = 100 }]);
        var showing = Routine.Start(RewardGetPresenter.ShowQuestRewards());
        await player.Read("クリア報酬を入手しました！");
        await player.WaitFor(() => showing.IsDone, "the rewards to go by themselves");
        await player.Wait(0.25);
        await player.TapAt(position.X, 750 - position.Y);
        await player.Wait(0.3);
        Assert.IsType<QuestSelectView>(MainCanvas.Instance.CurrentView);
        await player.Tap("103");
        await player.WaitForFront<ScenarioStartView>();
    }

    [Fact]
    public async Task Keys_in_a_story_reach_no_button_of_the_header_that_has_slid_away()
    {
        await using var player = await OnStoryMap(Before(104));
        await player.Tap("103");
        await player.WaitForFront<ScenarioStartView>();
        await player.Tap("confirmButton");
        await player.WaitForLine();
        for (var presses = 0; presses < 3; presses++)
        {
            await player.Press(Key.Up);
            await player.Wait(0.5);
        }
        Assert.InRange(Selection.Current!.ScreenCenter.Y, 0, Canvas.Picture.Y);
        await player.Press(Key.Enter);
        await player.Wait(1);
        Assert.Null(MainCanvas.Instance.GetOverlayCanvas()?.GetTopView());
    }

    [Fact]
    public async Task A_scene_that_is_declined_or_locked_starts_nothing()
    {
        await using var player = await OnStoryMap(Before(104));
        foreach (var decline in (Func<Task>[])[() => player.Tap("cancelButton"), player.Back, () => player.Tap("btnClose")])
        {
            await player.Tap("103");
            await player.WaitForFront<ScenarioStartView>();
            await decline();
            await player.WaitForFront<QuestSelectView>();
        }
        await player.Tap("105");
        await player.Wait(0.5);
        Assert.IsType<QuestSelectView>(MainCanvas.Instance.CurrentView);
        await player.Back();
        await player.WaitForFront<QuestPortalView>();
        await player.Back();
        await player.WaitForHome();
    }

    [Fact]
    public async Task The_ends_of_a_map_lead_to_the_chapters_that_are_open_and_hard_says_what_opens_it()
    {
        await using var player = await OnStoryMap(Before(302));
        await player.Tap("hardToggle");
        await player.Read("CASE.02クリア・CASE.01までのHARDクエストクリアで解放");
        Strip.ScrollToEnd();
        await player.Tap("mapEnd");
        await player.Confirm("未開放です");
        Strip.ScrollPos = 0;
        await player.Tap("mapStart");
        await player.Read("100.00");
        await player.Tap("hardToggle");
        await player.Read("本日の残り回数");
        Assert.Equal((SwitchMode.PatternH, SwitchMode.PatternG, null), (LookOf(252), LookOf(253), Strip.Find(202)));
        await player.Frames(2);
        Strip.ScrollToEnd();
        await player.Tap("mapEnd");
        await player.Confirm("未開放です");
        Assert.Equal((2, 1), (ResumeSettings.Instance.WorldMapChapterID.Value,
            ResumeSettings.Instance.WorldMapDifficulty.Value));

        // A link to a chapter that has no hard map yet.
        MissionUtility.GoToWorldMap(ResumeSettings.QuestType.MainQuest, 3);
        await player.Read("鏡の湖に沈む歌");
        await player.WaitForFront<QuestSelectView>();
        Assert.Equal(New, LookOf(302));
    }

    [Theory]
    [InlineData(435, "次回更新まで")]
    [InlineData(End, "傘のことです")]
    public async Task Behind_the_last_scene_the_map_sees_off_whoever_has_read_it(int next, string words)
    {
        await using var player = await OnStoryMap(Before(next), chapter: 4);
        Strip.ScrollToEnd();
        await player.Tap("mapEnd");
        await player.Confirm(words);
    }

    [Fact]
    public async Task Hard_quests_of_a_late_chapter_name_the_first_one_and_the_portal_names_the_chapter_that_it_opens()
    {
        await using var player = await OnStoryMap(Before(End), chapter: 4);
        await player.Tap("hardToggle");
        await player.Read("CASE.01から順に");
        await player.Screenshot("quests/hard-late");
        await player.Tap("caseSelectButton");
        await player.Tap("leftArrowButton");
        await player.Tap("leftArrowButton");
        await player.Tap("case2");
        await player.WaitForFront<QuestSelectView>();
        await player.WaitFor("252");
        Assert.DoesNotContain("PREV CASE", player.Texts());
        await player.Back();
        await player.WaitForFront<QuestPortalView>();
        Assert.Equal("01", Outset.Says("caseNumText"));
        await player.Tap("mainQuestButton");
        await player.WaitFor("252");
    }

    [Fact]
    public async Task What_opens_before_the_end_of_a_chapter_is_explained_after_it_and_every_suggestion_comes_once()
    {
        static Action<Account> Until(int quest) => account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, quest);
            foreach (var step in Enum.GetValues<eTutorialIds>().Except([eTutorialIds.HARDQUEST_30, eTutorialIds.RANKMATCH_33,
                eTutorialIds.IVREL_MASS_RELEASE_21, eTutorialIds.LESSON_SET_CHARACTER_17]))
                account.Pass(step);
        };
        await using var player = await OnStoryMap(Until(215));
        for (var suggestion = 0; suggestion < 2; suggestion++)
        {
            await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "a suggestion");
            await player.HearGuide();
            await player.WaitFor(static () => Header.Instance.IsEmphasisButton, "the section");
            await player.Back();
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest);
            await player.WaitForFront<QuestPortalView>();
            await player.Tap("mainQuestButton");
            await player.WaitForFront<QuestSelectView>();
        }
        await player.Wait(1);
        Assert.Equal(0, Dialog.Instance.DialogCount);

        await player.Become(Until(301));
        LocalUser.Instance.ClearQuestDatas();
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest);
        await player.WaitForFront<QuestPortalView>();
        await player.Tap("mainQuestButton");
        await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "the word about hard quests");
        await player.HearGuide();
        await player.WaitFor(static () => Nerith.Tutorial.TutorialFlag.Instance.IsFlag(eTutorialIds.HARDQUEST_30), "the step");
    }

    [Theory]
    [InlineData(203, true)]
    [InlineData(201, false)]   // a scene
    [InlineData(209, false)]   // not open yet
    public async Task The_information_of_the_last_quest_opens_again_where_it_is_an_open_battle(int questId, bool opens)
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Before(204), arguments =>
        {
            ResumeSettings.Instance.WorldMapEpisodeID.Value = questId;
            arguments.AddMainQuest();
            arguments.AddOpenQuestInfo();
        });
        Assert.IsType(opens ? typeof(QuestInfoView) : typeof(QuestSelectView), MainCanvas.Instance.CurrentView);
    }

    [Fact]
    public async Task The_guide_explains_the_daily_quests_once_when_the_story_has_opened_them()
    {
        await using var player = await OnStoryMap(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, 203);
            account.Pass(eTutorialIds.DUNGEON_QUEST_PREPARATION_10);
        });
        await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "the guide");
        await player.HearGuide();
        await player.WaitFor(static () => Nerith.Tutorial.TutorialFlag.Instance.IsFlag(
            eTutorialIds.DUNGEON_QUEST_PREPARATION_28), "the step");
        await player.Tap("backButton");
        await player.Tap("towerQuestButton");
        await player.Read(MessageUtility.GetMessage(eTutorialIds.TOWER_PREPARATION_16));
        await player.Tap("mainQuestButton");
        await player.WaitForFront<QuestSelectView>();
        await player.Wait(1);
        Assert.Equal(0, Dialog.Instance.DialogCount);
    }

    [Fact]
    public async Task Enter_during_the_opening_of_a_quest_presses_nothing_and_keys_go_on_at_the_new_one()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Before(203), static arguments =>
        {
            ResumeSettings.Instance.WorldMapChapterID.Value = 2;
            ResumeSettings.Instance.mainQuestInfo.Value = new([new() { QuestId = 202 }], ScrollPos: 0);
            arguments.AddMainQuest();
        });
        while (LookOf(203) != New)
        {
            await player.Press(Key.Enter);
            await player.Wait(0.2);
            Assert.IsType<QuestSelectView>(MainCanvas.Instance.CurrentView);
        }
        await player.WaitFor(static () => Selection.Current == Strip.Find(203)!.Button, "the selection of the new quest");
    }

    [Fact]
    public async Task The_guide_waits_until_an_open_quest_is_closed_and_keys_lead_through_her_lines()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, 203);
            account.Pass(eTutorialIds.DUNGEON_QUEST_PREPARATION_10);
        }, static arguments =>
        {
            ResumeSettings.Instance.WorldMapEpisodeID.Value = 202;
            arguments.AddMainQuest();
            arguments.AddOpenQuestInfo();
        });
        await player.WaitForFront<QuestInfoView>();
        await player.Wait(2);
        Assert.Equal(0, Dialog.Instance.DialogCount);
        await player.Back();
        await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "the guide");
        await player.Wait(0.7);
        for (var presses = 0; Dialog.Instance.DialogCount > 0; presses++)
        {
            Assert.True(presses < 20, "Enter does not lead to the end of the tutorial.");
            await player.Press(Key.Enter);
            await player.Wait(0.7);
        }
        Assert.IsType<QuestSelectView>(MainCanvas.Instance.CurrentView);
        // Right after the tutorial, a press would still be meant for that.
        await player.Wait(0.5);
        await player.Press(Key.Enter);
        await player.WaitForFront<QuestInfoView>();
        await player.Back();
        await player.WaitForFront<QuestSelectView>();
    }

    [Fact]
    public async Task A_start_during_another_change_of_scene_is_an_error_and_leaves_nothing_behind()
    {
        await using var player = await OnStoryMap(Before(204));
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest);
        var results = new List<QuestUtility.QuestStartResult>();
        foreach (var questId in (int[])[202, 201, 999])
            QuestUtility.StartMainStory(questId, null, LevelManager.SceneType.Quest, null, QuestUtility.PresetAnswer)
                .Subscribe(results.Add);
        Assert.Equal(Enumerable.Repeat(QuestUtility.QuestStartResult.Error, 3), results);
        Assert.Null(QuestUtility.Cache.ScenarioData);
        await player.WaitForFront<QuestPortalView>();
    }
}
