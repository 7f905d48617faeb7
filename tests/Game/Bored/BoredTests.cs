using Nerith.Robot;
using Nerith.Server;

namespace Nerith.Game.Tests;

/// <summary>Who presses nothing but Enter ends with the purse that she began with, and is never stranded.</summary>
[Collection("Game")]
public sealed class BoredTests
{
    const int Presses = 30;

    /// <summary>Names of places, if not all are wanted: MIRAVALE_BORED="Gacha pass".</summary>
    static readonly string[]? order = System.Environment.GetEnvironmentVariable("MIRAVALE_BORED")?.Split(' ');

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    [Trait("Length", "long")]
    public async Task Enter_alone_spends_nothing_and_always_leads_on(bool isDouble)
    {
        var faults = new List<string>();
        var told = new List<string>();
        foreach (var place in Havoc.Places.Where(static place => order?.Contains(place.Name) != false))
        {
            var watch = System.Diagnostics.Stopwatch.StartNew();
            await using var player = await Session.As(Havoc.Accounts[1].Seed + place.Needs, static player =>
            {
                LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
                return player.WaitForHome();
            }, new ServerOptions(ContentFolder.Public, HasResidents: true));
            var start = watch.Elapsed.TotalSeconds;
            try
            {
                await place.Enter(player, new Random(1));
            }
            catch (RobotException hindrance)
            {
                told.Add($"{place.Name}: {hindrance.Message.Split('\n')[0]}");
            }
            // The last step there may be a purchase.
            await player.Wait(1.5);
            await player.WaitFor(static () => !Networking.API.IsRunning, "the server");
            var way = watch.Elapsed.TotalSeconds;
            if (place.Name == "presents on an outing")
                continue;
            var bored = new BoredPlayer(player, isDouble);
            await bored.Press(Presses);
            if (bored.Fault is { } fault)
            {
                faults.Add($"{place.Name}: {fault}");
                (await player.Picture($"bored/{place.Name}")).Dispose();
            }
            told.Add($"== {place.Name} {start:0.0} {way:0.0} {watch.Elapsed.TotalSeconds:0.0} s {string.Join(" | ", Logged.TakeErrors())}\n  {string.Join("\n  ", bored.Trail)}");
            File.WriteAllLines($"/tmp/keys/bored-{isDouble}.txt", [.. faults, .. told]);
        }
        Assert.Empty(faults);
    }
}
