using Nerith.Gacha;
using Nerith.UI;

namespace Nerith.General;

// Dialogs whose contents belong to the gacha.
public sealed partial class Dialog
{
    public const string VIEW_FORMATION_GACHA_OFFER_RATIO = "Prefabs/SubView/Gacha/UI_SubWin_OfferRatio";
    public const string VIEW_GACHA_CARD_DETAIL = "ViewNew/UI_sub_GachaInfo";

    /// <summary>The character or the card that an icon shows, in full.</summary>
    public Observable<DialogResponse> AddUnitDetailDialog(ItemIconType kind, int id) => AddGachaCardDetailView(
        new(ItemIcon.IsCharaIcon(kind) ? GachaItemType.Character : GachaItemType.Card, id, false, false));

    /// <summary>A character or a card in full. Icons in dialogs ask for it too, so it does not wait for its turn.</summary>
    public Observable<DialogResponse> AddGachaCardDetailView(PopupCardDetailView.GacahDetailData data) =>
        Ask<PopupCardDetailView>(VIEW_GACHA_CARD_DETAIL, view => view.SetSelectViewData(data), DialogLayer.ItemDetail);

    /// <summary>How the rates of a gacha are to be read.</summary>
    public Observable<Unit> AddGachaSkilllDialog() => Ask<OfferRatioView>(VIEW_FORMATION_GACHA_OFFER_RATIO).AsUnitObservable();
}
