/*
 * Handles the calls that strengthen characters, cards, card skills and weapons with materials, and
 * the one that adds a star to a character. The growth calls share one path: a GrowthTarget is made
 * from the present state, Spend checks and takes the materials and the money, and the experience
 * it returns is applied to the record. BreakLimit stands apart and takes only fragments. Each call
 * announces its result before it answers. A refusal may come after something has been taken, and
 * relies on the whole call being undone.
 */
using Nerith.Api.DataUserInventory;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>Materials and gold for experience, and a character's pieces for her next star.</summary>
static class Strengthening
{
    [Operation("api/character/grow")]
    static Api.Character.ResponseGrow GrowCharacter(Player player, Api.Character.RequestGrow request)
    {
        var character = player.Joined(request.CharacterId) ?? throw GameError.NotOwned();
        var target = GrowthTarget.Of(player.Realm.Master, character);
        // Spend runs first, as an argument, so nothing is gained if it refuses. Unlike cards and
        // weapons, characters go through GainExp, which applies the cap of their rarity and
        // announces new levels.
        player.GainExp(character,
            player.Spend(target, player.ItemIdsOf(request.ItemIdList), request.ItemQuantityList, request.Money));
        player.Pass(eTutorialIds.CHARACTER_GROWTH_4);
        player.Raise(new CharacterGrown(character.CharacterId));
        return player.Answer<Api.Character.ResponseGrow>();
    }

