using Nerith.Balance;
using Nerith.Formats;
using Nerith.General;
using Nerith.Rules;
using Nerith.Server;

namespace Nerith.Bench;

/// <summary>
/// "./bench balance" prints how new players fare in the main story, and how true the recommended power of every battle is.
/// "./bench balance write" finds the strength of all enemies anew: after any change to units, skills or battles.
/// </summary>
static class BalanceTables
{
    const int Rehearsals = 40, Players = 2, Others = 40;

    public static void Write()
    {
        var challenges = Challenge.All(MasterRows.Load(ContentFolder.Public));
        var lines = challenges.AsParallel().AsOrdered().Select(static each => $"{each.Id,-6} | {each.FindStrength()}");
        File.WriteAllLines(ContentFolder.At("MasterData/Quests/strengths.txt"),
        [
            "# The level at which the enemies of each battle are as strong as its recommended power promises.",
            "# \"./bench balance write\" has found them by fighting; see README.md.",
            "[strengths]",
            "battle | level",
            .. lines
        ]);
        Console.WriteLine("strengths.txt is written. The next build takes it over.");
    }

    public static void Print()
    {
        var master = MasterRows.Load(ContentFolder.Public);
        for (var luck = 1; luck <= Players; luck++)
            foreach (var thinks in new[] { false, true })
            {
                Console.WriteLine($"\nNew player {luck}, who {(thinks ? "grows" : "only fights")}\n" +
                    "quest level  power recommended  won turns  time lost trained stamina clock waited");
                foreach (var battle in Playthrough.Play(master, luck, thinks, Rehearsals))
                {
                    var (quest, odds) = (battle.Quest, battle.Odds);
                    Console.WriteLine($"{quest.Id,5} {battle.Level,5} {battle.Power,6} {quest.RecommendParam,11} " +
                        $"{odds.Wins,4:P0} {odds.Turns,5:0.0} {odds.Time,5:m\\:ss} {battle.Losses,4} {battle.Trainings,7} " +
                        $"{battle.Stamina,7} {battle.Clock,5:h\\:mm} {battle.Waited,6:h\\:mm}  {quest.Name}");
                }
            }

        Console.WriteLine("\nOthers who grow, and how often they have lost\nplayer  all   clock waited  by quest");
        var others = Enumerable.Range(Players + 1, Others).AsParallel().AsOrdered()
            .Select(luck => (Luck: luck, Battles: Playthrough.Play(master, luck, thinks: true, rehearsals: 1).ToList()));
        foreach (var (luck, battles) in others)
        {
            var defeats = battles.Where(static battle => battle.Losses > 0).Select(static battle => $"{battle.Quest.Id}: {battle.Losses}");
            Console.WriteLine($"{luck,6} {battles.Sum(static battle => battle.Losses),4} {battles[^1].Clock,7:d\\.hh\\:mm} "
                + $"{battles[^1].Waited,6:h\\:mm}  {string.Join(", ", defeats)}");
        }

        Console.WriteLine("\nbattle  power  won at it, at 70%, without the right element  turns");
        var lines = Challenge.All(master).AsParallel().AsOrdered().Select(static each =>
        {
            var odds = each.Try(1, each.Element);
            var unsuited = each.Element == eElementType.Normal ? "" : $"{each.Try(1, eElementType.Normal).Wins:P0}";
            return $"{each.Id,6} {each.Power,6} {odds.Wins,10:P0} {each.Try(.7f, each.Element).Wins,7:P0} " +
                $"{unsuited,26} {odds.Turns,6:0.0}  {each.Name}";
        });
        foreach (var line in lines)
            Console.WriteLine(line);
    }
}
