using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    readonly Quadnode root;

    public LayoutTests()
    {
        Loop.Start();
        root = Canvas.Create("canvas").Quad;
    }

    public void Dispose() => Loop.Stop();

    static void Frame() => Loop.Step(1 / 30f);

    /// <summary>Wraps like a text: a fixed area, as high as it must be at its width.</summary>
    sealed class Wrapping : Component, ILayoutElement
    {
        public float Area;

        public DesiredSize? DesiredSizeFor(int axis) =>
            axis == 0
                ? new DesiredSize(10, Area / 20)
                : new DesiredSize(0, MathF.Ceiling(Area / ((Quadnode)Transform).Width));
    }

    sealed class Counting : VerticalLayout
    {
        public int Passes;

        protected override void SetLayoutHorizontal()
        {
            Passes++;
            base.SetLayoutHorizontal();
        }
    }

    /// <summary>Always holds as many rows as it should, as paged lists do.</summary>
    sealed class Growing : VerticalLayout
    {
        public int Rows;

        protected override void SetLayoutVertical()
        {
            base.SetLayoutVertical();
            while (Node.Children.Count < Rows)
                new Scenode("row", Node).Add<HorizontalLayout>().Padding = new(0, 10, 0, 10);
            while (Node.Children.Count > Rows)
                Node.Children[^1].DestroyNow();
        }
    }

    /// <summary>Left, top, width and height in the parent, from its upper left corner.</summary>
    static string Where(Quadnode quad)
    {
        var parent = ((Quadnode)quad.Parent!).Rect;
        var corner = quad.InParent(quad.Rect.At(Vector2.UnitY));
        return FormattableString.Invariant($"{corner.X - parent.X:0.#} {parent.Top - corner.Y:0.#} {quad.Width:0.#} {quad.Height:0.#}");
    }

    [Theory]
    // Children of 100 × 20 and 60 × 40 in 300 × 100, padding 10 20 30 0, spacing 8.
    [InlineData("", "10 20 100 20", "118 20 60 40")]
    [InlineData("MiddleRight", "102 50 100 20", "210 40 60 40")]
    [InlineData("control", "10 20 80 20", "98 20 50 40")]             // what they ask for, not what they are
    [InlineData("control expand", "10 20 141 80", "159 20 111 80")]   // 122 left over, half for each
    [InlineData("control narrow", "10 20 50 20", "68 20 35 40")]      // halfway between least and liked
    [InlineData("expand LowerCenter", "33 80 100 20", "187 60 60 40")]
    [InlineData("scale", "-15 20 100 20", "68 20 60 40")]             // the first is drawn half as wide around its middle: from 10 to 60
    public void A_line_places_its_children(string how, string first, string second)
    {
        var line = root.Add("line", new(how.Contains("narrow") ? 133 : 300, 100)).Node.Add<HorizontalLayout>();
        line.Padding = new(10, 20, 30, 0);
        line.Spacing = 8;
        var a = line.Quad.Add("a", new(100, 20));
        var b = line.Quad.Add("b", new(60, 40));
        foreach (var word in how.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            switch (word)
            {
                case "control":
                    line.ControlsWidth = true;
                    line.ControlsHeight = true;
                    var asked = a.Node.Add<LayoutElement>();
                    var other = b.Node.Add<LayoutElement>();
                    asked.LeastWidth = 20;
                    asked.PreferredWidth = 80;
                    other.LeastWidth = 20;
                    other.PreferredWidth = 50;
                    break;
                case "expand":
                    line.ExpandsWidth = true;
                    line.ExpandsHeight = true;
                    break;
                case "scale":
                    line.ScalesWidth = true;
                    a.LocalScale = new(0.5f, 1, 1);
                    break;
                case "narrow":
                    break;
                default:
                    line.Alignment = Enum.Parse<Alignment>(word);
                    break;
            }
        Frame();
        Assert.Equal(first, Where(a));
        Assert.Equal(second, Where(b));
    }

    [Fact]
    public void Heights_follow_widths_all_the_way_up()
    {
        var list = root.Add("list", new(200, 0)).Node.Add<VerticalLayout>();
        list.ControlsWidth = true;
        list.ExpandsWidth = true;
        list.ControlsHeight = true;
        list.Node.Add<SizeFitter>().Height = Fit.Preferred;
        var row = list.Quad.Add("row", default).Node.Add<VerticalLayout>();
        row.ControlsWidth = true;
        row.ExpandsWidth = true;
        row.ControlsHeight = true;
        row.Padding = new(50, 5, 50, 5);
        var text = row.Quad.Add("text", default).Node.Add<Wrapping>();
        text.Area = 4000;
        var last = list.Quad.Add("last", new(200, 30));
        Frame();
        Assert.Equal((50f, 80f), (row.Quad.Height, list.Quad.Height));
        Assert.Equal("0 50 200 30", Where(last));

        text.Area = 6000;
        ((Quadnode)text.Transform).InvalidateLayout();
        list.Quad.LayOutNow();
        Assert.Equal((70f, 100f), (row.Quad.Height, list.Quad.Height));
    }

    [Fact]
    public void A_layout_runs_only_when_it_has_a_reason()
    {
        var list = root.Add("list", new(200, 300)).Node.Add<Counting>();
        var row = list.Quad.Add("row", new(200, 30));
        var below = row.Add("below", new(10, 10));
        Frame();

        int Ran(Action change)
        {
            var before = list.Passes;
            change();
            Frame();
            Frame();
            return list.Passes - before;
        }

        Assert.Equal(0, Ran(() => { }));
        Assert.Equal(0, Ran(() => list.Quad.AnchoredPosition += Vector2.One));
        Assert.Equal(0, Ran(() => row.AnchoredPosition += Vector2.One));
        Assert.Equal(0, Ran(() => below.SizeDelta += Vector2.One));
        Assert.Equal(1, Ran(() => row.SizeDelta += Vector2.One));
        Assert.Equal(1, Ran(() => list.Quad.SizeDelta += Vector2.One));
        Assert.Equal(1, Ran(() => row.Node.ActiveSelf = false));
        Assert.Equal(1, Ran(() => list.Spacing = 3));
        Assert.Equal(1, Ran(() => list.Quad.Add("another", Vector2.One)));
        Assert.Equal(1, Ran(() => row.Node.DestroyNow()));
        Assert.Equal(1, Ran(() => list.Enabled = false) + Ran(() => list.Enabled = true));
    }

    [Fact]
    public void A_layout_may_make_and_destroy_what_it_places()
    {
        var pages = root.Add("pages", new(200, 300)).Node.Add<Growing>();
        pages.Rows = 3;
        pages.ControlsHeight = true;
        Frame();
        Assert.Equal("0 40 100 20", Where((Quadnode)pages.Node.Children[2].Transform));
        pages.Rows = 1;
        pages.MarkChanged();
        Frame();
        Assert.Single(pages.Node.Children);
    }

    [Theory]
    [InlineData(0, 0, "0 55 50 50")]      // as many as fit: four, then one
    [InlineData(2, 0, "0 110 50 50")]
    [InlineData(0, 2, "110 0 50 50")]     // down first
    public void A_grid_fills_its_cells(int columns, int rows, string last)
    {
        var grid = root.Add("grid", new(215, 200)).Node.Add<GridLayout>();
        grid.CellSize = new(50, 50);
        grid.Spacing = new(5, 5);
        grid.Columns = columns;
        grid.Rows = rows;
        for (var i = 0; i < 5; i++)
            grid.Quad.Add("cell", default);
        Frame();
        Assert.Equal(last, Where((Quadnode)grid.Node.Children[^1].Transform));
    }

    [Theory]
    [InlineData(AspectMode.Fit, "0 25 200 100")]
    [InlineData(AspectMode.Envelope, "-50 0 300 150")]
    [InlineData(AspectMode.WidthDecides, "60 55 80 40")]
    [InlineData(AspectMode.HeightDecides, "40 45 120 60")]
    public void A_picture_keeps_its_proportion(AspectMode mode, string place)
    {
        var picture = root.Add("room", new(200, 150)).Add("picture", new(80, 60)).Node.Add<AspectFitter>();
        picture.Ratio = 2;
        picture.Mode = mode;
        Frame();
        Assert.Equal(place, Where(picture.Quad));
    }

    [Fact]
    public void Layouts_that_contradict_each_other_do_not_hang_the_game()
    {
        var quad = root.Add("torn", new(100, 100));
        var a = quad.Node.Add<AspectFitter>();
        var b = quad.Node.Add<AspectFitter>();
        a.Mode = AspectMode.WidthDecides;
        a.Ratio = 1;
        b.Mode = AspectMode.HeightDecides;
        b.Ratio = 2;
        var lines = new List<string>();
        var sink = Log.Sink;
        Log.Sink = (_, text) => lines.Add(text);
        Frame();
        Frame();
        Log.Sink = sink;
        Assert.Contains("torn", Assert.Single(lines));
    }
}
