namespace Nerith.Game.Tests.Evening;

/// <summary>
/// The game as a new player meets it, in one sitting and by taps alone: nothing is given away and nothing is set up. The
/// diary, and the moments that a player would remember, are in build/pictures/evening.
/// </summary>
public sealed class EveningTests
{
    [Fact]
    [Trait("Length", "long")]
    public async Task A_newcomer_uses_every_part_of_the_game_and_plays_the_story_to_its_end()
    {
        await using var player = await Session.AtTitle(options: new(ContentFolder.Public, HasResidents: true));
        Road.ForgetThePrologue();
        var beginner = new Beginner(player);
        await beginner.Begin();
        await beginner.PlayChapter(1);
        await beginner.GetStronger();
        await beginner.PlayChapter(2);

        await beginner.SpendTimeAtHome();
        await beginner.VisitHeroines();
        await beginner.Shop();
        await beginner.Forge();
        await beginner.TryDungeon();
        await beginner.ClimbTower();
        await beginner.GetStronger();
        await beginner.PlayChapter(3);

        await beginner.MeetPeople();
        await beginner.JoinFestival();
        await beginner.HuntDragon();
        await beginner.FightRival();
        await beginner.ComeBackTomorrow();

        await beginner.GetStronger();
        await beginner.PlayChapter(4);
    }
}
