using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>Whom a battle of the story meets: a new player's party, as it is on arrival.</summary>
/// <param name="Suited">Formed from those whom the boss fears, without any growth. Without a boss, the same party.</param>
public sealed record Arrival(MMainStoryQuest Quest, int Level, int Power, BattleDeck Party, BattleDeck Suited)
{
    /// <summary>The same party, raised more or less, until it has another power. Speed and weapons stay as they are.</summary>
    public BattleDeck PartyOf(int power)
    {
        var party = Party.Clone();
        var raised = party.BattleCharacterList.Sum(static member => member.Hp + member.Atk + member.Def + member.Int + member.Mgr);
        var growth = 1 + (power - Power) / (float)raised;
        foreach (var member in party.BattleCharacterList)
        {
            member.Hp = (int)(member.Hp * growth);
            member.Atk = (int)(member.Atk * growth);
            member.Def = (int)(member.Def * growth);
            member.Int = (int)(member.Int * growth);
            member.Mgr = (int)(member.Mgr * growth);
        }
        return party;
    }
}

/// <summary>How a new player came to a battle of the story, and through it.</summary>
/// <param name="Odds">Of the party that was brought, fighting the player's way.</param>
/// <param name="Losses">Before the victory, or before the player gave up.</param>
/// <param name="Trainings">Other quests that were won in between to grow.</param>
/// <param name="Stamina">What was left after it.</param>
/// <param name="Clock">The time since the first start of the game.</param>
/// <param name="Waited">How much of that was spent waiting for stamina.</param>
public sealed record PlayedBattle(
    MMainStoryQuest Quest, int Level, int Power, Odds Odds, int Losses, int Trainings, int Stamina, TimeSpan Clock, TimeSpan Waited);

/// <summary>
/// The main story from the first start of the game to its last scene, by new players who spend all that they have after each chapter, and
/// before each boss.
/// </summary>
public static class Playthrough
{
    /// <summary>Who loses so often gives up.</summary>
    const int MostLosses = 20;

    /// <summary>Goes through the story without a fight, to see which party comes to each battle.</summary>
    /// <param name="spends">Without it, the player only does what the first tutorials demand.</param>
    /// <param name="sharesEvenly">Without it, the first of the party takes all that she can use.</param>
    public static IEnumerable<Arrival> Walk(MasterTables master, int luck, bool spends = true, bool sharesEvenly = true)
    {
        using var player = new Beginner(master, luck, Command.Thinking) { SharesEvenly = sharesEvenly };
        foreach (var (row, quest) in StoryOf(master, player, spends))
        {
            yield return new(row, player.Level, player.Power, player.Party, player.PartyFor(quest));
            player.Pass(quest);
        }
    }

    /// <summary>Fights through the story, and comes back stronger after a defeat.</summary>
    public static IEnumerable<PlayedBattle> Play(MasterTables master, int luck, Command command, int rehearsals)
    {
        using var player = new Beginner(master, luck, command);
        foreach (var (row, quest) in StoryOf(master, player))
        {
            var (odds, level, power) = (player.Rehearse(quest, rehearsals, command), player.Level, player.Power);
            var (losses, trainings) = (0, 0);
            while (!player.Fight(quest) && ++losses < MostLosses)
                trainings += player.ComeBackStronger(quest, losses);
            yield return new(row, level, power, odds, losses, trainings, player.Stamina, player.Clock, player.Waited);
            if (losses == MostLosses)
                yield break;
        }
    }

    /// <summary>
    /// The story's battles, one after the other. Between them the player reads; after each chapter and before each boss
    /// the party grows.
    /// </summary>
    static IEnumerable<(MMainStoryQuest Row, Quest Quest)> StoryOf(MasterTables master, Beginner player, bool spends = true)
    {
        player.Begin();
        var chapter = "1";
        foreach (var row in master.Story().Quests.Where(static row => row.IsHard == 0))
        {
            if (spends && (row.MainStoryChapterId != chapter || chapter != "1" && Challenge.IsBoss(master, row)))
                player.GetStronger();
            chapter = row.MainStoryChapterId;
            var quest = new MainStoryQuest(master, row);
            if (quest.IsStory)
                player.Read(quest);
            else
                yield return (row, quest);
        }
    }
}
