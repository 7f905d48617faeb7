/*
 * Measures the interface in a hidden window: making a screen from a template, drawing it while it
 * stands still and finding what lies under the pointer. ComparePage then sets a moving page of the
 * game's own nodes against PlainPage, which draws the same layout directly. The parts share one
 * canvas and one running loop, so the first screen has to go before the page is built.
 */
namespace Nerith.Bench;

static class InterfaceBench
{
    /// <summary>A list of fifty rows, each of six nodes with a shape, texts and controls.</summary>
    const string Screen = """
        <CanvasGroup fill="0">
          <Shape name="list" style="sheet" size="1200 650" with="VerticalLayout" spacing="4">
            <Shape each="1..50" name="row{each}" style="card" size="1100 72" with="Button">
              <Icon name="icon" sign="home" at="left" size="40 40"/>
              <Text name="title" style="heading" at="left" offset="60 12" size="400 30" value="ヒロイン {each}"/>
              <Text name="level" at="right" offset="-20 0" size="120 30" value="Lv.72"/>
              <Node name="bar" at="left" offset="60 -20" size="400 8"><Shape name="fill" style="well" fill="0"/></Node>
            </Shape>
          </Shape>
        </CanvasGroup>
        """;

    public static void Run(Report report)
    {
        Display.Open("Bench", 1334, 750, hidden: true);
        Loop.Start();
        // Read once and outside the timing, which therefore covers building nodes and not parsing.
        var template = Templates.Read(new Snippet(Screen));
        var canvas = Canvas.Create("canvas").Node;
        Scenode? shown = null;
        report.Time($"making a screen of {template.Tree().Count()} nodes", () =>
        {
            // Removes the screen of the round before, so a single one stands at any time. The last
            // one stays for the measurements of still frames below.
            shown?.DestroyNow();
            shown = template.Instantiate(canvas);
        }, 5);
        // The mouse lies on it, so that every frame looks what is under it.
        Input.Feed(new(DeviceEventKind.PointerMoved, Position: new(100, 100)));
        report.Garbage("a frame of a still screen", Frame);
        report.Time("a frame of a still screen", Frame, 0.2);
        report.Time("finding 100 times what lies under the pointer", Point, 20);
        shown?.DestroyNow();
        ComparePage(report, canvas);
        Loop.Stop();
    }

    /// <summary>A page that moves as a whole, so that every part of it is painted in every frame.</summary>
    static void ComparePage(Report report, Scenode canvas)
    {
        var display = Display.Current!;
        var page = (Quadnode)new Scenode("page", canvas).Transform;
        page.SizeDelta = new(1334, 750);
        // Each round adds a panel and its text, so 250 rounds give the 500 elements. Places, sizes
        // and labels come from PlainPage, to keep both sides alike.
        for (var i = 0; i < 250; i++)
        {
            var panel = Add<Shape>(page.Node, PlainPage.X(i), PlainPage.Y(i), PlainPage.Width, PlainPage.Height);
            panel.Style = "card";
            var label = Add<Text>(panel.Node, 6, 0, PlainPage.Width - 12, PlainPage.Height);
            (label.Style, label.Value) = ("note", PlainPage.Label(i));
        }
        using var plain = new PlainPage(display);
        int ours = 0, theirs = 0;
        report.Ratio("a page of 500 elements, against plain Skia", () =>
        {
            // Swings between 0 and 1, so the page has moved in each frame and no picture of the
            // last one can be kept.
            page.AnchoredPosition = new Vector2(ours++ % 2, 0);
            Frame();
            // Submits the drawing and waits for it to finish. Both sides do so, otherwise the
            // ratio would compare unfinished work.
            display.Skia.Flush(true, true);
        }, () =>
        {
            plain.Draw(theirs++ % 2);
            display.Skia.Flush(true, true);
        }, 1.2);

        static T Add<T>(Scenode parent, float x, float y, float width, float height) where T : Component, new()
        {
            // Anchored and pivoted at the parent's upper left corner, where y grows upwards: a
            // part at (10, 20) gets the position (10, -20).
            var quad = (Quadnode)new Scenode("part", parent).Transform;
            (quad.AnchorMin, quad.AnchorMax, quad.Pivot) = (new(0, 1), new(0, 1), new(0, 1));
            (quad.SizeDelta, quad.AnchoredPosition) = (new(width, height), new(x, -y));
            return quad.Node.Add<T>();
        }
    }

    static void Frame() => Loop.Step(1 / 30f);

    static void Point()
    {
        for (var i = 0; i < 100; i++)
            Targets.At(new(100, 100));
    }
}
