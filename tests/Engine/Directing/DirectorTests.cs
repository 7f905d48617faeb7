/*
 * Checks the playing of timelines: clips, markers, mixing, editing, clocks, nested directors and
 * animation. A small stage holds a director and a lamp, whose light of 7 is the resting value that
 * must come back whenever a timeline lets go. A test track writes the weighted sum of its clips to
 * the lamp, while clips, track and marker receiver write what happens to them into one shared
 * list. Tests build an asset, play it, step the loop in frames of 0.1 seconds and compare light,
 * time and that list.
 */
namespace Nerith.Engine.Tests;

public sealed class DirectorTests : IDisposable
{
    /// <summary>
    /// Static because the nested clips, tracks and components have no reference to the test. The
    /// constructor must clear it, or entries of the previous test would remain.
    /// </summary>
    static readonly List<string> seen = [];
    readonly Director director;
    readonly Scenode lamp;

    public DirectorTests()
    {
        seen.Clear();
        Loop.Start();
        var root = new Scenode("stage");
        lamp = new Scenode("lamp", root);
        lamp.Add<Lamp>().Light = 7;
        director = root.Add<Director>();
        root.Add<Hearer>();
    }

    public void Dispose() => Loop.Stop();

    sealed class Lamp : Component
    {
        public float Light { get; set; }
    }

    sealed class Hearer : Component, IMarkerReceiver
    {
        /// <summary>
        /// Halt stops the director from inside its own passing of markers, so the director has to
        /// cope with being stopped in the middle of a step.
        /// </summary>
        public void OnMarker(TrackMarker marker)
        {
            seen.Add($"marker {marker.Time}");
            if (marker is Halt)
                Node.Get<Director>()!.Stop();
        }
    }

    sealed class Moment : TrackMarker;

    sealed class Halt : TrackMarker;

    sealed class LightClip : TrackClip
    {
        [Authored] public float Light { get; set; }

        protected internal override void Enter() => seen.Add($"{Name} enter");
        protected internal override void Exit() => seen.Add($"{Name} exit");
    }

    /// <summary>A kind of track as the game would add it.</summary>
    sealed class LightTrack : Track<LightClip, Lamp>
    {
        /// <summary>
        /// Borrow is given a way to read the light and a way to write it, which lets the track put
        /// back the value it found.
        /// </summary>
        protected override void Attach(Lamp lamp) => Borrow(() => lamp.Light, value => lamp.Light = value);

        protected override void Process(Lamp lamp, TrackFrame frame)
        {
            seen.Add(frame.IsEvaluation ? "evaluated" : "played");
            // Weights are not normalised: two clips at full weight add up, and with no weight at
            // all the lamp gets 0, not its resting 7.
            lamp.Light = Clips.Sum(clip => clip.Weight * clip.Light);
        }
    }

