using Nerith.Api.Exchange;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// A list of offers that exchange items for others, for use on any screen. A tap on an offer asks for the amount, and
/// exchanges.
/// </summary>
public sealed class ExchangeListView : Component
{
    [Authored] readonly CellList list = null!;
    [Authored] readonly Scenode none = null!, touchGuard = null!;

    List<Exchange> offers = [];

    public static bool IsValidTimeStamp(Exchange exchange) => !(ExchangeItemSheet.TimeLeft(exchange) < TimeSpan.Zero);

    public void UpdateElements(IEnumerable<Exchange> exchanges)
    {
        offers = [.. exchanges.Where(IsValidTimeStamp)];
        none.ActiveSelf = offers.Count == 0;
        list.Show<ExchangeItemSheet>(offers.Count, (row, index) =>
        {
            row.Set(offers[index]);
            row.ButtonAction = ClickElement;
        });
    }

    public void UpdateAmount() => list.Refresh();

    void ShowTutorial() => Tutorial.Utility.TutorialGuideCharaDialogs(Tutorial.Utility.TUTORIAL_GCSET_017_0);

    void ClickElement(Exchange exchange) => OnPurchaseConfirm(exchange).Where(static amount => amount > 0)
        .Subscribe(amount => Purchase(exchange, amount)).AddTo(this);

    /// <summary>Asks how often to take an offer. The answer is 0 if the player cancels or cannot take it.</summary>
    static Observable<int> OnPurchaseConfirm(Exchange exchange) =>
        !IsValidTimeStamp(exchange) ? Refuse("", Refusals.OfferOver)
        : exchange.ConsumeList.Any(ExchangeItemSheet.IsShort) ? Refuse("交換不可", Word.LACK_EXCHANGE_ITEM_ERROR)
        : Dialog.Instance.AddExchangeAmountDialog(exchange, 1, ExchangeItemSheet.GetLimitAmount(exchange));

    static Observable<int> Refuse(string title, string reason) =>
        Dialog.Instance.AddConfirmDialog(title, reason).Select(static _ => 0);

    void Purchase(Exchange exchange, int amount) => Run(Handover.Receive(API.ExchangeChange(exchange.Id, amount), touchGuard,
        answer => ShowResult(answer, new(exchange, amount))));

    IEnumerator<Wait> ShowResult(ResponseChange answer, ExchangeItemAnimPresenter.Context trade)
    {
        Achievement.Instance.AddMission(answer.MissionList);
        yield return Wait.For(new Handover(answer).Show(() => MainCanvas.AddTradeAnimView(trade)));
        offers = offers.ConvertAll(offer => answer.ExchangeList.FirstOrDefault(changed => changed.Id == offer.Id) ?? offer);
        UpdateAmount();
    }
}
