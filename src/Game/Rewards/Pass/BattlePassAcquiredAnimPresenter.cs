/*
 * Lays out the tiers from a gold pass purchase in pages of sheets, with a reward sound. The
 * context takes the list from the server's answer, the presenter hands it to the view, and the
 * view refills its sheets when the page changes. A sheet or icon without data hides itself, so a
 * partly filled last page needs no case of its own.
 */
using Nerith.Api.DataUserBattlepass;

namespace Nerith.UI;

/// <summary>
/// Shows the gold rewards that the player gets after buying the gold pass, for all tiers reached before.
/// </summary>
public sealed class BattlePassAcquiredAnimPresenter : AnimationPresenterBase<BattlePassAcquiredAnimPresenter.Context>
{
    [Authored] readonly BattlePassAcquiredAnimView view = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        view.Init(data.reward_list);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0293_sys_reward);
    }

    public sealed class Context(Api.Battlepass.ResponseBuyPass purchase)
    {
        public IReadOnlyList<TierReward> reward_list { get; } = [.. purchase.TierRewardList];
    }
}

public sealed class BattlePassAcquiredAnimView : UIView
{
    [Authored] readonly PageInfo pageInfo = null!;
    [Authored] readonly Scenode pages = null!;

    /// <summary>The sheets of one page.</summary>
    [Authored] readonly List<BattlePassTierRewardSheet> rewardSheetList = [];

    public void Init(IReadOnlyList<TierReward> tiers)
    {
        // The page size is the number of sheets in the layout. It must be at least 1, because it
        // is a divisor below.
        var perPage = rewardSheetList.Count;
        pages.ActiveSelf = tiers.Count > perPage;
        // Registered before the refresh, so that an update raised by it already fills the sheets.
        pageInfo.SetUpdatePageAction(() =>
        {
            foreach (var (index, sheet) in rewardSheetList.Index())
                sheet.Set(tiers.ElementAtOrDefault((pageInfo.PageNum - 1) * perPage + index));
        });
        // Rounds up: 9 tiers on 4 sheets give (9 + 3) / 4 = 3 pages. No tiers give 0, which is
        // raised to 1.
        pageInfo.RefreshPageInfo(Math.Max((tiers.Count + perPage - 1) / perPage, 1), PageInfo.MinPage);
    }
}

/// <summary>A tier with its two gold rewards.</summary>
public sealed class BattlePassTierRewardSheet : Component
{
    [Authored] readonly Text tier = null!;
    [Authored] readonly ItemIcon rewardItemIcon1 = null!, rewardItemIcon2 = null!;

    public void Set(TierReward? rewards)
    {
        // Sheets are reused from page to page, so visibility is set both ways.
        Node.ActiveSelf = rewards is not null;
        if (rewards is null)
            return;
        tier.Value = $"{rewards.Tier}";
        Show(rewardItemIcon1, rewards.RewardList.ElementAtOrDefault(0));
        Show(rewardItemIcon2, rewards.RewardList.ElementAtOrDefault(1));
    }

    static void Show(ItemIcon icon, Reward? reward)
    {
        icon.Node.ActiveSelf = reward is not null;
        if (reward is not null)
            icon.SetItem(
                new Api.DataReward.Reward { RewardType = reward.RewardType, RewardId = reward.RewardId,
                    Quantity = reward.Quantity });
    }
}
