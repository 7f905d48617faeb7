using Nerith.Gacha;

namespace Nerith.General;

// Dialogs whose contents belong to the gacha.
public sealed partial class Dialog
{
    /// <summary>A character or a card in full. Icons in dialogs ask for it too, so it does not wait for its turn.</summary>
    public Observable<DialogResponse> AddGachaCardDetailView(PopupCardDetailView.GacahDetailData data) =>
        Ask<PopupCardDetailView>(VIEW_GACHA_CARD_DETAIL, view => view.SetSelectViewData(data), DialogLayer.ItemDetail);

    /// <summary>How the rates of a gacha are to be read.</summary>
    public Observable<Unit> AddGachaSkilllDialog() => Ask<OfferRatioView>(VIEW_FORMATION_GACHA_OFFER_RATIO).AsUnitObservable();
}
