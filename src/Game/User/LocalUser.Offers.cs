/*
 * Keeps the parts of the account that run out: the limited shop, the season pass, special offers
 * and events. UpdateUser fills the shop, pass and offer streams from the account record, while
 * UpdateQuest refills EventList. End times are Unix seconds that TimeEx.IsRunningUntil checks: for
 * the shop when its end is stored, for the pass at each call of IsBattlePass. The offer limits are
 * a plain list, which its callers fill and clear without any notice to subscribers.
 */
using Nerith.Api.DataEventStatus;
using Nerith.Api.User;

namespace Nerith.General;

// Shops, the season pass and events, for as long as they last.
public sealed partial class LocalUser
{
    readonly ReactiveProperty<int> openLimitedShopCount = new();
    readonly ReactiveProperty<long> closeAtLimitedShop = new();
    readonly ReactiveProperty<bool> isOpenLimitedShop = new();
    readonly ReactiveProperty<int> tierRank = new();
    readonly ReactiveProperty<int> tierXp = new();
    readonly ReactiveProperty<long> tierAt = new();
    readonly ReactiveProperty<long> accelerationAt = new();
    readonly List<long> offerLimitAtList = [];

    public ReadOnlyReactiveProperty<int> OpenLimitedShopCount => openLimitedShopCount;
    public ReadOnlyReactiveProperty<long> CloseAtLimitedShop => closeAtLimitedShop;
    public ReadOnlyReactiveProperty<bool> IsOpenLimitedShop => isOpenLimitedShop;
    public DateTime CloseAtLimitedShopDateTime => TimeEx.UnixTimeToDateTime(closeAtLimitedShop.Value);

    /// <summary>When each running special offer ends, in Unix seconds.</summary>
    public ReactiveCollection<long> ValidSpecialOfferIdList { get; } = [];
    public ReadOnlyReactiveProperty<int> TierRank => tierRank;
    public ReadOnlyReactiveProperty<int> TierXp => tierXp;
    public ReadOnlyReactiveProperty<long> TierAt => tierAt;
    public ReadOnlyReactiveProperty<long> AccelerationAt => accelerationAt;
    public ReactiveCollection<int> EventList { get; } = [];
    public ReactiveCollection<EventStatus> EventStatusList { get; } = [];
    public List<TSoulPoint> SoulPoints { get; } = [];

    public void UpdateTier(int tier, int xp, long passEnd)
    {
        tierRank.Value = tier;
        tierXp.Value = xp;
        tierAt.Value = passEnd;
    }

    public void UpdateLimitedShopCloseAt(long unixSeconds)
    {
        // The end goes first, so that a subscriber to the open flag already reads the new end. The
        // flag is worked out here and keeps its value until the next call.
        closeAtLimitedShop.Value = unixSeconds;
        isOpenLimitedShop.Value = TimeEx.IsRunningUntil(unixSeconds);
    }

    /// <param name="end">Universal time, not that of the game's calendar.</param>
    public void UpdateLimitedShopCloseAt(DateTime end) =>
        UpdateLimitedShopCloseAt((long)(end - TimeEx.UnixEpoch).TotalSeconds);

    /// <summary>Whether the paid season pass runs.</summary>
    public bool IsBattlePass() => TimeEx.IsRunningUntil(tierAt.Value);

    public void UpdateEventList(IEnumerable<int> events) => Refill(EventList, events);

    /// <summary>Nothing calls this.</summary>
    public void UpdateSoulPoint(IEnumerable<TSoulPoint> points)
    {
        // AddRange makes the clones after this clear, so a sequence drawn from SoulPoints itself
        // would arrive empty.
        SoulPoints.Clear();
        SoulPoints.AddRange(points.Select(static point => point.Clone()));
    }

    public void AddOfferLimitAt(long end) => offerLimitAtList.Add(end);
    /// <summary>
    /// Gives out the live list: a later clear also empties what the caller holds.
    /// </summary>
    public IReadOnlyList<long> GetOfferLimitAtList() => offerLimitAtList;
    public void CleartOfferLimitAtList() => offerLimitAtList.Clear();
}
