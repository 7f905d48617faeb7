using System.Numerics;
using Nerith.Formats;
using Nerith.Robot;

namespace Nerith.Engine.Tests;

public sealed class TemplateTests : IDisposable
{
    public TemplateTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    enum Tone { Soft, Loud }

    [AuthoredRecord]
    sealed class Pattern
    {
        [Authored] public Tone Tone { get; set; }
        [Authored] public Marker Shown { get; set; } = null!;
    }

    sealed class Marker : Component
    {
        [Authored] public string Text { get; set; } = "";
        [Authored] public float Width { get; } = 1;
        [Authored] public AuthoredEvent Clicked = new();
        [Authored] public AuthoredEvent<float> Moved = new();
    }

    [OnQuad]
    sealed class Sample : Component
    {
        [Authored] readonly Marker count = null!;
        [Authored] public Marker? Extra { get; set; }
        [Authored] public Scenode? Template { get; set; }
        [Authored] public List<Marker> Tabs { get; set; } = [];
        [Authored] public int[] Steps { get; set; } = [];
        [Authored] public List<Pattern> Patterns { get; set; } = [];
        [Authored] public Color Color { get; set; }

        public Marker Count => count;
        public string Heard { get; private set; } = "";

        void CountUp(int by) => Heard += by;
        void Move(float to) => Heard += $"[{to}]";
        void Close() => Heard += "x";
    }

    const string Whole = """
        <Sample steps="1, 10" color="#ff0000" Marker.text="beside" extra="rows/second">
          <part name="Labelled" needs="text">
            <Node>
              <Marker name="label" text="{text}"/>
              <Marker name="count" text="inner"/>
              <slot/>
            </Node>
          </part>
          <patterns>
            <Pattern tone="loud" shown="count"/>
            <Pattern shown="label"/>
          </patterns>
          <Labelled name="box">
            a label
            <Marker name="Count" at="top right" offset="-24 -20" size="300 60" clicked="CountUp(10); Close" moved="Move">
              Two
              lines
            </Marker>
          </Labelled>
          <Node name="rows"><Marker name="first" clicked=""/><Marker name="second"/></Node>
          <Node name="tabs"><Marker each="1..3" name="tab{each}" text="{each}"/></Node>
          <Node name="template" active="false" fill="8"/>
          <Marker if="" name="never"/>
        </Sample>
        """;

    [Fact]
    public void A_template_binds_values_nodes_and_events_and_so_do_its_copies()
    {
        var original = Snippet.Read(Whole);
        var copy = original.Instantiate();
        foreach (var root in new[] { original, copy })
        {
            var page = root.Get<Sample>()!;
            Assert.Equal("Two\nlines", page.Count.Text);
            Assert.Equal("beside", root.Get<Marker>()!.Text);
            Assert.Equal("a label", root.Find("box/label")!.Get<Marker>()!.Text);
            Assert.Same(root.Find("rows/second")!.Get<Marker>(), page.Extra);
            Assert.Same(root.Find("template"), page.Template);
            Assert.Equal(["1", "2", "3"], page.Tabs.Select(tab => tab.Text));
            Assert.Equal([1, 10], page.Steps);
            Assert.Equal(new Color(1, 0, 0), page.Color);
            Assert.Equal([(Tone.Loud, "Count"), (Tone.Soft, "label")],
                page.Patterns.Select(pattern => (pattern.Tone, pattern.Shown.Node.Name)));
            Assert.Null(root.FindBelow("never"));
            // A part may pass on an empty value.
            root.Find("rows/first")!.Get<Marker>()!.Clicked.Invoke();
        }
        var first = original.Get<Sample>()!;
        var second = copy.Get<Sample>()!;
        second.Count.Clicked.Invoke();
        second.Count.Moved.Invoke(0.5f);
        Assert.Equal(("", "10x[0.5]"), (first.Heard, second.Heard));
    }

    [Theory]
    [InlineData("at='top right' offset='-24 -20' size='300 60'", 676, 520, 300, 60)]
    [InlineData("at='top' size='* 64'", 0, 536, 1000, 64)]
    [InlineData("at='left' size='50%-8 *-20'", 0, 10, 492, 580)]
    [InlineData("fill='10 20 30 40'", 10, 40, 960, 540)]
    [InlineData("fill='10 20'", 10, 20, 980, 560)]
    [InlineData("size='40'", 480, 280, 40, 40)]
    public void A_place_and_a_size_can_be_written_in_few_words(string attributes, float x, float y, float width, float height)
    {
        var root = Snippet.Read($"<Quadnode at='center' size='1000 600'><Node name='a' {attributes}/></Quadnode>");
        var quad = (Quadnode)root.Find("a")!.Transform;
        var corner = quad.LocalPosition - new Vector3(quad.Rect.Width * quad.Pivot.X, quad.Rect.Height * quad.Pivot.Y, 0)
            + new Vector3(500, 300, 0);
        Assert.Equal((x, y, width, height), (corner.X, corner.Y, quad.Rect.Width, quad.Rect.Height));
    }

