using Nerith.Game.Tests.Battle;
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Outset;
using static Nerith.General.ResumeSettings;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Quests;

/// <summary>From a map through the party into the battle, and back.</summary>
public sealed class PartyRoadTests
{
    [Fact]
    public async Task A_battle_starts_with_the_chosen_deck_and_assist_and_ends_with_an_offer_to_follow()
    {
        await using var player = await InChapter(2, before: 202);
        await player.OpenParty(202);
        await player.Tap("leftArrowButton");
        Assert.Equal((5, "05"), (Instance.DeckId.Value, Says("deckPointer", "number")));
        var recommended = Assist;
        await player.Tap("friendCharacterIcon");
        await player.WaitForFront<FriendAssistSelectView>();
        await player.Tap(Says("row(Clone)", "playerName") == Instance.FriendAssist.Value.Name ? "row[1]" : "row[0]");
        await player.WaitForFront<QuestEnemyView>();
        var helper = Instance.FriendAssist.Value;
        Assert.NotEqual(recommended, helper.FollowCode);
        Assert.Equal(helper.Name, Says("friendName"));

        await player.Win();
        Assert.Equal(5, Fighting.Context.BattleData.deckNo);
        Assert.Equal(helper.FriendCharacter.CharacterId, Fighting.Context.BattleData.assist!.Data.CharacterID);
        await player.TapUntil(static () => Dialog.Instance.DialogCount > 0);
        await player.Read(helper.Name);
        await player.Screenshot("quests/follow-offer");
        await player.Tap("btnOk");
        await player.Confirm("フォローしました");
        await player.WaitForFront<QuestSelectView>();
        Assert.Equal([helper.FollowCode], Backstage.Own(static account => account.State<Friends.Ties>().Follows));
        Assert.Equal(QuestNode.Cleared, Travel.LookOf(202));
    }

    [Fact]
    public async Task A_dungeon_leads_back_to_its_row_with_a_try_less_and_the_next_quest_open()
    {
        await using var player = await InDungeon(DungeonType.Portal);
        await player.Tap("weapon");
        await player.WaitForFront<DungeonQuestSelectView>();
        await player.OpenParty(201);
        await player.Win();
        await player.LeaveBattle();
        await player.Read("クリア報酬を入手しました");
        Assert.Equal(QuestNode.Locked, Travel.LookOf(202));
        await player.WaitFor(static () => Travel.LookOf(202) == QuestNode.New, "the next quest to open");
        Assert.Equal(("武器強化クエスト", "2"), (Says("dungeonCategoryText"), Says("remainChallengeNumText")));
        Assert.Equal(QuestNode.Cleared, Travel.LookOf(201));
        await player.Back();
        await player.WaitForFront<DungeonPortalView>();
        Assert.Equal(("2", "3"), (Says("weapon", "remainChallengeNumText"), Says("exp", "remainChallengeNumText")));
        await player.Back();
        await player.WaitForFront<QuestPortalView>();
    }

    [Fact]
    public async Task Only_the_towers_current_floor_starts_and_its_victory_leads_to_the_next()
    {
        await using var player = await In(SendParameter.AddTowerQuest, Travel.Before(2, BattleCategory.Tower));
        foreach (var other in (int[])[1, 3])
        {
            await player.Tap($"TowerFloor No.{other}");
            Assert.Equal($"{other}", Says("detail", "floor"));
            Assert.False(player.CanTap("start"));
        }
        Assert.False(player.CanTap("lower/button"));
        await player.Drag("floorScroll", 0, 500);
        await player.Tap("lower/button");
        Assert.Equal("2", Says("detail", "floor"));

        await player.OpenParty(button: "start");
        Assert.False(player.CanTap("skipButton"));
        await player.Screenshot("quests/party-tower");
        await player.Tap("member[0]");
        await player.WaitForFront<FormationTopView>();
        await player.BackTo<QuestEnemyView>();
        await player.Win();
        Assert.Equal(2, Instance.TowerHierarchy.Value);
        Assert.Equal("タワー 2階", Fighting.Context.BattleData.questData.QuestNo);
        await player.LeaveBattle();
        await player.Read("クリア報酬を入手しました");
        await player.WaitForFront<TowerFloorSelectView>();
        Assert.Equal("3", Says("detail", "floor"));
        await player.Tap("start");
        await player.WaitForFront<QuestEnemyView>();
    }

