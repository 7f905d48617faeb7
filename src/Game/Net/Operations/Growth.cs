/*
 * Builds the calls that change or fetch the player's home, decks, characters, cards, weapons,
 * lessons and outings. Calls that use up items, money or weapons mostly go through Spend, the rest
 * through Read or Post. Materials travel as two parallel lists, ids and quantities, which belong
 * together by position, so callers must pass both in the same order and length. Many ids are plain
 * ints, and the compiler cannot tell an item id from an inventory id; the name of the request
 * field shows which one is meant.
 */
using Nerith.Api.DataUserDeck;

namespace Nerith.Networking;

/// <summary>The home, parties, growth, lessons and outings.</summary>
public static partial class API
{
    /// <summary>
    /// Goes through Post although the path ends in get and the request is empty; the name alone is
    /// no ground for changing it to Read.
    /// </summary>
    public static RequestObject<Api.Myhome.ResponseGet> MyHomeGet() =>
        Post("api/myhome/get", new Api.Myhome.RequestGet(), Api.Myhome.ResponseGet.Parser);

    /// <summary>
    /// Characters and cards travel in one message, so one call covers both lists.
    /// </summary>
    public static RequestObject<Api.Myhome.ResponseSetMember> MyHomeMember(IEnumerable<int> characters,
        IEnumerable<int> cards) =>
        Post("api/myhome/set_member", new Api.Myhome.RequestSetMember
        {
            CharacterIdList = { Ids(characters) }, CardIdList = { Ids(cards) }
        }, Api.Myhome.ResponseSetMember.Parser);

    public static RequestObject<Api.Heroine.ResponseCostume> HeroineCostume(int characterId) =>
        Post("api/heroine/costume", new Api.Heroine.RequestCostume { CharacterId = characterId },
            Api.Heroine.ResponseCostume.Parser);

    /// <summary>
    /// The braces add the contents of units to the message's list, as Protobuf lists have no
    /// setter; a null sequence or a null deck in it throws. The score comes from the caller and is
    /// not worked out from the units, so it must match the decks that are passed.
    /// </summary>
    public static RequestObject<Api.Deck.ResponseSet> DeckSet(IEnumerable<Deck> units, int deckScore) =>
        Post("api/deck/set", new Api.Deck.RequestSet { DeckList = { units }, DeckScore = deckScore },
            Api.Deck.ResponseSet.Parser);

    /// <summary>
    /// Takes fragments and one kind of item with its own quantity, unlike CharacterGrow, which
    /// takes lists of items.
    /// </summary>
    public static RequestObject<Api.Character.ResponseIncrease> CharacterIncrease(
        int characterId, int fragmentCount, int itemId, int itemQuantity) =>
        Spend("api/character/increase", new Api.Character.RequestIncrease
        {
            CharacterId = characterId, FragmentCount = fragmentCount, ItemId = itemId, ItemQuantity = itemQuantity
        }, Api.Character.ResponseIncrease.Parser);

    /// <summary>
    /// The lists pair up by position: ids [3, 8] with quantities [10, 2] mean ten of item 3 and two
    /// of item 8. Money is a separate amount in the same request.
    /// </summary>
    public static RequestObject<Api.Character.ResponseGrow> CharacterGrow(
        int characterId, int money, IEnumerable<int> itemIds, IEnumerable<int> quantities) =>
        Spend("api/character/grow", new Api.Character.RequestGrow
        {
            CharacterId = characterId, Money = money, ItemIdList = { Ids(itemIds) }, ItemQuantityList = { quantities }
        }, Api.Character.ResponseGrow.Parser);

