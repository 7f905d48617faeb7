using Nerith.Gacha;
using Nerith.UI;

namespace Nerith.General;

// Dialogs whose contents belong to the gacha.
public sealed partial class Dialog
{
    public const string VIEW_FORMATION_GACHA_OFFER_RATIO = "Prefabs/SubView/Gacha/UI_SubWin_OfferRatio";
    public const string VIEW_GACHA_CARD_DETAIL = "ViewNew/UI_sub_GachaInfo";

    /// <summary>Shows the character or the card of an icon in full.</summary>
    public Observable<DialogResponse> AddUnitDetailDialog(ItemIconType kind, int id) => AddGachaCardDetailView(
        new(ItemIcon.IsCharaIcon(kind) ? GachaItemType.Character : GachaItemType.Card, id, false, false));

    /// <summary>
    /// Shows a character or a card in full. It opens at once, also over another dialog, since icons in dialogs open it
    /// too.
    /// </summary>
    public Observable<DialogResponse> AddGachaCardDetailView(PopupCardDetailView.GacahDetailData data) =>
        Ask<PopupCardDetailView>(VIEW_GACHA_CARD_DETAIL, view => view.SetSelectViewData(data), DialogLayer.ItemDetail);

    /// <summary>Explains how the rates of a gacha are calculated.</summary>
    public Observable<Unit> AddGachaSkilllDialog() =>
        Ask<OfferRatioView>(VIEW_FORMATION_GACHA_OFFER_RATIO).AsUnitObservable();
}
