/*
 * Translates a kind of reward and an id into texts, and into the amount that the player holds.
 * Each question is a switch over the kind, since the kind decides which table the id points into,
 * or whether the id matters at all. Kinds that a switch does not cover mostly end in the exception
 * that Unnamed makes. ReasonPresent does the same for presents: ReasonId may mean a shop item, a
 * quest, an event or a heroine, depending on the reason, and a null present gives an empty text.
 */
using System.Globalization;
using Nerith.Api.Presentbox;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Names and descriptions of everything that can be given, owned or paid.</summary>
public sealed partial class MasterData
{
    /// <summary>
    /// Stands in descriptions for a row or text that is missing; names give null instead.
    /// </summary>
    const string Missing = "---";

    /// <summary>
    /// Names of whole kinds, for rewards where the id adds nothing. None, HeroineStory and
    /// SubScription have no entry, so GetRewardTypeName throws for them; GetRewardName answers the
    /// last two itself.
    /// </summary>
    static readonly Dictionary<eRewardTypes, string> rewardTypeNames = new()
    {
        [eRewardTypes.WeaponMaterial] = "武器素材",
        [eRewardTypes.Item] = "アイテム",
        [eRewardTypes.Weeapon] = "武器",
        [eRewardTypes.Card] = "カード",
        [eRewardTypes.Character] = "キャラクター",
        [eRewardTypes.CardSkill] = "スキル",
        [eRewardTypes.PassiveSkill] = "パッシブスキル",
        [eRewardTypes.ExchangePoint] = "常設汎用交換ポイント",
        [eRewardTypes.GachaTicket] = "ガチャチケット",
        [eRewardTypes.Title] = "称号",
        [eRewardTypes.Scenario] = Word.CHARACTER_SCENARIO,
        [eRewardTypes.CharaStory] = Word.CHARACTER_SCENARIO,
        [eRewardTypes.Parameter] = "ステータス",
        [eRewardTypes.Poem] = "つぶやき",
        [eRewardTypes.Voice] = "ボイス",
        [eRewardTypes.MainSkillLevel] = "スキルレベル",
        [eRewardTypes.FacialMotion] = "顔モーション",
        [eRewardTypes.BodyMotion] = "体モーション",
        [eRewardTypes.Stage] = "背景",
        [eRewardTypes.Fragment] = "ピース",
        [eRewardTypes.FriendPoint] = "フレンドポイント",
        [eRewardTypes.RankMedal] = Word.RANK_MEDAL,
        [eRewardTypes.SoulPoint] = "ソウルポイント",
        [eRewardTypes.EventPoint] = "EP",
        [eRewardTypes.Money] = "Lume",
        [eRewardTypes.Drop] = "飴",
        [eRewardTypes.Crystal] = Word.CRYSTAL_LABEL
    };

    /// <summary>The short label of each status, and the Japanese one where it differs.</summary>
    static readonly (string Short, string? Japanese)[] statusNames =
    [
        ("-", null), ("HP", null), ("ATK", "物理攻撃力"), ("MAG", "魔法攻撃力"), ("DEF", "物理防御力"), ("MGR", "魔法防御力"),
        ("SPD", "速度"), ("CRT", "クリ率"), ("クリダメ", null), ("SP", null), ("SP回復力", null), ("睡眠耐性", null), ("毒耐性", null),
        ("スタン耐性", null), ("凍結耐性", null), ("火傷耐性", null), ("SP毒耐性", null), ("スキル封印耐性", null), ("麻痺耐性", null),
        ("無属性耐性", null), ("火属性耐性", null), ("水属性耐性", null), ("土属性耐性", null), ("風属性耐性", null), ("耐性", null), ("属性", null)
    ];

    /// <summary>
    /// Indexed by the value of eElementType, so the order must match the enum. MAX has no entry.
    /// </summary>
    static readonly string[] elementNames = ["無属性", "火属性", "水属性", "土属性", "風属性"];

    /// <summary>
    /// Throws for a kind without an entry rather than returning null, so callers can show the
    /// result as it is.
    /// </summary>
    public static string GetRewardTypeName(eRewardTypes type) =>
        rewardTypeNames.GetValueOrDefault(type) ?? throw Unnamed("Reward", type);

