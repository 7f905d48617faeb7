using System.Reflection;

namespace Nerith.Game.Tests;

[Collection("Game")]
public sealed class ContentTests
{
    // Content names the game's components; they are found once the game is loaded.
    static readonly Assembly game = typeof(LevelManager).Assembly;

    /// <summary>Every screen, scene, animator and timeline there is: what they name exists, and what they must bind is bound.</summary>
    [Fact]
    public void All_authored_files_can_be_read()
    {
        Assert.NotNull(game);
        Assert.Empty(Authors.FindFaults());
    }
}