    [Operation("api/character/increase")]
    static Api.Character.ResponseIncrease BreakLimit(Player player, Api.Character.RequestIncrease request)
    {
        var character = player.Joined(request.CharacterId) ?? throw GameError.NotOwned();
        // A requirement of 0 marks the highest rarity, from which no further star can be gained.
        var pieces = GameDefine.GetRequireFragment(character.Rare);
        if (pieces == 0)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "これ以上限界突破できません");
        // Nothing but her own pieces counts, and the answer could not tell of an item that was spent.
        if (request.FragmentCount != pieces || request.ItemQuantity != 0)
            throw GameError.WrongCount();
        player.Take(eRewardTypes.Fragment, character.CharacterId, pieces);
        // Level and experience stay as they are; the cap for later growth is read from the new
        // rarity.
        character.Rare++;
        player.Raise(new CharacterLimitBroken(character.CharacterId, character.Rare));
        return player.Answer<Api.Character.ResponseIncrease>();
    }

    [Operation("api/card/grow")]
    static Api.Card.ResponseGrow GrowCard(Player player, Api.Card.RequestGrow request)
    {
        // BaseId is matched against CardId, not against the id of the player's record.
        var card = player.Card(request.BaseId);
        var target = GrowthTarget.Of(player.Realm.Master, card);
        (card.Level, card.Exp) = target.After(
            player.Spend(target, player.ItemIdsOf(request.UserItemInventoryIdList), request.ItemQuantityList, request.Money));
        player.Raise(new CardGrown(card.CardId, card.Level));
        var answer = player.Answer<Api.Card.ResponseGrow>();
        answer.Money = player.User.Money;
        return answer;
    }

    /// <summary>
    /// Unlike the other calls, this one names its materials by the ids of the items, not by those of the player's
    /// records.
    /// </summary>
    [Operation("api/card/upgrade_skill")]
    static Api.Card.ResponseUpgradeSkill GrowSkill(Player player, Api.Card.RequestUpgradeSkill request)
    {
        var card = player.Card(request.CardId);
        // The skill has a target of its own, so its level and experience grow apart from those of
        // the card.
        var target = GrowthTarget.OfSkill(player.Realm.Master, card);
        (card.SkillLevel, card.SkillExp) =
            target.After(player.Spend(target, request.ItemIdList, request.ItemQuantityList, request.Money));
        player.Raise(new CardSkillGrown(card.CardId, card.SkillLevel));
        return player.Answer<Api.Card.ResponseUpgradeSkill>();
    }

    [Operation("api/weapon/grow")]
    static Api.Weapon.ResponseGrow GrowWeapon(Player player, Api.Weapon.RequestGrow request)
    {
        var weapon = player.Weapons[request.UserWeaponInventoryId];
        var target = GrowthTarget.Of(player.Realm.Master, weapon);
        (weapon.Level, weapon.Exp) = target.After(
            player.Spend(target, player.ItemIdsOf(request.ItemIdList), request.ItemQuantityList, request.Money));
        // The target still holds the level from before the growth. If steps lay at 5 and 10, going
        // from 4 to 10 would raise two options, going from 5 to 10 only one. Each raise is drawn
        // separately, so the same option may be raised twice.
        foreach (var _ in GameDefine.OPTION_GROW_LEVEL.Where(step => step > target.Level && step <= weapon.Level))
            RaiseAnOption(weapon, player.Realm.Random);
        player.Raise(new WeaponGrown(weapon.WeaponId, weapon.Level));
        return player.Answer<Api.Weapon.ResponseGrow>();
    }

    /// <summary>Takes the materials and their price, and returns the experience that they give.</summary>
    /// <param name="shownPrice">The price that the player has agreed to. The call fails if another is due.</param>
    static int Spend(this Player player, GrowthTarget target, IList<int> itemIds, IList<int> counts, int shownPrice)
    {
        // This comes first so that nothing can be spent on a target that cannot grow any more.
        if (target.IsLevelMax)
            throw new GameError(ErrorCode.InvalidInventoryOperation, Refusals.HighestLevel);
        // Items and counts belong together by position, so the lists must be equally long. Zip
        // would otherwise drop the surplus without a word. An item may be named only once, and an
        // empty selection is refused.
        if (itemIds.Count == 0 || itemIds.Count != counts.Count || itemIds.Distinct().Count() != itemIds.Count)
            throw GameError.WrongCount();
        var items = itemIds.Select(player.Realm.Master.Row<MItem>);
        var selection = items.Zip(counts, static (item, count) => new Portion(item, count)).ToList();
        foreach (var (item, count) in selection)
        {
            if (!target.Accepts(item))
                throw new GameError(ErrorCode.InvalidInventoryOperation, $"{item.Name}はこの強化には使えません");
            player.Take(eRewardTypes.Item, item.Id, player.Times(count, 1));
        }
        // The price is worked out here from the rows, and the client's figure is only compared
        // with it. By now the materials are taken, so a mismatch depends on the rollback to give
        // them back.
        var price = target.CalcMoney(selection);
        if (price != shownPrice)
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "必要なLumeが正しくありません");
        player.Take(eRewardTypes.Money, 0, price);
        return target.CalcGetExp(selection);
    }

    /// <summary>
    /// Raises one of the weapon's options, chosen at random. Options are raised only once all of them are open.
    /// </summary>
    static void RaiseAnOption(TUserWeaponInventory weapon, IRandom luck)
    {
        // The upper bound is exclusive: a weapon without a third option draws 0 or 1, one with it
        // 0 to 2. A third lot id of 0 means that there is none, so its rank is left alone.
        switch (luck.Range(0, weapon.WeaponOptionLotId3 > 0 ? 3 : 2))
        {
            case 0:
                weapon.WeaponOptionRank1++;
                break;
            case 1:
                weapon.WeaponOptionRank2++;
                break;
            default:
                weapon.WeaponOptionRank3++;
                break;
        }
    }

    /// <summary>
    /// Translates the ids of the player's records into item ids in the same order, which Spend
    /// needs to match them with the counts.
    /// </summary>
    static List<int> ItemIdsOf(this Player player, IEnumerable<int> recordIds) =>
        [.. recordIds.Select(id => player.Items[id].ItemId)];

    /// <summary>
    /// Finds a card by its CardId among those the player has, and refuses the call if there is
    /// none.
    /// </summary>
    static TUserCardInventory Card(this Player player, int cardId) =>
        player.Cards.FirstOrDefault(card => card.CardId == cardId) ?? throw GameError.NotOwned();
}
