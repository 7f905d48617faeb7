using Nerith.Api.DataUserDating;
using Nerith.Date;

namespace Nerith.General;

/// <summary>
/// Reads the player's record of a place for outings. When an outing begins, the server draws how each greeting will go
/// and stores the ranks there as a list such as "[S,3,B]".
/// </summary>
public static class DateSpots
{
    static DateDevopt Forced => DateDevopt.Instance;

    public static string[]? DateSplit(string? text) => string.IsNullOrEmpty(text) ? null : text.Trim('[', ']').Split(',');

    public static string[]? ResultSplit(this DateSpot? spot) => DateSplit(spot?.LotResult);

    public static int ResultCount(this DateSpot? spot, int otherwise = 0) =>
        spot is null ? otherwise : spot.ResultSplit()?.Count(static entry => entry.Length > 0) ?? 0;

    public static int RemainingGreetingCount(this DateSpot? spot, int done) => spot is null ? 0 : spot.ResultCount() - done;

    public static bool IsExecGreeting(this DateSpot? spot, int done) => spot.RemainingGreetingCount(done) > 0;

    /// <summary>Rank of the greeting with this index, counted from 0.</summary>
    public static DateResultRank CurrentResult(this DateSpot spot, int greeting)
    {
        if (Forced.ForceResultRank != DateResultRank.Invalid)
            return Forced.ForceResultRank;
        return spot.ResultSplit()?.ElementAtOrDefault(greeting) is { } entry ? RankOf(entry) : DateResultRank.Invalid;
    }

    /// <summary>
    /// The best rank among the greetings so far. Before the first greeting, the best of all that were drawn.
    /// </summary>
    public static DateResultRank BestResult(this DateSpot spot, int done)
    {
        if (Forced.ForceResultRank != DateResultRank.Invalid)
            return Forced.ForceResultRank;
        var ranks = (spot.ResultSplit() ?? []).Select(RankOf);
        return (done > 0 ? ranks.Take(done) : ranks).Append(DateResultRank.D).Max();
    }

    public static int GetSpotLevel(this DateSpot? spot, int otherwise = 1)
    {
        if (Forced.ForceSpotLevel > 0)
            return (int)Forced.ForceSpotLevel;
        return spot is null ? otherwise : DateDataUtility.GetLevel(spot.SpotExp);
    }

    public static bool IsGetCharm(this DateSpot? spot) => LocalUser.Instance.IsGetCharm(spot.GetSpotLevel());

    /// <summary>
    /// Id of the first level story that the player has unlocked but not seen. Every level after the first has one.
    /// Nothing calls it.
    /// </summary>
    public static int NotExecutedRankUpScenarioID(this DateSpot spot, DatingData dating, int otherwise = -1)
    {
        var stories = dating.RankUpScenarioIds;
        var forced = (int)Forced.ForceLaunchSpotRankUpEvent;
        if (forced > 0 && forced <= stories.Count)
            return stories[forced - 1];
        return stories.Take(spot.GetSpotLevel() - 1)
            .FirstOrDefault(static id => !LocalUser.Instance.IsExecutedScenario(id), otherwise);
    }

    static DateResultRank RankOf(string entry) => DateDataUtility.Parse(entry, DateResultRank.D);
}
