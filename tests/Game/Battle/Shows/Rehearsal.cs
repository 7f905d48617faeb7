using Nerith.Battle;
using Nerith.Robot;

namespace Nerith.Game.Tests.Battle;

/// <summary>Has any unit use any skill in a battle that the test has taken over, with all that the battle does around an action.</summary>
static class Rehearsal
{
    const int Plenty = 1_000_000;

    /// <summary>The timeline that plays now.</summary>
    public static Director? Playing =>
        Fighting.Context.SkillObject.LastOrDefault().Alive()?.Get<Director>() is { State: DirectorState.Playing } director
            ? director
            : null;

    /// <summary>Before it all are put in a state in which nobody falls or breaks, and friends can be healed.</summary>
    public static Routine Use(ICharacterSkill skill, ICharacterStatus user, ICharacterStatus? target = null)
    {
        var (manager, context) = (Fighting.Manager!, Fighting.Context);
        foreach (var unit in context.Status.Characters)
        {
            unit.HP = unit.Team == Team.Enemy ? Plenty : unit.Params.MaxHP.Value * 9 / 10;
            unit.BreakPoint = unit.CurrentMaxBreakPoint = Plenty;
            Routine.Start(new ViewCommandPlayer().Play(unit.States.RemoveAllStates(), new(context)));
        }
        skill.SP = skill.Data.SP;
        var candidates = SkillTargetUtility.Candidates(context.Status, user, skill.Data);
        var input = new UseSkillInput(skill, user, target ?? candidates.ElementAtOrDefault(candidates.Count / 2) ?? user);
        context.Hud.SkillMenuView.Hide(true);
        manager.Focus(new CommandChosen(user, input));
        return Routine.Start(new ViewCommandPlayer().Play(input.Execute(context, out _), new(context)));
    }

    /// <summary>Draws twelve moments of its show, and no other frame. Tells the show's length in its own seconds.</summary>
    public static async Task<double> FilmShow(this Player player, string name, Routine action)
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
            sheet.Add(picture, $"{director.Time:0.00}");
        }
        sheet.Save($"shows/{name}");
        await player.WaitFor(() => action.IsDone, "the action's end");
        return director.Duration;
    }
}
