/*
 * Lets a Vandal loose on a real session and collects the faults it finds. Without an order of
 * exactly three numbers the test plays one fixed seed and demands no faults; with one, it plays
 * each seed in the range and only writes logs, so faults there don't fail the test.
 */
using Nerith.Robot;
using Nerith.Server;

namespace Nerith.Game.Tests;

[Collection("Game")]
public sealed class VandalTests
{
    const int Stretch = 60;

    /// <summary>MIRAVALE_VANDAL="100 150 600" lets those with the seeds 100 to 150 do 600 things each, and writes a log for each.</summary>
    static readonly int[]? order = System.Environment.GetEnvironmentVariable("MIRAVALE_VANDAL")?.Split(' ').Select(int.Parse).ToArray();

    [Fact]
    public async Task Whatever_is_pressed_the_game_goes_on_and_knows_what_the_server_knows()
    {
        if (order is not [var first, var last, var steps])
        {
            Assert.Empty(await Live(seed: 2, steps: 180));
            return;
        }
        for (var seed = first; seed <= last; seed++)
            await Live(seed, steps);
    }

    static async Task<List<string>> Live(int seed, int steps)
    {
        // Neighbouring seeds go through the accounts before the place changes: with 5 accounts,
        // seed 7 would get account 2 and place 1.
        var (account, place) = (Havoc.Accounts[seed % Havoc.Accounts.Length], Havoc.Places[seed / Havoc.Accounts.Length % Havoc.Places.Length]);
        await using var player = await Session.As(account.Seed + place.Needs, static player =>
        {
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
            return player.WaitForHome();
        }, new ServerOptions(ContentFolder.Public, HasResidents: true));
        Road.Agree();
        Chance.Game.Seed(seed);
        // An order below 60 shortens each stretch. Steps are only compared after three stretches,
        // so 600 ends up as 720.
        var stretch = Math.Min(Stretch, steps);
        var vandal = new Vandal(player, seed);
        var watch = System.Diagnostics.Stopwatch.StartNew();
        try
        {
            var luck = new Random(seed);
            for (var isHome = true; vandal.Steps < steps;)
            {
                // After a failed way home she isn't led to the place again, but rages on from
                // where she is stuck.
                if (isHome)
                    await vandal.Begin(place, luck);
                await vandal.Rage(stretch, goesHome: false);
                await vandal.Rage(stretch, goesHome: false);
                isHome = await vandal.Rage(stretch, goesHome: true);
            }
        }
        catch (Exception error)
        {
            // An exception counts as a fault, so the logs below are still written.
            vandal.Faults.Add($"ended {error}");
        }
        if (order is not null)
        {
            var folder = Directory.CreateDirectory(Path.Combine(ContentFolder.Public, "../../vandal")).FullName;
            await File.WriteAllLinesAsync(Path.Combine(folder, $"{seed}.log"),
            [
                $"{account.Name} {place.Name} {vandal.Steps} steps in {watch.Elapsed.TotalSeconds:0} s, {vandal.Faults.Count} faults",
                .. vandal.Faults, "seen " + string.Join(' ', vandal.Seen.Order())
            ]);
            // The whole trail, whereas a fault tells only its last 20 deeds.
            await File.WriteAllLinesAsync(Path.Combine(folder, $"{seed}.trail"), vandal.Trail);
        }
        return vandal.Faults;
    }
}
