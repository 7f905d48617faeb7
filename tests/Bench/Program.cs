using Nerith.Bench;

if (args is [StartBench.AsGame, var device, var isDrawn])
{
    StartBench.Play(device, bool.Parse(isDrawn));
    return;
}

// Not how fast the game is, but how hard.
if (args is ["balance", ..])
{
    if (args is [_, "write"])
        BalanceTables.Write();
    else
        BalanceTables.Print();
    return;
}

// One line for each area; "./bench frame" runs only those whose name begins so, "./bench fight-frames 150" measures fewer frames.
(string Name, Action<Report> Run)[] areas =
[
    ("start", StartBench.Run),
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

var report = new Report { Words = args };
if (args.Length > 0 && int.TryParse(args[^1], out var count))
    (report.Count, args) = (count, args[..^1]);
foreach (var (name, run) in areas)
{
    if (args.Length > 0 && !args.Any(name.StartsWith))
        continue;
    Console.WriteLine(name);
    run(report);
}
