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
    /// <summary>Seconds until the first reward comes, and from one to the next.</summary>
    const float FirstDelay = 0.45f, Beat = 0.12f;

    [Authored] readonly RewardCell defaultItemObject = null!;
    [Authored] readonly Text message = null!;

    public void OnAwake(RewardGetPresenter.Context context)
    {
        message.Value = "クリア報酬を入手しました！";
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0293_sys_reward);
        Run(HandOver([.. context.Rewards.Where(IsWorthShowing)]));
    }

    /// <summary>Free crystals and money have no id, and are rewards all the same.</summary>
    static bool IsWorthShowing(Reward reward) => reward.Quantity > 0
        && (reward.RewardId > 0 || (eRewardTypes)reward.RewardType is eRewardTypes.Crystal or eRewardTypes.Money);

    IEnumerator<Wait> HandOver(List<Reward> rewards)
    {
        // The places are taken at once, so that nothing shifts when the next one comes.
        var places = rewards.ConvertAll(_ => defaultItemObject.Node.Parent!.Clone());
        places.ForEach(static place => place.ActiveSelf = true);
        yield return Wait.Seconds(FirstDelay);
        foreach (var (place, reward) in places.Zip(rewards))
        {
            var cell = place.Below<RewardCell>(inactive: true)!;
            cell.Node.ActiveSelf = true;
            cell.Set((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity);
            SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0286_sys_value_change);
            yield return Wait.Seconds(Beat);
        }
    }
}