    /// <summary>
    /// Unlike CharacterGrow and CardUpgradeSkill, this names materials by their inventory ids,
    /// which go into UserItemInventoryIdList. Item ids would compile here just as well, so check
    /// what the caller holds.
    /// </summary>
    public static RequestObject<Api.Card.ResponseGrow> CardGrow(
        int baseId, int money, IEnumerable<int> inventoryIds, IEnumerable<int> quantities) =>
        Spend("api/card/grow", new Api.Card.RequestGrow
        {
            BaseId = baseId, Money = money, UserItemInventoryIdList = { Ids(inventoryIds) },
            ItemQuantityList = { quantities }
        }, Api.Card.ResponseGrow.Parser);

    /// <summary>
    /// Takes item ids, not the inventory ids that CardGrow needs, though both methods have the same
    /// parameter types in the same order.
    /// </summary>
    public static RequestObject<Api.Card.ResponseUpgradeSkill> CardUpgradeSkill(
        int cardId, int money, IEnumerable<int> itemIds, IEnumerable<int> quantities) =>
        Spend("api/card/upgrade_skill", new Api.Card.RequestUpgradeSkill
        {
            CardId = cardId, Money = money, ItemIdList = { Ids(itemIds) }, ItemQuantityList = { quantities }
        }, Api.Card.ResponseUpgradeSkill.Parser);

    /// <param name="baseWeaponId">The owned weapon that goes into the new one; 0 for none.</param>
    public static RequestObject<Api.Weapon.ResponseCreate> WeaponCreate(
        int weaponId, int baseWeaponId, IEnumerable<int> itemIds, IEnumerable<int> quantities) =>
        Spend("api/weapon/create", new Api.Weapon.RequestCreate
        {
            WeaponId = weaponId, UserWeaponInventoryId = baseWeaponId, ItemIdList = { Ids(itemIds) },
            ItemQuantityList = { quantities }
        }, Api.Weapon.ResponseCreate.Parser);

    /// <summary>
    /// The weapon is named by its inventory id, the materials by item ids. It is both a Spend and
    /// limited to one attempt, so a failure reaches the caller instead of using the default number
    /// of tries.
    /// </summary>
    public static RequestObject<Api.Weapon.ResponseGrow> WeaponGrow(
        int inventoryId, int money, IEnumerable<int> itemIds, IEnumerable<int> quantities) =>
        Spend("api/weapon/grow", new Api.Weapon.RequestGrow
        {
            UserWeaponInventoryId = inventoryId, Money = money, ItemIdList = { Ids(itemIds) },
            ItemQuantityList = { quantities }
        }, Api.Weapon.ResponseGrow.Parser, attempts: 1);

    /// <summary>
    /// Selling is a Spend because the weapons leave the player. Several can go in one request, each
    /// named by its inventory id and not by its weapon id.
    /// </summary>
    public static RequestObject<Api.Weapon.ResponseSell> WeaponSell(IEnumerable<int> inventoryIds) =>
        Spend("api/weapon/sell", new Api.Weapon.RequestSell { UserWeaponInventoryIdList = { Ids(inventoryIds) } },
            Api.Weapon.ResponseSell.Parser);

    /// <summary>
    /// Sends the wanted state, not a toggle: true becomes 1 and locks, false becomes 0 and unlocks.
    /// The caller therefore passes the new state, not the present one. Like WeaponGrow it gets a
    /// single attempt.
    /// </summary>
    public static RequestObject<Api.Weapon.ResponseLock> WeaponLock(int inventoryId, bool isLocked) =>
        Post("api/weapon/lock",
            new Api.Weapon.RequestLock { UserWeaponInventoryId = inventoryId, IsLock = isLocked ? 1 : 0 },
            Api.Weapon.ResponseLock.Parser, attempts: 1);

    public static RequestObject<Api.Sphereboard.ResponseGet> SphereboardGet() =>
        Read("api/sphereboard/get", new Api.Sphereboard.RequestGet(), Api.Sphereboard.ResponseGet.Parser);