    /// <summary>
    /// A known kind with an unknown id mostly gives null, which callers must handle; a kind or id
    /// that no arm accepts throws, such as ExchangePoint with an id other than 1. Stories take two
    /// steps: the id finds a heroine scenario, whose ScenarioNo finds the scenario with the name.
    /// For Parameter the id is a value of eStatusType, so 2 gives "ATK". A fragment is named after
    /// both the heroine and the character, and without the character there is no name.
    /// </summary>
    public static string? GetRewardName(eRewardTypes type, int id) => type switch
    {
        eRewardTypes.WeaponMaterial => GetMWeaponMaterial(id)?.Name,
        eRewardTypes.Item => GetMItem(id)?.Name,
        eRewardTypes.Weeapon => GetMWeapon(id)?.Name,
        eRewardTypes.Card => GetMCard(id)?.Name,
        eRewardTypes.Character => GetMCharacter(id)?.Name,
        eRewardTypes.CardSkill => GetMSkill(id)?.Name,
        eRewardTypes.PassiveSkill => GetMPassive(id)?.Name,
        eRewardTypes.ExchangePoint when id == 1 => "衣装ポイント",
        eRewardTypes.GachaTicket => GetMGachaTicket(id)?.Name,
        eRewardTypes.SubScription => Word.NUTURE,
        eRewardTypes.Title => GetMTitle(id)?.Name,
        eRewardTypes.Scenario or eRewardTypes.CharaStory or eRewardTypes.HeroineStory =>
            GetMScenario(GetMHeroineScenario(id)?.ScenarioNo ?? 0)?.Name,
        eRewardTypes.Parameter => GetStatusTypeName((eStatusType)id, false),
        eRewardTypes.Voice => GetMRewardVoice(id)?.Name,
        eRewardTypes.Stage => GetMStage(id)?.Name,
        eRewardTypes.Fragment => GetMCharacter(id) is not { } character ? null
            : string.Format(CultureInfo.InvariantCulture, Word.FRAGMENT_GENERAL_NAME,
                GetMHeroine(character.HeroineId)?.Name, character.Name),
        eRewardTypes.Crystal when id is FREE_CRYSTAL_ID or PAY_CRYSTAL_ID => GetRewardTypeName(type),
        eRewardTypes.Poem or eRewardTypes.MainSkillLevel or eRewardTypes.FacialMotion or eRewardTypes.BodyMotion or eRewardTypes.FriendPoint
            or eRewardTypes.RankMedal or eRewardTypes.SoulPoint or eRewardTypes.EventPoint or eRewardTypes.Money or eRewardTypes.Drop =>
            GetRewardTypeName(type),
        _ => throw Unnamed("Reward", type, id)
    };

    /// <summary>
    /// Whatever arm is chosen, its text goes through DescriptionReplace before it is returned. Here
    /// a missing row gives "---", where GetRewardName would give null. Cards and characters are
    /// described by their names alone. Title, Scenario, Fragment and FriendPoint have no arm of
    /// their own and fall through to the name of their kind.
    /// </summary>
    public static string? GetRewardDescription(eRewardTypes type, int id) => MessageUtility.DescriptionReplace(type switch
    {
        eRewardTypes.WeaponMaterial => GetMWeaponMaterial(id)?.Description ?? Missing,
        eRewardTypes.Item => GetMItem(id)?.Description ?? Missing,
        eRewardTypes.Weeapon => GetMWeapon(id)?.Description ?? Missing,
        eRewardTypes.Card => GetMCard(id)?.Name ?? Missing,
        eRewardTypes.Character => GetMCharacter(id)?.Name ?? Missing,
        eRewardTypes.CardSkill => GetMSkill(id)?.Description ?? Missing,
        eRewardTypes.PassiveSkill => GetMPassive(id)?.Description ?? Missing,
        eRewardTypes.ExchangePoint or eRewardTypes.RankMedal or eRewardTypes.SoulPoint or eRewardTypes.EventPoint
            or eRewardTypes.Drop => "",
        eRewardTypes.GachaTicket => Word.GACHA_TICKET_DESCRIPTION,
        eRewardTypes.Parameter =>
            string.Format(Word.CHARA_PARAMETER_DESCRIPTION, GetStatusTypeName((eStatusType)id, true)),
        eRewardTypes.CharaStory or eRewardTypes.HeroineStory or eRewardTypes.Poem => Missing,
        eRewardTypes.Voice => Word.CHARA_VOICE_DESCRIPTION,
        eRewardTypes.MainSkillLevel => "キャラクターの<CR>スキルレベルが上昇します",
        eRewardTypes.FacialMotion => "顔モーションが設定できるようになります",
        eRewardTypes.BodyMotion => "体モーションが設定できるようになります",
        eRewardTypes.Stage => "背景が設定できるようになります",
        eRewardTypes.Money => Word.MONEY_DESCRIPTION,
        eRewardTypes.Crystal => Word.CRYSTAL_DESCRIPTION,
        // Kinds that no screen describes still have a name, which says more than a screen that fails.
        _ => GetRewardTypeName(type)
    });

