/*
 * Reads ranking pages through "ranking/get" and checks the rows that come back. Scores are set
 * directly on the players with device.Change, so the order is known before Page sends a call.
 * Request also builds the wishes that have to be refused. The last test moves server.Now past the
 * end of a round, so its scores must be set first.
 */
using Nerith.Api.Ranking;

namespace Nerith.Server.Tests;

/// <summary>The pages of the rankings.</summary>
public sealed class RankingTests : IDisposable
{
    const int Cup = 6, Riese = 1;

    readonly Testbed server = new(movesEvents: true);

    public void Dispose() => server.Dispose();

    /// <summary>
    /// With top and bottom left at 0, the page is the one around the player who asks.
    /// </summary>
    static ResponseGet Page(Device device, RankingType type, int top = 0, int bottom = 0, int heroine = Riese) =>
        device.Call<ResponseGet>("ranking/get", Request(type, top, bottom, heroine));

    static RequestGet Request(RankingType type, int top = 0, int bottom = 0, int heroine = Riese) =>
        new() { RankingType = (int)type, HeroineId = heroine, Top = top, Bottom = bottom };

    [Fact]
    public void A_page_stands_around_the_player_or_at_the_ranks_that_are_asked_for()
    {
        var devices = Enumerable.Range(0, 130).Select(_ => server.NewPlayer()).ToList();
        // Device 0 gets 1000 points and device 129 gets 871, so a rank is the index plus one.
        foreach (var (index, device) in devices.Index())
            device.Change(player => player.Realm.EventScores(Cup).Set(player, 1000 - index));
        // A page starts 50 ranks above the player, though not before 1, and has up to 101 rows.
        // Rank 70 sees 20 to 120, rank 30 still sees 1 to 101, and rank 130 sees 80 to 130, where
        // the board ends.
        foreach (var (rank, first, last) in (IEnumerable<(int, int, int)>)[(0, 1, 101), (29, 1, 101), (69, 20, 120), (129, 80, 130)])
        {
            var page = Page(devices[rank], RankingType.PvPEvent);
            Assert.Equal(Enumerable.Range(first, last - first + 1), page.RankingList.Select(static row => row.Ranking_));
            Assert.Equal((rank + 1, 1000 - rank, devices[rank].User.FollowCode),
                (page.MyRanking.Ranking_, page.MyRanking.Point, page.MyRanking.FollowCode));
        }
        Assert.Equal(100, Page(devices[120], RankingType.PvPEvent, 1, 100).RankingList[^1].Ranking_);
        RequestGet[] senseless =
        [
            Request(RankingType.Invalid), Request(RankingType.PvPEvent, 1, 5000), Request(RankingType.PvPEvent, -1, 5),
            Request(RankingType.PvPEvent, 9, 5), Request(RankingType.Heroine, heroine: 99)
        ];
        Assert.All(senseless, wish => Assert.NotNull(devices[0].Refusal("ranking/get", wish)));
    }

    [Fact]
    public void Who_gets_to_know_a_heroine_rises_in_her_ranking()
    {
        var first = server.NewPlayer();
        var second = server.NewPlayer();
        var stranger = server.NewPlayer();
        first.Change(static player => player.Heroines.First().DatingScore = 120);
        second.Change(static player => player.Heroines.First().TrainingScore = 50);
        var heroine = first.Read(static player => player.Heroines.First().HeroineId);
        // Dating and training scores both count: 120 of one stands above 50 of the other until
        // that becomes 500. Names compares two rows only, so others may follow.
        Assert.Equal([first.User.FollowCode, second.User.FollowCode],
            Names(Page(stranger, RankingType.Heroine, heroine: heroine)));
        second.Change(static player => player.Heroines.First().TrainingScore = 500);
        Assert.Equal([second.User.FollowCode, first.User.FollowCode],
            Names(Page(first, RankingType.Heroine, heroine: heroine)));

        static IEnumerable<string> Names(ResponseGet page) =>
            page.RankingList.Select(static row => row.FollowCode).Take(2);
    }

    [Fact]
    public void A_round_ends_with_an_order_that_is_told_in_the_next_under_a_number_of_its_own()
    {
        var first = server.NewPlayer();
        var second = server.NewPlayer();
        first.Change(static player => player.Realm.EventScores(Cup).Set(player, 9));
        second.Change(static player => player.Realm.EventScores(Cup).Set(player, 5));
        Assert.Equal(0, Page(second, RankingType.PvPEvent).LatestRankingId);
        var running = first.Read(static player => player.Realm.Master.Rows<MRanking>()[0].Id);
        server.Now += TimeSpan.FromDays(21);
        var page = Page(second, RankingType.PvPEvent);
        // Second had 5 points against 9, hence rank 2, and has no own row in the new round before
        // scoring in it.
        Assert.Equal((running, 2, null), (page.LatestRankingId, page.LatestRanking, page.MyRanking));
        Assert.NotNull(second.Read(player => player.Realm.Master.Find<MRanking>(running)));
        // Nobody scored in this second round, so its end leaves no result to tell.
        server.Now += TimeSpan.FromDays(21);
        Assert.Equal(0, Page(second, RankingType.PvPEvent).LatestRankingId);
    }
}
