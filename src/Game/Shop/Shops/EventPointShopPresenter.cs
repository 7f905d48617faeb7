using Nerith.Api.Shop;

namespace Nerith.UI.SHOP;

/// <summary>The shop of one event, which sells for the event's own currency.</summary>
public sealed class EventPointShopPresenter : UIPresenter<EventPointShopPresenter.Context>
{
    [Authored] readonly EventPointShopView view = null!;

    protected override void OnAwake(Context context) => view.Initialize(context);

    public sealed record Context(int EventId, ShopData ShopData, HeaderMode HeaderMode = HeaderMode.UI);
}

public sealed class EventPointShopView : SingleFunctionShopViewBase
{
    [Authored] readonly EventStall stall = null!;

    int eventId;

    public void Initialize(EventPointShopPresenter.Context context)
    {
        eventId = context.EventId;
        SetHeaderMode(context.HeaderMode);
        stall.Show(eventId);
        Initialize(context.ShopData);
    }

    protected override bool Lists(Goods goods) => MasterData.GetMShop(goods.Id)?.EventId == eventId;
}