    static void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Loop.Step(0.1f);
    }

    static LightClip Clip(string name, double start, double duration, float light) => new()
    {
        Name = name,
        Start = start,
        Duration = duration,
        Light = light
    };

    /// <summary>
    /// The returned track is the one being played, not a copy, so a test can still add markers to
    /// it before the first frame.
    /// </summary>
    LightTrack Play(params LightClip[] clips)
    {
        var track = new LightTrack { Name = "Light", On = "lamp" };
        foreach (var clip in clips)
            track.Add(clip);
        director.Asset = new DirectorAsset();
        director.Asset.Add(track);
        director.Play();
        return track;
    }

    float Light => lamp.Get<Lamp>()!.Light;

    [Theory]
    [InlineData(0.7)]       // a number that single precision does not hold
    [InlineData(1.0)]
    public void A_held_timeline_reports_exactly_its_duration_and_goes_on_showing_its_end(double duration)
    {
        director.AtEnd = DirectorEnd.Hold;
        Play(Clip("a", 0, duration, 3));
        // 2.5 seconds, well past both durations.
        Frames(25);
        Assert.Equal(director.Duration, director.Time);
        // As a float, 0.7 is slightly less than the double 0.7. A game that compares the time in
        // single precision must still find that the end has been reached.
        Assert.False((float)director.Time < director.Duration);
        Assert.Equal((DirectorState.Playing, 3f), (director.State, Light));
    }

    [Fact]
    public void What_a_timeline_has_changed_is_put_back_when_it_ends_also_in_the_middle()
    {
        var ends = 0;
        director.Stopped += _ => ends++;
        Play(Clip("a", 0, 1, 3));
        Frames();
        Assert.Equal(3, Light);
        // Stopping puts the light back at once, without another frame, and rewinds the time to 0.
        director.Stop();
        Assert.Equal((7f, 0.0), (Light, director.Time));

        director.Play();
        Frames();
        // Switching the node off counts as a stop as well. Switching it on again does not resume,
        // hence the new call of Play.
        director.Node.ActiveSelf = false;
        Assert.Equal(7, Light);

        director.Node.ActiveSelf = true;
        director.Play();
        Frames(15);
        // Three ends: one by Stop, one by the node being switched off, one by running past 1
        // second.
        Assert.Equal((7f, DirectorState.Stopped, 3), (Light, director.State, ends));
    }

    [Fact]
    public void Clips_and_markers_are_passed_in_order_and_short_ones_are_never_missed()
    {
        // The short clip lies wholly between the frames at 0.3 and 0.4, so it must enter and exit
        // within a single step, before b enters at 0.35.
        var track = Play(Clip("a", 0, 0.25, 1), Clip("short", 0.31, 0.01, 1), Clip("b", 0.35, 0.3, 1));
        foreach (var time in (double[])[0, 0.2, 0.65])
            track.Add(new Moment { Time = time });
        Frames(8);
        // Markers sharing a moment with a clip's edge fall inside the clip: the one at 0 comes
        // after a enters, the one at 0.65 before b exits.
        Assert.Equal(
            ["a enter", "marker 0", "marker 0.2", "a exit", "short enter", "short exit", "b enter", "marker 0.65", "b exit"],
            seen.Where(entry => entry != "played"));
    }

    [Fact]
    public void A_mixer_sees_weights_of_eases_and_overlaps()
    {
        var a = Clip("a", 0, 1, 10);
        var b = Clip("b", 0.6, 1, 20);
        a.EaseIn = 0.4;
        a.BlendIn = Curve.Straight;
        b.ClipIn = 5;
        b.Speed = 2;
        Play(a, b);
        Frames(2);
        // At 0.2 seconds a is halfway through its ease of 0.4, and b has not begun.
        Assert.Equal((0.5f, 0f), (a.Weight, b.Weight));
        Frames(6);
        Assert.Equal(0.5f, a.Weight, 1e-4f);
        // At 0.8 seconds the clips are in the middle of their overlap, from 0.6 to 1, so the light
        // is 10 * 0.5 + 20 * 0.5 = 15.
        Assert.Equal(15, Light, 1e-3f);
        // b has run for 0.2 seconds. Its own time is 5 + 0.2 * 2 = 5.4, while its progress ignores
        // speed and start offset: 0.2 of 1.
        Assert.Equal(5.4, b.Time, 1e-4);
        Assert.Equal(0.2f, b.Progress, 1e-4f);
    }

    [Fact]
    public void A_running_timeline_can_be_edited_without_touching_the_original()
    {
        // IsShared makes the director work on a copy, so the track must be fetched from
        // director.Asset; edits to the original would not be edits to what is playing.
        var original = new DirectorAsset { IsShared = true };
        original.Add(new LightTrack { Name = "Light", On = "lamp" }).Add(Clip("a", 0, 1, 3));
        director.Asset = original;
        director.Play();
        Frames();

        var track = (LightTrack)director.Asset!.Find("Light")!;
        track.Clips[0].Light = 4;
        track.Add(Clip("b", 0, 2, 5));
        Frames();
        // Both clips count in full, 4 + 5, and the longer new one stretches the duration to 2.
        Assert.Equal((9f, 2.0), (Light, director.Duration));
        // A clip removed while it is active exits immediately, with no frame in between.
        track.Remove(track.Clips[1]);
        Assert.Equal("b exit", seen[^1]);

        var other = new Scenode("other").Add<Lamp>();
        track.Bound = other;
        Frames();
        Assert.Equal(4, other.Light);
        track.IsMuted = true;
        Frames();
        Assert.Equal((0f, "a exit"), (other.Light, seen[^2]));

        director.Asset.Remove(track);
        Assert.Equal(7, Light);
        // The original still has its single clip with a light of 3.
        Assert.Equal((3f, 1), (((LightTrack)original.Tracks[0]).Clips[0].Light, original.Tracks[0].Clips.Count));
    }

    [Fact]
    public void An_evaluation_shows_a_moment_without_passing_anything()
    {
        director.AtEnd = DirectorEnd.Hold;
        Play(Clip("a", 0, 1, 3), Clip("b", 1, 1, 5));
        // Stopped before a frame has passed, so the list is still empty and the asset stays in
        // place for the evaluation.
        director.Stop();
        director.Time = 1.5;
        director.Evaluate();
        Assert.Equal((5f, DirectorState.Paused), (Light, director.State));
        Assert.Equal(["evaluated"], seen);
        // Play goes on from the evaluated 1.5 seconds. Only b enters; a, which lies before that
        // moment, is not caught up on.
        director.Play();
        Frames();
        Assert.Equal(["evaluated", "b enter", "played"], seen);
        director.Pause();
        // Paused frames add nothing: the time stays at 1.6, and one frame after Resume makes it
        // 1.7.
        Frames(3);
        Assert.Equal(1.6, director.Time, 1e-5);
        director.Resume();
        Frames();
        Assert.Equal(1.7, director.Time, 1e-5);
    }

    [Fact]
    public void A_timeline_follows_its_clock_and_speed_and_starts_again_at_its_end()
    {
        director.AtEnd = DirectorEnd.Loop;
        Play(Clip("a", 0, 1, 3));
        Time.Scale = 0.5f;
        // Two frames of 0.1 at half scale give 0.1 seconds.
        Frames(2);
        Assert.Equal(0.1, director.Time, 1e-5);
        director.Clock = DirectorClock.Unscaled;
        director.Speed = 3;
        // The unscaled clock ignores the half scale: 4 * 0.1 * 3 = 1.2, which added to 0.1 makes
        // 1.3 and wraps at 1 to 0.3.
        Frames(4);
        Assert.Equal(0.3, director.Time, 1e-5);
        Assert.Equal(["a enter", "a exit", "a enter"], seen.Where(entry => entry != "played"));
    }

    [Fact]
    public void A_timeline_that_one_of_its_markers_stops_takes_nothing_again()
    {
        var track = Play(Clip("a", 0, 1, 3));
        track.Add(new Halt { Time = 0.25 });
        // Falls into the same step as the halt at 0.25, from 0.2 to 0.3, and must nevertheless not
        // be passed.
        track.Add(new Moment { Time = 0.26 });
        Frames(5);
        Assert.Equal((DirectorState.Stopped, 7f), (director.State, Light));
        Assert.Equal(["marker 0.25", "a exit"], seen.TakeLast(2));
    }

    [Fact]
    public void A_control_clip_activates_its_node_and_leads_the_director_on_it()
    {
        var part = new Scenode("part", director.Node) { ActiveSelf = false };
        var inner = part.Add<Director>();
        inner.Asset = new DirectorAsset();
        // The inner timeline lights the same lamp, so the lamp shows whether the inner director is
        // running.
        inner.Asset.Add(new LightTrack { Name = "Light", Bound = lamp }).Add(Clip("a", 0, 5, 3));
        director.Asset = new DirectorAsset();
        var control = director.Asset.Add(new ControlTrack());
        control.Add(new ControlClip { Start = 0.2, Duration = 0.4, Source = new("part") });
        control.Add(new ControlClip { Start = 1, Duration = 1, ClipIn = 2, Source = new("part") });
        director.Play();
        Frames();
        Assert.Equal((false, 7f), (part.ActiveSelf, Light));
        // At 0.4 seconds the first clip, begun at 0.2, has led the inner director to 0.2.
        Frames(3);
        Assert.Equal((true, 3f), (part.ActiveSelf, Light));
        Assert.Equal(0.2, inner.Time, 1e-5);
        Frames(3);
        Assert.Equal((false, 7f), (part.ActiveSelf, Light));
        director.Time = 1.5;
        Frames();
        // The jump to 1.5 and one frame make 1.6, which is 0.6 into the second clip; with its
        // ClipIn of 2 the inner time is 2.6.
        Assert.Equal(2.6, inner.Time, 1e-5);
        // A change made during the clip does not count: stopping restores the inactive state from
        // before the timeline.
        part.ActiveSelf = true;
        director.Stop();
        Assert.Equal((false, 7f), (part.ActiveSelf, Light));
    }

    [Fact]
    public void An_animation_lies_over_the_animator_and_leaves_it_as_it_was()
    {
        // The curve is level, so the value depends on weights alone and not on the time within the
        // clip.
        static AnimationClip Hold(string name, float x) => new()
        {
            Name = name,
            Length = 1,
            Channels =
                { new CurveChannel { Value = "Transform.LocalPosition.X", Curve = Curve.Line(new(0, x), new(1, x)) } }
        };
        var animator = lamp.Add<Animator>();
        animator.Controller =
            new AnimatorController { Layers = { new AnimatorLayer { States = { new AnimatorState { Name = "Idle", Clip = "Idle" } } } } }
            .Override([Hold("Idle", 2), Hold("Bow", 10)]);
        director.Asset = new DirectorAsset();
        var track = director.Asset.Add(new AnimationTrack { On = "lamp" });
        track.Add(new AnimationTrackClip { Duration = 0.4, EaseOut = 0.2, BlendOut = Curve.Straight, Clip = "Bow" });
        // This clip brings its own channels instead of naming an animation.
        track.Add(new AnimationTrackClip { Start = 0.6, Duration = 1,
            Channels = { new CurveChannel { Value = "Transform.LocalPosition.X", Curve = Curve.Parse("0 0, 1 10") } } });
        director.Play();
        Frames();
        Assert.Equal(10, lamp.Transform.LocalPosition.X);
        Frames(2);
        // At 0.3 seconds Bow is halfway through its ease out, and the animator's Idle shows
        // through: 10 * 0.5 + 2 * 0.5 = 6.
        Assert.Equal(6, lamp.Transform.LocalPosition.X, 1e-3f);
        Frames(2);
        // At 0.5 seconds, in the gap between the clips, the animator alone has the say.
        Assert.Equal(2, lamp.Transform.LocalPosition.X);
        Frames(6);
        // At 1.1 seconds the second clip is 0.5 into its curve from 0 to 10. The pause then has to
        // hold this 5 over the animator's 2.
        Assert.Equal(5, lamp.Transform.LocalPosition.X, 1e-3f);
        director.Pause();
        Frames(2);
        Assert.Equal(5, lamp.Transform.LocalPosition.X, 1e-3f);
        director.Stop();
        Assert.Equal(2, lamp.Transform.LocalPosition.X);
    }
}
