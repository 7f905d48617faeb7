using Nerith.Robot;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

/// <summary>
/// The whole game as a new player meets it, in one sitting and by taps alone: nothing is given to her and nothing is set up. Her
/// diary and the moments that she would remember are in build/pictures/evening.
/// </summary>
[Collection("Game")]
public sealed class EveningTests
{
    [Fact]
    public async Task A_newcomer_follows_every_lesson_and_plays_the_story()
    {
        await using var player = await Session.AtTitle(options: new(ContentFolder.Public, HasResidents: true));
        var she = new Beginner(player);
        await she.Begin();
        await she.PlayChapter(1);
        await she.PlayChapter(2);
        she.CloseDiary();
    }
}
