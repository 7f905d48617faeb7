/*
 * Shows the exchanges that are open now and carries them out. Both operations start from OpenRows,
 * so a player can take only what the list would show. Change checks the limit, takes the costs,
 * gives the reward, and then notes the count in the ledger, from which Remaining works out what is
 * left.
 */
using Nerith.Api.Exchange;

namespace Nerith.Server;

/// <summary>Exchanges of items and currencies for others, at the rates of the master data.</summary>
static class Trades
{
    /// <summary>An offer that ends later than this is shown without a countdown.</summary>
    static readonly TimeSpan farOff = TimeSpan.FromDays(365);

    /// <summary>
    /// Keyed by the offer's id. Nothing here lowers a count, so a limit is not renewed by day or
    /// month.
    /// </summary>
    [State("exchanges")]
    sealed class Ledger
    {
        /// <summary>How often the player has taken each offer that has a limit.</summary>
        public Dictionary<int, int> Taken { get; init; } = [];
    }

    [Operation("api/exchange/get")]
    static ResponseGet Get(Player player, RequestGet request) =>
        new() { ExchangeList = { OpenRows(player.Realm).Select(row => OfferOf(player, row)) } };

    [Operation("api/exchange/change")]
    static ResponseChange Change(Player player, RequestChange request)
    {
        var count = request.ChangeCount;
        // An unknown id and a closed offer end in the same refusal.
        var row = OpenRows(player.Realm).FirstOrDefault(row => row.Id == request.ExchangeId)
            ?? throw new GameError(ErrorCode.InvalidInventoryOperation, Refusals.OfferOver);
        // Without a limit, Remaining gives Exchanges.Unlimited, and MostAtOnce is meant to be the
        // smaller.
        if (count > Math.Min(Remaining(player, row), Exchanges.MostAtOnce))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "交換できる回数を超えています");
        foreach (var cost in CostsOf(row))
            player.Take((eRewardTypes)cost.ConsumeType, cost.ConsumeId, player.Times(count, cost.ConsumeQuantity));
        player.Give((eRewardTypes)row.RewardType, row.RewardId, player.Times(count, row.RewardQuantity));
        // Remaining still reads the old count here. With a limit of 5 and 2 taken, 3 remain;
        // taking 2 more stores 5 - 3 + 2 = 4.
        if (row.LimitCount > 0)
            player.State<Ledger>().Taken[row.Id] = row.LimitCount - Remaining(player, row) + count;
        player.Raise(new Exchanged(row.Id, count));

        var answer = player.Answer<ResponseChange>();
        answer.ExchangeList.Add(OfferOf(player, row));
        return answer;
    }

    /// <summary>
    /// EventId 0 marks an offer that belongs to no event; others also need their event among the
    /// realm's.
    /// </summary>
    static IEnumerable<MExchange> OpenRows(Realm realm) => realm.Master.Rows<MExchange>()
        .Where(row => realm.IsWithin(row.OpenAt, row.CloseAt) && (row.EventId == 0 || realm.EventIds.Contains(row.EventId)));

    static int Remaining(Player player, MExchange row) => row.LimitCount > 0
        ? Math.Max(row.LimitCount - player.State<Ledger>().Taken.GetValueOrDefault(row.Id), 0)
        : Exchanges.Unlimited;

    /// <summary>
    /// LimitCount carries what is left, not the row's limit. An offer closing in 364 days shows its
    /// end, one closing in exactly 365 an empty text.
    /// </summary>
    static Exchange OfferOf(Player player, MExchange row) => new()
    {
        Id = row.Id, Name = row.Name, Description = row.Description, LimitCount = Remaining(player, row),
        LimitAt = GameCalendar.Parse(row.CloseAt) - GameCalendar.DateOf(player.Realm.Now) < farOff ? row.CloseAt : "",
        RewardList = { new Reward { RewardType = row.RewardType, RewardId = row.RewardId, RewardQuantity = row.RewardQuantity } },
        ConsumeList = { CostsOf(row) }
    };

    /// <summary>
    /// A row has four cost columns; those with quantity 0 are unused, and are neither shown nor
    /// taken.
    /// </summary>
    public static IEnumerable<Consume> CostsOf(MExchange row) => new Consume[]
    {
        new() { ConsumeType = row.ConsumeType1, ConsumeId = row.ConsumeId1, ConsumeQuantity = row.ConsumeQuantity1 },
        new() { ConsumeType = row.ConsumeType2, ConsumeId = row.ConsumeId2, ConsumeQuantity = row.ConsumeQuantity2 },
        new() { ConsumeType = row.ConsumeType3, ConsumeId = row.ConsumeId3, ConsumeQuantity = row.ConsumeQuantity3 },
        new() { ConsumeType = row.ConsumeType4, ConsumeId = row.ConsumeId4, ConsumeQuantity = row.ConsumeQuantity4 }
    }.Where(static cost => cost.ConsumeQuantity > 0);
}

/// <summary>
/// Count is how often the offer was taken, not the quantity of goods received.
/// </summary>
public sealed record Exchanged(int ExchangeId, int Count) : Announcement;
