using Nerith.Api.DataUserDating;
using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Date;

/// <summary>Helpers for the screens of outings: presents, places, and how close a heroine feels to the player.</summary>
public static partial class DateDataUtility
{
    public const int PRESENT_MAX = OutingRules.MostPresents;
    public const int NEXT_OPEN_SPOT_LEVEL = OutingRules.LevelForNextSpot;
    public const int DATE_TICKET_ITEM_ID = OutingRules.TicketItemId;
    public const float RESULT_ANIMATION_SECOND = 3;

    /// <summary>The satisfaction from which a heroine shows her best reaction.</summary>
    const int HighSatisfaction = 51;

    public static readonly TimeSpan PresentReactionTimeout = TimeSpan.FromMinutes(3);

    /// <summary>The level at which a place is complete.</summary>
    public static int MAX_SPOT_LEVEL => LocalUser.Instance.MaxSpotLevel;

    static LocalUser User => LocalUser.Instance;

    /// <summary>The heroine's satisfaction with the presents and quantities that these icons show.</summary>
    public static int AnticipateSatisfaction(DateShare share, IEnumerable<ItemIcon> presents) => (
        from icon in presents
        from row in MasterData.GetMDatingItemAll()
        where row.ItemId == icon.ItemID
        select Evaluation(new(row), share.HeroineId) * icon.Quantity).Sum();

    public static bool IsFavorite(DatingItemData present, int heroineId) =>
        OutingRules.IsFavorite(present.Favorite, heroineId);

    public static int Evaluation(DatingItemData present, int heroineId) =>
        OutingRules.Evaluation(IsFavorite(present, heroineId));

    public static int AddSpotExp(DatingItemData present, DateShare share) =>
        OutingRules.SpotExp(IsFavorite(present, share.HeroineId));

    public static DateSatisfaction GetDateSatisfactionFromValue(int value) => value switch
    {
        0 => DateSatisfaction.Low,
        >= HighSatisfaction => DateSatisfaction.High,
        _ => DateSatisfaction.Normal
    };

    /// <summary>Name of the effect around the heroine while she takes a present. Empty if there is none.</summary>
    public static string SatisfactionEffect(DateSatisfaction satisfaction) => satisfaction switch
    {
        DateSatisfaction.High => "EV_0013_DateBG02",
        DateSatisfaction.Normal => "EV_0013_DateBG01",
        _ => ""
    };

    /// <summary>The data of an item as a present.</summary>
    public static DatingItemData ConsumeDatingItem(int itemId) =>
        new(MasterData.GetMDatingItemAll().FirstOrDefault(row => row.ItemId == itemId));

    /// <summary>The experience with which a place reaches a level.</summary>
    public static int GetExp(int level) => MasterData.GetExp(level, eExpType.Dating);

    public static int GetLevel(int exp)
    {
        var forced = (int)DateDevopt.Instance.ForceSpotLevel;
        return forced > 0 ? forced : MasterData.GetLevel(exp, eExpType.Dating);
    }

    /// <summary>Progress from the current level of a place to the next, from 0 to 1.</summary>
    public static float SpotExpLevelRate(int exp)
    {
        var level = GetLevel(exp);
        var from = GetExp(level);
        var to = GetExp(level + 1);
        return from == to ? 0 : Math.Clamp((exp - from) / (float)(to - from), 0, 1);
    }

    public static DateLoveRank GetDateLoveRank(int heroineId)
    {
        var level = User.GetTUserHeroineInventoryByHeroineId(heroineId)?.Level ?? 0;
        return Enum.GetValues<DateLoveRank>().FirstOrDefault(rank => level <= (int)rank, DateLoveRank.GirlFriend);
    }

    /// <summary>
    /// The heroine greets more warmly the closer she feels to the player and the better the greeting went.
    /// </summary>
    public static eSoundTags GreetingTag(int heroineId, DateResultRank rank)
    {
        var closeness = GetDateLoveRank(heroineId) switch { DateLoveRank.GirlFriend => 2, DateLoveRank.Friend => 1, _ => 0 };
        var warmth = closeness + (rank is >= DateResultRank.D and <= DateResultRank.S ? (int)rank : 0);
        return warmth > 0 ? eSoundTags.DATE_GREETING_LV1 + (warmth - 1) : eSoundTags.DATE_GREETING_LV7;
    }

