/*
 * Checks, through a Testbed server and one player's device, when story episodes enter the
 * inventory and how often they count as watched. State is prepared with Give or edited with
 * Change, requests go through Call, and the outcome is read from TUserScenarioInventory or from
 * the response itself.
 */
using Nerith.Api.DataUserInventory;
using Nerith.Api.Scenario;

namespace Nerith.Server.Tests;

public sealed class EpisodeTests
{
    const int Card = 175;

    [Fact]
    public void A_cards_second_episode_opens_when_its_limit_breaks()
    {
        using var server = new Testbed();
        var device = server.NewPlayer(static player => player.Give(eRewardTypes.Card, Card, 1));
        Assert.Equal([10391], Opened());
        device.Change(static player => player.Give(eRewardTypes.Card, Card, 1));
        // The second copy of the same card adds episode 10392 beside 10391, with no request in
        // between.
        Assert.Equal([10391, 10392], Opened());

        // Whoever broke the limit when the second episode stayed closed finds it open at the next start.
        device.Change(static player => player.All<TUserScenarioInventory>().Remove(
            player.All<TUserScenarioInventory>().Single(static episode => episode.ScenarioId == 10392)));
        // The row is gone while the card's limit stays broken, so user/get has to notice the gap
        // and fill it.
        device.Call<Api.User.ResponseGet>("user/get", new Api.User.RequestGet());
        Assert.Equal([10391, 10392], Opened());

        // ToArray runs the query inside Read; a lazy sequence would look at the player's rows only
        // after Read had returned.
        IEnumerable<int> Opened() => device.Read(static player => player.All<TUserScenarioInventory>()
            .Where(static episode => episode.MasterId == Card).Select(static episode => episode.ScenarioId).ToArray());
    }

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
