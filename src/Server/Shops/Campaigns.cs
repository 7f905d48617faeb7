using Nerith.Api.Campaign;
using Nerith.Api.DataCampaign;

namespace Nerith.Server;

/// <summary>What is advertised now.</summary>
static class Campaigns
{
    [Operation("api/campaign/get")]
    static ResponseGet Get(Player player, RequestGet request) => new() { CampaignList = { Running(player.Realm) } };

    [Listener]
    static void Advertise(Player player, CameHome news) => news.Answer.CampaignList.Add(Running(player.Realm));

    static IEnumerable<Campaign> Running(Realm realm) =>
        from row in realm.Master.Rows<MCampaign>()
        where realm.IsWithin(row.StartAt, row.EndAt)
        select new Campaign
        {
            Id = row.Id, ImageName = row.ImageName, Type = row.ToType, Value = row.ToValue, EventId = row.EventId, Url = row.Url
        };
}
