using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

public sealed class VandalTests
{
    const int Stretch = 60;

    /// <summary>Begins the line of a log that lists the screens.</summary>
    const string Seen = "seen ";

    static readonly string folder = Path.GetFullPath("../vandal", ContentFolder.Built);

    /// <summary>
    /// MIRAVALE_VANDAL="100 150 600" lets those with the seeds 100 to 150 do 600 things each, and writes a log for each. A place after
    /// that, such as "skip", keeps to those who begin there.
    /// </summary>
    static readonly string[]? order = System.Environment.GetEnvironmentVariable("MIRAVALE_VANDAL")?.Split(' ', 4);

    [Fact]
    public async Task Whatever_is_pressed_the_game_goes_on_and_knows_what_the_server_knows()
    {
        if (order is not [var first, var last, var steps, .. var only])
        {
            Assert.Empty(await Live(seed: 2, steps: 180));
            return;
        }
        for (var seed = int.Parse(first); seed <= int.Parse(last); seed++)
            if (only is not [var name] || PlaceOf(seed).Name == name)
                await Live(seed, int.Parse(steps));
        await File.WriteAllLinesAsync(Path.Combine(folder, "unmet.txt"), Unmet());
    }

    /// <summary>The screens that no vandal has met whose log is there.</summary>
    static IEnumerable<string> Unmet()
    {
        var met = Directory.GetFiles(folder, "*.log").SelectMany(File.ReadLines).Where(static line => line.StartsWith(Seen))
            .SelectMany(static line => line.Split(' ')).Select(Path.GetFileName).ToHashSet();
        return typeof(AssetPath).GetFields()
            .Where(static field => field.Name.StartsWith("VIEW_") && field.Name != nameof(AssetPath.VIEW_NEW))
            .Select(static field => Path.GetFileName(((string)field.GetValue(null)!).Trim())).Where(name => !met.Contains(name));
    }

    static Place PlaceOf(int seed) => Havoc.Places[seed / Havoc.Accounts.Length % Havoc.Places.Length];

    static async Task<List<string>> Live(int seed, int steps)
    {
        var (account, place) = (Havoc.Accounts[seed % Havoc.Accounts.Length], PlaceOf(seed));
        await using var player = await Session.As(account.Seed + place.Needs, static player =>
        {
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
            return player.WaitForHome();
        }, new ServerOptions(ContentFolder.Public, HasResidents: true));
        Road.Agree();
        Chance.Game.Seed(seed);
        var stretch = Math.Min(Stretch, steps);
        var vandal = new Vandal(player, seed);
        var watch = System.Diagnostics.Stopwatch.StartNew();
        try
        {
            // Seeds in a row would begin alike.
            var luck = new Random(seed * seed);
            for (var isHome = true; vandal.Steps < steps;)
            {
                if (isHome)
                    await vandal.Begin(place, luck);
                await vandal.Rage(stretch, goesHome: false);
                await vandal.Rage(stretch, goesHome: false);
                isHome = await vandal.Rage(stretch, goesHome: true);
            }
        }
        catch (Exception error)
        {
            vandal.Faults.Add($"ended {error}");
        }
        if (order is not null)
        {
            Directory.CreateDirectory(folder);
            await File.WriteAllLinesAsync(Path.Combine(folder, $"{seed}.log"),
            [
                $"{account.Name} {place.Name} {vandal.Steps} steps in {watch.Elapsed.TotalSeconds:0} s, {vandal.Faults.Count} faults",
                .. vandal.Faults, Seen + string.Join(' ', vandal.Seen.Order())
            ]);
            await File.WriteAllLinesAsync(Path.Combine(folder, $"{seed}.trail"), vandal.Trail);
        }
        return vandal.Faults;
    }
}
