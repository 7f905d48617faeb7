using Nerith.Balance;
using Nerith.Formats;
using Nerith.General;
using Nerith.Rules;
using Nerith.Server;

namespace Nerith.Bench;

/// <summary>
/// "./bench balance" prints how new players fare in the main story, and every battle beside the power that the game recommends for it.
/// "./bench balance write" first finds the strength of all enemies anew, which is needed after any change to units, skills or battles.
/// </summary>
static class BalanceTables
{
    const int Rehearsals = 40, Players = 3;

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
                Console.WriteLine($"\nNew player {luck}, who {(thinks ? "grows and brings the right elements" : "only fights")}\n" +
                    "quest level  power recommended  won turns  time lost trained stamina clock waited");
                foreach (var page in Evening.Play(master, luck, thinks, Rehearsals))
                    Console.WriteLine($"{page.Quest.Id,5} {page.Level,5} {page.Power,6} {page.Quest.RecommendParam,11} {page.Odds.Wins,4:P0} " +
                        $"{page.Odds.Turns,5:0.0} {page.Odds.Time,5:m\\:ss} {page.Losses,4} {page.Trainings,7} {page.Stamina,7} " +
                        $"{page.Clock,5:h\\:mm} {page.Waited,6:h\\:mm}  {page.Quest.Name}");
            }

        Console.WriteLine("\nbattle  power  won at it, at 70%, without the right element  turns");
        var lines = Challenge.All(master).AsParallel().AsOrdered().Select(static each =>
        {
            var odds = each.Try(1, each.Element);
            return $"{each.Id,6} {each.Power,6} {odds.Wins,10:P0} {each.Try(.7f, each.Element).Wins,7:P0} " +
                $"{(each.Element == eElementType.Normal ? "" : $"{each.Try(1, eElementType.Normal).Wins:P0}"),26} {odds.Turns,6:0.0}  {each.Name}";
        });
        foreach (var line in lines)
            Console.WriteLine(line);
    }
}
