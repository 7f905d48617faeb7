using Nerith.Api.DataResult;
using Nerith.Api.Raid;
using Reward = Nerith.Api.DataReward.Reward;

namespace Nerith.Server;

/// <summary>What a defeated boss brings to each who has fought it.</summary>
static class RaidRewards
{
    const int RareChance = 25, PointsPerStamina = 25;

    [Operation("api/raid/receive_reward")]
    static ResponseReceiveReward Receive(Player player, RequestReceiveReward request)
    {
        var (realm, code) = (player.Realm, player.User.FollowCode);
        if (realm.FindRaid(request.UserRaidBattleId) is not { } raid || !raid.IsOwed(code, realm.Now))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "受け取れる報酬がありません");
        var (row, fighter, log) = (realm.Master.Row<MRaidBattle>(raid.BattleId), raid.Of(code)!, player.State<Raids.RaidLog>());
        fighter.IsPaid = true;
        player.User.RaidSubjugation++;
        if (row.Difficulty == log.MaxDifficulty
            && realm.Master.Rows<MRaidBattle>().Any(next => next.EventId == row.EventId && next.Difficulty > row.Difficulty))
            log.MaxDifficulty++;

        var points = row.NeedStamina * PointsPerStamina * (100 + fighter.EventBonus) / 100;
        var medals = new Reward { RewardType = (int)eRewardTypes.EventPoint, RewardId = row.EventId, Quantity = points };
        // The answer has no room for all that the ladder may bring.
        foreach (var step in player.GainEventPoints(row.EventId, points, medals: 0))
            player.SendPresent((eRewardTypes)step.RewardType, step.RewardId, step.Quantity, ePresentReasonType.EventPoint, row.EventId);
        var isLucky = realm.Random.Range(0, 100) < RareChance;
        var (common, found, best, last) = (
            Hand(player, [medals, Drawn(realm, row.RaidBattleRewardId), isLucky ? Drawn(realm, row.RareRaidBattleRewardId) : null]),
            Hand(player, [code == raid.Discoverer ? Drawn(realm, row.DiscovererRaidBattleRewardId) : null]),
            Hand(player, [fighter == raid.MostValuable() ? Drawn(realm, row.MvpRaidBattleRewardId) : null]),
            Hand(player, [code == raid.Victor ? Drawn(realm, row.SmashRaidBattleRewardId) : null]));

        player.Raise(new RaidWon(row.EventId));

        var answer = player.Answer<ResponseReceiveReward>();
        (answer.ResultList, answer.DiscovererResultList, answer.MvpResultList, answer.SmashResultList) = (common, found, best, last);
        answer.RaidDataList.Add(player.RaidList());
        answer.MaxDifficulty = log.MaxDifficulty;
        answer.IsAddPresentBox = player.Announced<PresentSent>().Any();
        return answer;
    }

    /// <summary>One of the three things in a row, by their weights.</summary>
    static Reward? Drawn(Realm realm, int rowId)
    {
        if (realm.Master.Find<MRaidBattleReward>(rowId) is not { } row)
            return null;
        (int Weight, Reward Reward)[] choices =
        [
            (row.RewardWeight1, new() { RewardType = row.RewardType1, RewardId = row.RewardId1, Quantity = row.RewardQuantity1 }),
            (row.RewardWeight2, new() { RewardType = row.RewardType2, RewardId = row.RewardId2, Quantity = row.RewardQuantity2 }),
            (row.RewardWeight3, new() { RewardType = row.RewardType3, RewardId = row.RewardId3, Quantity = row.RewardQuantity3 })
        ];
        var lot = realm.Random.Range(0, choices.Sum(static choice => choice.Weight));
        return choices.First(choice => (lot -= choice.Weight) < 0).Reward;
    }

    static Result Hand(Player player, IEnumerable<Reward?> rewards)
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