    /// <summary>Which layout a reward element takes. Nothing calls it.</summary>
    public static int GetRewardTypePattern(eRewardTypes type) => type switch
    {
        eRewardTypes.Item or eRewardTypes.Crystal => 6,
        eRewardTypes.Scenario => 5,
        _ => 4
    };

    /// <summary>
    /// Gives the short label or, if asked, the Japanese one. Rewards use both: the short one as the
    /// name, the Japanese one inside the description.
    /// </summary>
    public static string GetStatusTypeName(eStatusType type, bool japanese)
    {
        // The type may be a reward's id cast to the enum, so it can have any value. The check
        // turns a bad one into an exception that names it. The labels cover 0 to 25, so POWER, 26,
        // throws as well.
        if ((int)type < 0 || (int)type >= statusNames.Length)
            throw Unnamed("Status", type);
        var names = statusNames[(int)type];
        // Only labels that differ have a Japanese form: PATK gives "物理攻撃力" or "ATK", while MaxHP
        // gives "HP" both times.
        return japanese ? names.Japanese ?? names.Short : names.Short;
    }

    /// <summary>
    /// The range check makes MAX and undefined values throw with the element's name or number in
    /// the message.
    /// </summary>
    public static string GetElementTypeName(eElementType type) =>
        (int)type >= 0 && (int)type < elementNames.Length ? elementNames[(int)type] : throw Unnamed("Element", type);

    /// <summary>Growth materials carry their element in the last digit of their kind.</summary>
    public static eElementType GetItemElement(int itemType, eElementType otherwise) =>
        itemType is >= (int)eItemType.CharaGrowNormal and <= (int)eItemType.CharaGrowWind
            or >= (int)eItemType.CardGrowNormal and <= (int)eItemType.CardGrowWind
            ? (eElementType)(itemType % 10)
            : otherwise;

    /// <summary>
    /// An item of type 1212 gives 2, Water. Items that are no growth material give Normal, just as
    /// the neutral materials do; to tell them apart, call the other overload with a different
    /// fallback.
    /// </summary>
    public static eElementType GetItemElement(MItem item) => GetItemElement(item.Type, eElementType.Normal);

    /// <summary>
    /// Null means that there is no such row, so the caller can tell it from a row whose text is
    /// empty.
    /// </summary>
    public static string? GetMemorabiliaName(int id) =>
        GetMHeroineMemorabilia(id) is { } row ? MessageUtility.DescriptionReplace(row.Name) : null;

    public static string? GetMemorabiliaDescription(int id) =>
        GetMHeroineMemorabilia(id) is { } row ? MessageUtility.DescriptionReplace(row.Description) : null;

    /// <summary>Whether the player holds less of something than a cost asks for.</summary>
    public static bool IsShortage(eRewardTypes type, int id, int quantity, int eventId = 0) =>
        quantity > GetHeldQuantity(type, id, eventId);

    /// <summary>How much the player holds of something that a cost may ask for.</summary>
    public static int GetHeldQuantity(eRewardTypes type, int id, int eventId = 0)
    {
        var user = LocalUser.Instance;
        // What the id selects depends on the kind. Weapons and cards are counted one by one, as
        // each copy is an entry of its own. Soul points are found by taking the id as the event's,
        // whereas event points ignore the id and use eventId, so callers must pass that one. A
        // missing entry counts as 0. Kinds with int.MaxValue can never fall short, because no
        // quantity exceeds it. Kinds that are not listed, such as Title, throw, and so does
        // IsShortage with them.
        return type switch
        {
            eRewardTypes.WeaponMaterial => user.GetTUserWeaponMaterialInventoryByMaterialId(id)?.Quantity ?? 0,
            eRewardTypes.Item => user.GetTUserItemMaterialQuantity(id),
            eRewardTypes.Weeapon => user.GetTUserWeaponInventoryAll().Count(weapon => weapon.WeaponId == id),
            eRewardTypes.Card => user.GetTUserCardInventoryAll().Count(card => card.CardId == id),
            eRewardTypes.Character or eRewardTypes.CardSkill or eRewardTypes.PassiveSkill or eRewardTypes.ExchangePoint
                or eRewardTypes.Drop => int.MaxValue,
            eRewardTypes.FriendPoint => user.FriendPoint.CurrentValue,
            eRewardTypes.RankMedal => user.Medal.CurrentValue,
            eRewardTypes.SoulPoint => user.SoulPoints.FirstOrDefault(point => point.EventId == id)?.Quantity ?? 0,
            eRewardTypes.EventPoint =>
                user.EventStatusList.FirstOrDefault(status => status.EventId == eventId)?.EventCurrency ?? 0,
            eRewardTypes.Money => user.Gold.CurrentValue,
            eRewardTypes.Crystal when id == NormalCrystalCost =>
                user.FreeCrystal.CurrentValue + user.PaidCrystal.CurrentValue,
            eRewardTypes.Crystal when id == PaidCrystalCost => user.PaidCrystal.CurrentValue,
            _ => throw Unnamed("Reward", type, id)
        };
    }

