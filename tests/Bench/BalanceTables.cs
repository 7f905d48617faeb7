using System.Globalization;
using Nerith.Balance;
using Nerith.Formats;
using Nerith.Makers.MasterData;
using Nerith.Rules;
using Nerith.Server;

namespace Nerith.Bench;

/// <summary>
/// "./bench balance" prints how the battles of the story go for new players, and how true all other recommended powers are.
/// "./bench balance write" finds the strength of all enemies anew: after any change to units, skills or battles.
/// "./bench balance advise" leaves them as they are, and finds only the recommended powers of the story.
/// "./bench balance fresh 403 405" tries out how these battles would go with the tables as they stand, before anything is built.
/// </summary>
static class BalanceTables
{
    const int Tries = 4, Players = 24;

    /// <param name="first">Of the battles that are found anew, the lowest id. The others keep their strengths.</param>
    public static void Write(int first = 0, int last = int.MaxValue) => Write((each, written) =>
    {
        if (each.Id < first || each.Id > last)
            return written;
        var level = each.FindStrength();
        return Line(each with { Waves = each.AtLevel(level) }, $"{level}");
    });

    /// <summary>Finds the recommended powers of the story anew. All enemies stay as strong as they are.</summary>
    public static void Advise() => Write(static (each, written) => each.Arrivals is null ? written : Line(each, written.Split('|')[1].Trim()));

    static string Line(Challenge each, string level) =>
        each.Arrivals is null ? $"{each.Id,-6} | {level}" : $"{each.Id,-6} | {level,-5} | {each.FindPower()}";

    /// <param name="change">Makes the line of a battle, from the one that is written.</param>
    static void Write(Func<Challenge, string, string> change)
    {
        var master = Unbuilt();
        var path = ContentFolder.At("MasterData/Quests/strengths.txt");
        var written = File.ReadLines(path).ToLookup(static line => line.Split(' ')[0]);
        var challenges = Challenge.Story(master).Concat(Challenge.Others(master));
        var lines = challenges.AsParallel().AsOrdered().Select(each => change(each, written[$"{each.Id}"].FirstOrDefault(""))).ToList();
        File.WriteAllLines(path,
        [
            "# The level at which the enemies of each battle fight, and for the story the recommended power.",
            "# \"./bench balance write\" has found them by fighting; see README.md.",
            "[strengths]",
            "battle | level | power",
            .. lines
        ]);
        Console.WriteLine("strengths.txt is written. The next build takes it over.");
    }

    /// <param name="tried">With strengths found anew, these battles of the story; null for everything as it was built.</param>
    public static void Print(List<int>? tried = null)
    {
        var isFresh = tried is not null;
        var master = isFresh ? Unbuilt() : MasterRows.Load(ContentFolder.Public);
        Console.WriteLine("""
            The story. Powers: of the weakest, the usual and the strongest newcomer, and the recommended one.
                                                | AUTO with skills         | thinking        the unluckiest | hardest broken | the boss        its   hardest
            battle   least  usual   most advice | won turns fallen  damage | won turns fallen  damage  won | blow    turns  | acts  of skills trick hit
            """);
        foreach (var line in Challenge.Story(master).Where(each => tried is null or [] || tried.Contains(each.Id))
            .AsParallel().AsOrdered().Select(each => StoryLine(each, isFresh)))
            Console.WriteLine(line);
        if (isFresh)
            return;

        Console.WriteLine("\nWhole playthroughs: defeats on the way, hours from the first start to the last scene, and of them waited for stamina");
        foreach (var command in Enum.GetValues<Command>())
            foreach (var line in Enumerable.Range(1, Players).AsParallel().AsOrdered().Select(luck => PlayedLine(master, luck, command)))
                Console.WriteLine(line);

        Console.WriteLine("\nOther battles, with typical parties\nbattle  power | AUTO turns | thinking turns, at 70% | boss acts, skills, trick, hardest hit");
        var lines = Challenge.Others(master).AsParallel().AsOrdered().Select(static each =>
        {
            var (auto, thinking) = (each.Try(Command.Auto), each.Try(Command.Thinking));
            return $"{each.Id,6} {each.Power,6} | {auto.Wins,4:0%} {auto.Turns,5:0.0} | {thinking.Wins,4:0%} {thinking.Turns,5:0.0} "
                + $"{each.Try(Command.Thinking, .7f, each.Element).Wins,4:0%} | {Boss(thinking)}  {each.Name}";
        });
        foreach (var line in lines)
            Console.WriteLine(line);
    }

    /// <summary>Tells a battle of the story blow by blow, as the weakest newcomer fights it and thinks.</summary>
    public static void Tell(int id)
    {
        var battle = Challenge.Story(MasterRows.Load(ContentFolder.Public)).First(each => each.Id == id);
        for (var seed = 1; seed <= 3; seed++)
            TrialBattle.Fight(battle.Master, battle.Arrivals![0].Party, battle.Waves, seed, Command.Thinking, log: Console.Out);
    }

    /// <summary>The tables as they are written, whatever the last build took over.</summary>
    static MasterTables Unbuilt()
    {
        var folder = Directory.CreateTempSubdirectory("balance").FullName;
        try
        {
            MasterPacker.Read().Whole().Write(folder);
            return MasterSet.Load(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static string PlayedLine(MasterTables master, int luck, Command command)
    {
        var battles = Playthrough.Play(master, luck, command, rehearsals: 1).ToList();
        var defeats = battles.Where(static battle => battle.Losses > 0).Select(static battle => $"{battle.Quest.Id}: {battle.Losses}");
        return $"{command,-8} {luck,3} {battles.Sum(static battle => battle.Losses),3} {battles[^1].Clock.TotalHours,5:0.0} "
            + $"{battles[^1].Waited.TotalHours,4:0.0}  {string.Join(", ", defeats)}";
    }

    static string StoryLine(Challenge battle, bool isFresh)
    {
        var level = isFresh ? battle.FindStrength() : 0;
        if (isFresh)
            battle = battle with { Waves = battle.AtLevel(level) };
        var (auto, thinking) = (battle.Try(Command.Auto, Tries), battle.Try(Command.Thinking, Tries));
        var powers = battle.Arrivals!.Select(static arrival => arrival.Power).ToList();
        return string.Create(CultureInfo.InvariantCulture,
            $"{battle.Id,4} {level,3} {powers[0],6} {powers[powers.Count / 2],6} {powers[^1],6} {battle.Power,6} | {Side(auto)} | {Side(thinking)} {battle.Unluckiest(Tries),4:0%} | {thinking.HardestBlow,7:0%} {thinking.Silenced,6:0%} | {Boss(thinking)}  {battle.Name}");
    }

    static string Side(Odds odds) => $"{odds.Wins,4:0%} {odds.Turns,5:0.0} {odds.Fallen,6:0.0} {odds.Damage,7:0%}";

    static string Boss(Odds odds) => odds.BossActions == 0
        ? $"{"",14} {odds.Tricks,5:0.0} {"",5}"
        : $"{odds.BossActions,4:0.0} {odds.BossSkills,9:0%} {odds.Tricks,5:0.0} {odds.HardestHit,5:0%}";
}
