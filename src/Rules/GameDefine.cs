namespace Nerith.General;

/// <summary>The game's fixed numbers.</summary>
public static partial class GameDefine
{
    // Time

    /// <summary>Hours by which the game's calendar, that of Tokyo, is ahead of UTC.</summary>
    public const int TIMEZONE_TOKYO = 9;

    public const int SECOND_OF_DAY = 86400;
    public const int SECOND_OF_HOUR = 3600;
    public const int SECOND_OF_MINUTES = 60;
    public const int LOGIN_CHANGE_HOUR = 5;
    public static readonly TimeSpan GET_NEW_TIME_SPAN = TimeSpan.FromDays(1);

    /// <summary>
    /// The lowest background id of each time of day: those from 100 to 199 show a morning. "Timezone" is a time of day here.
    /// </summary>
    public const int TIMEZONE_ID_MORNING = 100, TIMEZONE_ID_NOON = 200, TIMEZONE_ID_EVENING = 300, TIMEZONE_ID_NIGHT = 400;

    /// <summary>The times of day in which a stage can be lit.</summary>
    public enum eTimezoneTypes { NONE = -1, MORNING, NOON, EVENING, NIGHT, NOON_Summer }

    // Screen
    public const int WIDTH = 1334, HEIGHT = 750;

    // Sizes
    public const long KiB = 1024, MiB = 1024 * KiB;
    public const long KB = 1000, MB = 1000 * KB, GB = 1000 * MB;

    // Stamina and currency
    public const int STAMINA_UPPER_LIMIT = 999;
    public const int CRYSTAL_RECOVER_COST = 100, CRYSTAL_RECOVER_STAMINA = 150;
    public const int ITEM_LIMIT_CAPACITY = 9999, CRYSTAL_LIMIT_CAPACITY = 99999999;

    /// <summary>
    /// The ids of crystals in a price: only paid ones, or free and paid ones. Rewards use the same numbers with another
    /// meaning; see <see cref="FREE_CRYSTAL_ID"/>.
    /// </summary>
    public const int PAID_CRYSTAL_ONLY_CONSUME_ID = 0, NORMAL_AND_PAID_CRYSTAL_CONSUME_ID = 1;

    /// <summary>
    /// The ids of crystals in a reward: 0 is free here, but "paid only" in a price
    /// (<see cref="PAID_CRYSTAL_ONLY_CONSUME_ID"/>).
    /// </summary>
    public const int FREE_CRYSTAL_ID = 0, PAY_CRYSTAL_ID = 1;

    // Battle
    public const float MIN_DAMAGE_RANDOM = 0.95f, MAX_DAMAGE_RANDOM = 1.05f;
    public const int BATTLE_ID_MAIN_QUEST_0_2 = 2;
    public const int MAX_DUNGEON_CHELLENGE_TIMES = 3, MAX_DUNGEON_RECOVERY_TIMES = 5;
    public const int SKIP_TICKET_ITEM_ID = 700;
    public const int HARD_QUEST_CHALLENGE_RIGHTS = 10, HARD_QUEST_CHALLENGE_RIGHTS_BOOST = 20;

    // Characters
    public const int MAX_CHARA_RARITY = 5, MAX_INITIAL_CHARA_RARITY = 3, CHARA_MAX_LEVEL = 200;
    public static readonly IReadOnlyList<int> CHARA_MAX_LEVELS = [40, 80, 120, 160, 200];
    public static readonly IReadOnlyList<int> FRAGMENT_QUANTITY = [20, 60, 200, 400];
    public static readonly IReadOnlyList<int> FRAGMENT_GET_QUANTITY = [5, 10, 60];
    public static readonly IReadOnlyList<int> HEARTSCOPE_HEROINE_EXP = [200, 200, 200];

    // Cards
    public const int MAX_CARD_RARITY = 4, MAX_LIMIT_BREAK = 4, CARD_SCENARIO_OPEN_LIMITBREAK = 1;

    /// <summary>The card levels at which the six support effects are added.</summary>
    public static readonly IReadOnlyList<int> SUPPORT_EFFECT_ADD_Lv = [20, 30, 40, 50, 60, 70];
    public static readonly int MAX_SUPPORT_EFFECT_NUM = SUPPORT_EFFECT_ADD_Lv.Count;

