/*
 * Turns a sell into prizes, and collected points into rewards. A draw checks that the gacha is
 * open and the limits allow it, takes the price, counts the draw in the ledger, and then hands out
 * the prizes one by one. A trade goes through the same check for an open gacha and spends points
 * from the same ledger. Both put the offered gachas into the answer last, after the ledger has
 * changed.
 */
using Nerith.Api.DataResult;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;
using Nerith.Api.Soul;
using Nerith.Gacha;
using RequestDraw = Nerith.Api.Gacha.RequestDraw;
using ResponseDraw = Nerith.Api.Gacha.ResponseDraw;

namespace Nerith.Server;

/// <summary>
/// Draws from gachas, and the exchange of the points that draws bring. The player owns the prizes before the game shows
/// them.
/// </summary>
static class GachaDraws
{
    public static List<DisplayData> Draw(this Player player, MGachaSell sell)
    {
        var realm = player.Realm;
        var ledger = player.State<GachaLedger>();
        var gacha = player.OpenGacha(sell.GachaId);
        if (!ledger.Allows(sell, realm.Today))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "引ける回数がオーバーしています");
        player.Pay(sell, gacha);
        ledger.Count(sell, realm.Today);

        // Each prize is given before the next is judged, so if one draw brings the same new card
        // twice, only the first is marked as new.
        var drawn = realm.Master.Draw(sell, realm.Random).ConvertAll(prize => player.Win(prize));
        // Points grow by the number of prizes, while the ledger's tally grows by one for the whole
        // draw: ten prizes turn 5 points into 15, unless the maximum cuts them off.
        if (gacha.GachaBonusId != 0)
            ledger.Points[gacha.Id] =
                Math.Min(ledger.Points.GetValueOrDefault(gacha.Id) + drawn.Count, GameDefine.EXCHANGE_GACHA_MAX);
        if (gacha.Id == GachaRules.BeginnerGachaId)
            player.Pass(TutorialDefine.eTutorialIds.GACHA_DRAW_3);
        // Listeners run inside this call, so by now the prizes are owned and the points booked.
        player.Raise(new GachaDrawn(gacha.Id, drawn.Count));
        return drawn;
    }

    [Operation("api/gacha/draw")]
    static ResponseDraw Draw(Player player, RequestDraw request)
    {
        var drawn = player.Draw(player.Realm.Master.Row<MGachaSell>(request.GachaSellId));
        var answer = player.Answer<ResponseDraw>();
        answer.ResultList.Add(drawn.Select(static prize => new Result { DisplayList = { prize } }));
        answer.GachaList.Add(player.OfferedGachas());
        return answer;
    }

    [Operation("api/soul/trade")]
    static ResponseTrade Trade(Player player, RequestTrade request)
    {
        var gachaId = player.OpenGacha(request.GachaId).Id;
        var points = player.State<GachaLedger>().Points;
        var bonuses = player.Realm.Master.BonusesOf(gachaId);
        // An empty list becomes the single target 0. Each target is paid from what the earlier
        // ones left: with 300 points and two targets at 200, the first leaves 100 and the second
        // fails.
        foreach (var targetNo in request.TargetNo.DefaultIfEmpty())
        {
            var bonus = bonuses.Find(bonus => bonus.TargetNo == targetNo)
                ?? throw new GameError(ErrorCode.RequestParameterIsIncomplete, "交換できる景品がありません");
            var left = points.GetValueOrDefault(gachaId) - bonus.SoulPoint;
            if (left < 0)
                throw new GameError(ErrorCode.InvalidInventoryOperation, Refusals.TooFewPoints);
            points[gachaId] = left;
            player.Give(bonus.RewardType, bonus.Id, bonus.RewardQuantity);
        }
        var answer = player.Answer<ResponseTrade>();
        answer.GachaList.Add(player.OfferedGachas());
        return answer;
    }

    /// <summary>A gacha that the player may draw from now; the call fails if it is closed.</summary>
    static MGacha OpenGacha(this Player player, int id)
    {
        var gacha = player.Realm.Master.Row<MGacha>(id);
        return player.IsOpen(gacha)
            ? gacha
            : throw new GameError(ErrorCode.InvalidInventoryOperation, Refusals.GachaClosed);
    }

    /// <summary>Takes the price of a draw. Whichever currency is short, the game expects the same error code.</summary>
    static void Pay(this Player player, MGachaSell sell, MGacha gacha)
    {
        // Every cost type other than tickets and event points is paid in crystals, and a paid flag
        // of 1 accepts only paid ones.
        var (kind, id) = (CostType)sell.CostType switch
        {
            CostType.Ticket => (eRewardTypes.GachaTicket, sell.CostId),
            CostType.EventPoint => (eRewardTypes.EventPoint, gacha.EventId),
            _ => (eRewardTypes.Crystal, sell.PaidFlag == 1 ? Inventory.PaidCrystal : Inventory.AnyCrystal)
        };
        try
        {
            player.Take(kind, id, sell.Cost);
        }
        catch (GameError shortage)
        {
            // Only the code is replaced; the message still tells what was refused.
            throw new GameError(ErrorCode.ChargedStonesAreRunningShort, shortage.Message);
        }
    }

    static DisplayData Win(this Player player, GachaPrize prize)
    {
        // This must be settled before the prize is given, because afterwards the player owns it in
        // any case.
        var isNew = prize.Type switch
        {
            eRewardTypes.Character => player.Joined(prize.Id) is null,
            eRewardTypes.Card => player.Cards.All(card => card.CardId != prize.Id),
            _ => false
        };
        // The list is a snapshot from before the prize, so that the comparison at the end finds
        // the scenarios that giving it and the pieces has opened.
        var episodes = player.All<TUserScenarioInventory>().ToList();
        var shown = new DisplayData { ResultData = RewardOf(prize.Type, prize.Id, prize.Quantity), IsNew = isNew ? 1 : 0 };
        shown.ExtendsDataList.Add(player.Give(shown.ResultData));
        // A character who is drawn brings her pieces the first time as well.
        if (isNew && prize.Type == eRewardTypes.Character)
        {
            var pieces = RewardOf(eRewardTypes.Fragment, prize.Id,
                GameDefine.GetFragmentQuantityWhenObtainCharacter(prize.Rarity));
            player.Give(pieces);
            shown.ExtendsDataList.Add(pieces);
        }
        shown.ExtendsDataList.Add(player.All<TUserScenarioInventory>().Except(episodes)
            .Select(static opened => RewardOf(eRewardTypes.Scenario, opened.ScenarioId, 1)));
        return shown;
    }

    static Reward RewardOf(eRewardTypes type, int id, int quantity) =>
        new() { RewardType = (int)type, RewardId = id, Quantity = quantity };
}
