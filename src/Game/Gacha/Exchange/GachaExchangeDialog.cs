using Nerith.Gacha;
using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_GACHA_EXCHAGE = "ViewNew/UI_sub_GachaExchangeCheck";

    /// <summary>Asks whether to exchange a gacha's points for a character, a card or an item.</summary>
    public Observable<bool> AddGachaExchangeDialog(GachaExchangeDialogPresenter.Argument argument) =>
        Ask<GachaExchangeDialogPresenter>(PATH_DIALOG_GACHA_EXCHAGE, dialog => dialog.OnAwake(argument),
            DialogLayer.Emergency).IsYes();
}

public sealed class GachaExchangeDialogPresenter : DialogPresenter
{
    public sealed record Argument(eRewardTypes Type, int Id, int CurrentSoulPoint, int RequirePoint, string Message, int Quantity = 1)
    {
        public Argument(GachaExchangeListView.ExchangeItemInfo entry, int points, string message)
            : this(TypeOf(entry.itemIconType), entry.itemID, points, entry.exchangePoint, message, entry.Quantity) { }

        static eRewardTypes TypeOf(ItemIconType icon)
        {
            if (ItemIcon.IsCharaIcon(icon))
                return eRewardTypes.Character;
            return ItemIcon.IsCardIcon(icon) ? eRewardTypes.Card : eRewardTypes.Item;
        }
    }

    [Authored] readonly ItemIcon prize = null!;
    [Authored] readonly Text message = null!;
    [Authored] readonly ChangeRow points = null!;

    public void OnAwake(Argument argument)
    {
        prize.SetItem(argument.Type == eRewardTypes.Character ? ItemIconType.Character
            : ItemIcon.ConvertItemIconType(argument.Type), argument.Id);
        if (argument.Type == eRewardTypes.Item)
            prize.SetQuantity(argument.Quantity, immediate: true);
        prize.LongClick = null;
        message.Value = argument.Message;
        points.Show(argument.CurrentSoulPoint, argument.CurrentSoulPoint - argument.RequirePoint);
    }
}
