/*
 * Trades items or crystals for stamina, match tickets or dungeon tries. Each operation takes the
 * price from the player first, then grants what it pays for, and answers with the player's data.
 * Stamina and tickets are added by the player's own methods, while dungeon tries are given back
 * here, in the day's counters.
 */
using Nerith.Api.Dungeon;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>Stamina and tries that come back for items or crystals.</summary>
static class Recovery
{
    [Operation("api/user/use_item")]
    static ResponseUseItem UseItem(Player player, RequestUseItem request)
    {
        // Zip stops at the shorter list, so entries of unequal lists would be dropped unnoticed.
        if (request.ItemQuantityList.Count == 0 || request.ItemQuantityList.Count != request.UserItemInventoryIdList.Count)
            throw GameError.WrongCount();
        foreach (var (key, count) in request.UserItemInventoryIdList.Zip(request.ItemQuantityList))
        {
            var item = player.Realm.Master.Row<MItem>(player.Items[key].ItemId);
            player.Take(eRewardTypes.Item, item.Id, player.Times(count, 1));
            switch ((eItemType)item.Type)
            {
                case eItemType.RecoverItemStamina:
                    player.BuyStamina(count, item.EffectValue);
                    break;
                case eItemType.RecoverItemPvP:
                    player.BuyMatchTickets(count, item.EffectValue);
                    break;
                default:
                    throw new GameError(ErrorCode.InvalidInventoryOperation, $"{item.Name}はここでは使えません");
            }
        }
        return player.Answer<ResponseUseItem>();
    }

    [Operation("api/user/recover_stamina")]
    static ResponseRecoverStamina RecoverStamina(Player player, RequestRecoverStamina request)
    {
        player.Take(eRewardTypes.Crystal, Inventory.AnyCrystal,
            player.Times(request.Count, GameDefine.CRYSTAL_RECOVER_COST));
        player.BuyStamina(request.Count, GameDefine.CRYSTAL_RECOVER_STAMINA);
        return player.Answer<ResponseRecoverStamina>();
    }

    [Operation("api/dungeon/recovery")]
    static ResponseRecovery RecoverDungeon(Player player, RequestRecovery request)
    {
        var day = player.DungeonToday(request.Type);
        // Challenges counts the tries already used, so at 0 there is nothing to give back.
        if (day.Challenges == 0 || day.Recoveries >= GameDefine.MAX_DUNGEON_RECOVERY_TIMES)
            throw new GameError(ErrorCode.ImpossibleDungeonQuest, "これ以上挑戦回数を回復できません");
        // Of the items of this type, the one that the player holds most of is spent, so one in
        // stock is found if there is any.
        var item = player.Realm.Master.Rows<MItem>().Where(static item => item.Type == (int)eItemType.RecoverItemDungeon)
            .MaxBy(item => player.Quantity(item.Id))!;
        player.Take(eRewardTypes.Item, item.Id, 1);
        // The count stops at 0: with 1 try used and an effect of 3, it becomes 0, not -2.
        day.Challenges = Math.Max(day.Challenges - item.EffectValue, 0);
        day.Recoveries++;
        var answer = player.Answer<ResponseRecovery>();
        answer.DungeonList.Add(player.DungeonList());
        return answer;
    }
}
