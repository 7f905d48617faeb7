using Nerith.Battle;
using Nerith.Game.Tests.Battle;
using Nerith.Home;
using Nerith.Networking;
using Nerith.Server;
using Nerith.UI;
using State = Nerith.Battle.ResultPresenter.State;

namespace Nerith.Game.Tests.Matches;

/// <summary>The ways through the ranked matches by taps, against the real server and its residents.</summary>
public sealed class MatchRoadTests
{
    const string SecondRival = "rivalPlayerInformationList/RivalRow[1]";

    static LocalUser Mirror => LocalUser.Instance;

    [Fact]
    public async Task A_player_wins_a_match_cheers_the_rival_and_ranks_up_and_then_loses_one()
    {
        await using var player = await Arena.AtHome(static account => account.User.TotalWins = 1);
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleSpeed, (int)SpeedType.Quad);
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        await player.Tap("rankMatchButton");
        await player.WaitForFront<PvPTopView>();
        var rival = await Challenge(player, isWeak: true);
        await player.WaitForTurn();
        await player.Screenshot("matches/battle");
        await player.FightToEnd();
        await player.Reach(State.Yell);
        await player.Tap("Stamp03");
        await player.Reach(State.YellSendAnimation);
        await player.TapAt(300, 300);
        await player.Reach(State.PvPRewardAnimation);
        await player.Wait(1);
        await player.Screenshot("matches/result-rewards");
        await player.TapAt(300, 300);
        await player.Reach(State.PvPResult);
        await player.ReadAll("WIN", "RANK UP");
        await player.Screenshot("matches/result-rank-up");
        await player.Tap("pvpResultView/nextButton");

        await player.WaitForFront<PvPTopView>();
        await player.WaitFor(static () =>
            Scenes.FindFirst<RivalList>()!.Node.FindBelow("RivalRow")!.ActiveInHierarchy, "new rivals");
        Assert.Equal((2, 2, 4), (Mirror.Rank.CurrentValue, Mirror.TotalWins.CurrentValue, Mirror.GetPvPChallengeTicket()));
        Assert.Equal((3, Backstage.OwnCode), Session.Server.With(rival, static account =>
            account.State<MatchLog>().Cheers[0] is var cheer ? (cheer.StampId, cheer.FollowCode) : default));
        await player.Screenshot("matches/arena-after-a-match");

