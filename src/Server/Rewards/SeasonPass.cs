using Nerith.Api.Battlepass;
using Nerith.Api.DataUserBattlepass;

namespace Nerith.Server;

/// <param name="Rewards">The player has them already.</param>
public sealed record TierReached(TierReward Rewards) : Announcement;

/// <summary>
/// While a season runs, quests and missions bring experience towards its tiers. A tier's first reward is for everybody,
/// the others for those with the gold pass, which ends with its season.
/// </summary>
static class SeasonPass
{
    /// <summary>The gold pass doubles what battles bring.</summary>
    const int GoldFactor = 2;

    [State("season")]
    sealed class Membership
    {
        /// <summary>The season in which the tiers were earned.</summary>
        public int Number { get; set; }
    }

    /// <summary>Begins a new season for the player, at tier 0.</summary>
    public static void TurnSeason(this Player player)
    {
        if (player.User.Xp == 0 || player.Realm.Running(eEventTypes.Season) is not { } season)
            return;
        var membership = player.State<Membership>();
        if (membership.Number != 0 && membership.Number != season.Value)
            player.User.Tier = player.User.Xp = 0;
        membership.Number = season.Value;
    }

    /// <summary>The rewards of the tiers that were reached in this call, for its answer.</summary>
    public static IEnumerable<TierReward> TierRewards(this Player player) =>
        player.Announced<TierReached>().Select(static news => news.Rewards);

    public static void GainTierXp(this Player player, int gain)
    {
        if (gain == 0 || player.Realm.Running(eEventTypes.Season) is not { } season)
            return;
        player.State<Membership>().Number = season.Value;
        var user = player.User;
        var tiers = player.Realm.Tiers();
        var highest = tiers.Select(static tier => tier.NeedXp).DefaultIfEmpty().Max();
        // A player may have more than the last tier needs, if the table has become shorter since, and keeps it.
        if (user.Xp < highest)
            user.Xp = Math.Min(user.Xp + gain, highest);
        foreach (var tier in tiers.Where(tier => tier.Tier > user.Tier && tier.NeedXp <= user.Xp))
        {
            user.Tier = tier.Tier;
            var gold = player.HasGoldPass() ? GoldOf(tier) : [];
            player.Raise(new TierReached(player.Hand(tier, [tier.BaseTierXpRewardId, .. gold])));
        }
    }

    [Operation("api/battlepass/reward")]
    static ResponseReward Rewards(Player player, RequestReward request)
    {
        var master = player.Realm.Master;
        return new()
        {
            SeasonFinishAt = player.Realm.Running(eEventTypes.Season)?.EndAt ?? "",
            PassConsumeType = (int)eRewardTypes.Crystal, PassConsumeId = Inventory.PaidCrystal,
            PassConsumeQuantity = GameDefine.SPECIAL_BATTLE_PASS_PRICE,
            XpConsumeType = (int)eRewardTypes.Crystal, XpConsumeId = Inventory.AnyCrystal,
            XpConsumeQuantity = GameDefine.BATTLEPASS_GEM_PURCHASE,
            RewardList =
            {
                player.Realm.Tiers().Select(tier => new RewardSet
                {
                    NeedXp = tier.NeedXp, BaseReward = Of(tier.BaseTierXpRewardId), Reward1 = Of(tier.Add1TierXpRewardId),
                    Reward2 = Of(tier.Add2TierXpRewardId)
                })
            }
        };

        Api.DataReward.Reward? Of(int id) => master.Find<MBattlepassTierReward>(id) is { } row
            ? new() { RewardType = row.RewardType, RewardId = row.RewardId, Quantity = row.RewardQuantity }
            : null;
    }

    /// <summary>Sells the gold pass. It brings the gold rewards of the tiers that were reached already, too.</summary>
    [Operation("api/battlepass/buy_pass")]
    static ResponseBuyPass Buy(Player player, RequestBuyPass request)
    {
        var end = GameCalendar.UnixTimeOf(player.Realm.Running(eEventTypes.Season)?.EndAt) ?? throw NoSeason();
        if (player.HasGoldPass())
            throw new GameError(ErrorCode.InvalidInventoryOperation, "ゴールドパスは購入済みです");
        player.Take(eRewardTypes.Crystal, Inventory.PaidCrystal, GameDefine.SPECIAL_BATTLE_PASS_PRICE);
        // In the player's record, BattleLimitAt is the end of the gold pass.
        player.User.BattleLimitAt = end;
        var rewards = player.Realm.Tiers().Where(tier => tier.Tier <= player.User.Tier)
            .Select(tier => player.Hand(tier, GoldOf(tier))).ToList();

        var answer = player.Answer<ResponseBuyPass>();
        answer.TierRewardList.Add(rewards);
        return answer;
    }

    /// <summary>
    /// Sells whole tiers, which screens call "Lv" and <see cref="GameDefine.BATTLEPASS_RANK_MAX"/> calls ranks. Experience
    /// towards the next tier is kept.
    /// </summary>
    [Operation("api/battlepass/buy_xp")]
    static ResponseBuyXp BuyTiers(Player player, RequestBuyXp request)
    {
        var count = request.BuyQuantity;
        if (player.Realm.Running(eEventTypes.Season) is null)
            throw NoSeason();
        if (count > GameDefine.BATTLEPASS_RANK_MAX - player.User.Tier)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "これ以上パスLvを購入できません");
        player.Take(eRewardTypes.Crystal, Inventory.AnyCrystal, player.Times(count, GameDefine.BATTLEPASS_GEM_PURCHASE));
        player.GainTierXp(player.Times(count, GameDefine.BATTLEPASS_RANK_UP_NEED_XP));

        var answer = player.Answer<ResponseBuyXp>();
        answer.TierRewardList.Add(player.TierRewards());
        return answer;
    }

    [Listener]
    static void Count(Player player, QuestCleared news) =>
        player.GainTierXp(news.Quest.TierXp * (player.HasGoldPass() ? GoldFactor : 1));

    static IEnumerable<MBattlepassTierXpStage> Tiers(this Realm realm) =>
        realm.Master.Rows<MBattlepassTierXpStage>().OrderBy(static tier => tier.Tier);

    static bool HasGoldPass(this Player player) => player.Realm.IsRunningUntil(player.User.BattleLimitAt);

    static GameError NoSeason() => new(ErrorCode.RequestParameterIsIncomplete, "シーズンが開催されていません");

    static int[] GoldOf(MBattlepassTierXpStage tier) => [tier.Add1TierXpRewardId, tier.Add2TierXpRewardId];

    static TierReward Hand(this Player player, MBattlepassTierXpStage tier, int[] rewardIds)
    {
        var rewards = new TierReward { Tier = tier.Tier };
        var rows = rewardIds.Select(player.Realm.Master.Find<MBattlepassTierReward>).OfType<MBattlepassTierReward>();
        foreach (var row in rows)
        {
            player.Give((eRewardTypes)row.RewardType, row.RewardId, row.RewardQuantity);
            rewards.RewardList.Add(new Reward
            {
                RewardType = row.RewardType, RewardId = row.RewardId, Quantity = row.RewardQuantity, IsReceived = true
            });
        }
        return rewards;
    }
}
