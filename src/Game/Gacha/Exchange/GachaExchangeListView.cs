using Nerith.Api.Soul;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>Lists the prizes for which a gacha's points can be exchanged.</summary>
public sealed class GachaExchangeListView : UIView
{
    /// <param name="targetNo">The number of the prize among those of its gacha, from 1 to 3.</param>
    public readonly record struct ExchangeItemInfo(int itemIndex, ItemIconType itemIconType, int itemID, string itemName,
        string heroineName, int exchangePoint, int gachaID, int targetNo)
    {
        /// <summary>How many the player gets at once. Characters and cards come one at a time.</summary>
        public int Quantity
        {
            get
            {
                var target = targetNo;
                return itemIconType != ItemIconType.Item ? 1
                    : MasterData.Tables.BonusesOf(gachaID).Find(bonus => bonus.TargetNo == target)?.RewardQuantity ?? 1;
            }
        }
    }

    [Authored] readonly GachaExchangeItem exchangeItemPrefab = null!;
    [Authored] readonly Text currentPoint = null!;

    readonly List<GachaExchangeItem> exchangeItemList = [];
    bool isTrading;

    public void Initialize(int rows)
    {
        while (exchangeItemList.Count < rows)
        {
            var row = exchangeItemPrefab.Another();
            row.Node.Name = $"prize{exchangeItemList.Count}";
            exchangeItemList.Add(row);
        }
    }

    /// <param name="traded">Runs after an exchange, when the banners have the new points.</param>
    public void SetExchangeItem(ExchangeItemInfo entry, Action traded)
    {
        if (exchangeItemList.ElementAtOrDefault(entry.itemIndex) is not { } row)
        {
            Log.Error($"Item index out of range.\nItem index: {entry.itemIndex}, List size: {exchangeItemList.Count}");
            return;
        }
        var points = GachaData.Instance.GetCurrentSoulPoint(entry.gachaID);
        currentPoint.Value = $"{points}";
        row.Show(entry, points >= entry.exchangePoint, () => ItemSelectAction(entry, points, traded));
    }

    void ItemSelectAction(ExchangeItemInfo entry, int points, Action traded)
    {
        if (isTrading)
            return;
        var question = string.Format(Word.EXCHANGE_ITEM_DIALOG_FORMAT, entry.itemName,
            entry.Quantity > 1 ? $"×{entry.Quantity}" : entry.heroineName);
        if (points < entry.exchangePoint)
            Dialog.ShowNotice("", points < 0 ? Refusals.GachaClosed : Word.LACK_SOUL_POINT).AddTo(this);
        else
            Dialog.Instance.AddGachaExchangeDialog(new(entry, points, question)).Where(static isYes => isYes)
                .Subscribe(_ => Exchange(entry, traded)).AddTo(this);
    }

    void Exchange(ExchangeItemInfo entry, Action traded)
    {
        isTrading = true;
        var request = API.SoulTrade(entry.gachaID, entry.targetNo)
            .Failed(header =>
                Dialog.ShowNotice($"{header.ErrorCode}", $"{header.ErrorMsg}\n{header.ErrorDetail}").AddTo(this));
        request.Subscribe(_ => Receive(entry, request.Response, traded), _ => isTrading = false).AddTo(this);
    }

    void Receive(ExchangeItemInfo entry, ResponseTrade trade, Action traded)
    {
        var messages = TradeMessages.Of(entry, trade).ToList();
        LocalUser.Instance.Merge(trade);
        GachaData.Instance.CreateBannerData(trade);
        traded();
        messages.ForEach(message => Dialog.ShowNotice("", message).AddTo(this));
    }
}

public sealed class GachaExchangeListPresenter : UIPresenter<int>
{
    [Authored] readonly GachaExchangeListView view = null!;

    protected override void OnAwake(int rows) => view.Initialize(rows);
}