    [Fact]
    public async Task A_skip_shows_what_it_has_brought_and_leaves_every_screen_with_the_new_counts()
    {
        await using var player = await InDungeon(DungeonType.Exp, static account =>
        {
            account.MakeSkippable(BattleCategory.Dungeon, 101);
            // Far enough from the next level, which would refill the stamina.
            account.User.Level = 50;
            account.User.Exp = account.Realm.Master.Curve(eExpType.Player).Stage(account.User.Level)!.Exp;
            account.Decks[1, 1].CharacterId = 42;
            account.Give(eRewardTypes.Character, 42, 1);
        });
        await player.OpenParty(101);
        await player.Tap("skipButton");
        await player.Tap("btnPlus");
        await player.Tap("btnPlus");
        await player.Confirm("2回スキップ");
        await player.WaitForFront<QuestSkipAnimationView>();
        await player.Wait(0.4);
        await player.Picture("quests/skip");
        await player.Back();
        await player.WaitForFront<QuestSkipExpResultView>();
        await player.Wait(2);
        await player.Screenshot("quests/skip-experience");
        await player.Tap("btnMission");
        await player.Wait(0.4);
        await player.Screenshot("quests/skip-missions");
        await player.Back();
        await player.Tap("experienceView/btnClose");
        await player.WaitForFront<QuestSkipRewardResultView>();
        await player.Wait(3);
        await player.Screenshot("quests/skip-rewards");
        await player.Tap("buttonNext");

        await player.WaitForFront<QuestEnemyView>();
        Assert.Equal(("80", "1"), (Says("stamina", "before"), Says("tries", "before")));
        Assert.Equal(8, LocalUser.Instance.GetTUserItemInventoryFromItemID(GameDefine.SKIP_TICKET_ITEM_ID)!.Quantity);
        Assert.Equal(Backstage.Own(static account => account.User.Money), LocalUser.Instance.Gold.CurrentValue);
        await player.BackTo<QuestInfoView>();
        await player.BackTo<DungeonQuestSelectView>();
        Assert.Equal("1", Says("remainChallengeNumText"));
        await player.BackTo<DungeonPortalView>();
        Assert.Equal("1", Says("exp", "remainChallengeNumText"));
    }

    [Fact]
    public async Task The_guide_points_at_the_first_assist_and_at_the_start()
    {
        await using var player = await InChapter(1, before: 104,
            seed: static account => account.User.TutorialFlags &= ~BitOf(eTutorialIds.FRIEND_ASSIST_12));
        await player.OpenParty(104);
        await Follow("friendCharacterIcon");
        await Follow("row");
        await Follow("battleButton");
        await player.WaitFor(static () => Fighting.Manager is not null && !Loading.IsShown, "the battle");
        Assert.NotNull(Fighting.Context.BattleData.assist);

        async Task Follow(string control)
        {
            await player.TapUntil(UIManager.Instance.GetDialogCanvas().IsEmphasisButton, x: 900, y: 20);
            await player.Screenshot($"quests/assist-tutorial-{control}");
            await player.Tap($"emphasis_touch_guard/{control}");
            await player.Frames(2);
        }
    }

    [Fact]
    public async Task A_quest_repeats_the_chosen_number_of_times()
    {
        await using var player = await InChapter(2, static account => account.MakeSkippable(BattleCategory.MainQuest, 202));
        await player.OpenParty(202);
        await player.Tap("autoBattleButton");
        await player.Tap("btnPlus");
        await player.Tap("btnOk");
        await player.Until(() => player.Texts().Contains("オート周回が完了しました"), "the last run");
        Assert.Equal(3, Backstage.Own(static account =>
            account.ProgressIn(Server.Quest.Of(account.Realm.Master, BattleCategory.MainQuest, 202))!.Clears));
        Assert.False(Device.KeepsScreenAwake);
    }
}
