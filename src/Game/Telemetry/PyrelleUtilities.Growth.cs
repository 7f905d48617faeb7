/*
 * Turns growth of characters, cards and weapons, and dating and training, into analytics events.
 * The public methods name an event and supply the function that fills its AnalyticsEvent, while
 * Character, Card and Lesson hold the fields that several events share. New values come from the
 * arguments, and old ones are looked up in LocalUser by id.
 */
using Nerith.Api.DataUserInventory;
using Nerith.Api.Training;
using Materials = System.Collections.Generic.IEnumerable<(int Id, int Count)>;

namespace Nerith.General;

// Events of growing stronger, and of life with the heroines. Those that tell a level before and after must be posted before
// the answer is merged into LocalUser, which has the old values until then.
public static partial class PyrelleUtilities
{
    /// <summary>
    /// With level 10 in LocalUser and 12 in the answer, this sends 10 and 12; after the merge both
    /// would read 12.
    /// </summary>
    public static void CharacterGrow(TUserCharacterInventory after) =>
        Post("character_grow", e => Character(e, "character_id", after)
        .SetFormat("before_level", Before(after).Level).SetFormat("after_level", after.Level));

    /// <summary>
    /// The id goes out as character_ids, where CharacterGrow sends character_id. The name is part
    /// of the event, so making the two alike would change what is reported.
    /// </summary>
    public static void CharacterIncrease(TUserCharacterInventory after) =>
        Post("character_increase", e => Character(e, "character_ids", after)
            .SetFormat("before_rare", Before(after).Rare).SetFormat("after_rare", after.Rare));

    /// <summary>
    /// The selector tells Card which pair of numbers has grown, and the empty kind gives the plain
    /// names before_level and before_exp.
    /// </summary>
    public static void CardGrow(TUserCardInventory after, int money, Materials used) =>
        Post("card_grow", e => Card(e, "", static card => (card.Level, card.Exp), after, money, used));

    /// <summary>
    /// The kind "skill_" turns the names into before_skill_level, after_skill_exp and so on,
    /// matching the pair that the selector picks.
    /// </summary>
    public static void CardUpgradeSkill(TUserCardInventory after, int money, Materials used) =>
        Post("card_upgrade_skill",
            e => Card(e, "skill_", static card => (card.SkillLevel, card.SkillExp), after, money, used));

    public static void HeartScope(int nodeId, int characterId, Materials used) =>
        Post("heartscope", e => e.SetFormat("node_id", nodeId).SetFormat("character_id", characterId).Used("", used));

    public static void WeaponCreate(int consumedInventoryId, Api.Weapon.ResponseCreate made) => Post("weapon_create", e =>
    {
        // The consumed weapon is known only by its inventory id, so LocalUser must still hold it
        // here. If it is not found, a new record takes its place and the fields carry that
        // record's default values.
        var consumed = LocalUser.Instance.GetTUserWeaponInventory(consumedInventoryId) ?? new();
        // With rows in both lists this fills the event exactly: money, eight fields of the
        // consumed weapon, three of items and four of weapons make 16, and the nine general ones
        // bring it to 25. A field added at the end would be dropped, and one added earlier would
        // push out weapon_option.
        return e.SetFormat("money", made.UserData.Money)
            .SetFormat("consume_weapon_id", consumed.WeaponId).SetFormat("consume_weapon_level", consumed.Level)
            .SetFormat("consume_weapon_lot_id1", consumed.WeaponOptionLotId1)
            .SetFormat("consume_weapon_rank1", consumed.WeaponOptionRank1)
            .SetFormat("consume_weapon_lot_id2", consumed.WeaponOptionLotId2)
            .SetFormat("consume_weapon_rank2", consumed.WeaponOptionRank2)
            .SetFormat("consume_weapon_lot_id3", consumed.WeaponOptionLotId3)
            .SetFormat("consume_weapon_rank3", consumed.WeaponOptionRank3)
            .ItemInventoryInfo(made.TUserItemInventoryList).WeaponInventoryInfo(made.TUserWeaponInventoryList);
    });

