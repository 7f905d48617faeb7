using Nerith.Api.Exchange;

namespace Nerith.UI;

/// <summary>A screen that shows only the exchange list.</summary>
public sealed class ExchangeListPresenter : UIPresenter<IReadOnlyList<Exchange>>
{
    [Authored] readonly ExchangeListView exchangeList = null!;

    protected override void OnAwake(IReadOnlyList<Exchange> data) => exchangeList.UpdateElements(data);
}
