using Nerith.Gacha;
using static Nerith.Gacha.GachaData;

namespace Nerith.UI.SHOP;

/// <summary>Sells the draws of an event's gacha for the event's currency, outside the gacha's scene.</summary>
public sealed class EventPointGachaPresenter : UIPresenter<EventPointGachaPresenter.Context>
{
    [Authored] readonly EventPointGachaView view = null!;

    protected override void OnAwake(Context context) => view.Initialize(context);

    /// <param name="GachaList">The entry of each draw button.</param>
    public sealed record Context(int EventId, IReadOnlyList<Api.Gacha.Gacha> GachaList);
}

public sealed class EventPointGachaView : UIView
{
    [Authored] readonly EventStall stall = null!;
    [Authored] readonly ResultView results = null!;
    [Authored] readonly Scenode gachaButtons = null!;

    public void Initialize(EventPointGachaPresenter.Context context)
    {
        stall.Show(context.EventId);
        results.Open();
        foreach (var (index, button) in gachaButtons.Children.Index())
        {
            button.ActiveSelf = index < context.GachaList.Count;
            if (button.ActiveSelf)
                button.Get<GachaButton>()!.SetGacha(new ApiGacha(context.GachaList[index], isDisable: false), Draw);
        }
    }

    void Draw(ApiGacha entry) => GachaApi.GachaDraw(entry, draw =>
    {
        LocalUser.Instance.Merge(draw);
        results.DrawSuccess(draw);
        foreach (var button in gachaButtons.AllBelow<GachaButton>())
            button.FreshButton();
    }).AddTo(this);
}
