using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>How a new player came to a battle of the story, and through it.</summary>
/// <param name="Odds">Of the party that she brought.</param>
/// <param name="Losses">Before she won, or gave up.</param>
/// <param name="Trainings">Other quests that she won in between to grow.</param>
/// <param name="Stamina">What was left after it.</param>
/// <param name="Clock">Since she first opened the game.</param>
/// <param name="Waited">What of that she only waited for stamina.</param>
public sealed record PlayedBattle(
    MMainStoryQuest Quest, int Level, int Power, Odds Odds, int Losses, int Trainings, int Stamina, TimeSpan Clock, TimeSpan Waited);

/// <summary>The main story from the first start of the game to its last scene.</summary>
public static class Playthrough
{
    /// <summary>Who loses so often gives up.</summary>
    const int MostLosses = 20;

    public static IEnumerable<PlayedBattle> Play(MasterTables master, int luck, bool thinks, int rehearsals)
    {
        using var player = new Beginner(master, luck, thinks);
        player.Begin();
        foreach (var row in master.Rows<MMainStoryQuest>().Where(static row => row.IsHard == 0))
        {
            var quest = new MainStoryQuest(master, row);
            if (quest.IsStory)
            {
                player.Read(quest);
                continue;
            }
            player.GoHome();
            var (losses, trainings) = (0, 0);
            var odds = player.Prepare(quest, rehearsals);
            var (level, power) = (player.Level, player.Power);
            while (!player.Fight(quest) && ++losses < MostLosses)
            {
                trainings += player.Train(quest);
                odds = player.Prepare(quest, rehearsals);
                (level, power) = (player.Level, player.Power);
            }
            yield return new(row, level, power, odds, losses, trainings, player.Stamina, player.Clock, player.Waited);
            if (losses == MostLosses)
                yield break;
        }
    }
}
