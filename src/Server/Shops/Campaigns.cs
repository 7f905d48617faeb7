using Nerith.Api.Campaign;
using Nerith.Api.DataCampaign;

namespace Nerith.Server;

/// <summary>
/// The campaigns that are advertised to a player now. One that leads to a locked part of the game waits until that is
/// open.
/// </summary>
static class Campaigns
{
    [Operation("api/campaign/get")]
    static ResponseGet Get(Player player, RequestGet request) => new() { CampaignList = { For(player) } };

    [Listener]
    static void Advertise(Player player, CameHome news) => news.Answer.CampaignList.Add(For(player));

    static IEnumerable<Campaign> For(Player player) =>
        from row in player.Realm.Master.Rows<MCampaign>()
        where player.Realm.IsWithin(row.StartAt, row.EndAt) && player.CanFollow(row.ToType)
        select new Campaign
        {
            Id = row.Id, ImageName = row.ImageName, Type = row.ToType, Value = row.ToValue, EventId = row.EventId, Url = row.Url
        };
}
