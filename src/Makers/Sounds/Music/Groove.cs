namespace Nerith.Makers.Sounds;

/// <summary>A drum pattern for one bar: "x" is a stroke, "X" an accent, "o" a soft one.</summary>
sealed record Groove(float Level, params (Drum Drum, string Steps)[] Lines)
{
    /// <summary>Each leads over to the next section in the place of the last half bar.</summary>
    public static readonly (Drum Drum, string Steps)[][] Fills =
    [
        [(Drum.Snare, "oxx....."), (Drum.HighTom, "...xx..."), (Drum.MidTom, ".....xx."), (Drum.LowTom, ".......X"), (Drum.Kick, "x...x...")],
        [(Drum.Snare, "....oxxX"), (Drum.Kick, "x..x....")],
        [(Drum.HighTom, "x..x...."), (Drum.LowTom, "......x."), (Drum.Snare, ".......X"), (Drum.Kick, "x...x...")]
    ];

    public static readonly IReadOnlyDictionary<string, Groove> All = new Dictionary<string, Groove>
    {
        ["soft"] = new(-12, (Drum.Kick, "x.......o.x....."), (Drum.Rim, "....x.......x..."), (Drum.Shaker, "xoxoxoxoxoxoxoxo")),
        ["pop"] = new(-7, (Drum.Kick, "X.....x.x......."), (Drum.Snare, "....X.......X..o"), (Drum.ClosedHat, "x.o.x.o.x.o.x.oo")),
        ["rock"] = new(-6, (Drum.Kick, "X..x..x.x..x..x."), (Drum.Snare, "....X.......X..."),
            (Drum.ClosedHat, "x.x.x.x.x.x.x..."), (Drum.OpenHat, "..............x.")),
        ["rush"] = new(-6, (Drum.Kick, "X.x...x.x.x...x."), (Drum.Snare, "....X..o.o..X..o"), (Drum.ClosedHat, "xoxoxoxoxoxoxoxo")),
        ["half"] = new(-8, (Drum.Kick, "X......x..x....."), (Drum.Snare, "........X......."), (Drum.Ride, "x...x...x...x...")),
        ["dance"] = new(-7, (Drum.Kick, "X...x...x...x..."), (Drum.Clap, "....x.......x..."),
            (Drum.OpenHat, "..o...o...o...o."), (Drum.Shaker, "oxoxoxoxoxoxoxox")),
        ["bossa"] = new(-11, (Drum.Kick, "x..ox..ox..ox..o"), (Drum.Rim, "x..x..x...x..x.."), (Drum.Shaker, "xoxoxoxoxoxoxoxo")),
        ["swing"] = new(-12, (Drum.Ride, "x..x.ox..x.o"), (Drum.Brush, "...x.....x.."), (Drum.Kick, "o.....o.....")),
        ["march"] = new(-9, (Drum.Snare, "X..ox.ooX..ox.oo"), (Drum.Kick, "x.......x......."), (Drum.BigDrum, "x...............")),
        ["waltz"] = new(-12, (Drum.Kick, "x..........."), (Drum.Brush, "....x...x..."), (Drum.Triangle, "........o...")),
        ["war"] = new(-7, (Drum.BigDrum, "X.....x.x......."), (Drum.SmallDrum, "..ox..x...xxo.xx"), (Drum.Wood, "x...o...x...o...")),
        ["heart"] = new(-10, (Drum.BigDrum, "x.o.............")),
        ["clock"] = new(-15, (Drum.Wood, "x...o...x...o..."), (Drum.Triangle, "............o..."))
    };
}
