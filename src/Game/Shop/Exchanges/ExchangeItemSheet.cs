using Nerith.Api.Exchange;

namespace Nerith.UI;

/// <summary>
/// One offer of an exchange: its reward, its costs with what the player has of each, and how long it lasts.
/// </summary>
public sealed class ExchangeItemSheet : Component, IUpdate
{
    const string REMAINING_TIME_TEXT_FORMAT_DAY = "あと {0}日と{1:D2}:{2:D2}:{3:D2}";

    [Authored] readonly ItemIcon rewardItemIcon = null!;
    [Authored] readonly Text rewardItemNameText = null!, rewardItemRemainNumText = null!;
    [Authored] readonly Text remainingDaysText = null!, limitCountText = null!;
    [Authored] readonly List<ExchangeConsumeItem> consumeItemList = [];
    [Authored] readonly Button? selfButton = null;

    /// <summary>The seconds that the countdown shows now, so that the text changes only once a second.</summary>
    long? shownSeconds;

    public Exchange? Data { get; private set; }

    public Action<Exchange>? ButtonAction { get; set; }

    /// <summary>How long an offer lasts; null if it has no end.</summary>
    public static TimeSpan? TimeLeft(Exchange exchange) =>
        GameCalendar.Parse(exchange.LimitAt) - TimeEx.NowDateTime;

    public static int GetItemPossessions(Consume cost) =>
        MasterData.GetHeldQuantity((eRewardTypes)cost.ConsumeType, cost.ConsumeId);

    public static bool IsShort(Consume cost) => GetItemPossessions(cost) < cost.ConsumeQuantity;

    /// <summary>How often the player can take an offer at once, by its costs and its limit.</summary>
    public static int GetLimitAmount(Exchange exchange) =>
        exchange.ConsumeList.Where(static cost => cost.ConsumeQuantity > 0)
        .Select(static cost => GetItemPossessions(cost) / cost.ConsumeQuantity)
        .Append(Exchanges.MostAtOnce).Append(exchange.LimitCount).Min();

    public void Set(Exchange exchange)
    {
        Data = exchange;
        var reward = exchange.RewardList[0];
        rewardItemIcon.ShowBare((eRewardTypes)reward.RewardType, reward.RewardId);
        rewardItemNameText.Value = MessageUtility.ExcludeLinefeed(exchange.Name)!;
        limitCountText.Node.Parent!.ActiveSelf = exchange.LimitCount < Exchanges.Unlimited;
        limitCountText.Value = exchange.LimitCount > 0 ? $"残り{exchange.LimitCount}回" : "交換済み";
        remainingDaysText.Node.ActiveSelf = TimeLeft(exchange) is not null;
        selfButton?.Interactable = GetLimitAmount(exchange) > 0;
        SetAmount(exchange, 1);
        Update();
    }

    public void SetAmount(Exchange exchange, int amount)
    {
        rewardItemRemainNumText.Value = $"×{amount * exchange.RewardList[0].RewardQuantity}";
        foreach (var (index, item) in consumeItemList.Index())
            item.Set(exchange.ConsumeList.ElementAtOrDefault(index), amount);
    }

    public void Update()
    {
        if (!remainingDaysText.Node.ActiveSelf || Data is null || TimeLeft(Data) is not { } exact)
            return;
        var seconds = Math.Max((long)exact.TotalSeconds, 0);
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        var left = TimeSpan.FromSeconds(seconds);
        remainingDaysText.Value = string.Format(REMAINING_TIME_TEXT_FORMAT_DAY, left.Days, left.Hours, left.Minutes,
            left.Seconds);
    }

    void Choose() => ButtonAction?.Invoke(Data!);
}

/// <summary>One cost of an offer. A long press on its icon shows where the player can get it.</summary>
public sealed class ExchangeConsumeItem : Component
{
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Text currentNumText = null!, needNumText = null!;
    [Authored] readonly Color enough = default, lacking = default;

    public void Set(Consume? cost, int amount)
    {
        Node.ActiveSelf = cost is not null;
        if (cost is null)
            return;
        var held = ExchangeItemSheet.GetItemPossessions(cost);
        var needed = (long)amount * cost.ConsumeQuantity;
        itemIcon.ShowBare((eRewardTypes)cost.ConsumeType, cost.ConsumeId);
        itemIcon.LongClick = icon => ItemNavigation.OpenNavigate(this, icon.Type, icon.ItemID);
        needNumText.Value = $"×{needed:#,0}";
        needNumText.Color = held < needed ? lacking : enough;
        currentNumText.Value = $"所持 {held:#,0}";
    }
}
