namespace Nerith.UI;

/// <summary>Shows what the player has received from the present box.</summary>
public sealed class PresentboxAnimationPresenter : AnimationPresenterBase<PresentboxAnimationArgument>
{
    [Authored] readonly PresentboxAnimationView view = null!;

    protected override void OnAwake(PresentboxAnimationArgument data)
    {
        base.OnAwake(data);
        view.Init(data);
    }
}

public sealed class PresentboxAnimationView : UIView
{
    [Authored] readonly RewardRow rewards = null!;

    public void Init(PresentboxAnimationArgument argument) => rewards.Show(
        argument.PresentItemList.Select(static item =>
            new GeneralViewRewards.AwakeElement(item.Type, item.ID, item.Quantity)));
}

public sealed class PresentboxAnimationArgument
{
    public PresentboxAnimationArgument(eRewardTypes type, int id, int quantity) => Add(type, id, quantity);

    /// <summary>
    /// The gains of an answer, without new rare units, which are shown on screens of their own. Call it before merging.
    /// </summary>
    public PresentboxAnimationArgument(Api.Presentbox.ResponseReceive response)
    {
        List<GetAnimationArgument> acquisitions = [];
        GetAnimationArgumentFormat.Calc(response.TUserCardInventoryList, response.TUserCharacterInventoryList, acquisitions);
        var gains = Gains.ReceiveCalc(response);
        acquisitions.ForEach(acquisition => gains.Subtract(acquisition.Type, acquisition.ID, 1));
        gains.AwakeElements.ForEach(gain => Add(gain.reward_type, gain.reward_id, gain.reward_quantity));
    }

    public List<PresentItem> PresentItemList { get; } = [];

    public void Add(eRewardTypes type, int id, int quantity) => PresentItemList.Add(new(type, id, quantity));

    public sealed record PresentItem(eRewardTypes Type, int ID, int Quantity);
}
