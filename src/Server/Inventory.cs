using Nerith.Api.DataEventStatus;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;

namespace Nerith.Server;

/// <summary>Hands out rewards and takes prices: every gain and every cost of a player passes through here.</summary>
public static class Inventory
{
    // Prices name the premium currency by other ids than rewards do.
    public const int PaidCrystal = GameDefine.PAID_CRYSTAL_ONLY_CONSUME_ID;
    public const int AnyCrystal = GameDefine.NORMAL_AND_PAID_CRYSTAL_CONSUME_ID;

    const int MostItems = GameDefine.ITEM_LIMIT_CAPACITY, MostCrystals = GameDefine.CRYSTAL_LIMIT_CAPACITY;
    const long SecondsADay = GameDefine.SECOND_OF_DAY;

    /// <summary>
    /// The player's record of a character. It also exists for a character of whom the player only has pieces.
    /// </summary>
    public static TUserCharacterInventory? Character(this Player player, int characterId) =>
        player.Characters.FirstOrDefault(character => character.CharacterId == characterId);

    /// <summary>A character who has joined the player; null while there are only pieces.</summary>
    public static TUserCharacterInventory? Joined(this Player player, int characterId) =>
        player.Character(characterId) is { GetAt: not "" } character ? character : null;

    public static int Quantity(this Player player, int itemId) =>
        player.Items.FirstOrDefault(item => item.ItemId == itemId)?.Quantity ?? 0;

    /// <summary>How many more of something the player can hold.</summary>
    public static int RoomFor(this Player player, eRewardTypes kind, int id) => kind == eRewardTypes.Weeapon
        ? Math.Max(0, GameDefine.MAX_WEAPON_POSSESSION_NUM - player.Weapons.Count())
        : player.StackOf(kind, id)?.Room ?? int.MaxValue;

    /// <summary>
    /// A price or a gain multiplied by a count from a request. The call fails if the count is below 1 or the product
    /// too large.
    /// </summary>
    public static int Times(this Player player, int count, int each) =>
        count > 0 && (long)count * each <= int.MaxValue
            ? count * each
            : throw GameError.WrongCount();

    /// <summary>Pays a price, or fails without taking anything.</summary>
    public static void Take(this Player player, eRewardTypes kind, int id, int quantity)
    {
        if (quantity < 0)
            throw GameError.WrongCount();
        var user = player.User;
        switch (kind)
        {
            case eRewardTypes.Money:
                user.Money = Less(user.Money, quantity, ErrorCode.GoldShortage);
                break;
            case eRewardTypes.Crystal when id == PaidCrystal:
                user.PaidCrystal = Less(user.PaidCrystal, quantity, ErrorCode.ChargedStonesAreRunningShort);
                break;
            case eRewardTypes.Crystal:
                var free = Math.Min(user.FreeCrystal, quantity);
                user.PaidCrystal = Less(user.PaidCrystal, quantity - free, ErrorCode.ChargedStonesAreRunningShort);
                user.FreeCrystal -= free;
                break;
            case eRewardTypes.FriendPoint:
                user.FriendPoint = Less(user.FriendPoint, quantity, ErrorCode.InvalidInventoryOperation);
                break;
            case eRewardTypes.RankMedal:
                user.Medal = Less(user.Medal, quantity, ErrorCode.InvalidInventoryOperation);
                break;
            case eRewardTypes.EventPoint:
                var purse = player.EventStatus(id);
                purse.EventCurrency = Less(purse.EventCurrency, quantity, ErrorCode.InvalidInventoryOperation);
                break;
            case eRewardTypes.Item:
                var item = player.Items.FirstOrDefault(item => item.ItemId == id);
                var left = Less(item?.Quantity ?? 0, quantity, ErrorCode.InvalidInventoryOperation);
                item?.Quantity = left;
                break;
            case eRewardTypes.GachaTicket:
                var ticket = player.All<TUserGachaTicketInventory>().FirstOrDefault(ticket => ticket.GachaTicketId == id)
                    ?? throw Short(ErrorCode.InvalidInventoryOperation);
                ticket.Quantity = Less(ticket.Quantity, quantity, ErrorCode.InvalidInventoryOperation);
                break;
            case eRewardTypes.Fragment:
                var character = player.Character(id) ?? throw Short(ErrorCode.InvalidInventoryOperation);
                character.Fragment = Less(character.Fragment, quantity, ErrorCode.InvalidInventoryOperation);
                break;
            default:
                throw new GameError(ErrorCode.UnsupportedRewardType, $"{kind} では支払えません");
        }
    }

