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

    /// <summary>
    /// The game opens the campaigns of this answer after each start, so they are in it only on the day on which one is new
    /// to the player.
    /// </summary>
    [Listener]
    static void Advertise(Player player, CameHome news)
    {
        var known = player.State<KnownCampaigns>();
        known.Days = Running(player).ToDictionary(NameOf, row => known.Days.GetValueOrDefault(NameOf(row), player.Realm.Today));
        if (known.Days.ContainsValue(player.Realm.Today))
            news.Answer.CampaignList.Add(For(player));

        static string NameOf(MCampaign row) => $"{row.Id} {row.StartAt}";
    }

    static IEnumerable<MCampaign> Running(Player player) => player.Realm.Master.Rows<MCampaign>()
        .Where(row => player.Realm.IsWithin(row.StartAt, row.EndAt) && player.CanFollow(row.ToType));

    static IEnumerable<Campaign> For(Player player) => Running(player).Select(static row => new Campaign
    {
        Id = row.Id, ImageName = row.ImageName, Type = row.ToType, Value = row.ToValue, EventId = row.EventId, Url = row.Url
    });
}

[State("campaigns")]
sealed class KnownCampaigns
{
    /// <summary>
    /// The days on which the player first came home during the running campaigns, by the campaigns' ids and beginnings.
    /// </summary>
    public Dictionary<string, int> Days { get; set; } = [];
}
