/*
 * Pages through the rewards of the tiers just reached, opening on the highest. OnAwake stores the
 * list and its tier range, then calls Turn(0) to draw the first page; later turns move nowTier by
 * a step and redraw numbers, arrows and icons from the same fields. SetReward fills or hides one
 * icon.
 */
using Nerith.Api.DataUserBattlepass;
using Nerith.UI;

namespace Nerith.General;

public static partial class UnusedDialogs
{
    const string PATH_DIALOG_TIER_REWARD = "Prefabs/Dialogs/TierRewardDialog";

    extension(Dialog dialogs)
    {
        /// <summary>
        /// Shows the rewards of the tiers of the season pass that were just reached, one tier a page. There must be at
        /// least one.
        /// </summary>
        public Observable<DialogResponse> AddTierRewardDialog(IReadOnlyList<TierReward> rewards) =>
            dialogs.Ask<TierRewardDialogPresenter>(PATH_DIALOG_TIER_REWARD, dialog => dialog.OnAwake(rewards));
    }
}

public sealed class TierRewardDialogPresenter : DialogPresenter
{
    static readonly TimeSpan autoClose = TimeSpan.FromSeconds(2);

    [Authored] readonly ItemIcon baseReward = null!;
    [Authored] readonly List<ItemIcon> battlePassRewards = [];
    [Authored] readonly Button leftButton = null!, rightButton = null!;
    [Authored] readonly Text nowPage = null!, leftPage = null!, rightPage = null!;
    [Authored] readonly Scenode leftMore = null!, rightMore = null!, lockPanel = null!;

    IReadOnlyList<TierReward> rewards = [];
    int nowTier, minTier, maxTier;

    public void OnAwake(IReadOnlyList<TierReward> reached)
    {
        rewards = reached;
        minTier = reached.Min(static reward => reward.Tier);
        maxTier = reached.Max(static reward => reward.Tier);
        nowTier = maxTier;
        Turn(0);
        lockPanel.ActiveSelf = !LocalUser.Instance.IsBattlePass();
        // While automatic quest runs remain, the dialog confirms itself after two seconds, so that
        // it does not wait for the player.
        if (ResumeSettings.Instance.remainAutoQuestTimes.Value > 0)
            Observable.Timer(autoClose).Subscribe(_ => Answer(DialogResponse.Confirm)).AddTo(this);
    }

    /// <summary>
    /// The step is not clamped here; the range is kept by disabling the button at either end.
    /// </summary>
    void Turn(int by)
    {
        nowTier += by;
        leftPage.Value = $"{nowTier - 1}";
        nowPage.Value = $"{nowTier}";
        rightPage.Value = $"{nowTier + 1}";
        leftButton.Interactable = leftPage.Node.ActiveSelf = nowTier > minTier;
        rightButton.Interactable = rightPage.Node.ActiveSelf = nowTier < maxTier;
        // Shown only if tiers exist beyond the neighbour that leftPage already names. With tiers 3
        // to 6, page 5 shows it (5 - 3 = 2), page 4 does not.
        leftMore.ActiveSelf = nowTier - minTier > 1;
        rightMore.ActiveSelf = maxTier - nowTier > 1;
        // Matches only a list with at least one reward. A tier that is absent or has none ends
        // here, after the page numbers and arrows are set.
        if (rewards.FirstOrDefault(reward => reward.Tier == nowTier)?.RewardList is not [_, ..] list)
            return;
        lockPanel.ActiveSelf = list.Skip(1).Any(static reward => !reward.IsReceived);
        // The base reward is first in the list, so its icon goes in front to make the indices
        // agree. Icons past the end of the list get null and are hidden.
        foreach (var (index, icon) in battlePassRewards.Prepend(baseReward).Index())
            SetReward(icon, list.ElementAtOrDefault(index));
    }

    static void SetReward(ItemIcon icon, Reward? reward)
    {
        icon.Node.ActiveSelf = reward is { RewardType: not 0 };
        if (reward is null or { RewardType: 0 })
            return;
        icon.SetItemType((eRewardTypes)reward.RewardType);
        icon.SetItem(reward.RewardId);
        icon.DisableQuantity();
    }
}
