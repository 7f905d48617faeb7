/*
 * Checks ranked matches: their rewards, tickets, rivals, practice, cheers, the event and what is
 * refused. The constructor lets Residents.Settle prepare the server and then makes a player who
 * has just unlocked matches. A typical test calls Look for pvp/top, picks a rival from Rivals, and
 * plays through Fight, which starts a match and ends it with a signature made from the open
 * battle. The order of Look and Rivals matters: a list asked for right after Look may be the kept
 * one, whereas asking twice in a row brings others. Tests of both sides use a second player on the
 * same server.
 */
using Nerith.Api.Pvp;
using static Nerith.General.BattleCategory;

namespace Nerith.Server.Tests;

/// <summary>Ranked matches against the defences of others.</summary>
public sealed class MatchTests : IDisposable
{
    /// <summary>The item that restores a ticket.</summary>
    const int Letter = 4;

    readonly Testbed server = new();
    readonly Device device;

    public MatchTests()
    {
        server.Dispatcher.Prepare(Residents.Settle);
        device = server.NewPlayer(Admit);
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void Victories_pay_by_the_rivals_rank_and_streak_and_lead_to_a_rank_whose_rewards_are_paid_once()
    {
        // Eleven victories at rank 6 put the player one short, so that the next one leads to rank
        // 7.
        device.Change(static player => (player.User.Rank, player.User.HighestRank, player.User.TotalWins) = (6, 6, 11));
        Look();
        var rival = Rivals().RivalList[^1];
        var before = device.User;
        var won = Fight(rival.FollowCode, BattleEndType.Win);
        // The four numbers are the rank, all victories, the present streak and the tickets left.
        Assert.Equal((7, 12, 1, 4),
            (won.UserData.Rank, won.UserData.TotalWins, won.UserData.ContinuityWins, won.UserData.PvpChallengeTicket.Num));
        Assert.Equal([(eRewardTypes.Crystal, 30), (eRewardTypes.RankMedal, 350)],
            won.RewardList.Select(static reward => ((eRewardTypes)reward.RewardType, reward.Quantity)));
        // The victory pays 100 medals for each rank of the rival, and the new rank 350 more.
        // Against a rival of rank 5 that would be 850.
        Assert.Equal((before.Medal + 100 * rival.Rank + 350, before.Money + rival.Bounty, before.FreeCrystal + 30),
            (won.UserData.Medal, won.UserData.Money, won.UserData.FreeCrystal));

        var second = Fight(rival.FollowCode, BattleEndType.Win);
        // The second victory in a row pays a tenth more, 110 for each rank of the rival. The rank
        // stays the same, so its rewards are not paid again.
        Assert.Equal(won.UserData.Medal + 110 * rival.Rank, second.UserData.Medal);
        Assert.Empty(second.RewardList);
        var lost = Fight(rival.FollowCode, BattleEndType.Lose);
        // A defeat ends the streak but takes no rank, medals or money.
        Assert.Equal((7, 13, 0, second.UserData.Medal, second.UserData.Money),
            (lost.UserData.Rank, lost.UserData.TotalWins, lost.UserData.ContinuityWins, lost.UserData.Medal, lost.UserData.Money));
        // The newest match comes first; 2 is a defeat and 1 a victory.
        Assert.Equal([2, 1, 1], History().Select(static match => match.Result));
    }

    [Fact]
    public void Every_fourth_match_is_for_a_high_bounty_and_free()
    {
        Look();
        var rival = Rivals().RivalList[0];
        // Defeats count towards the high bounty too: three of them bring the counter from 3 down
        // to 0.
        foreach (var left in (int[])[2, 1, 0])
        {
            Fight(rival.FollowCode, BattleEndType.Lose);
            Assert.Equal(left, Look().HighBountyChallenge);
        }
        // With no tickets left, the fourth match can start just because it is free.
        device.Change(static player => player.User.PvpChallengeTicket.Num = 0);
        var high = Rivals().RivalList[0];
        var before = device.User;
        var won = Fight(high.FollowCode, BattleEndType.Win);
        // The bounty is paid, but the victory is not added to the total.
        Assert.Equal((1, before.Money + high.Bounty, before.TotalWins),
            (won.IsHighBountyChallenge, won.UserData.Money, won.UserData.TotalWins));
        Assert.Equal((3, 2), (Look().HighBountyChallenge, History()[0].PvpType));
        // The counter is back at 3, so the next match is an ordinary one and fails for want of a
        // ticket.
        Assert.Contains("挑戦回数", device.Refusal(Start(Rivals().RivalList[0].FollowCode))?.Message);
    }

    [Fact]
    public void Tickets_come_back_with_time_or_for_a_letter_up_to_the_maximum()
    {
        device.Change(static player =>
        {
            player.User.PvpChallengeTicket.Num = 1;
            player.Give(eRewardTypes.Item, Letter, 5);
        });
        server.Now = server.Now.AddHours(3);
        // One ticket returns every two hours. Three hours bring the first and half of the second,
        // and the three still missing from five need six hours less that one, which makes five.
        Assert.Equal((2, 5 * 60 * 60),
            (device.User.PvpChallengeTicket.Num, device.User.PvpChallengeTicket.RecoveryMaxTime));
        var used = device.Call<Api.User.ResponseUseItem>(Use(2));
        Assert.Equal((4, 3), (used.UserData.PvpChallengeTicket.Num, Assert.Single(used.TUserItemInventory).Quantity));
        // Two more would make six tickets, above the maximum of five, so the whole use is refused
        // instead of being cut down.
        Assert.Contains("回復できません", device.Refusal(Use(2))?.Message);

        // The request names the player's inventory row, not the item, so its id is looked up for
        // each use.
        Request Use(int count) => new("user/use_item", new Api.User.RequestUseItem
        {
            UserItemInventoryIdList = { device.Read(static player => player.Items.First(static item => item.ItemId == Letter).Id) },
            ItemQuantityList = { count }
        });
    }

    [Fact]
    public void Both_sides_remember_a_match_and_a_cheer_pays_both_once()
    {
        var other = server.NewPlayer(Admit);
        // The other player looks once before the match, so the later call has nothing to report
        // but this match and its cheer.
        other.Call<ResponseTop>("pvp/top", new RequestTop());
        Look();
        var code = other.User.FollowCode;
        // A match needs a rival who was offered, so the list is replaced by hand, after Look and
        // directly before the start.
        device.Change(player => player.State<MatchLog>().Rivals = [code]);
        Fight(code, BattleEndType.Lose);
        var cheer = new Request("pvp/yell_send", new RequestYellSend { TargetFollowCode = code, StampId = 3 });
        var medals = device.User.Medal;
        Assert.Equal(medals + 10, device.Call<ResponseYellSend>(cheer).UserData.Medal);
        Assert.NotNull(device.Refusal(cheer));

        var news = other.Call<ResponseTop>("pvp/top", new RequestTop());
        // The defender gets 10 medals for the cheer and 1 for the defence, which makes 11. The
        // next call must report neither again.
        Assert.Equal((10, 1, 11, 1),
            (news.YellBonus, news.ProtectBonus, news.UserData.Medal, news.UserData.ProtectSuccess));
        Assert.Equal((3, device.User.FollowCode), (Assert.Single(news.YellList).StampId, news.YellList[0].FollowCode));
        var again = other.Call<ResponseTop>("pvp/top", new RequestTop());
        Assert.Equal((0, 0), (again.YellBonus, again.ProtectBonus));
        var defended = Assert.Single(other.Call<ResponseHistory>("pvp/history", new RequestHistory()).RankHistoryList);
        // The same match is a victory, 1, in the defender's history, because the challenger lost
        // it.
        Assert.Equal((1, device.User.FollowCode), (defended.Result, defended.FollowCode));
    }

    [Fact]
    public void Rivals_are_about_as_strong_as_the_player_and_keep_their_deck_when_a_match_begins_again()
    {
        // The player is made far stronger than a newcomer, so rivals of a fixed strength would
        // fall outside the range below.
        device.Change(static player =>
        {
            foreach (var character in player.Characters)
            {
                character.Rare = 5;
                character.Level = 100;
            }
        });
        Look();
        var own = device.Read(static player => player.Units.Power(player.Party(1)));
        var list = Rivals();
        Assert.Equal(4, list.RivalList.DistinctBy(static rival => rival.FollowCode).Count());
        Assert.All(list.RivalDeck, deck => Assert.Equal(4, deck.RivalBattleCharacterList.Count));
        Assert.All(list.RivalList, rival => server.Dispatcher.With(rival.FollowCode, player =>
        {
            // A rival's defence may have from half to double the power of the player's own party.
            Assert.InRange(player.Units.Power(player.Defence()), own / 2, own * 2);
            return player;
        }));

        var code = list.RivalList[1].FollowCode;
        var first = device.Call<ResponseStart>(Start(code));
        // RivalDeck and RivalList run in parallel: the deck at an index belongs to the rival at
        // the same index.
        Assert.Equal((list.RivalDeck[1], list.RivalList[1].UserName), (first.RivalDeck, first.UserName));
        // The rival becomes much weaker during the match. A restart must still give the first
        // answer, so the deck has to be kept from the start and not built again.
        server.Dispatcher.With(code, static player =>
        {
            foreach (var character in player.Characters)
                character.Level = 1;
            return player;
        });
        Assert.Equal(first, device.Call<ResponseStart>(Start(code, retry: 1)));
        var home = device.Home();
        // While a match is open, the home names its category and opponent, so the game can offer
        // to resume it.
        Assert.Equal(((int)PvP, code), (home.PlayingBattleCategory, home.TargetFollowCode));
        // Who gives up after a restart can't sign.
        var lost = device.Call<ResponseEnd>(new("pvp/end", new RequestEnd { EndType = (int)BattleEndType.Lose }));
        Assert.Equal(0, lost.UserData.TotalWins);
        Assert.Equal(0, device.Home().PlayingBattleCategory);
    }

    [Fact]
    public void Rivals_stay_while_the_player_is_away_until_a_match_or_until_others_are_asked_for()
    {
        Look();
        var first = Rivals().RivalList;
        // Look lets the next call show the kept list. The call after that, with no Look in
        // between, asks for other rivals.
        Look();
        Assert.Equal(first, Rivals().RivalList);
        var others = Rivals().RivalList;
        Assert.NotEqual(first, others);
        Fight(others[0].FollowCode, BattleEndType.Lose);
        // After Look the old list would have been shown again, so a difference here comes from the
        // match that was played.
        Look();
        Assert.NotEqual(others, Rivals().RivalList);
    }

    [Fact]
    public void Practice_is_against_the_players_own_defence_and_changes_nothing()
    {
        Look();
        // Swapping the first two members makes the deck differ from the stored one, so the
        // practice can only match it if set_deck has saved the new order.
        var decks = device.Read(static player => player.Party(2));
        (decks[0].CharacterId, decks[1].CharacterId) = (decks[1].CharacterId, decks[0].CharacterId);
        device.Call<ResponseSetDeck>("pvp/set_deck", new RequestSetDeck { DeckList = { decks } });
        var before = device.User;
        // An empty code means practice against the player's own defence.
        var start = device.Call<ResponseStart>(Start(""));
        Assert.Equal(decks.Select(static row => row.CharacterId),
            start.RivalDeck.RivalBattleCharacterList.Select(static member => member.CharacterId));
        // An unsigned victory is accepted here, unlike in a ranked match, and must leave the whole
        // user record as it was.
        Assert.Equal(before,
            device.Call<ResponseEnd>(new("pvp/end", new RequestEnd { EndType = (int)BattleEndType.Win })).UserData);
        Assert.Empty(History());
        Assert.Equal(0, device.Home().PlayingBattleCategory);
    }

    [Fact]
    public void Residents_challenge_the_player_as_time_goes_on_and_win_some_and_lose_some()
    {
        device.Change(static player =>
        {
            foreach (var character in player.Characters)
            {
                character.Rare = 4;
                character.Level = 70;
            }
        });
        Look();
        Assert.Empty(History());
        var told = 0;
        for (var day = 0; day < 10; day++)
        {
            server.Now = server.Now.AddDays(1);
            var before = device.User.Medal;
            var top = Look();
            // Medals may grow from one day to the next by the two reported bonuses and by nothing
            // else.
            Assert.Equal(before + top.YellBonus + top.ProtectBonus, top.UserData.Medal);
            told += top.ProtectBonus;
        }
        var history = History();
        // Ten days bring from one to three challenges a day on average. At least three must be won
        // and three lost, so neither side wins all.
        Assert.InRange(history.Count, 10, 30);
        Assert.InRange(history.Count(static match => match.Result == 1), 3, history.Count - 3);
        // A successful defence pays one medal, so the sum of the bonuses equals the number of
        // successes.
        Assert.Equal(told, device.User.ProtectSuccess);
        // The sort is stable, so matches of the same second do not disturb the comparison.
        Assert.Equal(history.OrderByDescending(static match => match.ResultAt), history);
        Assert.NotEmpty(Look().YellList);
    }

    [Fact]
    public void The_event_counts_points_for_a_place_and_sends_the_prizes_of_its_round()
    {
        // Minutes after a round has begun, others have played already: one victory doesn't lead.
        using var moving = new Testbed(movesEvents: true) { Now = new(2026, 5, 31, 20, 5, 0, TimeSpan.Zero) };
        moving.Dispatcher.Prepare(Residents.Settle);
        var own = moving.NewPlayer(Admit);
        // IsLimited takes the player into the event; the start below must carry the flag too.
        own.Call<ResponseTop>("pvp/top", new RequestTop { IsLimited = true });
        var rival = own.Call<ResponseGetList>("pvp/get_list", new RequestGetList()).RivalList[0];
        var tickets = own.User.PvpChallengeTicket;
        own.Call<ResponseStart>(Start(rival.FollowCode, isEvent: true));
        var won = own.Call<ResponseEnd>(End(own, BattleEndType.Win));
        // The crossed pairs check two things at once: the match pays 100 points and 10 for each
        // rank of the rival, and these are the whole total so far. Rank 3 would give 130.
        Assert.Equal((100 + 10 * rival.Rank, won.GetEventPoint), (won.GetEventPoint, won.TotalEventPoint));
        Assert.InRange(won.EventRank, 5, 61);
        // Matches of the event take no ticket and do not count as ranked victories.
        Assert.Equal((tickets, 0), (won.UserData.PvpChallengeTicket, won.UserData.TotalWins));

        moving.Now = moving.Now.AddDays(21);
        // The call comes after the clock has passed the end of the round; the points are then gone
        // and a ranking present waits.
        own.Home();
        Assert.Equal(0, own.Read(static player => player.EventPoints(6)));
        Assert.Contains(own.Read(static player => player.State<PresentBox>().Waiting),
            static present => present.ReasonType == (int)ePresentReasonType.Ranking);
    }

    [Theory]
    [InlineData("locked", "解放")]
    [InlineData("not offered", "挑戦できません")]
    [InlineData("the player", "挑戦できません")]
    [InlineData("no deck", "編成")]
    [InlineData("unsigned victory", "確認")]
    [InlineData("end without a match", "進行中")]
    [InlineData("stranger's cheer", "エール")]
    [InlineData("no such cheer", "スタンプ")]
    [InlineData("other's heroines", "所持")]
    public void What_a_player_has_no_right_to_is_refused_and_changes_nothing(string fault, string word)
    {
        Look();
        var rival = Rivals().RivalList[0].FollowCode;
        // Each name stands for one fault, and the arm prepares it before giving the request.
        // Undoing quest 213 locks matches again; the open dungeon battle is not a match to end;
        // stamp 13 is refused for itself, although this rival has not been fought either.
        var request = fault switch
        {
            "locked" => After(static player => player.Enter(Fighting.QuestOf(MainQuest, 213)).Clears = 0, Start(rival)),
            "not offered" => Start(server.NewPlayer(Admit).User.FollowCode),
            "the player" => Start(device.User.FollowCode),
            "no deck" => Start(rival, deckNo: 6),
            "unsigned victory" => After(_ => device.Call<ResponseStart>(Start(rival)), new("pvp/end", new RequestEnd { EndType = 1 })),
            "end without a match" => After(static player => player.Start(Fighting.QuestOf(Dungeon, 101), 1, "", retryFlag: 0),
                new("pvp/end", new RequestEnd { EndType = 2 })),
            "stranger's cheer" => new("pvp/yell_send", new RequestYellSend { TargetFollowCode = rival, StampId = 1 }),
            "no such cheer" => new Request("pvp/yell_send", new RequestYellSend { TargetFollowCode = rival, StampId = 13 }),
            _ => new("pvp/set_deck", new RequestSetDeck
            {
                DeckList =
                {
                    device.Read(static player => player.Party(1))
                        .Select(static row => new Api.DataUserDeck.Deck(row) { CharacterId = 50 + row.Idx })
                }
            })
        };
        // An accepted request gives a null message, which fails here as well.
        Assert.Contains(word, device.Refusal(request)?.Message);

        Request After(Action<Player> change, Request then)
        {
            // This change sends a request of its own and ignores its argument, so it is run
            // directly and not from within a change to the player.
            if (fault == "unsigned victory")
                change(null!);
            else
                device.Change(change);
            return then;
        }
    }

    /// <summary>
    /// Quest 213 and those before it are cleared, 214 itself is not.
    /// </summary>
    static void Admit(Player player) => player.ClearAllBefore(MainQuest, 214);

    static Request Start(string rival, int retry = 0, int deckNo = 1, bool isEvent = false) => new("pvp/start", new RequestStart
    {
        TargetFollowCode = rival, DeckNo = deckNo, RetryFlag = retry, IsLimited = isEvent
    });

    /// <summary>
    /// To be called while the match is open, since the seed and the opponent come from it. It signs
    /// the power of party 1, the deck that Start uses unless told otherwise.
    /// </summary>
    static Request End(Device device, BattleEndType type) => new("pvp/end", new RequestEnd { EndType = (int)type }, device.Read(player =>
        player.OpenBattle is { } open
            ? BattleSignature.Text(open.OtherPlayer, player.Units.Power(player.Party(1)), (int)type, null, open.Seed)
            : ""));

    ResponseTop Look() => device.Call<ResponseTop>("pvp/top", new RequestTop());

    ResponseGetList Rivals() => device.Call<ResponseGetList>("pvp/get_list", new RequestGetList());

    IReadOnlyList<Api.DataUserRank.RankHistory> History() =>
        device.Call<ResponseHistory>("pvp/history", new RequestHistory()).RankHistoryList;

    ResponseEnd Fight(string rival, BattleEndType type)
    {
        device.Call<ResponseStart>(Start(rival));
        // The signature is made after the start, when the seed exists.
        return device.Call<ResponseEnd>(End(device, type));
    }
}
