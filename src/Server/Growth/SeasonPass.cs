/*
 * Turns cleared quests into season experience and hands out the rewards of the tiers reached.
 * Count listens for cleared quests while a season event runs, GainTierXp adds the experience and
 * finds the new tiers, and Reach rewards each of them and announces it.
 */
using Nerith.Api.DataUserBattlepass;

namespace Nerith.Server;

/// <param name="Rewards">The player has them already.</param>
public sealed record TierReached(TierReward Rewards) : Announcement;

/// <summary>While a season runs, quests bring experience towards its tiers.</summary>
static class SeasonPass
{
    public static void GainTierXp(this Player player, int gain)
    {
        var (user, tiers) = (player.User, player.Realm.Master.Rows<MBattlepassTierXpStage>());
        // Experience stops at the highest NeedXp but never falls: with a top of 1000, 990 plus 30
        // gives 1000, while 1200 stays 1200. The appended 0 lets Max work on an empty table.
        user.Xp = Math.Max(user.Xp, Math.Min(user.Xp + gain, tiers.Select(static tier => tier.NeedXp).Append(0).Max()));
        // Sorting reads all matching tiers before the first is reached, so the change that Reach
        // makes to user.Tier does not disturb the filter.
        foreach (var tier in tiers.Where(tier => tier.Tier > user.Tier && tier.NeedXp <= user.Xp).OrderBy(static tier => tier.Tier))
            player.Reach(tier);
    }

    [Listener]
    static void Count(Player player, QuestCleared news)
    {
        if (player.Realm.Events.Any(static row => row.Type == (int)eEventTypes.Season))
            player.GainTierXp(news.Quest.TierXp);
    }

    /// <summary>A tier's first reward is for everybody, the others for those with the gold pass.</summary>
    static void Reach(this Player player, MBattlepassTierXpStage tier)
    {
        // The pass is checked at the moment when the tier is reached.
        int[] ids = player.User.BattleLimitAt > player.Realm.Now
            ? [tier.BaseTierXpRewardId, tier.Add1TierXpRewardId, tier.Add2TierXpRewardId]
            : [tier.BaseTierXpRewardId];
        // This also moves the player to the tier, which keeps later gains from rewarding it again.
        var rewards = new TierReward { Tier = player.User.Tier = tier.Tier };
        // Reward ids without a row are skipped.
        foreach (var row in ids.Select(player.Realm.Master.Find<MBattlepassTierReward>).OfType<MBattlepassTierReward>())
        {
            player.Give((eRewardTypes)row.RewardType, row.RewardId, row.RewardQuantity);
            rewards.RewardList.Add(
                new Reward { RewardType = row.RewardType, RewardId = row.RewardId, Quantity = row.RewardQuantity, IsReceived = true });
        }
        player.Raise(new TierReached(rewards));
    }
}
