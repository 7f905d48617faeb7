using Nerith.Date;

namespace Nerith.Rules;

/// <summary>What presents are worth on an outing, which places are open, and what a day may come to.</summary>
public static class OutingRules
{
    /// <summary>The most presents on one outing, of all kinds together.</summary>
    public const int MostPresents = 5;

    /// <summary>The level of a place at which the heroine's next one opens.</summary>
    public const int LevelForNextSpot = 3;

    /// <summary>The level at which a place is complete and gives its charm.</summary>
    public const int TopSpotLevel = 5;

    /// <summary>How often the heroine can be greeted on one outing.</summary>
    public const int Greetings = 3;

    public const int TicketItemId = 350;

    /// <summary>
    /// Whether a heroine loves a present. The list has a flag for each heroine, read from its right end; the first
    /// place there belongs to none.
    /// </summary>
    public static bool IsFavorite(string favorites, int heroineId) =>
        heroineId >= 0 && heroineId < favorites.Length && favorites[^(heroineId + 1)] == '1';

    /// <summary>What each present adds to the heroine's satisfaction.</summary>
    public static int Evaluation(bool isFavorite) => isFavorite ? 15 : 10;

    /// <summary>What each present adds to the experience of the place.</summary>
    public static int SpotExp(bool isFavorite) => isFavorite ? 80 : 50;

    /// <summary>The outing of the same heroine to the place before or after this one.</summary>
    public static MDating? Neighbour(IEnumerable<MDating> outings, int heroineId, int spotId, int step) =>
        outings.FirstOrDefault(row => row.HeroineId == heroineId && row.SpotId == spotId + step);

    /// <summary>
    /// A list such as "[3,-1]", with or without brackets. Anything but whole numbers in it is an error.
    /// </summary>
    public static List<int> ToIDList(string? text) =>
        text?.Replace("[", "").Replace("]", "") is { Length: > 0 } ids ? [.. ids.Split(',').Select(int.Parse)] : [];

    /// <summary>One of the ranks from D to S, by a list of their weights.</summary>
    public static DateResultRank DrawRank(string weights, IRandom random) => random.Pick(
        [.. ToIDList(weights).Select(static (weight, index) => (Rank: DateResultRank.D + index, Weight: weight))],
        static chance => chance.Weight).Rank;
}
