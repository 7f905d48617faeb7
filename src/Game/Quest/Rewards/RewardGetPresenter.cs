using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>Shows the rewards for the first clear of a quest.</summary>
public sealed class RewardGetPresenter : AnimationPresenterBase<RewardGetPresenter.Context>
{
    public sealed record Context(IReadOnlyList<Reward> Rewards);

    [Authored] readonly RewardGetView view = null!;

    /// <summary>Shows the new rewards, if there are any, and ends when the popup has closed.</summary>
    public static IEnumerator<Wait> ShowQuestRewards()
    {
        if (LocalUser.Instance.GetQuestReward() is not [_, ..] rewards)
            yield break;
        var popup = MainCanvas.AddRewardGetView(new([.. rewards]));
        LocalUser.Instance.ClearQuestRewardList();
        yield return Wait.Until(() => popup.IsGone());
        // The player has not seen yet what lies behind, and may press once more for the rewards.
        TouchGuard.ShowBriefly();
    }

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        view.OnAwake(data);
    }
}

/// <summary>Shows the rewards that the player has just received.</summary>
public sealed class RewardGetView : UIView
{
    [Authored] readonly RewardRow rewards = null!;
    [Authored] readonly Text message = null!;

    public void OnAwake(RewardGetPresenter.Context context)
    {
        message.Value = "クリア報酬を入手しました！";
        rewards.Show(context.Rewards.Where(IsWorthShowing).Select(GeneralViewRewards.AwakeElement.Of));
    }

    /// <summary>Leaves out empty rewards. Free crystals and money have no id.</summary>
    static bool IsWorthShowing(Reward reward) => reward.Quantity > 0
        && (reward.RewardId > 0 || (eRewardTypes)reward.RewardType is eRewardTypes.Crystal or eRewardTypes.Money);
}
