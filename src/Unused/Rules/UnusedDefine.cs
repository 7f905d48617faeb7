namespace Nerith.General;

/// <summary>Fixed numbers that nothing in the game or the server reads.</summary>
public static class UnusedDefine
{
    /// <summary>Where Unix seconds count from on the game's calendar.</summary>
    public static readonly DateTime UNIXTIME_STARTDATE = new(1970, 1, 1, 9, 0, 0, DateTimeKind.Utc);

    public const int TIMEZONE_ID_NOON_Summer = 500;

    public const long GiB = 1024 * GameDefine.MiB;
    public const float UnitThreshold = 0.9f;

    public const int TRACKEVENT_LEVEL_DIVISOR = 5, MAX_PYRELLE_EVENT_PARAMETER = 25;
    public const int TRAINING_ITEM_TYPE = 1600, MAX_COMMNET_NUM = 20;
    public const float SHOW_WAIT = 0.2f, TUTORIAL_SHOW_WAIT = 0.2f;

    /// <summary>The game uses <see cref="GameDefine.MAX_OPEN_LIMITED_SHOP"/>.</summary>
    public const int MAX_LIMITED_SHOP_OPEN = 3;

    public const int BATTLEPASS_RANK_MIN = 1, PAGE_MIN = 1, BATTLEPASS_PAGE_TIER_REWARD_NUM = 10;

    public const int OUT_OF_RANKING = 10000;
    public const string OUT_OF_RANKING_TEXT = "--";

    public const string sKEY_BANNER_HIDE = "BANNER_HIDE";

    // Colours of elements as texts write them
    public const string COLOR_CODE_NORMAL = "666666";
    public const string COLOR_CODE_FIRE = "F63F55";
    public const string COLOR_CODE_WATER = "43B6FE";
    public const string COLOR_CODE_EARTH = "FE7F48";
    public const string COLOR_CODE_WIND = "81C702";
    public const string COLOR_CODE_RECOVER = "F67B87";
    public const string COLOR_CODE_SUPPORT = "7B7BF6";
}
