using Nerith.Home;
using Nerith.Robot;
using Nerith.UI;
using Account = Nerith.Server.Player;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.Heroine;

/// <summary>What the player does with a heroine whom she visits.</summary>
[Collection("Game")]
public sealed class VisitTests
{
    [Fact]
    public async Task Every_heroine_receives_the_player_where_her_level_has_led()
    {
        await using var player = await Session.In(SceneType.Communicate);
        await player.Wait(1);
        await player.Picture("heroine/top");
    }
}
