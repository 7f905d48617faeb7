using Nerith.Api.DataUserDating;
using Nerith.Api.Dating;
using Nerith.Date;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>
/// Outings with heroines. A player is on one at a time, pays its tickets at the start, and gets its rewards at the end.
/// </summary>
static class Outings
{
    [Operation("api/dating/get")]
    static ResponseGet Get(Player player, RequestGet request) => new()
    {
        DateSpotList = { player.Realm.Master.Rows<MDating>().Select(row => player.SpotOf(row) ?? new() { Id = row.Id }) },
        GetCharmLvList = { OutingRules.TopSpotLevel }
    };

    [Operation("api/dating/start")]
    static ResponseStart Start(Player player, RequestStart request)
    {
        var outing = player.Realm.Master.Row<MDating>(request.DatingId);
        if (player.SpotOf(outing) is { IsPlaying: 1 } underWay)
            return new() { DateSpotList = underWay };
        if (player.All<DateSpot>().Any(static spot => spot.IsPlaying == 1))
            throw Refusal("別のおでかけの途中です");
        if (!player.IsOpen(outing))
            throw Refusal("このスポットには、まだおでかけできません");

        player.Take(eRewardTypes.Item, OutingRules.TicketItemId,
            player.Realm.Master.Row<MDatingSpot>(outing.SpotId).Ticket);
        var spot = player.SpotOf(outing) ?? player.All<DateSpot>().Add(new() { Id = outing.Id });
        spot.IsPlaying = 1;
        spot.ContactCount = OutingRules.Greetings;
        var ranks = Enumerable.Range(0, OutingRules.Greetings).Select(_ => (int)player.DrawRank(evaluation: 0));
        spot.LotResult = $"[{string.Join(',', ranks)}]";
        return player.Answer<ResponseStart>();
    }

    [Operation("api/dating/cancel")]
    static ResponseCancel Cancel(Player player, RequestCancel request)
    {
        player.Leave(player.UnderWay(request.DatingId));
        return player.Answer<ResponseCancel>();
    }

    [Operation("api/dating/end")]
    static ResponseEnd End(Player player, RequestEnd request)
    {
        var master = player.Realm.Master;
        var spot = player.UnderWay(request.DatingId);
        var outing = master.Row<MDating>(spot.Id);
        var day = new OutingDay(master, outing, player.HandOver(request));
        var heroine = player.Heroines.First(heroine => heroine.HeroineId == outing.HeroineId);
        var rank = player.DrawRank(day.Evaluation);
        var (memento, thanks) = day.ReturnFor(rank, player.Realm.Random);

        player.Leave(spot);
        spot.LotResult = $"{rank - DateResultRank.D}";
        spot.SpotExp = master.Curve(eExpType.Dating)
            .Grow(level: 1, spot.SpotExp, day.SpotExp, OutingRules.TopSpotLevel).Exp;
        List<Api.DataReward.Reward> rewards = [.. day.Rewards, .. thanks is null ? [] : (Api.DataReward.Reward[])[thanks]];
        foreach (var reward in rewards)
            player.Give(reward);
        var isNew = memento is not null && Mementos.Add(heroine, memento.FlagNo);
        heroine.DatingScore += GameDefine.POINT_DATING_COUNT;
        player.GainExp(heroine, day.HeroineExp);
        player.Raise(new OutingEnded(outing.HeroineId));

        var answer = player.Answer<ResponseEnd>();
        answer.DateResult = new()
        {
            SpotExp = day.SpotExp, MemorabiliaFlagNo = isNew ? memento!.FlagNo : Mementos.None, ResultDataList = { rewards }
        };
        answer.HeroineRewardList.Add(player.HeroineRewards());
        return answer;
    }

    static DateSpot? SpotOf(this Player player, MDating outing) => player.All<DateSpot>().Find(outing.Id);

    static DateSpot UnderWay(this Player player, int outingId) =>
        player.All<DateSpot>().Find(outingId) is { IsPlaying: 1 } spot ? spot : throw Refusal("このおでかけは行われていません");

    /// <summary>
    /// Whether the player may go on an outing. A heroine's first place is open to all who know her, each other place
    /// from a level of the one before it.
    /// </summary>
    static bool IsOpen(this Player player, MDating outing)
    {
        var master = player.Realm.Master;
        var before = OutingRules.Neighbour(master.Rows<MDating>(), outing.HeroineId, outing.SpotId, -1);
        return player.HasUnlocked(eTutorialIds.COMMUNICATION_13)
            && player.Heroines.Any(heroine => heroine.HeroineId == outing.HeroineId)
            && (before is null || LevelOf(before) >= OutingRules.LevelForNextSpot);

        int? LevelOf(MDating other) => master.Curve(eExpType.Dating).LevelAt(player.SpotOf(other)?.SpotExp ?? 0);
    }

    static void Leave(this Player player, DateSpot spot)
    {
        spot.IsPlaying = 0;
        spot.ContactCount = 0;
        spot.LotResult = "";
    }

    /// <summary>Takes the presents that a request names from the player, and returns them.</summary>
    static List<(MDatingItem Item, int Count)> HandOver(this Player player, RequestEnd request)
    {
        var items = request.ItemIdList;
        var counts = request.ItemQuantityList;
        if (items.Count != counts.Count || items.Distinct().Count() != items.Count || counts.Any(static count => count < 1)
            || counts.Sum(static count => (long)count) > OutingRules.MostPresents)
            throw GameError.WrongCount();
        var presents = player.Realm.Master.Rows<MDatingItem>();
        return
        [
            .. items.Zip(counts, (id, count) =>
            {
                var present = presents.FirstOrDefault(row => row.ItemId == id) ?? throw Refusal("プレゼントにできないアイテムです");
                player.Take(eRewardTypes.Item, id, count);
                return (present, count);
            })
        ];
    }

    static DateResultRank DrawRank(this Player player, int evaluation)
    {
        var chances = player.Realm.Master.Rows<MDatingEvaluation>().Last(row => row.EvaluationThreshold <= evaluation);
        return OutingRules.DrawRank(chances.DateResultRate, player.Realm.Random);
    }

    static GameError Refusal(string why) => new(ErrorCode.InvalidInventoryOperation, why);
}
