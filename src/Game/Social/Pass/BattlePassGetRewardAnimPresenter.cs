using Nerith.Api.DataUserBattlepass;

namespace Nerith.UI;

/// <summary>The rewards of the tiers that were just reached, one tier a page, and the offer of the gold pass.</summary>
public sealed class BattlePassGetRewardAnimPresenter : AnimationPresenterBase<BattlePassGetRewardAnimPresenter.Context>
{
    /// <summary>While quests repeat by themselves, nobody is there to close it.</summary>
    const float UnattendedSeconds = 2.5f;

    [Authored] readonly BattlePassGetRewardAnimView view = null!;

    Context context = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(context = data);
        view.PageInfo.SetUpdatePageAction(() => view.Set(data.reward_list[view.PageInfo.PageNum - 1]));
        view.PageInfo.RefreshPageInfo(data.reward_list.Count, data.reward_list.Count);
        view.UpdateView();
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0330_sys_levelup01);
        if (ResumeSettings.Instance.remainAutoQuestTimes.Value > 0)
            R3.Observable.Timer(TimeSpan.FromSeconds(UnattendedSeconds), GameClock.Unscaled).Subscribe(_ => Next()).AddTo(this);
    }

    void BuyPass() => MainCanvas.AddBattlePassPurchaseView(new(context.battlePassView ?? view))?.AddCloseStartCallback = view.UpdateView;

    /// <param name="reward_list">Of each tier the reward for everybody, then those of the gold pass.</param>
    /// <param name="battlePassView">The screen of the pass, if it lies below.</param>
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
