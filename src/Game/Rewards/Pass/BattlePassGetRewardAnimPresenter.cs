using Nerith.Api.DataUserBattlepass;

namespace Nerith.UI;

/// <summary>Shows the rewards of the tiers that were just reached, one tier a page, and offers the gold pass.</summary>
public sealed class BattlePassGetRewardAnimPresenter : AnimationPresenterBase<BattlePassGetRewardAnimPresenter.Context>
{
    /// <summary>Seconds after which it closes by itself while quests are repeated automatically.</summary>
    const float UnattendedSeconds = 2.5f;

    [Authored] readonly BattlePassGetRewardAnimView view = null!;

    Context context = null!;

    protected override void OnAwake(Context data)
    {
        context = data;
        base.OnAwake(data);
        view.PageInfo.SetUpdatePageAction(() => view.Set(data.reward_list[view.PageInfo.PageNum - 1]));
        view.PageInfo.RefreshPageInfo(data.reward_list.Count, data.reward_list.Count);
        view.UpdateView();
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0330_sys_levelup01);
        if (QuestUtility.IsRepeating)
            R3.Observable.Timer(TimeSpan.FromSeconds(UnattendedSeconds), GameClock.Unscaled).Subscribe(_ => Next())
                .AddTo(this);
    }

    void BuyPass() => MainCanvas.AddBattlePassPurchaseView(new(context.battlePassView ?? view))?.CloseStarted +=
        view.UpdateView;

    /// <param name="reward_list">The tiers, each with the reward for everybody first, and then those of the gold
    /// pass.</param>
    /// <param name="battlePassView">The screen of the season pass, if this one was opened over it.</param>
    public sealed record Context(IReadOnlyList<TierReward> reward_list, UIView? battlePassView);
}

public sealed class BattlePassGetRewardAnimView : UIView, IGoldPassOffer
{
    [Authored] readonly Text tier = null!;
    [Authored] readonly List<RewardCell> itemIcons = [];
    [Authored] readonly Scenode battlePassLock1Obj = null!, battlePassLock2Obj = null!, battlePassObj = null!, pages = null!;

    [Authored] public PageInfo PageInfo { get; } = null!;

    public void Set(TierReward rewards)
    {
        tier.Value = string.Format(Word.TIRE_RANK, rewards.Tier);
        foreach (var (slot, cell) in itemIcons.Index())
        {
            cell.Node.ActiveSelf = slot < rewards.RewardList.Count;
            if (rewards.RewardList.ElementAtOrDefault(slot) is { } reward)
                cell.Set((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity);
        }
        battlePassLock1Obj.ActiveSelf = rewards.RewardList.Count < 2;
        battlePassLock2Obj.ActiveSelf = rewards.RewardList.Count < 3;
        pages.ActiveSelf = PageInfo.PageLimit > 1;
    }

    public void UpdateView() => battlePassObj.ActiveSelf = !LocalUser.Instance.IsBattlePass();

    public IEnumerator<Wait> UnlockReward(Api.Battlepass.ResponseBuyPass purchase)
    {
        yield return Wait.Frame;
        yield return MainCanvas.AddBattlePassAcquiredAnim(new(purchase)).ToYieldInstruction();
        Close();
    }
}
