using Nerith.Game.Tests.Battle;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Matches;

/// <summary>They are in build/pictures/matches.</summary>
public sealed class MatchPictures
{
    const string LongestName = "ウィルヘルミナ一二三";

    [Fact]
    public async Task The_arena_of_a_newcomer()
    {
        await using var player = await Arena.Enter(seed: static account =>
        {
            (account.User.Level, account.User.Rank) = (14, 1);
            foreach (var member in account.Characters)
                (member.Rare, member.Level) = (1, 5);
        });
        await player.Screenshot("matches/arena-new");
        await Visit(player, "battleHistoryButton", "history-empty");
        await player.Tap("howToPlayButton");
        await player.HearGuide("防衛パーティ", "メダル");
    }

    [Fact]
    public async Task The_arena_of_a_world_without_anybody_else()
    {
        await using var player = await Arena.Enter(isAlone: true);
        await player.Screenshot("matches/arena-empty");
    }

    [Fact]
    public async Task The_arena_of_a_veteran_and_the_way_to_a_match()
    {
        await using var player = await Arena.Enter(seed: static account =>
        {
            var (user, log) = (account.User, account.State<MatchLog>());
            (user.Rank, user.HighestRank, user.TotalWins, user.ContinuityWins) = (14, 14, 51, 10);
            (user.Medal, user.ProtectSuccess, user.Name) = (1_234_567, 1_204, LongestName);
            var others = account.Realm.ResidentsNear(50).Select(code => account.Realm.ByFollowCode(code)!).ToList();
            others.ForEach(static other => other.User.Name = other.Id % 2 == 0 ? LongestName : other.User.Name);
            for (var n = 0; n < 12; n++)
            {
                var (other, at) = (others[n], account.Realm.Now - (1L << 2 * n));
                account.Defend(other, (PvPType)(1 + n % 3), hasHeld: n % 3 > 0, at);
                other.Cheer(account, n + 1, at);
            }
        });
        await player.Screenshot("matches/news-cheers");
        await player.Tap("btnOk");
        await player.Screenshot("matches/news-defences");
        await player.Tap("btnOk");
        await player.Screenshot("matches/arena");
        await player.Tap("battleHistoryButton");
        await player.Screenshot("matches/history");
        await player.Tap("tabs/Tab");
        await player.Screenshot("matches/cheers");
        await player.Back();
        await player.WaitForFront<PvPTopView>();
        await Visit(player, "rankUpRewardsButton", "rank-rewards");
        await Visit(player, "medalShopButton", "medal-shop");
        MainCanvas.AddPvPYellListView(YellData.Received);
        await player.Screenshot("matches/cheer-list");
        await player.Back();

        await player.WaitForFront<PvPTopView>();
        await player.Tap("DefenseParty");
        await player.Screenshot("matches/defence-deck");
        await player.Tap("mockBattleButton");
        await player.Screenshot("matches/practice-deck");
        await player.Back();
        await player.WaitForFront<PvPDefenseDeckView>();
        await player.Back();
        await player.WaitForFront<PvPTopView>();
        await player.Tap("rivalPlayerInformationList/RivalRow[1]");
        await player.Screenshot("matches/attack-deck");
        await player.Tap("decideButton");
        await player.Screenshot("matches/versus");
    }

    [Fact]
    public async Task The_arena_without_tickets()
    {
        await using var player = await Arena.Enter(seed: static account =>
        {
            account.User.PvpChallengeTicket.Num = 0;
            account.User.Rank = account.User.HighestRank = 20;
        });
        await player.Screenshot("matches/arena-no-tickets");
        await player.Tap("rivalPlayerInformationList/RivalRow[0]");
        await player.Read("挑戦回数が不足しています");
        await player.Become(static account => account.Give(eRewardTypes.Item, 4, 1));
        await player.Tap("rivalPlayerInformationList/RivalRow[0]");
        await player.Screenshot("matches/letter");
        await player.Tap("btnOk");
        await player.WaitFor(static () => LocalUser.Instance.GetPvPChallengeTicket() == 1, "the ticket");
    }

    [Fact]
    public async Task The_arena_before_a_high_bounty_which_the_guide_explains_once()
    {
        const TutorialDefine.eTutorialIds explained = TutorialDefine.eTutorialIds.BOUNTY_CHALLENGE_35;
        await using var player = await Arena.Enter(seed: static account =>
        {
            account.User.PvpChallenge = MatchRules.HighBountyRound;
            account.User.TutorialFlags &= ~(1L << (int)explained);
        });
        await player.HearGuide("賞金");
        await player.Screenshot("matches/arena-high-bounty");
        await player.WaitFor(static () =>
            Backstage.Own(static account => account.HasPassed(explained)), "the tutorial to be noted");
        await player.Tap("rivalPlayerInformationList/RivalRow[3]");
        await player.WaitForFront<PvPAttackDeckView>();
        await player.Tap("decideButton");
        await player.Film("matches/versus-film", moments: 12, every: 0.1);
    }

    [Fact]
    public async Task The_event()
    {
        await using var player = await Arena.Enter(isEvent: true, static account => account.EnterMatchEvent());
        await player.Screenshot("matches/event-guide");
        await player.HearGuide();
        await player.Screenshot("matches/event");
    }

    static async Task Visit(TestPlayer player, string button, string picture)
    {
        await player.Tap(button);
        await player.Screenshot($"matches/{picture}");
        await player.Back();
        await player.WaitForFront<PvPTopView>();
    }
}
