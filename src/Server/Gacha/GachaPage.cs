/*
 * Builds the HTML page that explains a gacha: the ways to draw, the exchange points and the rate
 * of each prize. Of collects the sells and gives null when there are none; otherwise it puts the
 * page together from sections. PriceOf and LimitOf word each sell, Rates lists one pool, and all
 * their lines go through Section and Entry into the markup.
 */
using System.Net;
using Nerith.Gacha;

namespace Nerith.Server;

/// <summary>
/// The web page of a gacha, with its prices, its points and every rate. It is written from the same rows by which
/// prizes are drawn.
/// </summary>
static class GachaPage
{
    /// <summary>The web page about a gacha; null for a gacha that does not exist.</summary>
    public static string? Of(MasterTables master, int gachaId) => master.SellsOf(gachaId).ToList() is [_, ..] sells
        ? $"""
          <!doctype html>
          <html lang="ja">
          <head><meta charset="utf-8"><title>ガチャ詳細</title><link rel="stylesheet" href="../style.css"></head>
          <h1>ガチャ詳細</h1>
          {Section("引き方", sells.Select(sell => $"{master.DrawTimesOf(sell)}回：{PriceOf(master, sell)}{LimitOf(sell)}"))}
          {Section("交換ポイント", ExchangePoints(master, gachaId))}
          {string.Concat(PoolsOf(master, sells).Select(pool => Rates(master, gachaId, pool)))}
          </html>
          """
        : null;

    /// <summary>
    /// Sells may share a pool, and keeping one per LotGroupNo stops the same rates from being
    /// listed twice.
    /// </summary>
    static IEnumerable<GachaPool> PoolsOf(MasterTables master, IEnumerable<MGachaSell> sells) =>
        sells.SelectMany(master.PoolsOf).DistinctBy(static pool => pool.LotGroupNo);

    /// <summary>
    /// A cost of 0 is tested before the cost type, so a free draw needs no valid ticket in CostId.
    /// </summary>
    static string PriceOf(MasterTables master, MGachaSell sell) => sell.Cost == 0 ? "無料" : (CostType)sell.CostType switch
    {
        CostType.Ticket => $"{master.Get<MGachaTicket>(sell.CostId).Name} {sell.Cost}枚",
        CostType.EventPoint => $"イベントメダル {sell.Cost}枚",
        _ => $"Varcite{(sell.PaidFlag == 1 ? "（有償）" : "")} {sell.Cost}個"
    };

    /// <summary>
    /// The daily limit is tested first, so a sell that has both limits shows only that one.
    /// </summary>
    static string LimitOf(MGachaSell sell) => sell switch
    {
        { LimitDay: > 0 } => $"（1日{sell.LimitDay}回まで）",
        { LimitAll: > 0 } => $"（{sell.LimitAll}回限り）",
        _ => ""
    };

    static IEnumerable<string> ExchangePoints(MasterTables master, int gachaId) => master.BonusesOf(gachaId).Count == 0
        ? ["このガチャでは、交換ポイントはたまりません。"]
        : ["1回引くごとに1pt.たまり、このガチャの交換所で使えます。", $"{GameDefine.EXCHANGE_GACHA_MAX}pt.を超える分はたまりません。"];

    /// <summary>
    /// Within a rarity the featured prizes come first, since true sorts above false, and the rest
    /// keep the pool's order. Trim drops the gap that is left when NameOf gives an empty text.
    /// </summary>
    static string Rates(MasterTables master, int gachaId, GachaPool pool) => Section(
        pool.Guarantee is { } sure ? $"提供割合（{sure}確定枠）" : "提供割合",
        from rarity in pool.ByRarity
        from prize in rarity.OrderByDescending(prize => master.IsFeatured(gachaId, prize))
        let mark = master.IsFeatured(gachaId, prize) ? "　PICK UP" : ""
        select $"{pool.NameOf(rarity.Key)} {prize.Name}{mark}　{pool.RateOf(prize)}".Trim());

    static string Section(string heading, IEnumerable<string> lines) =>
        $"<h2>{heading}</h2>\n<ul>{string.Concat(lines.Select(Entry))}</ul>\n";

    /// <summary>
    /// Lines are encoded here, so callers pass plain text; encoding it earlier too would show
    /// entities to the reader.
    /// </summary>
    static string Entry(string line) => $"<li>{WebUtility.HtmlEncode(line)}</li>\n";
}
