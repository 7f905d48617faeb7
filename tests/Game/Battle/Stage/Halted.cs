using Nerith.Battle;
using static Nerith.Game.Tests.Battle.Fighting;

namespace Nerith.Game.Tests.Battle;

static class Halted
{
    /// <summary>Stops the battle at its first command, so that only the test changes the stage.</summary>
    public static async Task<Scripted> TakeOver(this TestPlayer player)
    {
        await player.WaitForTurn();
        Nerith.Battle.Rehearsal.TakeOver(Manager!);
        await player.Wait(1);
        return new(Context);
    }

    /// <summary>A copy of a director's template.</summary>
    public static async Task<T> Open<T>(this TestPlayer player, AssetPath path) where T : class =>
        (await player.WaitFor(Context.Loading<Scenode>(path), path.Path)).Instantiate().Get<T>()!;

    public static bool IsDrawn(this BattleCharacter body) => body.Node.AllBelow<MeshRenderer>()
        .Any(static renderer => renderer.Enabled);
}
