using Nerith.Api.Scenario;

namespace Nerith.Server.Tests;

public sealed class EpisodeTests
{
    [Fact]
    public void Only_the_players_own_episodes_are_counted_as_seen()
    {
        using var server = new Testbed();
        var device = server.NewPlayer(static player => player.Give(eRewardTypes.Scenario, 11, 1));

        Assert.Equal(1, Complete(11).TUserScenarioInventory.WatchCnt);
        Assert.Equal(2, Complete(11).TUserScenarioInventory.WatchCnt);
        Assert.Contains("解放", Assert.Throws<GameError>(() => Complete(12)).Message);

        ResponseComplete Complete(int episode) =>
            device.Call<ResponseComplete>("scenario/complete", new RequestComplete { HeroineScenarioId = episode });
    }
}
