using R3;

namespace Nerith.Engine.Tests;

public sealed class FrameTests : IDisposable
{
    readonly List<string> seen = [];

    public FrameTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    [Fact]
    public void A_frame_has_its_order_whatever_was_asked_for_first()
    {
        var node = Canvas.Create("canvas").Node;
        var director = node.Add<Director>();
        director.Asset = new DirectorAsset();
        director.Asset.Add(new MarkerTrack()).Add(new Moment());
        var state = new AnimatorState { Events = { new ClipEvent { Call = nameof(Diarist.Animated) } } };
        node.Add<Animator>().Controller = new AnimatorController { Layers = { new AnimatorLayer { States = { state } } } };
        node.Add(new Diarist(seen));
        node.WhenDestroyed(() => seen.Add("destruction"));
        node.Destroy();
        director.Play();
        Tween.Value(0, 1, 1, _ => seen.Add("tween"));
        Routine.Start(NextFrame());
        GameFrames.Every.Subscribe(_ => seen.Add("stream"));
        Input.Pressed.Subscribe(_ => seen.Add("input"));
        Input.Feed(new(DeviceEventKind.PointerDown));
        var load = new Pending<int>();
        load.Finished += _ => seen.Add("load");
        load.Finish(1);

        Loop.IsDrawing = false;
        Loop.Step(1 / 30f);

        Assert.Equal("load input start update stream routine tween animator timeline late layout destruction",
            string.Join(' ', seen));

        IEnumerator<Wait> NextFrame()
        {
            yield return Wait.Frame;
            seen.Add("routine");
        }
    }

    [Fact]
    public void A_timer_that_sets_itself_again_at_once_fires_once_a_frame()
    {
        ITimer timer = null!;
        timer = GameClock.Scaled.CreateTimer(_ =>
        {
            seen.Add("fired");
            if (seen.Count < 100)
                timer.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan);
        }, null, TimeSpan.Zero, Timeout.InfiniteTimeSpan);
        Loop.Step(1 / 30f);
        Loop.Step(1 / 30f);
        Assert.Equal(2, seen.Count);
    }

    [Fact]
    public void A_routine_waits_for_a_stream_a_task_a_load_and_routines_side_by_side()
    {
        var stream = new Subject<int>();
        var task = new TaskCompletionSource();
        var load = new Pending<int>();
        var first = Routine.Start(Forever());
        var second = Routine.Start(Forever());
        Routine.Start(Steps());
        Action[] ends = [stream.OnCompleted, task.SetResult, () => load.Fail(new IOException()), second.Stop, first.Stop];
        foreach (var end in ends)
        {
            Loop.Step(1 / 30f);
            seen.Add("|");
            end();
            Loop.Step(1 / 30f);
            Loop.Step(1 / 30f);
        }
        Assert.Equal("| stream | task | load | | both", string.Join(' ', seen));

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(stream);
            seen.Add("stream");
            yield return Wait.For(task.Task);
            seen.Add("task");
            yield return Wait.For(load);
            seen.Add("load");
            yield return Wait.For(first, second);
            seen.Add("both");
        }

        static IEnumerator<Wait> Forever()
        {
            yield return Wait.Until(static () => false);
        }
    }

    sealed class Moment : TrackMarker;

    sealed class Diarist(List<string> seen) : Layout, IUpdate, ILateUpdate, IMarkerReceiver
    {
        public void Update() => seen.Add("update");
        public void Animated() => seen.Add("animator");
        public void OnMarker(TrackMarker marker) => seen.Add("timeline");
        public void LateUpdate() => seen.Add("late");
        protected override void OnStart() => seen.Add("start");
        protected override void SetLayoutVertical() => seen.Add("layout");
    }
}