    public static eSoundTags PresentTag(DateSatisfaction satisfaction) => satisfaction switch
    {
        DateSatisfaction.High => eSoundTags.DATE_PRESENT_LV5,
        DateSatisfaction.Normal => eSoundTags.DATE_PRESENT_LV4,
        _ => eSoundTags.DATE_PRESENT_LV3
    };

    public static eSoundTags MemorabiliaTag(DateResultRank rank) =>
        rank is >= DateResultRank.D and <= DateResultRank.B ? eSoundTags.DATE_MEMORABILIA : eSoundTags.DATE_MEMORABILIA_RARE;

    public static IReadOnlyList<MSoundData> DateAllVoices() => MasterData.GetMDatingVoiceAll();

    /// <summary>Stops the current voice and plays one of a heroine's lines for an occasion on outings.</summary>
    public static void Say(int heroineId, eSoundTags occasion)
    {
        Auralis.SoundManager.Instance.VoicePlayer.Stop();
        SoundUtility.RandomVoicePlay(DateAllVoices(), occasion, heroineId);
    }

    /// <summary>
    /// Id of the scenario for the level that the place has gained on this outing, or <paramref name="otherwise"/> without
    /// a new level.
    /// </summary>
    public static int ExecuteRankUpScenarioID(DateShare share, int otherwise)
    {
        var before = GetLevel(share.DateRewardDataBefore?.SpotExp ?? 0);
        var after = GetLevel(share.DateRewardDataAfter?.SpotExp ?? 0);
        return before == after ? otherwise : share.DatingData?.GetRankUpScenarioID(after, otherwise) ?? otherwise;
    }

    /// <summary>Reads a rank from its number or its name.</summary>
    public static DateResultRank Parse(string text, DateResultRank otherwise)
    {
        if (int.TryParse(text, out var number))
            return number > 0 ? (DateResultRank)number : otherwise;
        return Enum.TryParse<DateResultRank>(text, out var named) ? named : otherwise;
    }

    /// <summary>Whether an outing was broken off and can go on, be it only on the way home.</summary>
    public static bool IsUnderWay(int outingId) =>
        outingId == WayHome.OutingId || User.GetDatingData(outingId) is { IsPlaying: > 0 };

    /// <summary>
    /// Whether an outing is under way. If so, <paramref name="found"/> receives the record of its place.
    /// </summary>
    public static bool IsExistPlayingDate(Action<DateSpot>? found = null)
    {
        if (User.GetDatingListData().FirstOrDefault(static spot => spot.IsPlaying > 0) is not { } playing)
            return false;
        found?.Invoke(playing);
        return true;
    }

    public static bool IsPlayableScenario(int spotLevel, DateTabMean mean) => spotLevel >= (int)mean;

    public static int GetScenarioID(DatingData outing, DateTabMean mean, int otherwise) =>
        outing.GetRankUpScenarioID((int)mean, otherwise);

    /// <summary>The same heroine's outing to the place before this one; null for her first.</summary>
    public static DatingData? BeforeDating(DatingData outing) => Neighbour(outing, -1);

    public static DatingData? NextDating(DatingData outing) => Neighbour(outing, 1);

    public static int DateTicketHavingNum() => User.GetTUserItemMaterialQuantity(DATE_TICKET_ITEM_ID);

    static DatingData? Neighbour(DatingData outing, int step) =>
        OutingRules.Neighbour(MasterData.GetMDatingAll(), outing.HeroineId, outing.DatingSpotId, step) is { } row
            ? new(row)
            : null;
}

public enum DateSatisfaction { Low = 1, Normal, High }

/// <summary>How close a heroine feels to the player. Each value is the highest heroine level of its rank.</summary>
public enum DateLoveRank { Acquaintance = 3, Friend = 7, GirlFriend = 10 }
