using Nerith.Api.Ranking;

namespace Nerith.Server;

/// <summary>The rankings that players look at: one for each heroine, and that of the ranked event.</summary>
static class Rankings
{
    /// <summary>How many ranks before the player's own are shown with it, and the most that one page shows.</summary>
    const int Before = 50, Most = 101;

    [Operation("api/ranking/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        var answer = new ResponseGet { UpdateAt = player.Realm.Now };
        if (BoardOf(player, request) is not { } board)
            return answer;
        var own = board.Of(player);
        var first = Math.Max(1, (own?.Rank ?? 1) - Before);
        var (top, bottom) = request is { Top: 0, Bottom: 0 } ? (first, first + Most - 1) : (request.Top, request.Bottom);
        if (top < 1 || bottom < top || bottom - top >= Most)
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "順位の範囲が正しくありません");
        answer.RankingList.Add(board.Top(bottom - top + 1, skipped: top - 1).Select(Row));
        if (own is { } standing)
            answer.MyRanking = Row(standing);
        if (request.RankingType == (int)RankingType.PvPEvent)
            TellLastOrder(player, answer);
        return answer;

        Ranking Row(Standing standing)
        {
            var profile = player.Realm.ProfileOf(standing.FollowCode);
            return new()
            {
                Ranking_ = standing.Rank, Point = (int)standing.Score, HeroineId = request.HeroineId,
                FollowCode = standing.FollowCode, Name = profile.Name, FavoriteCharaId = profile.FavoriteCharacterId
            };
        }
    }

    /// <summary>
    /// Answers with no lines. The game then shows the rewards in the master data, which can hold several for a line.
    /// </summary>
    [Operation("api/ranking/get_reward_list")]
    static ResponseGetRewardList GetRewardList(Player player, RequestGetRewardList request) => new();

    /// <summary>The ranking that a request asks for; null if it is the event's and none runs.</summary>
    static Scoreboard? BoardOf(Player player, RequestGet request)
    {
        var realm = player.Realm;
        switch ((RankingType)request.RankingType)
        {
            case RankingType.Heroine:
                realm.Master.Row<MHeroine>(request.HeroineId);
                // A player whose scores have not changed since there are rankings is entered now.
                player.RankFor(request.HeroineId);
                return realm.HeroineBoard(request.HeroineId);
            case RankingType.PvPEvent:
                return realm.Running(eEventTypes.PvP) is { } held ? realm.EventScores(held.Id) : null;
            default:
                throw new GameError(ErrorCode.RequestParameterIsIncomplete, "ランキングの種類が正しくありません");
        }
    }

    /// <summary>The order with which the event's last round has ended, and the number of its ranking.</summary>
    static void TellLastOrder(Player player, ResponseGet answer)
    {
        var realm = player.Realm;
        if (realm.Running(eEventTypes.PvP) is not { } held)
            return;
        var ended = realm.Master.Rows<MRanking>()
            .FirstOrDefault(row => row.EventId == held.Id && row.LimitAt == held.StartAt);
        if (ended is not null && realm.EventScores(held.Id, EventCalendar.RoundBefore(held.StartAt)).Of(player) is { } last)
        {
            answer.LatestRankingId = ended.Id;
            answer.LatestRanking = last.Rank;
        }
    }
}