    /// <summary>The cards whose still illustration moves.</summary>
    public static readonly IReadOnlySet<int> SHOW_SKELETAL_LIST = new HashSet<int>
    {
        3, 5, 6, 7, 11, 12, 15, 17, 18, 23, 24, 25, 29, 30, 31, 32, 35, 36, 39, 41, 42, 47, 48, 169, 170, 171, 172, 173, 174, 175
    };
    public const string SR_STILL_EFFECT_NAME = "STL_CMN_Layer02_00";
    public const float SR_STILL_EFFECT_RATIO = 1.8f;

    // Weapons
    public const int MAX_WEAPON_RARITY = 5, MAX_WEAPON_POSSESSION_NUM = 400;
    public const float EFFECTIVE_GROW_RATE = 1.5f;
    public static readonly IReadOnlyList<int> WEAPON_MAX_LEVEL = [20, 25, 30, 35, 40];
    public static readonly IReadOnlyList<int> OPTION_OPEN_LEVEL = [1, 5, 10];
    public static readonly int OPTION_MAX = OPTION_OPEN_LEVEL.Count;
    public static readonly IReadOnlyList<int> OPTION_GROW_LEVEL = [15, 20, 25, 30, 35, 40];

    // Skills
    public const int CHARA_MIN_LEVEL = 1, MIN_SKILL_LEVEL = 1, MAX_SKILL_LEVEL = 10, SKILL_VALUE_NUM = 5;

    // Shops and exchanges
    public const int PIECE_EXCHANGE_UNLIMITED_STOCK = -1, GENERAL_PIECE_ITEM_ID = 900;
    public static readonly IReadOnlyList<int> PIECE_EXCHANGE_RATES = [1, 2, 3, 4, 5];
    public static readonly IReadOnlyList<int> PIECE_STOCK_EXCHANGE_RATES = [25, 25, 25, 25, PIECE_EXCHANGE_UNLIMITED_STOCK];
    public const int MAX_OPEN_LIMITED_SHOP = 3;
    public const int MAX_EXCHANGE_LIMIT_NUM = 99, MAX_SHOP_LIMIT_NUM = 999, MAX_SKIP_LIMIT_NUM = 99;
    public const int EXCHANGE_GACHA_MAX = 1000, HIDE_LIMIT_AT_DAYS = 180;

    // Season pass
    public const int BATTLEPASS_RANK_MAX = 100, BATTLEPASS_RANK_UP_NEED_XP = 1000;
    public const int BATTLEPASS_GEM_PURCHASE = 300, SPECIAL_BATTLE_PASS_PRICE = 1500;
    public const int BATTLEPASS_PAGE_MAX = 10;

    // Others
    public const int MAX_USERNAME_NUM = 12;

    /// <summary>The name of a player who has not chosen one.</summary>
    public const string DefaultUserName = "リーダー";

    /// <summary>The title that every player has from the start.</summary>
    public const int ID_TITLE_UNSET = 1;

    /// <summary>The title of a player who has read the main story to its end.</summary>
    public const int ID_TITLE_STORY_END = 16;

    public const int HOME_MEMBER_FRAME = 4;
    public const int POINT_DATING_COUNT = 5, DATE_TUTORIAL_PRESENT_ID = 326;

    // Keys of the preferences store that features use directly
    public const string sKEY_NOTICE_TRANSITION = "NOTICE_TRANSITION";
    public const string sKEY_NOTICE_HIDE = "NOTICE_HIDE";
    public const string sKEY_NOTICE_DAYCOUNT = "NOTICE_DAYCOUNT";
    public const string KEY_PURCHASE_RESTORE_FAILED = "RestoreFailed";
    public const string KEY_PURCHASE_PROCESS = "PurchaseProcess";
    public const string KEY_DISP_CAMPAIGN = "DISP_CAMPAIGN";
    public const string KEY_HOME_MEMBER_APPLY_FORMATION = "HomeMemberApplyFormation";
}
