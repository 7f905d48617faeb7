using Nerith.Game.Tests.Picture;
using Nerith.Home;
using Nerith.Motion;
using Nerith.Robot;
using Nerith.UI;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.Heroine;

/// <summary>What the player does with a heroine whom she visits.</summary>
[Collection("Game")]
public sealed class VisitTests
{
    static CommunicateManager Visit => Scenes.FindFirst<CommunicateManager>()!;

    [Fact]
    public async Task Every_heroine_receives_the_player_where_her_level_has_led()
    {
        await using var player = await Session.In(SceneType.Communicate, AtHeroine.Fill);
        var sheet = new ContactSheet(player, "heroine/stages", columns: 3);
        for (var heroine = 1; heroine <= 8; heroine++)
            foreach (var level in (int[])[1, 5, 10])
            {
                LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroine)!.Level = level;
                var load = Routine.Start(Visit.Load(heroine));
                CommunicateManager.HeroineId = heroine;
                await player.WaitFor(() => load.IsDone, "the heroine");
                Visit.HeroineCamera();
                await player.Wait(1.2);
                await sheet.Take($"{heroine}-{level}");
            }
        sheet.SaveAndCompare();
    }
}
