using Nerith.Game.Tests.Quests;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Matches;

/// <summary>
/// The rankings, from the home's tile to another player's profile. Pictures are in build/pictures/rankings.
/// </summary>
public sealed class RankingTests
{
    const int Cup = 6;

    static void Ranked(Account account)
    {
        Travel.Before(215)(account);
        account.User.Name = "ながいなまえのたびびと";
        for (var rank = 1; rank <= 130; rank++)
        {
            var other = Raiding.NewFinder(account, $"おなじくながいなまえ{rank}");
            other.User.FavoriteCharacterId = 41 + rank % 16;
            account.Realm.EventScores(Cup).Set(other, 250_000 - 1500 * rank);
            account.Realm.HeroineBoard(1).Set(other, 4000 - rank);
        }
        account.Realm.EventScores(Cup).Set(account, 85_000);
    }

    [Fact]
    public async Task The_home_tells_the_player_place_and_leads_to_the_ranking_its_rewards_and_other_players()
    {
        await using var player = await Session.AtHome(Ranked);
        await player.Read("111位");
        await player.Tap("rankingButton");
        await player.WaitForFront<RankingView>();
        await player.Read("85,000");
        await player.Screenshot("rankings/event");
        await player.Tap("top100");
        await player.Read("248,500");
        await player.Screenshot("rankings/event-top");
        await player.Tap("rewardButton");
        await player.WaitForFront<RankingRewardView>();
        await player.Read("2位～3位");
        Assert.Contains("1位", player.Texts());
        await player.Screenshot("rankings/rewards");
        await player.Tap("pointTab");
        await player.Read("20pt");
        await player.Screenshot("rankings/rewards-points");
        await player.Back();
        await player.WaitForFront<RankingView>();
        await player.TapAt(800, 200);
        await player.WaitForFront<FriendProfileView>();
        await player.Back();
        await player.WaitForFront<RankingView>();
        await player.Back();
        await player.WaitForFront<Nerith.Home.HomeTopView>();
        Assert.Null(RankingUtility.CurrentShowData);
    }

    [Fact]
    public async Task Rewards_that_the_server_refuses_are_those_of_the_master_data()
    {
        await using var player = await Session.AtHome(Ranked);
        var line = new Middleman(Session.Server.Address, static (answer, context) =>
            context.Request.Path == "/api/ranking/get_reward_list"
                ? Middleman.Forward(answer, context, [], ("X_RES_STATUS", "500"))
                : Middleman.Forward(answer, context));
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;
        await player.Tap("rankingButton");
        await player.WaitForFront<RankingView>();
        await player.Tap("rewardButton");
        await player.WaitForFront<RankingRewardView>();
        await player.Tap("pointTab");
        await player.Read("20pt");
    }

    [Fact]
    public async Task A_heroines_ranking_has_room_for_who_is_not_in_it_and_the_others_heroines_are_a_tap_away()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Ranked(account);
            foreach (var character in Enumerable.Range(41, 8))
                account.Give(eRewardTypes.Character, character, 1);
        });
        MainCanvas.AddRankingView(new() { HeroineID = 2 });
        await player.WaitForFront<RankingView>();
        await player.Screenshot("rankings/heroine-empty");
        await player.Tap("heroines/heroineButton[0]");
        await player.Read("おなじくながいなまえ1");
        await player.Screenshot("rankings/heroine");
    }

    [Fact]
    public async Task The_last_rounds_order_is_shown_once()
    {
        await using var player = await Session.AtHome(Ranked);
        Session.Clock.Advance(TimeSpan.FromDays(21));
        MainCanvas.AddRankingView(new() { RankingType = RankingType.PvPEvent });
        await player.WaitForFront<RankingResultView>();
        await player.Read("111");
        await player.Screenshot("rankings/result");
        await player.Tap("btnClose");
        await player.WaitForFront<RankingView>();
        await player.Back();
        await player.WaitForFront<Nerith.Home.HomeTopView>();
        await player.Tap("rankingButton");
        await player.WaitForFront<RankingView>();
        await player.Wait(2);
        Assert.IsType<RankingView>(MainCanvas.Instance.CurrentView);
    }
}
