using Nerith.Robot;

namespace Nerith.Engine.Tests;

public sealed class SceneTests : IDisposable
{
    readonly Action<LogLevel, string> sink = Log.Sink;
    readonly List<string> seen = [];

    public SceneTests()
    {
        Loop.Start();
        Scenes.Source = new TwoNodes();
        Scenes.Loaded += (scene, mode) => seen.Add($"{scene.Name} loaded {mode}");
        Scenes.Unloaded += scene => seen.Add($"{scene.Name} unloaded");
        Scenes.ActiveChanged += (_, scene) => seen.Add($"{scene.Name} active");
    }

    public void Dispose()
    {
        Log.Sink = sink;
        Loop.Stop();
    }

    static IEnumerable<string> Roots => Scenes.All.SelectMany(scene => scene.Roots).Select(root => root.Name);

    [Fact]
    public void What_is_made_while_a_game_ends_does_not_run_in_the_next()
    {
        var updates = 0;
        var last = new Scenode("last");
        Scenes.Keep(last);
        last.WhenDestroyed(() =>
        {
            var late = new Scenode("late");
            Scenes.Keep(late);
            late.Add<Counter>().Counted = () => updates++;
        });
        Loop.Start();
        Loop.Step(0.1f);
        Assert.Equal(0, updates);
    }

    sealed class Counter : Component, IUpdate
    {
        public Action Counted { get; set; } = static () => { };

        void IUpdate.Update() => Counted();
    }

    [Fact]
    public void A_single_scene_ends_all_others_and_spares_what_is_kept()
    {
        Finish(Scenes.Load("town"));
        Scenes.Keep(Scenes.Active.Roots[1]);
        Finish(Scenes.Load("shop", SceneMode.Additive));
        Assert.Equal(["town1", "shop1", "shop2", "town2"], Roots);
        Assert.Equal(["town active", "town loaded Single", "shop loaded Additive"], seen);

        seen.Clear();
        Finish(Scenes.Load("field"));
        Assert.Equal(["field1", "field2", "town2"], Roots);
        Assert.Equal(["town unloaded", "shop unloaded", "field active", "field loaded Single"], seen);
    }

    [Fact]
    public void A_scene_comes_at_the_end_of_the_frame_in_which_it_is_asked_for()
    {
        Scenes.LoadThisFrame("town");
        Assert.Empty(Roots);
        Loop.Step(1 / 30f);
        Assert.Equal(["town1", "town2"], Roots);
    }

    [Fact]
    public void A_scene_that_cannot_be_read_fails_its_load_and_ends_no_other()
    {
        Finish(Scenes.Load("town"));
        Assert.IsType<TemplateException>(Finish(Scenes.LoadThisFrame("<")).Error);
        Assert.Equal(["town1", "town2"], Roots);
    }

    [Fact]
    public void When_the_active_scene_goes_another_is_active_and_a_failing_listener_harms_nobody()
    {
        Finish(Scenes.Load("town"));
        var shop = Finish(Scenes.Load("shop", SceneMode.Additive)).Value!;
        Scenes.Active = shop;
        seen.Clear();
        Log.Sink = (level, _) => seen.Add($"{level}");
        Scenes.ActiveChanged += (_, _) => throw new InvalidOperationException();
        Scenes.ActiveChanged += (_, _) => seen.Add("told");
        Finish(Scenes.Unload(shop));
        Assert.Equal(["shop unloaded", "town active", "Error", "told"], seen);
    }

    [Fact]
    public void A_call_reaches_all_components_of_one_scene_and_a_path_only_what_is_active()
    {
        var town = Finish(Scenes.Load("town")).Value!;
        var shop = Finish(Scenes.Load("shop", SceneMode.Additive)).Value!;
        var sleeper = new Scenode("door", town.Roots[0]) { ActiveSelf = false };
        foreach (var node in new[] { sleeper, town.Roots[1], shop.Roots[0] })
            node.Add<ToggleGroup>();
        seen.Clear();
        town.Send<ToggleGroup>(group => seen.Add(group.Node.Name));
        Assert.Equal(["door", "town2"], seen);

        Assert.Null(Scenes.FindNode("town1/door"));
        sleeper.ActiveSelf = true;
        Assert.Equal((sleeper, sleeper), (Scenes.FindNode("town1/door"), Scenes.FindNode("door")));
    }

    static Pending<Scene> Finish(Pending<Scene> load)
    {
        for (var frame = 0; frame < 2; frame++)
            Loop.Step(1 / 30f);
        Assert.True(load.IsDone);
        return load;
    }

    sealed class TwoNodes : ISceneSource
    {
        public IReadOnlyList<Scenode> Read(string scene) =>
            Templates.ReadScene(new Snippet($$"""<Scene><Node each="1..2" name="{{scene}}{each}"/></Scene>""")).Roots;

        public Pending<IReadOnlyList<Scenode>> Find(string scene) =>
            Pending<IReadOnlyList<Scenode>>.From(Task.FromResult<IReadOnlyList<Scenode>?>(Read(scene)));
    }
}
