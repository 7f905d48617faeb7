using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>Hands over what a quest has brought the first time.</summary>
public sealed class RewardGetPresenter : AnimationPresenterBase<RewardGetPresenter.Context>
{
    public sealed record Context(IReadOnlyList<Reward> Rewards);

    [Authored] readonly RewardGetView view = null!;

    /// <summary>Shows the rewards that the player has not seen yet, if there are any, and ends when they have gone.</summary>
    public static IEnumerator<Wait> ShowQuestRewards()
    {
        if (LocalUser.Instance.GetQuestReward() is not [_, ..] rewards)
            yield break;
        var popup = MainCanvas.AddRewardGetView(new([.. rewards]));
        LocalUser.Instance.ClearQuestRewardList();
        yield return Wait.Until(() => popup.IsGone());
    }

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        view.OnAwake(data);
    }
}

public sealed class RewardGetView : UIView
{
    [Authored] readonly RewardRow rewards = null!;
    [Authored] readonly Text message = null!;

    public void OnAwake(RewardGetPresenter.Context context)
    {
        message.Value = "クリア報酬を入手しました！";
        rewards.Show(context.Rewards.Where(IsWorthShowing).Select(GeneralViewRewards.AwakeElement.Of));
    }

    /// <summary>Free crystals and money have no id, and are rewards all the same.</summary>
    static bool IsWorthShowing(Reward reward) => reward.Quantity > 0
        && (reward.RewardId > 0 || (eRewardTypes)reward.RewardType is eRewardTypes.Crystal or eRewardTypes.Money);
}
