/*
 * Works out which gachas stand open for a player and turns each permitted way to draw into an
 * offer for the client. OfferedGachas is the path through it: IsOpen filters the gachas, the
 * player's GachaLedger filters their sells, and OfferOf fills in the message. The gacha list and
 * the home screen's free-draw flag are both read from that one sequence, so they follow the same
 * rules. CloseOf supplies the closing time both for the check and for the offer, and it may write
 * to the ledger.
 */
using Nerith.Api.DataUserInventory;
using Nerith.Api.Gacha;
using Nerith.Gacha;
using static Nerith.General.TutorialDefine;
using Offer = Nerith.Api.Gacha.Gacha;

namespace Nerith.Server;

/// <summary>Which gachas a player can draw from now, and in which ways.</summary>
static class GachaOffers
{
    /// <summary>
    /// The checks run from left to right, so CloseOf is reached only for an enabled Limited gacha
    /// whose event, if it has one, is running. The beginners' gacha goes away once GACHA_DRAW_3 is
    /// passed. A condition type without a case of its own counts as open.
    /// </summary>
    public static bool IsOpen(this Player player, MGacha gacha) =>
        gacha.Disable == 0
        && (gacha.Id != GachaRules.BeginnerGachaId || !player.HasPassed(eTutorialIds.GACHA_DRAW_3))
        && (gacha.EventId == 0 || player.Realm.EventIds.Contains(gacha.EventId))
        && (eGachaConditionType)gacha.ConditionType switch
        {
            eGachaConditionType.Quest => player.HasCleared(BattleCategory.MainQuest, gacha.ConditionValue),
            eGachaConditionType.Limited => player.Realm.IsRunningUntil(player.CloseOf(gacha)),
            _ => true
        };

    /// <summary>Each way to draw from an open gacha, but for those of which the player has reached the limit.</summary>
    public static IEnumerable<Offer> OfferedGachas(this Player player) =>
        from gacha in player.Realm.Master.Rows<MGacha>()
        where player.IsOpen(gacha)
        from sell in player.Realm.Master.SellsOf(gacha.Id)
        where player.State<GachaLedger>().Allows(sell, player.Realm.Today)
        select player.OfferOf(gacha, sell);

    [Operation("api/gacha/get")]
    static ResponseGet Get(Player player, RequestGet request) => new()
    {
        GachaList = { player.OfferedGachas() }, TUserGachaTicketInventoryList = { player.All<TUserGachaTicketInventory>() }
    };

    [Listener]
    static void TellOfFreeDraw(Player player, CameHome news) =>
        news.Answer.IsUpdateGacha = player.OfferedGachas().Any(static offer => offer.Price == 0) ? 1 : 0;

    static Offer OfferOf(this Player player, MGacha gacha, MGachaSell sell)
    {
        var master = player.Realm.Master;
        // Name and type come from the first pool alone, so a sell needs at least one pool, and the
        // order of its pools matters.
        var kind = master.PoolsOf(sell)[0].Kind;
        return new()
        {
            GachaId = gacha.Id, GachaSellId = sell.Id, Name = $"{kind.Name()}ガチャ", Type = (int)kind, IsNew = gacha.NewFlag,
            Price = sell.Cost, PriceType = sell.CostType, PaidFlag = sell.PaidFlag, DrawTimes = master.DrawTimesOf(sell),
            GachaTicketId = sell.CostType == (int)CostType.Ticket ? sell.CostId : 0,
            PickupList = { from row in master.Rows<MGachaFeatured>() where row.GachaId == gacha.Id select row.PickupTargetId },
            SoulPoint = player.State<GachaLedger>().Points.GetValueOrDefault(gacha.Id),
            CloseUnixTime = player.CloseOf(gacha)
        };
    }

    /// <summary>When the gacha closes for the player, in Unix seconds; 0 if it never does.</summary>
    static long CloseOf(this Player player, MGacha gacha)
    {
        var realm = player.Realm;
        // Every type but Limited closes with its event; a missing event row or end time gives 0.
        if (gacha.ConditionType != (int)eGachaConditionType.Limited)
            return GameCalendar.UnixTimeOf(realm.Master.Find<MEvent>(gacha.EventId)?.EndAt) ?? 0;
        var ledger = player.State<GachaLedger>();
        // Zero means that the player's clock has not started. The first look at a Limited gacha
        // starts it, so even listing offers changes state. The ledger holds one Since, not one per
        // gacha: with a Since of 1000 and a ConditionValue of 600, the gacha closes at 1600.
        if (ledger.Since == 0)
            ledger.Since = realm.Now;
        return ledger.Since + gacha.ConditionValue;
    }
}