    [Theory]
    [InlineData("<Samplee/>", "page.xml:1: there is no part or component \"Samplee\" (did you mean Sample?)")]
    [InlineData("<Marker\n  txet='a'/>", "page.xml:2: \"txet\" fits no field of Marker (did you mean text?)")]
    [InlineData("<Marker width='12px'/>", "page.xml:1: \"12px\" is not a number")]
    [InlineData("<Marker width='1,5'/>", "page.xml:1: \"1,5\" is not a number")]
    [InlineData("<Marker layer='interfaces'/>", "page.xml:1: \"interfaces\" is not a layer (did you mean interface?)")]
    [InlineData("<Marker at='topp' />",
        "page.xml:1: \"topp\" is not a place (did you mean top?): write one or two of left, center, right, bottom, middle, top")]
    [InlineData("<Sample>\n<Marker name='cuont'/></Sample>",
        "page.xml:1: Sample needs count, and no Marker below it has this name (did you mean cuont?)")]
    [InlineData("<Sample>\n<Marker name='count'/>\n<Marker name='count'/></Sample>",
        "page.xml:1: \"count\" can be the one in line 2 or in line 3; write a path or rename one")]
    [InlineData("<Sample count='.' extra='cuont' with='Marker'>\n<Marker name='count'/></Sample>",
        "page.xml:1: there is no Marker called \"cuont\", here or as a template (did you mean count?)")]
    [InlineData("<Sample count='.' with='Marker'><patterns><Pattern tone='lout' shown='.'/></patterns></Sample>",
        "page.xml:1: \"lout\" is not a valid Tone (did you mean Loud?)")]
    [InlineData("<Sample count='.' with='Marker'><patterns>\n<Pattern/></patterns></Sample>", "page.xml:2: Pattern needs shown=\"…\"")]
    [InlineData("<Sample count='.' with='Marker'>\n<Marker clicked='Clsoe'/></Sample>",
        "page.xml:2: no component around has a method \"Clsoe\" (did you mean Close?)")]
    [InlineData("<Shape><Marker clicked='Step(1)'/></Shape>", "page.xml:1: no component around has a method \"Step\"")]
    [InlineData("<Sample count='.' with='Marker'><Marker clicked='CountUp(ten)'/></Sample>", "page.xml:1: \"ten\" is not a whole number")]
    [InlineData("<Node><part name='A' needs='text'><Marker text='{text}'/></part>\n<A/></Node>", "page.xml:2: A needs text=\"…\"")]
    [InlineData("<Node><part name='A' text=''>\n<Marker text='{txt}'/></part><A/></Node>",
        "page.xml:2: nothing here is called {txt} (did you mean text?)")]
    [InlineData("<Node>\n<Marker></Node>",
        "page.xml:2: The 'Marker' start tag on line 2 position 2 does not match the end tag of 'Node'. Line 2, position 11.")]
    public void What_is_wrong_is_told_with_its_place_and_the_likely_remedy(string xml, string fault) =>
        Assert.Equal(fault, Assert.Throws<TemplateException>(() => Snippet.Read(xml)).Message);

    [Fact]
    public void Another_template_stands_in_this_one_as_a_copy_that_can_be_told_apart()
    {
        var root =
            Snippet.Read("<Sample count='first'><Copy of='other' name='first' text='changed'/><Copy of='other' name='second'/></Sample>",
            other: "<Marker text='a copy'><Node name='below'/></Marker>");
        Assert.Equal(["changed", "a copy"], root.Children.Select(child => child.Get<Marker>()!.Text));
        Assert.Same(root.Find("first")!.Get<Marker>(), root.Get<Sample>()!.Count);
        Assert.NotSame(root.Find("first/below"), root.Find("second/below"));
    }

    [Fact]
    public void Saved_content_is_taken_over_while_the_game_runs()
    {
        var file = ContentFolder.At($"{Guid.NewGuid():N}.xml");
        var name = Path.GetFileName(file);
        var changed = false;
        void Notice() => changed = true;
        try
        {
            File.WriteAllText(file, "<Marker text='old'/>");
            Assert.Equal("old", Assets.Load<Scenode>(name)!.Get<Marker>()!.Text);
            Authors.WatchContent();
            Authors.ContentChanged += Notice;
            File.WriteAllText(file, "<Marker text='new'/>");
            World.RunUntil(() => changed);
            Assert.Equal("new", Assets.Load<Scenode>(name)!.Get<Marker>()!.Text);
        }
        finally
        {
            Authors.ContentChanged -= Notice;
            File.Delete(file);
        }
    }

    [Fact]
    public void All_that_is_wrong_is_told_at_once() =>
        Assert.Equal(3,
            Assert.Throws<TemplateException>(() => Snippet.Read("<Node a='1'><Marker width='x'/><Nothing/></Node>")).Faults.Count);
}
