using Nerith.Api.Shop;

namespace Nerith.Server;

/// <summary>
/// The limited shop: a pedlar who comes for an hour when the player's victories have cost enough stamina, three times a
/// day at most. His groups of goods take turns.
/// </summary>
static class LimitedShop
{
    public const int Category = 5, StaminaPerVisit = 150;

    const int OpenSeconds = GameDefine.SECOND_OF_HOUR;

    [State("limited shop")]
    sealed class Visits
    {
        /// <summary>Stamina that victories have cost since the last visit.</summary>
        public int Stamina { get; set; }

        /// <summary>The day of the last visit.</summary>
        public int Day { get; set; }

        public int Group { get; set; }
    }

    public static bool Sells(Player player, MShop row) => IsOpen(player) && row.Group == player.State<Visits>().Group;

    /// <summary>Begins the day's count of visits anew. A visit that runs into the new day ends first.</summary>
    public static void RenewLimitedShop(this Player player)
    {
        // If the clock was set back, the game would still show the shop as open.
        if (!IsOpen(player))
            player.User.CloseLimitedAt = Math.Min(player.User.CloseLimitedAt, player.Realm.Now);
        if (player.User.OpenLimitedCount > 0 && !IsOpen(player) && player.State<Visits>().Day != player.Realm.Today)
            player.User.OpenLimitedCount = 0;
    }

    /// <summary>Counts the stamina of a victory, and opens the shop once there is enough.</summary>
    public static void CountForPedlar(this Player player, int stamina)
    {
        if (IsOpen(player) || player.User.OpenLimitedCount >= GameDefine.MAX_OPEN_LIMITED_SHOP)
            return;
        var visits = player.State<Visits>();
        visits.Stamina += stamina;
        if (visits.Stamina < StaminaPerVisit)
            return;
        var groups = player.Realm.Master.Rows<MShop>().Where(static row => row.CategoryId == Category)
            .Max(static row => row.Group);
        visits.Stamina = 0;
        visits.Day = player.Realm.Today;
        visits.Group = visits.Group % groups + 1;
        player.User.OpenLimitedCount++;
        player.User.CloseLimitedAt = player.Realm.Now + OpenSeconds;
    }

    [Listener]
    static void Count(Player player, QuestCleared news) => player.CountForPedlar(news.Quest.Stamina);

    [Operation("api/shop/close")]
    static ResponseClose Close(Player player, RequestClose request)
    {
        player.User.CloseLimitedAt = 0;
        return new() { UserData = player.User, GoodsList = { player.GoodsOf(eventId: 0) } };
    }

    static bool IsOpen(Player player) => !player.Realm.IsDue(player.User.CloseLimitedAt, OpenSeconds);
}
