namespace Nerith.Server;

/// <summary>How often a player has drawn from each gacha, and the exchange points that it has brought.</summary>
[State("gacha")]
sealed class GachaLedger
{
    /// <summary>
    /// When the player was first shown a gacha for beginners, in Unix seconds. Such a gacha is open for a fixed time
    /// from then on.
    /// </summary>
    public long Since { get; set; }

    /// <summary>Exchange points by the id of the gacha. They are kept while it is closed.</summary>
    public Dictionary<int, int> Points { get; set; } = [];

    /// <summary>Draws by the id of the sell, which is one way to draw: so many prizes for such a price.</summary>
    public Dictionary<int, Tally> Draws { get; set; } = [];

    /// <param name="Day">The last day on which the player has drawn.</param>
    public readonly record struct Tally(int InAll, int Day, int OnDay)
    {
        public int On(int day) => day == Day ? OnDay : 0;
    }

    public bool Allows(MGachaSell sell, int today)
    {
        var tally = Draws.GetValueOrDefault(sell.Id);
        return (sell.LimitAll == 0 || tally.InAll < sell.LimitAll)
            && (sell.LimitDay == 0 || tally.On(today) < sell.LimitDay);
    }

    public void Count(MGachaSell sell, int today)
    {
        var tally = Draws.GetValueOrDefault(sell.Id);
        Draws[sell.Id] = new(tally.InAll + 1, today, tally.On(today) + 1);
    }
}
