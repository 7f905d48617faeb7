using Nerith.Server;

namespace Nerith.Game.Tests;

/// <summary>Whoever presses nothing but Enter keeps all that there is to spend, and is never stranded.</summary>
public sealed class BoredTests
{
    /// <summary>The places are shared out among this many tests, which can run side by side.</summary>
    const int Shares = 4;

    const int Presses = 30;

    /// <summary>What the heroine has been given on the way there is only taken when the outing ends.</summary>
    const string Giving = "presents on an outing";

    /// <summary>
    /// Each place gets single presses or double ones in turn. MIRAVALE_BORED="Gacha pass" tries both in these places, and
    /// MIRAVALE_BORED=all in each.
    /// </summary>
    static readonly string[]? order = System.Environment.GetEnvironmentVariable("MIRAVALE_BORED")?.Split(' ');

    public static IEnumerable<object[]> Rounds =>
        from share in Enumerable.Range(0, Shares)
        from isDouble in new[] { false, true }
        select new object[] { share, isDouble };

    [Theory]
    [MemberData(nameof(Rounds))]
    public async Task Enter_alone_spends_nothing_and_always_leads_on(int share, bool isDouble)
    {
        var faults = new List<string>();
        foreach (var (index, place) in Havoc.Places.Where(static place => place.Name != Giving).Index())
            if (index / 2 % Shares == share && IsDue(place, index % 2 == 1 == isDouble) && await Fault(place, isDouble) is { } fault)
                faults.Add($"{place.Name}: {fault}");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static bool IsDue(Place place, bool isItsTurn) => order is null ? isItsTurn : order is ["all"] || order.Contains(place.Name);

    static async Task<string?> Fault(Place place, bool isDouble)
    {
        await using var player = await Session.As(Havoc.Accounts[1].Seed + place.Needs, static player =>
        {
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
            return player.WaitForHome();
        }, new ServerOptions(ContentFolder.Public, HasResidents: true));
        await Go(player, place);
        var bored = new BoredPlayer(player, isDouble);
        await bored.Press(Presses);
        if (bored.Fault is not null)
            (await player.Picture($"bored/{place.Name}")).Dispose();
        return bored.Fault;
    }

    static async Task Go(TestPlayer player, Place place)
    {
        try
        {
            await place.Enter(player, new Random(1));
        }
        catch (RobotException)
        {
            // As far as the game lets this player go.
        }
        // The last step there may have been a purchase.
        await player.Wait(1.5);
        await player.WaitFor(static () => !Networking.API.IsRunning, "the server");
    }
}
