using System.Diagnostics;
using Nerith.General;
using Nerith.UI;

namespace Nerith.Bench;

/// <summary>
/// Laps through the sections that are open to a new account: how long each change of scenes takes, and what the game holds afterwards.
/// </summary>
static class LapBench
{
    const int Laps = 20, MostMegabytes = 700, MostSeconds = 2;

    static readonly Section[] lap =
        [Section.Quest, Section.Formation, Section.GrowUp, Section.Gacha, Section.Shop, Section.Home];

    public static void Run(Report report)
    {
        using var game = RunningGame.AtHome();
        var (megabytes, highest) = (new List<long>(), 0L);
        var slowest = lap.ToDictionary(static section => section, static _ => 0.0);
        for (var i = 0; i < Laps; i++)
        {
            foreach (var section in lap)
            {
                var clock = Stopwatch.StartNew();
                game.GoTo(section);
                slowest[section] = Math.Max(slowest[section], clock.Elapsed.TotalSeconds);
                highest = Math.Max(highest, RunningGame.Megabytes);
            }
            megabytes.Add(RunningGame.Megabytes);
            Console.WriteLine($"      lap {i + 1}: {megabytes[^1]} MB");
        }
        foreach (var (section, seconds) in slowest)
            report.Line($"to {section}, the slowest of {Laps}", $"{seconds:0.0} s", $"at most {MostSeconds} s", seconds <= MostSeconds);
        report.Line("the most memory on the way", $"{highest} MB", $"below {MostMegabytes} MB", highest < MostMegabytes);
        report.Line($"memory after each of {Laps} laps", $"{string.Join(", ", megabytes)} MB", "the last at most 5% above the second",
            megabytes[^1] <= megabytes[1] * 1.05);
    }
}
