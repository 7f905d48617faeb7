using Nerith.Api.DataUserDating;
using Nerith.Date;

namespace Nerith.General;

/// <summary>
/// Questions to the record of a place for outings. When an outing begins, the server draws how each greeting will go and
/// writes the ranks as a list such as "[S,3,B]".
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

    /// <summary>The rank of a greeting, counted from 0.</summary>
    public static DateResultRank CurrentResult(this DateSpot spot, int greeting) =>
        Forced.ForceResultRank != DateResultRank.Invalid ? Forced.ForceResultRank
        : spot.ResultSplit()?.ElementAtOrDefault(greeting) is { } entry ? RankOf(entry)
        : DateResultRank.Invalid;

    /// <summary>The best rank of the greetings so far; of all, while there has been none.</summary>
    public static DateResultRank BestResult(this DateSpot spot, int done) =>
        Forced.ForceResultRank != DateResultRank.Invalid ? Forced.ForceResultRank
        : (spot.ResultSplit() ?? []).Take(done > 0 ? done : int.MaxValue).Select(RankOf).Append(DateResultRank.D).Max();

    public static int GetSpotLevel(this DateSpot? spot, int otherwise = 1) =>
        Forced.ForceSpotLevel > 0 ? (int)Forced.ForceSpotLevel : spot is null ? otherwise : DateDataUtility.GetLevel(spot.SpotExp);

    public static bool IsGetCharm(this DateSpot? spot) => LocalUser.Instance.IsGetCharm(spot.GetSpotLevel());

    /// <summary>Every level after the first has a story; this is the first one that the player has earned and not seen.</summary>
    public static int NotExecutedRankUpScenarioID(this DateSpot spot, DatingData dating, int otherwise = -1) =>
        (int)Forced.ForceLaunchSpotRankUpEvent is var place and > 0 && place <= dating.RankUpScenarioIds.Count
            ? dating.RankUpScenarioIds[place - 1]
            : dating.RankUpScenarioIds.Take(spot.GetSpotLevel() - 1)
                .FirstOrDefault(static id => !LocalUser.Instance.IsExecutedScenario(id), otherwise);

    static DateResultRank RankOf(string entry) => DateDataUtility.Parse(entry, DateResultRank.D);
}
