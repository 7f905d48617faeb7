using Nerith.Api.Exchange;

namespace Nerith.UI;

/// <summary>Celebrates an exchange, and shows what the player has got.</summary>
public sealed class ExchangeItemAnimPresenter : AnimationPresenterBase<ExchangeItemAnimPresenter.Context>
{
    public sealed record Context(Exchange ExchangeData, int ExchangeNum);

    [Authored] readonly ExchangeItemAnimView exchangeItemAnimView = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        exchangeItemAnimView.SetItemIcon(data);
    }
}

public sealed class ExchangeItemAnimView : UIView
{
    [Authored] readonly RewardRow rewards = null!;
    [Authored] readonly Text getText = null!;

    public void SetItemIcon(ExchangeItemAnimPresenter.Context trade)
    {
        rewards.Show(trade.ExchangeData.RewardList.Select(reward => new GeneralViewRewards.AwakeElement(
            (eRewardTypes)reward.RewardType, reward.RewardId, reward.RewardQuantity * trade.ExchangeNum)));
        getText.Value = $"{MessageUtility.ExcludeLinefeed(trade.ExchangeData.Name)}\nを入手しました！";
    }
}
