/*
 * Reads the command line and decides what this process does. Two exact argument patterns make it
 * play a part for the start or download bench, and "balance" leads to the balance tables.
 * Otherwise the words choose areas by the beginning of their names: a single one runs right here,
 * while several are started one after another as processes of this same program, whose printed
 * lines are passed on and counted.
 */
using System.Diagnostics;
using Nerith.Bench;

if (args is [StartBench.AsGame, var device, var isDrawn])
{
    StartBench.Play(device, bool.Parse(isDrawn));
    return;
}

if (args is [DownloadBench.AsNewcomer, var empty])
{
    DownloadBench.Play(empty);
    return;
}

// Not how fast the game is, but how hard.
if (args is ["balance", ..])
{
    // The patterns also compare the number of words. What fits none of them, such as "balance
    // write 5", ends at the plain Print.
    if (args is [_, "write", var first, var last])
        BalanceTables.Write(int.Parse(first), int.Parse(last));
    else if (args is [_, "write"])
        BalanceTables.Write();
    else if (args is [_, "advise"])
        BalanceTables.Advise();
    else if (args is [_, var battle] && int.TryParse(battle, out var id))
        BalanceTables.Tell(id);
    else if (args is [_, "fresh", .. var tried])
        BalanceTables.Print([.. tried.Select(int.Parse)]);
    else
        BalanceTables.Print();
    return;
}

// One line for each area; "./bench frame" runs only those whose name begins so, "./bench fight-frames 150" measures fewer frames.
(string Name, Action<Report> Run)[] areas =
[
    ("start", StartBench.Run),
    ("downloads", DownloadBench.Run),
    ("frame", FrameBench.Run),
    ("interface", InterfaceBench.Run),
    ("lists", ListBench.Run),
    ("templates", TemplateBench.Run),
    ("net", NetBench.Run),
    ("crowd", CrowdBench.Run),
    ("masterdata", MasterDataBench.Run),
    ("rules", RulesBench.Run),
    ("render", RenderBench.Run),
    ("scenes", SceneBench.Run),
    ("menus", MenuBench.Run),
    ("laps", LapBench.Run),
    ("talk", TalkBench.Run),
    ("board", BoardBench.Run),
    ("fight-frames", FightBench.Frames),
    ("fight-memory", FightBench.Memory)
];

var count = args.Length > 0 && int.TryParse(args[^1], out var number) ? number : (int?)null;
// Without any word but a count, all areas are chosen. "fight 150" chooses both fight areas with a
// count of 150.
var chosen = areas.Where(area => args.Length == (count is null ? 0 : 1) || args.Any(area.Name.StartsWith)).ToList();
if (chosen is [var only])
{
    Console.WriteLine(only.Name);
    only.Run(new Report { Words = args, Count = count });
    return;
}

// Each area has a process of its own: memory and compiled code that others leave behind would count as its own.
int reached = 0, missed = 0;
foreach (var (name, _) in chosen)
{
    // Words that chose an area are left out, and the full name takes their place, so the new
    // process chooses one area and runs it itself. That needs names of which none begins another:
    // otherwise it would choose two and start processes in its turn, without end.
    var further = args.Where(word => !areas.Any(area => area.Name.StartsWith(word)));
    using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [name, .. further]) { RedirectStandardOutput = true })!;
    while (process.StandardOutput.ReadLine() is { } line)
    {
        Console.WriteLine(line);
        // These beginnings must stay the same as what Report.Line prints, or the sums at the end
        // go wrong.
        reached += line.StartsWith("  ok ") ? 1 : 0;
        missed += line.StartsWith("  MISSED ") ? 1 : 0;
    }
    process.WaitForExit();
    if (process.ExitCode == 0)
        continue;
    // An area that breaks off counts as one more miss, besides those it had already printed.
    Console.WriteLine($"  MISSED {name} has ended with the code {process.ExitCode}");
    missed++;
}
Console.WriteLine($"{reached} aims are reached, {missed} missed.");
