using Nerith.Api.DataCampaign;
using Nerith.Api.Shop;

namespace Nerith.Server;

/// <summary>What is on offer now: the goods of the shops, and the campaigns.</summary>
static class Offers
{
    const int Unlimited = -1;

    /// <summary>Goods with a condition belong to a shop that opens for one player and a short time, and are none of these.</summary>
    [Operation("api/shop/get")]
    static ResponseGet Shop(Player player, RequestGet request) => new()
    {
        GoodsList =
        {
            from row in player.Realm.Master.Rows<MShop>()
            where row.EventId == request.EventId && row.ConditionId == 0 && player.Realm.IsWithin(row.StartAt, row.EndAt)
            select GoodsOf(row)
        }
    };

    [Operation("api/campaign/get")]
    static Api.Campaign.ResponseGet Campaigns(Player player, Api.Campaign.RequestGet request) =>
        new() { CampaignList = { RunningCampaigns(player.Realm) } };

    [Listener]
    static void Advertise(Player player, CameHome news) => news.Answer.CampaignList.Add(RunningCampaigns(player.Realm));

    static IEnumerable<Campaign> RunningCampaigns(Realm realm) =>
        from row in realm.Master.Rows<MCampaign>()
        where realm.IsWithin(row.StartAt, row.EndAt)
        select new Campaign
        {
            Id = row.Id, ImageName = row.ImageName, Type = row.ToType, Value = row.ToValue, EventId = row.EventId, Url = row.Url
        };

    /// <summary>Rewards and price have the same names in both.</summary>
    static Goods GoodsOf(MShop row)
    {
        var goods = new Goods();
        foreach (var field in Goods.Descriptor.Fields.InFieldNumberOrder())
            if (MShop.Descriptor.FindFieldByName(field.Name) is { } column)
                field.Accessor.SetValue(goods, column.Accessor.GetValue(row));
        goods.LimitCount = row.LimitCount > 0 ? row.LimitCount : Unlimited;
        return goods;
    }
}
