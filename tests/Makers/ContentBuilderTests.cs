using System.Xml;
using System.Xml.Linq;
using Nerith.Makers.Content;

namespace Nerith.Makers.Tests;

public sealed class ContentBuilderTests : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("content").FullName;
    readonly List<string> made = [];

    string Content => Path.Combine(root, "content");
    string Built => Path.Combine(root, "build");

    [Fact]
    public void Makes_only_what_changed_and_removes_what_lost_its_source()
    {
        Author("a", "1");
        Author("b", "1");
        Build();
        Assert.Equal(["a", "b"], made.Order());

        made.Clear();
        Author("b", "2");
        Build();
        Assert.Equal(["b"], made);
        Assert.Equal("2", File.ReadAllText(Path.Combine(Built, "Shout", "b.out")));

        made.Clear();
        File.Delete(Path.Combine(Content, "a.txt"));
        Build();
        Assert.Empty(made);
        Assert.False(File.Exists(Path.Combine(Built, "Shout", "a.out")));
    }

    [Fact]
    public void A_failed_step_stops_no_other_and_is_tried_again()
    {
        Author("bad", "fail");
        Author("good", "1");
        var error = Assert.Throws<ContentException>(Build);
        Assert.Equal($"{Path.Combine(Content, "bad.txt")}: error: cannot be made", error.Message);
        Assert.Equal(["good"], made);
        Assert.Throws<ContentException>(Build);
        Assert.Equal(["good"], made);
    }

    /// <summary>What fails is written into bad.txt; "~" stands for the content's folder.</summary>
    [Theory]
    [InlineData("rows.txt:8: no such row", "~/Tables/rows.txt(8): error: no such row")]
    [InlineData("Tables/rows.txt:8: no such row\nbad.txt:2: no word", "~/Tables/rows.txt(8): error: no such row\n~/bad.txt(2): error: no word")]
    [InlineData("~/Tables/rows.txt: too short", "~/Tables/rows.txt: error: too short")]
    [InlineData("gone.txt:8: no such row", "~/bad.txt: error: gone.txt:8: no such row")]
    [InlineData("<a>\n<b></a>", "~/bad.txt(2): error: *")]
    public void A_fault_is_told_with_its_file_and_line_as_compilers_do(string fault, string told)
    {
        Directory.CreateDirectory(Path.Combine(Content, "Tables"));
        File.WriteAllText(Path.Combine(Content, "Tables", "rows.txt"), "");
        Author("bad", $"fail {fault.Replace("~", Content)}");
        var lines = Assert.Throws<ContentException>(Build).Message.Split('\n');
        foreach (var (line, expected) in lines.Zip(told.Replace("~", Content).Split('\n'), (line, expected) => (line, expected)))
            Assert.StartsWith(expected.TrimEnd('*'), line);
        Assert.Equal(told.Split('\n').Length, lines.Length);
    }

    [Fact]
    public void What_a_step_no_longer_makes_is_removed()
    {
        var first = Path.Combine(Built, "first");
        var second = Path.Combine(Built, "second");
        foreach (var outputs in (string[][])[[first, second], [first]])
            new ContentBuilder(Content, Built, _ => { }).Run([new Toucher(outputs)]);
        Assert.Equal((true, false), (File.Exists(first), File.Exists(second)));
    }

    [Fact]
    public void Names_that_differ_only_by_case_are_refused_because_some_systems_take_them_for_one()
    {
        string[] outputs = [Path.Combine(Built, "flourSack"), Path.Combine(Built, "floursack")];
        var error = Assert.Throws<ContentException>(() => new ContentBuilder(Content, Built, _ => { }).Run([new Toucher(outputs)]));
        Assert.Contains("flourSack and floursack", error.Message);
        Assert.DoesNotContain(outputs, File.Exists);
    }

    /// <summary>The game is filmed by a program of its own, after all else is made and packed.</summary>
    [Fact]
    public void What_another_program_makes_stays()
    {
        var film = Path.Combine(Built, "film");
        var model = Path.Combine(Built, "model");
        new ContentBuilder(Content, Built, _ => { }).Run([new Toucher([film], BuildPhase.Films)]);
        new ContentBuilder(Content, Built, _ => { }).Run([new Toucher([model])]);
        Assert.Equal((true, true), (File.Exists(film), File.Exists(model)));
    }

    /// <summary>The second would keep a file that the first has only begun to write, also for other checkouts.</summary>
    [Fact]
    public async Task A_build_waits_for_another_of_the_same_folder()
    {
        Author("a", "1");
        Task? second = null;
        new ContentBuilder(Content, Built, _ => { }).Run([new Copier(made, () =>
        {
            second ??= Task.Run(Build);
            Assert.False(second.Wait(TimeSpan.FromSeconds(0.3)));
        })]);
        await second!;
        Assert.Equal(["a"], made);
    }

    [Fact]
    public void Another_checkout_takes_files_from_the_cache_unless_nobody_has_for_weeks()
    {
        var cache = Path.Combine(root, "cache");
        Author("a", "1");
        foreach (var (checkout, weeks) in new[] { ("first", 0), ("second", 1), ("third", 3) })
        {
            foreach (var folder in Directory.CreateDirectory(cache).GetDirectories())
                folder.LastWriteTimeUtc = DateTime.UtcNow.AddDays(-7 * weeks);
            SharedOutputs.RemoveUnused(cache);
            new ContentBuilder(Content, Path.Combine(root, checkout), _ => { }, cache).Run([new Copier(made)]);
        }
        Assert.Equal(["a", "a"], made);
    }

    /// <summary>What was planned before the edit may belong to the old text, and to the new one's name in the cache.</summary>
    [Fact]
    public void A_source_that_is_edited_during_a_build_is_made_again_by_the_next()
    {
        var cache = Path.Combine(root, "cache");
        Author("a", "old");
        new ContentBuilder(Content, Built, _ => { }, cache).Run([new Copier(made, () =>
        {
            Author("a", "new");
            File.SetLastWriteTimeUtc(Path.Combine(Content, "a.txt"), DateTime.UtcNow);
        })]);
        Author("a", "old");
        new ContentBuilder(Content, Built, _ => { }, cache).Run([new Copier(made)]);
        Assert.Equal("old", File.ReadAllText(Path.Combine(Built, "Shout", "a.out")));
    }

    [Fact]
    public void A_source_that_another_clock_has_dated_ahead_is_made_once()
    {
        Author("a", "1");
        File.SetLastWriteTimeUtc(Path.Combine(Content, "a.txt"), DateTime.UtcNow.AddDays(1));
        Build();
        Build();
        Assert.Equal(["a"], made);
    }

    [Fact]
    public void A_fault_in_a_plan_is_told_like_any_other_and_removes_nothing()
    {
        Author("a", "1");
        Build();
        Directory.Delete(Content, recursive: true);
        Assert.Contains(Content, Assert.Throws<ContentException>(Build).Message);
        Assert.True(File.Exists(Path.Combine(Built, "Shout", "a.out")));
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    void Author(string name, string text)
    {
        Directory.CreateDirectory(Content);
        File.WriteAllText(Path.Combine(Content, name + ".txt"), text);
    }

    void Build() => new ContentBuilder(Content, Built, _ => { }).Run([new Copier(made)]);

    sealed class Toucher(string[] outputs, BuildPhase phase = BuildPhase.Models) : IContentMaker
    {
        public BuildPhase Phase => phase;

        public IReadOnlyList<string> Code => ["/Makers/Content"];

        public IEnumerable<ContentStep> Plan(string content, string build) =>
            [new ContentStep([], outputs, () => Array.ForEach(outputs, output => File.WriteAllText(output, "")))];
    }

    sealed class Copier(List<string> made, Action? whileMaking = null) : IContentMaker
    {
        public IReadOnlyList<string> Code => ["/Makers/Content"];

        public IEnumerable<ContentStep> Plan(string content, string build) =>
            from source in Directory.GetFiles(content)
            let name = Path.GetFileNameWithoutExtension(source)
            let output = Path.Combine(build, "Shout", name + ".out")
            select new ContentStep([source], [output], () =>
            {
                if (File.ReadAllText(source) is ['f', 'a', 'i', 'l', .. var fault])
                    throw Fault(fault.Trim());
                whileMaking?.Invoke();
                File.Copy(source, output, overwrite: true);
                lock (made)
                    made.Add(name);
            });

        static Exception Fault(string text) => text.StartsWith('<')
            ? Assert.Throws<XmlException>(() => XElement.Parse(text))
            : new InvalidDataException(text == "" ? "cannot be made" : text);
    }
}
