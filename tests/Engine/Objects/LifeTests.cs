using System.Numerics;
using Nerith.Robot;
using R3;

namespace Nerith.Engine.Tests;

public sealed class LifeTests : IDisposable
{
    static readonly List<string> seen = [];

    public LifeTests()
    {
        seen.Clear();
        Loop.Start();
    }

    public void Dispose() => Loop.Stop();

    sealed class Witness : Component, IUpdate, ILateUpdate
    {
        [Authored] public Scenode? Friend;
        [Authored] public Witness? Neighbour;
        [Authored] public List<Scenode> Crowd = [];
        [Authored] public int Number;

        protected override void OnCreate() => seen.Add($"create {Node.Name}");
        protected override void OnEnable() => seen.Add($"enable {Node.Name}");
        protected override void OnStart() => seen.Add($"start {Node.Name}");
        protected override void OnDisable() => seen.Add($"disable {Node.Name}");
        protected override void OnDestroy() => seen.Add($"destroy {Node.Name}");
        public void Update() => seen.Add($"update {Node.Name}");
        public void LateUpdate() => seen.Add($"late {Node.Name}");
    }

    sealed class Meddler : Component
    {
        [Authored] public Scenode? SwitchesOn { get; set; }
        [Authored] public Scenode? Destroys { get; set; }
        public Scenode? TakesAlong { get; set; }

        protected override void OnCreate()
        {
            SwitchesOn?.ActiveSelf = true;
            Destroys?.DestroyNow();
        }

        protected override void OnDestroy() => TakesAlong?.DestroyNow();
    }

    static void Frame() => Loop.Step(1 / 30f);

    [Fact]
    public void Numbers_read_the_same_whatever_the_machine_is_set_to()
    {
        System.Globalization.CultureInfo.CurrentCulture = new("de-DE");
        Loop.Start();
        Assert.Equal(("1,234.5 3.00%", 1.5f), ($"{1234.5:N1} {0.03:P2}", float.Parse("1.5")));
    }

    [Fact]
    public void Hooks_run_in_their_order()
    {
        var parent = new Scenode("a");
        parent.Add<Witness>();
        new Scenode("b", parent).Add<Witness>();
        Frame();
        parent.ActiveSelf = false;
        Frame();
        parent.Destroy();
        Assert.True(parent.IsAlive);
        Frame();
        Assert.Null(parent.Alive());
        Assert.Equal(
        [
            "create a", "enable a", "create b", "enable b", "start a", "start b", "update a", "update b", "late a", "late b",
            "disable a", "disable b", "destroy b", "destroy a"
        ], seen);
    }

    [Fact]
    public void What_is_made_during_a_frame_starts_before_its_late_update()
    {
        Loop.On(Phase.Routines, () => new Scenode("a").Add<Witness>());
        Frame();
        Assert.Equal(["create a", "enable a", "start a", "late a"], seen);
    }

    [Theory]
    [InlineData(nameof(Meddler.SwitchesOn), "create b, enable b")]
    [InlineData(nameof(Meddler.Destroys), "")]
    public void What_an_earlier_creation_hook_touches_keeps_the_order_of_its_own(string deed, string hooks)
    {
        var template = Snippet.Read($"""<Meddler {deed}="b"><Witness name="b" active="false"/></Meddler>""");
        template.Instantiate().DestroyNow();
        Assert.Equal(hooks == "" ? "" : hooks + ", disable b, destroy b", string.Join(", ", seen));
    }

    [Fact]
    public void A_hook_may_destroy_what_is_being_destroyed()
    {
        var parent = new Scenode("a");
        var child = new Scenode("b", parent);
        parent.Add<Witness>();
        child.Add<Meddler>().TakesAlong = parent;
        child.WhenDestroyed(() => seen.Add("gone"));
        seen.Clear();
        child.DestroyNow();
        Assert.Equal(["gone", "disable a", "destroy a"], seen);
        Assert.Empty(Scenes.Active.Roots);
    }

    [Fact]
    public void A_subscription_ends_with_its_component_although_the_object_lives_on()
    {
        var witness = new Scenode("a").Add<Witness>();
        var frames = 0;
        GameFrames.Every.Subscribe(_ => frames++).AddTo(witness);
        Frame();
        witness.DestroyNow();
        Frame();
        Assert.Equal(1, frames);
    }

    [Fact]
    public void A_copy_runs_all_creation_hooks_in_the_call_and_keeps_its_inner_references()
    {
        var original = new Scenode("a") { ActiveSelf = false };
        var child = new Scenode("b", original);
        var outside = new Scenode("c");
        original.Add<Witness>();
        var witness = child.Add<Witness>();
        witness.Friend = outside;
        witness.Neighbour = original.Get<Witness>();
        witness.Number = 7;
        witness.Crowd.AddRange([original, outside]);
        seen.Clear();

        var copy = original.Clone();

        Assert.Equal(["create a(Clone)", "create b"], seen);
        var twin = copy.Find("b")!.Get<Witness>()!;
        Assert.Same(outside, twin.Friend);
        Assert.Same(copy.Get<Witness>(), twin.Neighbour);
        Assert.Equal([copy, outside], twin.Crowd);
        Assert.Equal(7, twin.Number);
        copy.ActiveSelf = true;
        Assert.Equal(["enable a(Clone)", "enable b"], seen.Skip(2));
    }

    [Fact]
    public void Moving_under_another_parent_keeps_the_pose_that_is_asked_for()
    {
        var parent = new Scenode("a");
        parent.Transform.LocalPose = new Pose(new(1, 2, 3), Angles.ToRotation(new(0, 90, 0)), new(2, 2, 2));
        var thing = new Scenode("b");
        thing.Transform.LocalPosition = new(5, 0, 0);

        thing.SetParent(parent, keepWorld: true);
        Near(new(5, 0, 0), thing.Transform.Position);
        thing.SetParent(null, keepWorld: true);
        Near(new(5, 0, 0), thing.Transform.LocalPosition);
        thing.SetParent(parent);
        Near(new(1, 2, -7), thing.Transform.Position);
    }

    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(350, 181, 5)]
    [InlineData(0, 270, 0)]
    [InlineData(90, 40, 0)]     // straight down: only the sum of the other two is left
    public void Angles_survive_the_way_through_a_rotation(float x, float y, float z) =>
        Near(new(x, y, z), Angles.From(Angles.ToRotation(new(x, y, z))), 0.05f);

    static void Near(Vector3 expected, Vector3 actual, float tolerance = 1e-4f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");
}
