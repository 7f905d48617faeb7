using Nerith.Robot;
using Nerith.Server;

namespace Nerith.Game.Tests.Evening;

/// <summary>
/// The game as a new player meets it, in one sitting and by taps alone: nothing is given to her and nothing is set up. Her
/// diary and the moments that she would remember are in build/pictures/evening.
/// </summary>
public sealed class EveningTests
{
    [Fact]
    [Trait("Length", "long")]
    public async Task A_newcomer_uses_every_part_of_the_game_and_plays_the_story_to_its_end()
    {
        await using var player = await Session.AtTitle(options: new(ContentFolder.Public, HasResidents: true));
        Road.ForgetThePrologue();
        var she = new Beginner(player);
        await she.Begin();
        await she.PlayChapter(1);
        await she.GetStronger();
        await she.PlayChapter(2);

        await she.SpendTimeAtHome();
        await she.VisitHeroines();
        await she.Shop();
        await she.Forge();
        await she.TryDungeon();
        await she.ClimbTower();
        await she.GetStronger();
        await she.PlayChapter(3);

        await she.MeetPeople();
        await she.JoinFestival();
        await she.HuntDragon();
        await she.FightRival();
        await she.ComeBackTomorrow();

        await she.GetStronger();
        await she.PlayChapter(4);
    }
}
