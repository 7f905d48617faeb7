using Nerith.Battle;

namespace Nerith.Game.Tests.Battle;

/// <summary>Films shows in a battle that the test has taken over.</summary>
static class Rehearsal
{
    /// <summary>The timeline that plays now.</summary>
    public static Director? Playing =>
        Fighting.Context.SkillObject.LastOrDefault().Alive()?.Get<Director>() is { State: DirectorState.Playing } director
            ? director
            : null;

    public static Routine Use(ICharacterSkill skill, ICharacterStatus user, ICharacterStatus? target = null) =>
        Nerith.Battle.Rehearsal.Use(Fighting.Manager!, skill, user, target);

    /// <summary>Draws only twelve moments of a show, and returns the length of its timeline in seconds.</summary>
    public static async Task<double> FilmShow(this TestPlayer player, string name, Routine action)
    {
        const int moments = 12;
        await player.WaitFor(static () => Playing is not null, $"the show {name}");
        var director = Playing!;
        using var sheet = new PictureGrid(moments, 4, 500, 281);
        for (var moment = 0; moment < moments; moment++)
        {
            var time = director.Duration * (moment + 0.5) / moments - 0.05;
            await player.WaitFor(() => director.Time >= time || Playing != director, "the next moment");
            using var picture = await player.Look();
            Fighting.AssertInRoom();
            sheet.Add(picture, $"{director.Time:0.00}");
        }
        sheet.Save($"shows/{name}");
        await player.WaitFor(() => action.IsDone, "the action's end");
        return director.Duration;
    }
}
