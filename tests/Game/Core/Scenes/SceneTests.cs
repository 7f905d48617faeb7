namespace Nerith.Game.Tests;

public sealed class SceneTests : IDisposable
{
    static readonly List<string> seen = [];

    sealed class Head : SceneManagerBase, ISceneInitializedHandler
    {
        public override void OnInitialize() => seen.Add($"prepare {Node.Scene!.Name}");

        public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
        {
            seen.Add($"data {data.Count}");
            if (data.TryGetValue("faulty", out var fault))
                throw (Exception)fault!;
            if (Node.Scene!.Name != "Gacha")
                NotifyOnSceneInitialized();
        }

        public override void ChangeToComplete() => seen.Add("complete");
        public void OnInitialized() => seen.Add("initialized");
        public void Ready() => NotifyOnSceneInitialized();
    }

    sealed class EveryScene : ISceneSource
    {
        public Pending<IReadOnlyList<Scenode>> Find(string scene)
        {
            var found = new Pending<IReadOnlyList<Scenode>>();
            var head = new Scenode("Head", new Transform());
            head.Add<Head>();
            head.Add<SceneInitializer>();
            found.Finish([head]);
            return found;
        }
    }

    readonly string folder = Directory.CreateTempSubdirectory("miravale").FullName;

    public SceneTests()
    {
        seen.Clear();
        DataFolder.Use(folder);
        Loop.Start();
        Scenes.Source = new EveryScene();
    }

    public void Dispose()
    {
        Loop.Stop();
        Directory.Delete(folder, recursive: true);
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Loop.Step(1 / 30f);
    }

    [Fact]
    public void A_scene_is_prepared_gets_its_arguments_and_tells_when_it_is_ready()
    {
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main, () => seen.Add("callback"), new() { ["main"] = "myhome" }));
        Frames(10);
        Assert.Equal(["prepare Main", "data 1", "initialized", "callback", "complete"], seen);
        Assert.Equal("Main", LevelManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_scene_that_fails_to_start_leads_to_the_title()
    {
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main, new() { ["faulty"] = new FormatException() }));
        Frames(10);
        Assert.Contains(nameof(FormatException), Assert.Single(Logged.TakeErrors()));
        Assert.Equal(1, Dialog.Instance.DialogCount);
    }

    [Fact]
    public void A_change_that_overtakes_the_way_to_the_title_is_not_left_under_its_cover()
    {
        Time.Scale = 0;
        LevelManager.Instance.ResetToFirstScene();
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main));
        Frames(10);
        Assert.Equal((false, 1f), (Loading.IsShown, Time.Scale));
    }

    [Fact]
    public void What_a_scene_begins_on_the_way_to_the_title_ends_there()
    {
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main));
        Frames(10);
        var header = new PerLogin<string>(static () => "another");
        LevelManager.Instance.ResetToFirstScene();
        Assert.Equal("another", header.Value);
        Frames(10);
        Assert.Equal(("Title", false), (LevelManager.Instance.CurrentScene, header.Exists));
    }

    [Fact]
    public void While_one_change_runs_another_is_refused_and_the_way_to_the_title_never()
    {
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Gacha));
        Frames(10);
        Assert.False(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main));

        LevelManager.Instance.ResetToFirstScene();
        Frames(10);
        Assert.Equal("Title", LevelManager.Instance.CurrentScene);
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main));
    }
}
