/*
 * Lists a row for each character the player has, and exchanges against that same list, so a
 * character without a row is refused. A row's rate and stock follow from the count of pieces
 * already taken. Exchange raises that count last, and RowsOf reads it anew at each call.
 */
using Nerith.Api.Piece;

namespace Nerith.Server;

/// <summary>
/// Exchanges general pieces for pieces of a character whom the player has. The more of them are taken, the dearer they
/// get.
/// </summary>
static class Pieces
{
    [State("pieces taken")]
    sealed class Taken
    {
        public Dictionary<int, int> ByCharacter { get; init; } = [];
    }

    [Operation("api/piece/get")]
    static ResponseGet Get(Player player, RequestGet request) => new() { ExchangePieceList = { RowsOf(player) } };

    [Operation("api/piece/exchange")]
    static ResponseExchange Exchange(Player player, RequestExchange request)
    {
        var id = request.CharacterId;
        var count = request.GetFragmentNum;
        var row = RowsOf(player).FirstOrDefault(row => row.CharacterId == id)
            ?? throw new GameError(ErrorCode.InvalidInventoryOperation, "所持していないキャラクターのピースは交換できません");
        // Stock is what the current step still offers, so the whole count is paid at one rate. The
        // unlimited marker is no amount to compare with, hence the fixed cap.
        if (count > (row.Stock == ShopRules.Unlimited ? GameDefine.MAX_EXCHANGE_LIMIT_NUM : row.Stock))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "交換できる個数を超えています");
        player.Take(eRewardTypes.Item, GameDefine.GENERAL_PIECE_ITEM_ID, player.Times(count, row.Rate));
        player.Give(eRewardTypes.Fragment, id, count);
        // Must follow Give, whose overflow it looks for.
        player.RefuseOverflow();
        var taken = player.State<Taken>().ByCharacter;
        taken[id] = taken.GetValueOrDefault(id) + count;

        // Built after the count is stored, so that the game sees the next rate.
        var answer = player.Answer<ResponseExchange>();
        answer.ExchangePieceList.Add(RowsOf(player));
        return answer;
    }

    static IEnumerable<ExchangePiece> RowsOf(Player player) =>
        from character in player.Units.Characters
        let step = ShopRules.PieceRate(player.State<Taken>().ByCharacter.GetValueOrDefault(character.CharacterId))
        select new ExchangePiece { CharacterId = character.CharacterId, Rate = step.Rate, Stock = step.Stock };
}
