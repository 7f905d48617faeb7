using Nerith.Api.Soul;
using static Nerith.UI.Word;

namespace Nerith.Gacha;

/// <summary>
/// Describes what an exchange has brought. It compares the answer with the player's inventory, so call it before
/// merging the answer.
/// </summary>
static class TradeMessages
{
    static LocalUser User => LocalUser.Instance;

    public static IEnumerable<string> Of(GachaExchangeListView.ExchangeItemInfo entry, ResponseTrade trade)
    {
        var name = $"{entry.itemName} {entry.heroineName}";
        var received = string.Format(EXCHANGE_ITEM_CONFIRM_DIALOG_FORMAT, name);
        // A record also exists for a character of whom the player only has pieces; its GetAt is empty then.
        foreach (var now in trade.TUserCharacterInventoryList)
            yield return User.GetTUserCharacterInventoryByCharaId(now.CharacterId) is { GetAt: not "" } before
                ? string.Format(EXCHANGE_CHARACTER_GET_PIECE, GameDefine.GetFragmentName(now.CharacterId),
                    now.Fragment - before.Fragment)
                : received;
        foreach (var now in trade.TUserCardInventoryList)
            yield return User.GetTUserCardInventoryByCardId(now.CardId) is { } before
                ? string.Format(EXCHANGE_CARD_LIMIT_BREAK, name, before.LimitBreakTimes, now.LimitBreakTimes)
                : received;
        foreach (var now in trade.TUserItemInventoryList)
        {
            if (MasterData.GetMItem(now.ItemId) is not { } item)
                continue;
            var gain = now.Quantity - (User.GetTUserItemInventoryFromItemID(item.Id)?.Quantity ?? 0);
            yield return entry.itemIconType == UI.ItemIconType.Card
                ? string.Format(EXCHANGE_CARD_ALREADY_MAX_LIMIT_BREAK, name, item.Name, gain)
                : string.Format(EXCHANGE_CHARACTER_GET_PIECE, item.Name, gain);
        }
    }
}
