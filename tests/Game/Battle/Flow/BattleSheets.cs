using Nerith.Battle;
using static Nerith.Game.Tests.Battle.Fighting;

namespace Nerith.Game.Tests.Battle;

/// <summary>Pictures in build/pictures/battle.</summary>
public sealed class BattleSheets
{
    /// <summary>Each wave has other enemies, another field and another heroine in front.</summary>
    [Fact]
    public async Task Enemies_of_any_number_and_size_are_whole_in_the_picture()
    {
        (string Stage, int[] Foes)[] waves =
        [
            ("Bmap_00_B", [Foe.Wolf]), ("Bmap_05_A", [Foe.Wolf + 3, Foe.Guard + 2]), ("Bmap_06_C", [Foe.Wolf + 1, Foe.Guard, Foe.Wolf + 1]),
            ("Bmap_07_D", [Foe.Guard, Foe.Wolf, Foe.Wolf + 2, Foe.Guard + 1]),
            ("Bmap_08_C", [Foe.Wolf, Foe.Guard + 1, Foe.Guard + 2, Foe.Guard + 3, Foe.Wolf + 1]),
            ("Bmap_05_C", [Foe.Wolf, Foe.Alpha + 3, Foe.Wolf]), ("Bmap_17_B", [Foe.Warden + 2, Foe.Guard]), ("Bmap_18_B", [Foe.Warden + 1]),
            ("Bmap_09_C", [Foe.Dragon])
        ];
        await using var player = await new Fight
        {
            Party = [49, 50, 51, 52], Waves = [.. waves.Select(static wave => wave.Foes)], Speed = SpeedType.Quad,
            Prepare = data => Assert.All(data.waveDatas.Zip(waves), static pair => pair.First.backgroundName = pair.Second.Stage)
        }.Start();
        using var sheet = new PictureGrid(waves.Length, 3, 667, 375);
        for (var wave = 0; wave < waves.Length; wave++)
        {
            await player.WaitForTurn();
            for (var passed = 0; passed < wave % 4; passed++)
            {
                Array.ForEach(Context.Status.Enemies.Statuses, static foe => foe.HP = 99_999);
                await player.Command();
                await player.WaitForTurn();
            }
            await player.Tap("btnAttack");
            await player.Wait(2.5);
            foreach (var point in Context.EnemyTeamLocator.Outline().Select(Context.Camera.WorldToViewport))
                Assert.True(point is { X: > 0.37f and < 1, Y: > 0.31f and < 0.79f }, $"Wave {wave + 1} reaches to {point}.");
            Assert.InRange(Context.Camera.WorldToViewport(Context.GetCharacter(Actor)!.Middle).X, 0.1f, 0.4f);
            Assert.InRange(Context.Camera.Transform.Position.Y, 0.4f, 3);
            using var picture = await player.Picture($"battle/choosing-{wave + 1}");
            sheet.Add(picture);
            Array.ForEach(Context.Status.Enemies.Statuses, static foe => foe.HP = foe.Order == 1 ? 1 : 0);
            await player.Command(slot: 0);
        }
        sheet.Save("battle/choosing");
    }
}
