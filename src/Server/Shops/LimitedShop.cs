using Nerith.Api.Shop;

namespace Nerith.Server;

/// <summary>
/// A pedlar who comes for an hour when enough stamina has gone into victories, three times a day at most.
/// His groups of goods take turns.
/// </summary>
static class LimitedShop
{
    public const int Category = 5, StaminaPerVisit = 150;

    const int OpenSeconds = GameDefine.SECOND_OF_HOUR;

    [State("limited shop")]
    sealed class Visits
    {
        /// <summary>Since the last one.</summary>
        public int Stamina { get; set; }

        /// <summary>The day of the last one.</summary>
        public int Day { get; set; }

        public int Group { get; set; }
    }

    public static bool Sells(Player player, MShop row) => IsOpen(player) && row.Group == player.State<Visits>().Group;

    /// <summary>The count of openings begins anew each day; one that runs into the new day ends first.</summary>
    public static void RenewLimitedShop(this Player player)
    {
        // After the clock was set back, the game would still see him there.
        if (!IsOpen(player))
            player.User.CloseLimitedAt = Math.Min(player.User.CloseLimitedAt, player.Realm.Now);
        if (player.User.OpenLimitedCount > 0 && !IsOpen(player) && player.State<Visits>().Day != player.Realm.Today)
            player.User.OpenLimitedCount = 0;
    }

    /// <summary>Opens the shop if that makes enough.</summary>
    public static void DrawPedlar(this Player player, int stamina)
    {
        if (IsOpen(player) || player.User.OpenLimitedCount >= GameDefine.MAX_OPEN_LIMITED_SHOP)
            return;
        var visits = player.State<Visits>();
        visits.Stamina += stamina;
        if (visits.Stamina < StaminaPerVisit)
            return;
        var groups = player.Realm.Master.Rows<MShop>().Where(static row => row.CategoryId == Category).Max(static row => row.Group);
        visits.Stamina = 0;
        visits.Day = player.Realm.Today;
        visits.Group = visits.Group % groups + 1;
        player.User.OpenLimitedCount++;
        player.User.CloseLimitedAt = player.Realm.Now + OpenSeconds;
    }

    [Listener]
    static void Count(Player player, QuestCleared news) => player.DrawPedlar(news.Quest.Stamina);

    [Operation("api/shop/close")]
    static ResponseClose Close(Player player, RequestClose request)
    {
        player.User.CloseLimitedAt = 0;
        return new() { UserData = player.User, GoodsList = { player.GoodsOf(eventId: 0) } };
    }

    static bool IsOpen(Player player) => !player.Realm.IsDue(player.User.CloseLimitedAt, OpenSeconds);
}