    /// <summary>
    /// Declared as a Spend although the request names just the node; unlike HeartscopeRelease, it
    /// lists no materials.
    /// </summary>
    public static RequestObject<Api.Sphereboard.ResponseRelease> SphereboardRelease(int nodeId) =>
        Spend("api/sphereboard/release", new Api.Sphereboard.RequestRelease { Id = nodeId },
            Api.Sphereboard.ResponseRelease.Parser);

    public static RequestObject<Api.Heartscope.ResponseGet> HeartScopeGet() =>
        Read("api/heartscope/get", new Api.Heartscope.RequestGet(), Api.Heartscope.ResponseGet.Parser);

    /// <summary>
    /// A node is given together with its character, and the materials are listed by the caller,
    /// with ids and quantities paired by position.
    /// </summary>
    public static RequestObject<Api.Heartscope.ResponseRelease> HeartscopeRelease(
        int characterId, int nodeId, IEnumerable<int> itemIds, IEnumerable<int> quantities) =>
        Spend("api/heartscope/release", new Api.Heartscope.RequestRelease
        {
            CharacterId = characterId, NodeId = nodeId, ItemIdList = { Ids(itemIds) }, ItemQuantityList = { quantities }
        }, Api.Heartscope.ResponseRelease.Parser);

    /// <summary>
    /// Another fetch that goes through Post, like MyHomeGet; SphereboardGet, HeartScopeGet and
    /// DateGet use Read.
    /// </summary>
    public static RequestObject<Api.Training.ResponseGet> TrainingGet() =>
        Post("api/training/get", new Api.Training.RequestGet(), Api.Training.ResponseGet.Parser);

    /// <summary>
    /// The members go as one list in a single request, so pass the whole group and not just the
    /// character that changed.
    /// </summary>
    public static RequestObject<Api.Training.ResponseSetMember> TrainingSetMember(IEnumerable<int> characterIds) =>
        Post("api/training/set_member", new Api.Training.RequestSetMember { CharacterIdList = { Ids(characterIds) } },
            Api.Training.ResponseSetMember.Parser);

    /// <summary>
    /// Ids and quantities pair up by position, as in CharacterGrow: [5] with [20] charges twenty of
    /// item 5.
    /// </summary>
    public static RequestObject<Api.Training.ResponseCharge> TrainingCharge(IEnumerable<int> itemIds,
        IEnumerable<int> quantities) =>
        Spend("api/training/charge",
            new Api.Training.RequestCharge { ItemIdList = { Ids(itemIds) }, ItemQuantityList = { quantities } },
            Api.Training.ResponseCharge.Parser);

    public static RequestObject<Api.Dating.ResponseGet> DateGet() =>
        Read("api/dating/get", new Api.Dating.RequestGet(), Api.Dating.ResponseGet.Parser);

    /// <summary>
    /// The start is the Spend of an outing; DateEnd and DateCancel are plain Posts, even though
    /// DateEnd lists presents.
    /// </summary>
    public static RequestObject<Api.Dating.ResponseStart> DateStart(int dateId) =>
        Spend("api/dating/start", new Api.Dating.RequestStart { DatingId = dateId }, Api.Dating.ResponseStart.Parser);

    /// <param name="presents">The ids and quantities of the items that the heroine was given.</param>
    public static RequestObject<Api.Dating.ResponseEnd> DateEnd(int dateId, IReadOnlyDictionary<int, int> presents) =>
        Post("api/dating/end", new Api.Dating.RequestEnd
        {
            DatingId = dateId, ItemIdList = { presents.Keys }, ItemQuantityList = { presents.Values }
        }, Api.Dating.ResponseEnd.Parser);

    /// <summary>
    /// Needs the same date id as DateStart, but sends no presents, unlike DateEnd.
    /// </summary>
    public static RequestObject<Api.Dating.ResponseCancel> DateCancel(int dateId) =>
        Post("api/dating/cancel", new Api.Dating.RequestCancel { DatingId = dateId }, Api.Dating.ResponseCancel.Parser);
}
