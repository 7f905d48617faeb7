using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>How a new player came to a battle of the story, and through it.</summary>
/// <param name="Odds">Of the party that she brought.</param>
/// <param name="Losses">Before she won, or gave up.</param>
/// <param name="Trainings">Other quests that she won in between to grow.</param>
/// <param name="Stamina">What was left after it.</param>
/// <param name="Money">The same.</param>
/// <param name="Clock">Since she first opened the game.</param>
/// <param name="Waited">What of that she only waited for stamina.</param>
public sealed record PlayedBattle(
    MMainStoryQuest Quest, int Level, int Power, Odds Odds, int Losses, int Trainings, int Stamina, int Money, TimeSpan Clock, TimeSpan Waited);

/// <summary>The main story from the first start of the game to its last scene.</summary>
public static class Playthrough
{
    /// <summary>Who loses so often gives up.</summary>
    const int MostLosses = 20;

    /// <summary>The first chapters ask for nothing, so that she begins to grow when she has won them.</summary>
    const int EarnestChapter = 3;

    /// <param name="thinks">
    /// Whether she spends what she earns, and comes back stronger when she is beaten. If not, she does what the first lessons make
    /// her do, and then only fights.
    /// </param>
    public static IEnumerable<PlayedBattle> Play(MasterTables master, int luck, bool thinks, int rehearsals)
    {
        using var player = new Beginner(master, luck);
        player.Begin();
        var chapter = 0;
        foreach (var row in master.Story().Quests.Where(static row => row.IsHard == 0))
        {
            var quest = new MainStoryQuest(master, row);
            if (thinks && int.Parse(row.MainStoryChapterId) is >= EarnestChapter and var next && next > chapter)
            {
                player.GetStronger();
                chapter = next;
            }
            if (quest.IsStory)
            {
                player.Read(quest);
                continue;
            }
            var (losses, trainings) = (0, 0);
            while (true)
            {
                var (odds, level, power) = (player.Rehearse(quest, rehearsals), player.Level, player.Power);
                if (player.Fight(quest) || ++losses == MostLosses)
                {
                    yield return new(row, level, power, odds, losses, trainings, player.Stamina, player.Money, player.Clock, player.Waited);
                    break;
                }
                if (thinks)
                    trainings += player.ComeBackStronger(quest, losses);
            }
            if (losses == MostLosses)
                yield break;
        }
    }
}
