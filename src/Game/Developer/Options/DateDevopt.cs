using System.ComponentModel;

namespace Nerith.Date;

/// <summary>What a developer may force on outings. Players have none of it.</summary>
[Category(CATEGORY)]
public sealed class DateDevopt
{
    public const string CATEGORY = "Date";

    static readonly PerGame<DateDevopt> instance = new(static () => new DateDevopt());

    public enum FORCE_RANK_UP_SCENARIO_LV { OFF, LV2, LV3, LV4, LV5 }

    public enum FORCE_SPOT_LEVELS { OFF, LV1, LV2, LV3, LV4, LV5 }

    public static DateDevopt Instance => instance.Value;

    /// <summary>The result then shows a gain from level 1 to 5, whatever the day has brought.</summary>
    public bool IsForceSpotRankUp { get; set; }
    public bool IsForceHeroineLevelUp { get; set; }

    /// <summary>At least five of every present are held.</summary>
    public bool IsAddPresent { get; set; }

    /// <summary>Greetings are not used up.</summary>
    public bool IsInfinitGreeting { get; set; }

    /// <summary>Opens every place. The server would refuse closed ones, so it is not told of these outings.</summary>
    public bool IsPlayableAllDateSpot
    {
        get;
        set
        {
            field = value;
            if (value)
                IsSkipStartApi = IsSkipEndApi = true;
        }
    }

    /// <summary>The places are not fetched from the server.</summary>
    public bool IsSkipGetApi { get; set; }

    /// <summary>
    /// Whether the server is not told when an outing begins or is broken off. Then both cost nothing.
    /// </summary>
    public bool IsSkipStartApi { get; set; }

    /// <summary>The server is not told of presents, so none are used up or counted.</summary>
    public bool IsSkipPresentApi { get; set; }

    /// <summary>The server is not told of the end, so the rewards are lost when the game closes.</summary>
    public bool IsSkipEndApi { get; set; }

    public FORCE_SPOT_LEVELS ForceSpotLevel { get; set; }

    /// <summary>The level whose story is played next, whether or not it has been seen.</summary>
    public FORCE_RANK_UP_SCENARIO_LV ForceLaunchSpotRankUpEvent { get; set; }

    public DateResultRank ForceResultRank { get; set; } = DateResultRank.Invalid;

    /// <summary>Whole outings without the server.</summary>
    public void SkipAllApi() => IsSkipGetApi = IsSkipStartApi = IsSkipPresentApi = IsSkipEndApi = true;
}