    /// <summary>
    /// Ids of crystals as a cost, which say what may be spent: either the free and paid ones
    /// together or the paid ones alone. FREE_CRYSTAL_ID and PAY_CRYSTAL_ID serve for rewards
    /// instead, so the two pairs must not be mixed up.
    /// </summary>
    const int PaidCrystalCost = GameDefine.PAID_CRYSTAL_ONLY_CONSUME_ID,
        NormalCrystalCost = GameDefine.NORMAL_AND_PAID_CRYSTAL_CONSUME_ID;

    /// <summary>Tells where a present has come from.</summary>
    public static string ReasonPresent(Present? present) =>
        present is null ? "" : (ePresentReasonType)present.ReasonType switch
    {
        ePresentReasonType.InventoryOver => Word.PRESENT_INVENTORY_OVER,
        ePresentReasonType.CrystalOver => Word.PRESENT_CRYSTAL_OVER,
        ePresentReasonType.CrystalBonus => Word.PRESENT_CRYSTAL_BONUS,
        ePresentReasonType.ShopBuy => string.Format(Word.PRESENT_SHOP_BUY, GetMShop(present.ReasonId)?.Name),
        ePresentReasonType.TierUp => Word.PRESENT_TIER_UP,
        ePresentReasonType.RankUp => Word.PRESENT_RANK_UP,
        ePresentReasonType.QuestClear =>
            string.Format(Word.PRESENT_QUEST_CLEAR, GetMMainStoryQuest(present.ReasonId)?.Name),
        ePresentReasonType.Acceleration => Word.PRESENT_ACCELERATION,
        ePresentReasonType.LoginBonus => Word.PRESENT_LOGINBONUS,
        ePresentReasonType.MissionClear => string.Format(Word.PRESENT_MISSIONCLEAR,
            MessageUtility.ExcludeLinefeed(GetMMission(present.ReasonId)?.Description)),
        ePresentReasonType.Dating => string.Format(Word.PRESENT_DATING, GetMHeroine(present.ReasonId)?.Name),
        ePresentReasonType.Heartscope => string.Format(Word.PRESENT_HEARTSCOPE, GetMCharacter(present.ReasonId)?.Name),
        ePresentReasonType.HeroineLevelUp =>
            string.Format(Word.PRESENT_HEROINE_LEVEL_UP, GetMHeroine(present.ReasonId)?.Name),
        ePresentReasonType.SerialCode or ePresentReasonType.All => GetMMessage(present.ReasonId)?.Message ?? "",
        ePresentReasonType.BattleMission => Word.PRESENT_BATTLE_MISSION,
        ePresentReasonType.DungeonClear =>
            string.Format(Word.PRESENT_DUNGEON_CLEAR, GetMDungeonQuest(present.ReasonId)?.Name),
        ePresentReasonType.Marathon => string.Format(Word.PRESENT_MARATHON, GetMEventStoryQuest(present.ReasonId)?.Name),
        ePresentReasonType.EventPoint => string.Format(Word.PRESENT_EVENT, GetMEvent(present.ReasonId)?.Name),
        ePresentReasonType.Exchange => Word.PRESENT_EXCHANGE,
        ePresentReasonType.Gacha => Word.PRESENT_GACHA,
        ePresentReasonType.Ranking => string.Format(Word.PRESENT_RANKING, GetMEvent(present.ReasonId)?.Name),
        ePresentReasonType.Tower => string.Format(Word.PRESENT_TOWER, GetMTowerHierarchy(present.ReasonId)?.Name),
        _ => string.IsNullOrEmpty(present.Message)
            ? Word.PRESENT_OTHER
            : GetMMessage(present.Message.ToInt(0))?.Message ?? ""
    };

    /// <summary>
    /// Returns the exception instead of throwing it, so that switch arms and ?? can use it in a
    /// throw expression. With an id the message reads like "Reward Type Name Crystal/ Reward
    /// Name7"; without one it ends after the type.
    /// </summary>
    static ArgumentException Unnamed(string what, Enum type, int? id = null) =>
        new(string.Create(CultureInfo.InvariantCulture,
            $"{what} Type Name {type}{(id is null ? "" : $"/ Reward Name{id}")}"));
}
