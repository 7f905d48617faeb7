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
        var error = Assert.Throws<AggregateException>(Build);
        Assert.Contains("bad.txt: cannot be made", error.Message);
        Assert.Equal(["good"], made);
        Assert.Throws<AggregateException>(Build);
        Assert.Equal(["good"], made);
    }

    [Fact]
    public void What_a_step_no_longer_makes_is_removed()
    {
        var (first, second) = (Path.Combine(Built, "first"), Path.Combine(Built, "second"));
        foreach (var outputs in (string[][])[[first, second], [first]])
            new ContentBuilder(Content, Built, _ => { }).Run([new Toucher(outputs)]);
        Assert.Equal((true, false), (File.Exists(first), File.Exists(second)));
    }

    /// <summary>The game is filmed by a program of its own, after all else is made and packed.</summary>
    [Fact]
    public void What_another_program_makes_stays()
    {
        var (film, model) = (Path.Combine(Built, "film"), Path.Combine(Built, "model"));
        new ContentBuilder(Content, Built, _ => { }).Run([new Toucher([film], Stage.Films)]);
        new ContentBuilder(Content, Built, _ => { }).Run([new Toucher([model])]);
        Assert.Equal((true, true), (File.Exists(film), File.Exists(model)));
    }

    [Fact]
    public void A_fault_in_a_plan_is_told_like_any_other_and_removes_nothing()
    {
        Author("a", "1");
        Build();
        Directory.Delete(Content, recursive: true);
        Assert.Contains(Content, Assert.Throws<AggregateException>(Build).InnerExceptions.Single().Message);
        Assert.True(File.Exists(Path.Combine(Built, "Shout", "a.out")));
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    void Author(string name, string text)
    {
        Directory.CreateDirectory(Content);
        File.WriteAllText(Path.Combine(Content, name + ".txt"), text);
    }

    void Build() => new ContentBuilder(Content, Built, _ => { }).Run([new Copier(made)]);

    sealed class Toucher(string[] outputs, Stage stage = Stage.Models) : IContentMaker
    {
        public Stage Stage => stage;

        public IReadOnlyList<string> Code => ["/Makers/Content"];

        public IEnumerable<ContentStep> Plan(string content, string build) =>
            [new ContentStep([], outputs, () => Array.ForEach(outputs, output => File.WriteAllText(output, "")))];
    }

    sealed class Copier(List<string> made) : IContentMaker
    {
        public IReadOnlyList<string> Code => ["/Makers/Content"];

        public IEnumerable<ContentStep> Plan(string content, string build) =>
            from source in Directory.GetFiles(content)
            let name = Path.GetFileNameWithoutExtension(source)
            let output = Path.Combine(build, "Shout", name + ".out")
            select new ContentStep([source], [output], () =>
            {
                if (File.ReadAllText(source) == "fail")
                    throw new InvalidDataException("cannot be made");
                File.Copy(source, output, overwrite: true);
                lock (made)
                    made.Add(name);
            });
    }
}
