using Nerith.Gacha;

namespace Nerith.General;

// Dialogs whose contents belong to the gacha.
public sealed partial class Dialog
{
    /// <summary>A character or a card in full. Icons in dialogs ask for it too, so it does not wait for its turn.</summary>
    public Observable<DialogResponse> AddGachaCardDetailView(PopupCardDetailView.GacahDetailData data) =>
        Ask<PopupCardDetailView>(VIEW_GACHA_CARD_DETAIL, view => view.SetSelectViewData(data), DialogLayer.ItemDetail);

    public Observable<Unit> AddGachaSkilllDialog() => NotBuilt.Yet("the rates of a gacha", Observable.Empty<Unit>());
}
