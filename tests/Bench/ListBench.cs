using Nerith.Formats;
using Nerith.General;
using Nerith.Master;
using Nerith.UI;

namespace Nerith.Bench;

/// <summary>A list costs what its window shows, however many items it has.</summary>
static class ListBench
{
    /// <summary>Rows so high that a list of twenty has to recycle them as well.</summary>
    const string Row = """
        <Button size="100 96" Shape.style="row">
          <Icon sign="home" at="left" offset="24 0" size="40"/>
          <Text style="heading" fill="80 0"/>
        </Button>
        """;

    public static void Run(Report report)
    {
        if (Display.Current is null)
            Display.Open("Bench", 1334, 750, hidden: true);
        Loop.Start();
        var titles = Enumerable.Range(1, 10_000).Select(number => $"クエスト {number:00000}").ToArray();
        Compare<Button>(report, "rows", $"<List fill='32'>{Row}</List>", (row, item) => row.Node.Below<Text>()!.Value = titles[item]);
        Units(report);
        Loop.Stop();
    }

    /// <summary>Real cells with real master data, in one column so that twenty are recycled as well. Nothing is downloaded.</summary>
    static void Units(Report report)
    {
        var folder = Path.Combine(ContentFolder.Public, "masterdata");
        MasterData.Install(MasterFiles.PathOf(folder, 0), MasterFiles.PathOf(folder, 1), MasterFiles.PathOf(folder, 2));
        var rows = MasterData.GetMCharacterAll();
        var units = Enumerable.Range(0, 10_000)
            .Select(n => new CharacterData(rows[n % rows.Count].Id, n % 200 + 1, 1, n % 5 + 1)).ToArray();
        Compare<UnitCell>(report, "unit cells", "<List fill='32'><UnitCell/></List>", (cell, item) => Bind(cell, units[item]));

        var lone = Templates.Read(new Snippet("<UnitCell/>")).Instantiate(Canvas.Create("cell").Node).Get<UnitCell>()!;
        var turn = 0;
        Bind(lone, units[4]);
        Loop.Step(0);
        report.Garbage("binding a unit cell to another unit", () => Bind(lone, units[turn++ % rows.Count]));

        static void Bind(UnitCell cell, CharacterData unit)
        {
            cell.Set(unit);
            cell.OnAwake(unit, static _ => { });
        }
    }

    /// <summary>Measures a list with one kind of cell.</summary>
    static void Compare<TCell>(Report report, string cells, string list, Action<TCell, int> fill) where TCell : class
    {
        var shown = Templates.Read(new Snippet(list)).Instantiate(Canvas.Create("list").Node).Get<CellList>()!;
        report.Ratio($"scrolling through 10,000 {cells}, against 20", () => Sweep(10_000), () => Sweep(20), 1.2);

        // What a cell needs to show something new, such as the shapes of another text, is its own cost and not the list's.
        shown.Show<TCell>(10_000, static (_, _) => { });
        report.Garbage($"a frame of scrolling through 10,000 {cells}", () => Scroll(shown, 40));
        shown.Node.Parent!.DestroyNow();

        void Sweep(int count)
        {
            shown.Show(count, fill);
            shown.Content.ScrollTo(count / 4);
            for (var frame = 0; frame < 60; frame++)
                Scroll(shown, frame < 30 ? 24 : -24);
        }
    }

    static void Scroll(CellList list, float way)
    {
        list.Content.Quad.AnchoredPosition += new Vector2(0, way);
        Loop.Step(1 / 60f);
    }
}
