using Nerith.Api.DataCampaign;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>The running campaigns, one picture at a time and the newest first. A tap on the picture follows its link.</summary>
public sealed class CampaignPresenter : UIPresenter<IReadOnlyList<Campaign>>
{
    [Authored] readonly CampaignView campaignView = null!;

    List<Campaign> campaignDataList = [];
    int currentListIndex;

    protected override void OnAwake(IReadOnlyList<Campaign> campaigns)
    {
        campaignDataList = [.. campaigns.OrderByDescending(static campaign => campaign.Id)];
        campaignView.Swiped.Subscribe(SetNextCampaign).AddTo(this);
        campaignView.Tapped.Subscribe(_ => Follow()).AddTo(this);
        SetCampaignData();
    }

    /// <summary>Shows the next campaign or the one before. After the last comes the first.</summary>
    void SetNextCampaign(bool isFront)
    {
        if (campaignDataList.Count == 0)
            return;
        currentListIndex = (currentListIndex + (isFront ? 1 : campaignDataList.Count - 1)) % campaignDataList.Count;
        campaignView.Turn(isFront, SetCampaignData);
    }

    void SetCampaignData() =>
        campaignView.Show(campaignDataList.ElementAtOrDefault(currentListIndex), currentListIndex, campaignDataList.Count);

    void Follow()
    {
        if (campaignDataList.ElementAtOrDefault(currentListIndex) is { } campaign)
            MasterData.CampaignTransition((CampaignType)campaign.Type, campaign.EventId, campaign.Value, campaign.Url);
    }
}
