using Nerith.Api.DataResult;
using Nerith.Api.Raid;
using Reward = Nerith.Api.DataReward.Reward;

namespace Nerith.Server;

/// <summary>The rewards for a defeated boss, for each player who has fought it.</summary>
static class RaidRewards
{
    const int RareChance = 25, PointsPerStamina = 25;

    [Operation("api/raid/receive_reward")]
    static ResponseReceiveReward Receive(Player player, RequestReceiveReward request)
    {
        var realm = player.Realm;
        var code = player.User.FollowCode;
        if (realm.FindRaid(request.UserRaidBattleId) is not { } raid || !raid.IsOwed(code, realm.Now))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "受け取れる報酬がありません");
        var row = realm.Master.Row<MRaidBattle>(raid.BattleId);
        var fighter = raid.Of(code)!;
        var log = player.State<Raids.RaidLog>();
        fighter.IsPaid = true;
        player.User.RaidSubjugation++;
        if (row.Difficulty == log.MaxDifficulty
            && realm.Master.Rows<MRaidBattle>().Any(next => next.EventId == row.EventId && next.Difficulty > row.Difficulty))
            log.MaxDifficulty++;

        var points = row.NeedStamina * PointsPerStamina * (100 + fighter.EventBonus) / 100;
        var medals = new Reward { RewardType = (int)eRewardTypes.EventPoint, RewardId = row.EventId, Quantity = points };
        // The answer has no field for the rewards of the event's points.
        foreach (var step in player.GainEventPoints(row.EventId, points, medals: 0))
            player.SendPresent((eRewardTypes)step.RewardType, step.RewardId, step.Quantity,
                ePresentReasonType.EventPoint, row.EventId);
        var isLucky = realm.Random.Range(0, 100) < RareChance;
        var common = Hand(player, medals, Drawn(true, row.RaidBattleRewardId),
            Drawn(isLucky, row.RareRaidBattleRewardId));
        var found = Hand(player, Drawn(code == raid.Discoverer, row.DiscovererRaidBattleRewardId));
        var best = Hand(player, Drawn(fighter == raid.MostValuable(), row.MvpRaidBattleRewardId));
        var last = Hand(player, Drawn(code == raid.Victor, row.SmashRaidBattleRewardId));
        player.Raise(new RaidWon(row.EventId));

        var answer = player.Answer<ResponseReceiveReward>();
        answer.ResultList = common;
        answer.DiscovererResultList = found;
        answer.MvpResultList = best;
        answer.SmashResultList = last;
        answer.RaidDataList.Add(player.RaidList());
        answer.MaxDifficulty = log.MaxDifficulty;
        answer.IsAddPresentBox = player.Announced<PresentSent>().Any();
        return answer;

        Reward? Drawn(bool isEarned, int rowId) =>
            isEarned && realm.Master.Find<MRaidBattleReward>(rowId) is { } things ? Draw(things, realm.Random) : null;
    }

    /// <summary>One of the three things in a row, by their weights.</summary>
    static Reward Draw(MRaidBattleReward row, IRandom luck)
    {
        int[] weights = [row.RewardWeight1, row.RewardWeight2, row.RewardWeight3];
        return luck.Pick([.. row.Slots().Zip(weights)], static lot => lot.Second).First;
    }

    static Result Hand(Player player, params IEnumerable<Reward?> rewards)
    {
        var result = new Result();
        foreach (var reward in rewards.OfType<Reward>())
            result.DisplayList.Add(new DisplayData
            {
                ResultData = reward, ReasonType = (int)eQuestRewardReason.QuestClear, ExtendsDataList = { player.Give(reward) }
            });
        return result;
    }
}