        Winning.FightByThemselves();
        await Challenge(player, isWeak: false);
        await player.Reach(State.Yell);
        await player.Press(Key.Enter);
        await player.WaitFor(static () => Selection.IsReady, "a cheer to be selected");
        await player.ChooseByKeys("yellCancelObject");
        await player.Reach(State.PvPResult);
        await player.Wait(3);
        await player.ReadAll("LOSE");
        await player.Screenshot("matches/result-lost");
        await player.Tap("pvpResultView/nextButton");
        await player.WaitForFront<PvPTopView>();
        await player.Tap("battleHistoryButton");
        await player.ReadAll("WIN", "LOSE");
        await player.Tap("content/MatchRow[0]");
        await player.WaitForFront<FriendProfileView>();
        await player.Back();
        await player.WaitForFront<UIView>();
        await player.Back();
        await player.WaitForFront<PvPTopView>();
        await player.Back();
        await player.WaitForFront<QuestPortalView>();
    }

    [Fact]
    public async Task Another_deck_is_put_in_defence_and_practised_against()
    {
        // The player has chosen the last deck on another device.
        await using var player = await Arena.Enter(seed: static account => account.State<MatchLog>().DefenceDeck = 5);
        Winning.FightByThemselves();
        await player.Tap("DefenseParty");
        await player.WaitForFront<PvPDefenseDeckView>();
        await player.Read("05");
        await player.Tap("rightArrowButton");
        await player.Read("01");
        await player.Wait(0.5);
        await player.Tap("mockBattleButton");
        await player.WaitForFront<PvPAttackDeckView>();
        Assert.Equal(1, Backstage.Own(static account => account.State<MatchLog>().DefenceDeck));

        // The way back over the screen above must not cost the screen its last word.
        await player.Back();
        await player.WaitForFront<PvPDefenseDeckView>();
        await player.Tap("rightArrowButton");
        await player.Read("02");
        // Also a player who never leaves the screen again has chosen it.
        await player.WaitFor(static () => Backstage.Own(static account => account.State<MatchLog>().DefenceDeck) == 2, "the choice");
        // Until the answer has come, the back key is refused.
        await player.WaitFor(static () => !API.Queue.IsRunning, "the answer");
        await player.Back();
        await player.WaitForFront<PvPTopView>();

        await player.Tap("DefenseParty");
        await player.WaitForFront<PvPDefenseDeckView>();
        await player.Tap("mockBattleButton");
        await player.WaitForFront<PvPAttackDeckView>();
        var before = Backstage.Own(static account => account.User.Clone());
        await player.Tap("decideButton");
        await player.Until(static () => Fighting.IsOver, "the end of the practice");
        await player.LeaveBattle();
        await player.WaitForFront<PvPDefenseDeckView>();
        Assert.Equal(before, Backstage.Own(static account => account.User));
    }

    [Fact]
    public async Task Whoever_has_left_a_deck_by_way_of_a_unit_goes_back_from_the_arena()
    {
        await using var player = await Arena.Enter();
        await player.Tap("DefenseParty");
        await player.WaitForFront<PvPDefenseDeckView>();
        await player.Tap("unit[0]");
        await player.WaitForFront<FormationEditUnitView>();
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        await player.Tap("rankMatchButton");
        await player.WaitForFront<PvPTopView>();
        await player.Back();
        await player.WaitForFront<QuestPortalView>();
    }

    [Fact]
    public async Task The_event_is_reached_from_the_portal_and_a_victory_brings_points()
    {
        await using var player = await Arena.AtHome();
        Winning.FightByThemselves();
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        await player.Tap("limitedRankMatchButton/button");
        await player.WaitForFront<LimitedPvPTopView>();
        await player.HearGuide("腕くらべ", "チケットは使わない", "最後の順位");
        await player.Press(Key.Up);
        await player.Wait(0.5);
        await player.Picture("keys/event-match");
        Assert.NotNull(Selection.Current!.Node.Get<RivalPlayerInformation>());
        await Challenge(player, isWeak: true);
        await player.Reach(State.Yell);
        await player.Tap("yellCancelObject");
        await player.Reach(State.EventPvPResult);
        await player.Wait(3);
        await player.Screenshot("matches/result-event");
        await player.Back();
        await player.WaitForFront<LimitedPvPTopView>();
        await player.Wait(1);
        var status = PvPUtility.EventStatus!;
        Assert.True(status is { EventPoint: > 100, EventCurrency: > 0 });
        await player.ReadAll($"{status.EventPoint}", $"{status.EventCurrency}");
        await player.Screenshot("matches/event-after-a-match");
    }

    [Fact]
    public async Task A_match_that_broke_off_is_offered_at_home_and_counts_as_lost_when_it_is_given_up()
    {
        await using var player = await Arena.Enter();
        await Challenge(player, isWeak: true);
        await player.WaitForTurn();
        var rival = ResumeSettings.Instance.RivalName.Value;
        await BreakOff();
        await player.Tap("btnOk");
        await player.WaitForTurn();
        Assert.Equal((rival, 4), (ResumeSettings.Instance.RivalName.Value, Mirror.GetPvPChallengeTicket()));

        await BreakOff();
        await player.Tap("btnCancel");
        await player.Read("バトルを終了します");
        await player.Tap("btnOk");
        await player.WaitFor(static () => Backstage.Own(static account => account.OpenBattle is null), "the match to end");
        var match = Assert.Single(Backstage.Own(static account => account.State<MatchLog>().History));
        Assert.Equal((rival, (int)BattleEndType.Lose), (match.Name, match.Result));

        async Task BreakOff()
        {
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
            await player.Read("ランク戦");
            await player.Wait(0.5);
        }
    }

    [Fact]
    public async Task Missions_the_events_banner_and_a_way_back_to_the_home_lead_into_the_arena()
    {
        await using var player = await Arena.AtHome();
        MasterData.MissionTransition(eMissionCategory.DoPvP);
        await player.WaitForFront<PvPTopView>();
        await player.Tap("homeToggle");
        await player.WaitForHome();
        MasterData.CampaignTransition(CampaignType.PvP, eventId: 6, value: 2, url: "");
        await player.WaitForFront<LimitedPvPTopView>();
        await player.HearGuide();

        var back = new Dictionary<string, object?>();
        back.AddSubView(HomeManager.RestoreView.PvP_Gumbit);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main, back);
        await player.WaitForFront<PvPDefenseDeckView>();
        await player.Back();
        await player.WaitForFront<PvPTopView>();
        await player.Tap("rivalPlayerInformationList/RivalRow[0]");
        await player.WaitForFront<PvPAttackDeckView>();
    }

    [Fact]
    public async Task Who_leaves_while_the_arena_pays_has_the_medals()
    {
        await using var player = await Arena.AtHome(static account => account.State<MatchLog>().NewDefences = 2);
        var before = Mirror.Medal.CurrentValue;
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        await player.Tap("rankMatchButton");
        MainCanvas.Instance.DeleteAllView();
        await player.WaitFor(() => Mirror.Medal.CurrentValue > before, "the medals");
        Assert.Equal(Backstage.Own(static account => account.User.Medal), Mirror.Medal.CurrentValue);
    }

    /// <summary>
    /// Goes into a match against the second rival, whose power or the player's own has been broken beforehand.
    /// </summary>
    static async Task<string> Challenge(TestPlayer player, bool isWeak)
    {
        var rival = Backstage.Own(static account => account.State<MatchLog>().Rivals[1]);
        Backstage.Change(isWeak ? rival : Backstage.OwnCode, static account =>
        {
            foreach (var character in account.Characters)
                character.Level = character.Rare = 1;
        });
        await player.Tap(SecondRival);
        await player.WaitForFront<PvPAttackDeckView>();
        await player.Tap("decideButton");
        await player.WaitForFront<PvPTargetDetailsView>();
        await player.Tap("battleStartButton");
        await player.Tap("btnOk");
        return rival;
    }
}