    /// <summary>
    /// TUserWeaponInventoryList is a single record here in spite of its name, so it is wrapped in a
    /// collection of one to suit WeaponInventoryInfo.
    /// </summary>
    public static void WeaponGrow(Api.Weapon.ResponseGrow grown) =>
        Post("weapon_grow", e => e.SetFormat("money", grown.UserData.Money)
        .ItemInventoryInfo(grown.TUserItemInventoryList).WeaponInventoryInfo([grown.TUserWeaponInventoryList]));

    public static void DatingStart(int datingId) => Post("dating_start", e => e.SetFormat("dating_id", datingId));

    public static void DatingEnd(int datingId, Materials used) =>
        Post("dating_end", e => e.SetFormat("dating_id", datingId).Used("consume_", used));

    public static void DatingCancel(int datingId) => Post("dating_cancel", e => e.SetFormat("dating_id", datingId));

    /// <summary>
    /// The three training answers are different types with the same lists, so each method unpacks
    /// its own for Lesson.
    /// </summary>
    public static void TrainingGet(ResponseGet lesson) => Lesson("training_get", lesson.TrainingData,
        lesson.TUserCharacterInventoryList, lesson.TUserHeroineInventoryList, lesson.TUserItemInventoryList,
        lesson.TUserScenarioInventoryList);

    public static void TrainingSetMember(ResponseSetMember lesson) => Lesson("training_setmember", lesson.TrainingData,
        lesson.TUserCharacterInventoryList, lesson.TUserHeroineInventoryList, lesson.TUserItemInventoryList,
        lesson.TUserScenarioInventoryList);

    public static void TrainingCharge(ResponseCharge lesson) => Lesson("training_charge", lesson.TrainingData,
        lesson.TUserCharacterInventoryList, lesson.TUserHeroineInventoryList, lesson.TUserItemInventoryList,
        lesson.TUserScenarioInventoryList);

    /// <summary>
    /// The empty card list makes Spoils leave out its five card fields. Scenarios are added last,
    /// so they are the first to give way when the event is full.
    /// </summary>
    static void Lesson(
        string name, Api.Training.Training training, IReadOnlyCollection<TUserCharacterInventory> characters,
        IReadOnlyCollection<TUserHeroineInventory> heroines,
        IReadOnlyCollection<TUserItemInventory> items, IReadOnlyCollection<TUserScenarioInventory> scenarios) =>
        Post(name,
            e => e.TrainingInfo(training).Spoils([], characters, heroines, items).ScenarioInventoryInfo(scenarios));

    /// <summary>The player's own record, which is the old one until the answer is merged.</summary>
    static TUserCharacterInventory Before(TUserCharacterInventory after) =>
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(after.CharacterId) ?? new();

    /// <summary>
    /// A character that the master data does not know is sent with an empty name.
    /// </summary>
    static AnalyticsEvent Character(AnalyticsEvent e, string idName, TUserCharacterInventory character) =>
        e.SetFormat(idName, character.CharacterId)
            .SetFormat("character_name", MasterData.GetMCharacter(character.CharacterId)?.Name ?? "");

    static AnalyticsEvent Card(
        AnalyticsEvent e, string kind, Func<TUserCardInventory, (int Level, int Exp)> growth, TUserCardInventory card,
        int money, Materials used)
    {
        // One selector reads both records, so the old and new numbers are of the same kind. For a
        // card that LocalUser does not have, the old ones are the defaults of a new record.
        var before = growth(LocalUser.Instance.GetTUserCardInventoryByCardId(card.CardId) ?? new());
        var after = growth(card);
        return e.SetFormat("card_id", card.CardId).SetFormat("card_name", MasterData.GetMCard(card.CardId)?.Name ?? "")
            .SetFormat($"before_{kind}level", before.Level).SetFormat($"before_{kind}exp", before.Exp)
            .SetFormat($"after_{kind}level", after.Level).SetFormat($"after_{kind}exp", after.Exp)
            .SetFormat("money", money).Used("", used);
    }
}
