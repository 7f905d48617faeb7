namespace Nerith.UI;

/// <summary>Lists the received rewards, and says if some of them went to the present box.</summary>
public sealed class MissionRewardGetPresenter : AnimationPresenterBase<GeneralViewRewards.AwakeData>
{
    [Authored] readonly MissionRewardGetView view = null!;

    protected override void OnAwake(GeneralViewRewards.AwakeData data)
    {
        base.OnAwake(data);
        view.Init(data);
    }
}

public sealed class MissionRewardGetView : UIView
{
    [Authored] readonly RewardRow rewards = null!;
    [Authored] readonly Text message = null!;

    /// <summary>The picture that is shown if all rewards went to the present box.</summary>
    [Authored] readonly Scenode? parcel = null;

    public void Init(GeneralViewRewards.AwakeData data)
    {
        rewards.Show(data.AwakeElements);
        parcel?.ActiveSelf = data.AwakeElements.Count == 0;
        message.Value = "報酬を入手しました！" + (data.InPresentBox ? "\n一部報酬はプレゼントボックスに送られました" : "");
    }
}
