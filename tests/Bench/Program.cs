using Nerith.Bench;

// One line for each area; "./bench frame" runs only those whose name begins so.
(string Name, Action<Report> Run)[] areas =
[
    ("frame", FrameBench.Run),
    ("interface", InterfaceBench.Run),
    ("lists", ListBench.Run),
    ("templates", TemplateBench.Run),
    ("net", NetBench.Run),
    ("masterdata", MasterDataBench.Run),
    ("render", RenderBench.Run)
];

var report = new Report();
foreach (var (name, run) in areas)
{
    if (args.Length > 0 && !args.Any(name.StartsWith))
        continue;
    Console.WriteLine(name);
    run(report);
}
