using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    readonly List<string> seen = [];
    readonly Transform thing;

    public TweenTests()
    {
        Loop.Start();
        thing = new Scenode("thing").Transform;
    }

    public void Dispose() => Loop.Stop();

    static void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Loop.Step(0.1f);
    }

    Tween Told(Tween tween, string name) =>
        tween.OnComplete(() => seen.Add($"{name} complete")).OnKill(() => seen.Add($"{name} killed"));

    [Fact]
    public void Tweens_that_end_in_one_frame_complete_in_the_order_they_were_made()
    {
        Told(thing.MoveXTo(1, 0.2f), "a");
        Told(thing.ScaleTo(2, 0.2f), "b");
        Told(thing.MoveYTo(1, 0.15f), "c");
        Frames();
        Assert.Empty(seen);
        Frames();
        Assert.Equal(["a complete", "a killed", "b complete", "b killed", "c complete", "c killed"], seen);
        Assert.Equal(new Vector3(1, 1, 0), thing.LocalPosition);
    }

    [Theory]
    [InlineData(false, 5f, "t killed")]
    [InlineData(true, 10f, "t complete", "t killed")]
    public void Killing_stops_where_it_is_and_completing_goes_to_the_end(bool complete, float x, params string[] told)
    {
        var tween = Told(thing.MoveXTo(10, 1).Ease(Ease.Linear), "t");
        Frames(5);
        tween.Kill(complete);
        Frames();
        Assert.Equal(x, thing.LocalPosition.X, 1e-3f);
        Assert.Equal(told, seen);
    }

    [Theory]
    [InlineData(LoopKind.Restart, 0f, 5f, 0f, 5f, 10f)]
    [InlineData(LoopKind.PingPong, 0f, 5f, 10f, 5f, 0f)]
    [InlineData(LoopKind.Incremental, 0f, 5f, 10f, 15f, 20f)]
    public void Passes_repeat_in_their_way_after_the_delay(LoopKind kind, params float[] places)
    {
        thing.MoveXTo(10, 0.2f).Ease(Ease.Linear).Delay(0.1f).Loop(2, kind);
        foreach (var place in places)
        {
            Frames();
            Assert.Equal(place, thing.LocalPosition.X, 1e-3f);
        }
    }

    [Fact]
    public void Without_duration_a_tween_completes_in_its_first_frame_and_only_unscaled_ones_run_while_time_is_held()
    {
        Time.Scale = 0;
        Told(thing.MoveXTo(1, 0), "at once");
        Told(thing.MoveYTo(1, 0.1f), "held");
        Told(thing.ScaleTo(1, 0.2f).Unscaled(), "unscaled");
        Frames();
        Assert.Equal(["at once complete", "at once killed"], seen);
        Frames(3);
        Assert.Equal(["unscaled complete", "unscaled killed"], seen.Skip(2));
    }

    [Fact]
    public void Killing_all_spares_what_outlives_scenes()
    {
        var root = new Scenode("interface");
        Scenes.Keep(root);
        Told(root.Transform.MoveXTo(1, 1), "kept");
        Told(thing.MoveXTo(1, 1), "scene");
        Told(Tween.Value(0, 1, 1, _ => { }), "free");
        Told(Tween.Value(0, 1, 1, _ => { }).For(root), "free, kept");
        Told(thing.ScaleTo(2, 1).Loop(-1, LoopKind.PingPong), "endless");
        Tween.KillAll(complete: true);
        Assert.Equal(["scene complete", "scene killed", "free complete", "free killed", "endless killed"], seen);
        Assert.Equal(1, thing.LocalPosition.X);
    }

    [Fact]
    public void A_tween_ends_with_its_object()
    {
        var tween = Told(thing.MoveXTo(1, 1), "t");
        thing.Node.DestroyNow();
        Frames();
        Assert.False(tween.IsAlive);
        Assert.Equal(["t killed"], seen);
    }

    [Fact]
    public void A_sequence_runs_its_parts_in_their_places_in_every_pass()
    {
        var sequence = Told(new Sequence()
            .Append(Told(thing.MoveXTo(10, 0.2f).Ease(Ease.Linear), "there"))
            .Join(thing.MoveYTo(5, 0.1f))
            .Call(() => seen.Add("call"))
            .Append(thing.MoveXTo(0, 0.2f).Ease(Ease.Linear))
            .Loop(2), "all");
        for (var pass = 0; pass < 2; pass++)
        {
            Frames();
            Assert.Equal(new Vector3(5, 5, 0), thing.LocalPosition);
            Frames(2);
            Assert.Equal(5, thing.LocalPosition.X, 1e-3f);
            Assert.True(sequence.IsPlaying);
            Frames();
        }
        Assert.Equal(["there complete", "call", "there complete", "call", "all complete", "there killed", "all killed"], seen);
    }

    [Fact]
    public void A_routine_goes_on_in_the_frame_in_which_the_tween_ends()
    {
        Routine.Start(Waiting());
        Frames();
        Assert.Empty(seen);
        Frames();
        Assert.Equal(["on"], seen);

        IEnumerator<Wait> Waiting()
        {
            yield return Wait.For(thing.MoveXTo(1, 0.2f));
            seen.Add("on");
        }
    }

    [Fact]
    public void Every_ease_leads_from_0_to_1() => Assert.All(Enum.GetValues<Ease>(), ease =>
    {
        Assert.Equal(0, ease.At(0), 1e-6f);
        Assert.Equal(1, ease.At(1), 1e-6f);
    });

    [Theory]
    [InlineData(Ease.SineIn, 0.5f, 0.2928932f)]
    [InlineData(Ease.QuartOut, 0.5f, 0.9375f)]
    [InlineData(Ease.ExpoInOut, 0.25f, 0.015625f)]
    [InlineData(Ease.BackIn, 0.5f, -0.0876975f)]
    [InlineData(Ease.BackInOut, 0.75f, 1.0996818f)]
    [InlineData(Ease.ElasticOut, 0.5f, 1.015625f)]
    [InlineData(Ease.ElasticInOut, 0.25f, 0.0119694f)]
    [InlineData(Ease.BounceOut, 0.5f, 0.765625f)]
    public void Eases_have_their_known_shape(Ease ease, float share, float value) =>
        Assert.Equal(value, ease.At(share), 1e-5f);
}