    public static IReadOnlyList<Reward> Give(this Player player, Reward reward) =>
        player.Give((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity);

    /// <summary>
    /// Hands out a reward. If the player has something that can be held only once, something else comes instead, which
    /// is returned for the screens. Whatever there is no room for goes to the present box.
    /// </summary>
    /// <param name="characterId">The character whose growth board gives the reward, if one does.</param>
    public static IReadOnlyList<Reward> Give(this Player player, eRewardTypes kind, int id, int quantity, int characterId = 0)
    {
        if (player.StackOf(kind, id) is { } stack)
        {
            stack.Set(stack.Held + Stow());
            return [];
        }
        var user = player.User;
        switch (kind)
        {
            // The statuses of a growth board are in the character's own record already.
            case eRewardTypes.None or eRewardTypes.Parameter:
                break;
            case eRewardTypes.MainSkillLevel:
                var pupil = player.Character(characterId) ?? throw Short(ErrorCode.InvalidInventoryOperation);
                pupil.SkillLevel = More(pupil.SkillLevel, quantity, GameDefine.MAX_SKILL_LEVEL);
                break;
            case eRewardTypes.SubScription:
                user.AccelerationBuyAt = player.Realm.Now;
                user.AccelerationLimitAt = Math.Max(user.AccelerationLimitAt, player.Realm.Now) + quantity * SecondsADay;
                player.RecoverHardTries();
                break;
            case eRewardTypes.EventPoint:
                var purse = player.EventStatus(id);
                purse.EventCurrency = More(purse.EventCurrency, quantity, int.MaxValue);
                break;
            case eRewardTypes.Scenario:
                player.GiveEpisode(player.Realm.Master.Row<MHeroineScenario>(id));
                break;
            case eRewardTypes.Voice:
                player.GiveVoice(player.Realm.Master.Row(player.Realm.Master.File2.MRewardVoice, id));
                break;
            case eRewardTypes.Title:
                var titles = player.All<TUserTitleInventory>();
                if (titles.All(title => title.TitleId != id))
                    titles.Add(new() { TitleId = id, GetAt = player.Realm.NowText });
                break;
            case eRewardTypes.Weeapon:
                for (var fitting = Stow(); fitting > 0; fitting--)
                    player.GiveWeapon(id);
                break;
            case eRewardTypes.Character:
                return [.. Enumerable.Range(0, quantity).SelectMany(_ => player.GiveCharacter(id))];
            case eRewardTypes.Card:
                return [.. Enumerable.Range(0, quantity).SelectMany(_ => player.GiveCard(id))];
            default:
                throw new GameError(ErrorCode.UnsupportedRewardType, $"{kind} {id} は渡せません");
        }
        return [];

        int Stow()
        {
            var fitting = Math.Min(quantity, player.RoomFor(kind, id));
            if (fitting < quantity)
                player.SendPresent(kind, id, quantity - fitting,
                    kind == eRewardTypes.Crystal ? ePresentReasonType.CrystalOver : ePresentReasonType.InventoryOver);
            return fitting;
        }
    }

    /// <summary>The player's stack of something. Null for kinds that are not held as a number, such as titles.</summary>
    static Stack? StackOf(this Player player, eRewardTypes kind, int id)
    {
        var user = player.User;
        var now = player.Realm.NowText;
        switch (kind)
        {
            case eRewardTypes.Money:
                return new(user.Money, int.MaxValue, held => user.Money = held);
            case eRewardTypes.Crystal when id == GameDefine.FREE_CRYSTAL_ID:
                return new(user.FreeCrystal, MostCrystals, held => user.FreeCrystal = held);
            case eRewardTypes.Crystal:
                return new(user.PaidCrystal, MostCrystals, held => user.PaidCrystal = held);
            case eRewardTypes.FriendPoint:
                return new(user.FriendPoint, int.MaxValue, held => user.FriendPoint = held);
            case eRewardTypes.RankMedal:
                return new(user.Medal, int.MaxValue, held => user.Medal = held);
            case eRewardTypes.Item:
                var item = player.Items.FirstOrDefault(item => item.ItemId == id);
                return new(item?.Quantity ?? 0, MostItems, held =>
                    (item ??= player.Items.Add(new() { ItemId = id, GetAt = now })).Quantity = held);
            case eRewardTypes.GachaTicket:
                var tickets = player.All<TUserGachaTicketInventory>();
                var ticket = tickets.FirstOrDefault(ticket => ticket.GachaTicketId == id);
                return new(ticket?.Quantity ?? 0, MostItems, held =>
                    (ticket ??= tickets.Add(new() { GachaTicketId = id, GetAt = now })).Quantity = held);
            case eRewardTypes.WeaponMaterial:
                var materials = player.All<TUserWeaponMaterialInventory>();
                var material = materials.FirstOrDefault(material => material.WeaponMaterialId == id);
                return new(material?.Quantity ?? 0, MostItems, held =>
                    (material ??= materials.Add(new() { WeaponMaterialId = id })).Quantity = held);
            case eRewardTypes.Fragment:
                var character = player.Character(id);
                return new(character?.Fragment ?? 0, MostItems, held =>
                    (character ??= player.Characters.Add(new() { CharacterId = id })).Fragment = held);
            default:
                return null;
        }
    }

    /// <summary>
    /// Lets a character join the player. One who has joined already brings pieces of herself instead.
    /// </summary>
    static IReadOnlyList<Reward> GiveCharacter(this Player player, int id)
    {
        var row = player.Realm.Master.Row<MCharacter>(id);
        var character = player.Character(id) ?? player.Characters.Add(new() { CharacterId = id });
        if (character.GetAt != "")
            return player.GiveInstead(eRewardTypes.Fragment, id,
                GameDefine.GetFragmentQuantityWhenObtainCharacter(row.Rare));
        character.GetAt = player.Realm.NowText;
        character.Rare = row.Rare;
        character.Level = 1;
        character.SkillLevel = 1;
        if (player.Heroines.All(heroine => heroine.HeroineId != row.HeroineId))
            player.Heroines.Add(
                new() { HeroineId = row.HeroineId, DispUserCharacterId = id, Level = 1, GetAt = player.Realm.NowText });
        return [];
    }

    /// <summary>
    /// Gives a card. One that the player has already breaks its limit, and at the last limit becomes general pieces.
    /// </summary>
    static IReadOnlyList<Reward> GiveCard(this Player player, int id)
    {
        var row = player.Realm.Master.Row<MCard>(id);
        if (player.Cards.FirstOrDefault(card => card.CardId == id) is not { } card)
        {
            card = new() { CardId = id, Rare = row.Rare, Level = 1, SkillLevel = 1, GetAt = player.Realm.NowText };
            player.Cards.Add(card);
            player.GiveEpisodesOf(card);
            return [];
        }
        if (card.LimitBreakTimes < GameDefine.MAX_LIMIT_BREAK)
        {
            card.LimitBreakTimes++;
            player.GiveEpisodesOf(card);
            return [new Reward { RewardType = (int)eRewardTypes.Card, RewardId = id, Quantity = 1 }];
        }
        return player.GiveInstead(eRewardTypes.Item, GameDefine.GENERAL_PIECE_ITEM_ID, row.Rare);
    }

    /// <summary>
    /// Opens the episodes of a card's story that are due: the first comes with the card, the second when its limit breaks.
    /// </summary>
    public static void GiveEpisodesOf(this Player player, TUserCardInventory card)
    {
        if (player.Realm.Master.Find<MCard>(card.CardId) is not { } row)
            return;
        Open(row.HeroineStoryId1);
        if (card.LimitBreakTimes >= GameDefine.CARD_SCENARIO_OPEN_LIMITBREAK)
            Open(row.HeroineStoryId2);

        void Open(string story)
        {
            if (int.TryParse(story, out var id) && player.Realm.Master.Find<MHeroineScenario>(id) is { } episode)
                player.GiveEpisode(episode);
        }
    }

    static void GiveEpisode(this Player player, MHeroineScenario row)
    {
        var episodes = player.All<TUserScenarioInventory>();
        if (episodes.All(episode => episode.ScenarioId != row.Id))
            episodes.Add(new()
            {
                ScenarioId = row.Id, HeroineId = row.HeroineId, Type = row.Type, MasterId = row.TargetId,
                GetAt = player.Realm.NowText
            });
    }

    static void GiveVoice(this Player player, MSoundData row)
    {
        var voices = player.All<TUserVoiceInventory>();
        if (voices.All(voice => voice.VoiceId != row.Id))
            voices.Add(new()
            {
                VoiceId = row.Id, HeroineId = row.HeroineId, CharacterId = row.Param, GetAt = player.Realm.NowText
            });
    }

    /// <summary>The player's points and medals of an event.</summary>
    public static EventStatus EventStatus(this Player player, int eventId)
    {
        var all = player.User.EventStatusList;
        if (all.All(status => status.EventId != eventId))
            all.Add(new EventStatus { EventId = eventId });
        return all.First(status => status.EventId == eventId);
    }

    static IReadOnlyList<Reward> GiveInstead(this Player player, eRewardTypes kind, int id, int quantity)
    {
        player.Give(kind, id, quantity);
        return [new Reward { RewardType = (int)kind, RewardId = id, Quantity = quantity }];
    }

    static int Less(int held, int quantity, ErrorCode shortage) =>
        held >= quantity ? held - quantity : throw Short(shortage);

    static int More(int held, int quantity, int most) => (int)Math.Min((long)held + quantity, most);

    static GameError Short(ErrorCode shortage) => new(shortage, "所持数が足りません");

    /// <summary>How much the player holds of something, and how much it can be.</summary>
    /// <param name="Set">Stores what the player holds from now on, in a new record if there is none.</param>
    sealed record Stack(int Held, int Most, Action<int> Set)
    {
        public int Room => Math.Max(0, Most - Held);
    }
}
