/*
 * Checks how single timeline tracks act on the objects they are bound to, at exact times and while
 * playing. Stage builds a director with a four-second asset from markup, together with the nodes
 * around it, and Heroine loads a figure that tracks can name as "heroine". Tests of poses and
 * weights jump to a time with Show, which plays nothing. Tests of animation, sound and clip events
 * call Play and let the player wait.
 */
using System.Numerics;
using Nerith.Auralis;
using Nerith.Figures;
using Nerith.Timeline;

namespace Nerith.Game.Tests;

public sealed class StoryTrackTests
{
    /// <summary>
    /// The first two clips overlap from 1 to 2, so 1.5 is the middle and gives each source a half.
    /// The third clip asks for source 5 where there are two.
    /// </summary>
    [Theory]
    [InlineData(0.5, 1, 0)]
    [InlineData(1.5, 0.5f, 0.5f)]
    [InlineData(2.5, 0, 1)]   // also by a jump, nothing of the first is left
    [InlineData(3.5, 1, 0)]   // one that is not there changes nothing
    public async Task A_gaze_passes_from_one_source_to_the_next(double time, float first, float second)
    {
        await using var player = await Session.Offline();
        var director = Stage("""
            <LookAtTrack on="gaze">
              <LookAtClip duration="2" target="0"/><LookAtClip start="1" duration="2" target="1"/><LookAtClip start="3" target="5"/>
            </LookAtTrack>
            """, """<PositionConstraint name="gaze"><sources><ConstraintSource each="1..2"/></sources></PositionConstraint>""");

        // A first evaluation inside the first clip leaves weights behind, which the jump to 2.5
        // must clear and the jump to 3.5 must keep.
        Show(director, 0.1);
        Show(director, time);

        Assert.Equal([first, second], director.Node.Below<PositionConstraint>()!.Sources.Select(source => source.Weight));
    }

    [Fact]
    public async Task A_weapon_is_blended_between_its_ways_and_comes_back_into_the_hand()
    {
        await using var player = await Session.LoggedIn();
        var points = (await Heroine(player)).Properties!;
        var director = Stage("""
            <WeaponTransformTweenTrack on="heroine">
              <WeaponTransformTweenClip duration="2" startLocationR="a" endLocationR="b"/>
              <WeaponTransformTweenClip start="1" duration="2" endLocationR="c"/>
            </WeaponTransformTweenTrack>
            """, """<Node name="a"/><Node name="b" position="4 0 0"/><Node name="c" position="0 2 0" angles="0 90 0"/>""");
        // Both poses are noted before the track first acts, as they are what the hands are
        // compared with later.
        var (left, right) = (points.LeftHand.LocalPose, points.RightHand.LocalPose);

        Show(director, 1.5);
        // At 1.5 the first clip is three quarters of the way from a to b, at (3, 0, 0). The second
        // has no start and stands at c, (0, 2, 0). Blended by halves they give (1.5, 1, 0), and
        // half of 90 degrees is 45.
        Assert.Equal(0, Vector3.Distance(new(1.5f, 1, 0), points.RightHand.Position), 0.001f);
        Assert.Equal(45, Angles.From(points.RightHand.Rotation).Y, 0.1f);
        // The clips name locations for the right hand only, so the left one must not move.
        Assert.Equal(left, points.LeftHand.LocalPose);

        Show(director, 3.5);
        Assert.Equal(right, points.RightHand.LocalPose);
    }

    [Fact]
    public async Task A_gesture_gives_way_to_rest_while_the_timeline_stands_and_boredom_counts_from_then()
    {
        await using var player = await Session.LoggedIn();
        var animator = (await Heroine(player)).Animator;
        animator.Controller = AnimatorController.Playing([.. animator.OwnClips!.Values]);
        await player.Wait(6);
        var director = Stage("""
            <AnimationStateTrack on="heroine">
              <AnimationStateClip duration="4" stateName="nod" blendRate=".3" nextStateName="fold" relationAnimatorName="heroine"
                                  boringStateName="yawn" boringWaitDuration="2" boringAwaitsPause="true"/>
            </AnimationStateTrack>
            """);

        director.Play();
        await player.Wait(1);
        Assert.Equal("nod", animator.Current().Name);
        // Only the timeline stands still from here; the animator keeps running and can pass to the
        // next state.
        director.Speed = 0;
        await player.Wait(1.5);
        // The clip began 2.5 seconds ago, more than the boring wait of 2, but only 1.5 of them
        // since the stop. Counting from the start of the clip would already show "yawn" here.
        Assert.Equal("fold", animator.Current().Name);
        await player.Wait(1);
        Assert.Equal("yawn", animator.Current().Name);
    }

    [Fact]
    public async Task A_model_that_is_exchanged_during_a_fade_goes_on_where_the_new_state_was()
    {
        await using var player = await Session.LoggedIn();
        var (first, second) = ((await Heroine(player)).Animator, (await Heroine(player)).Animator);
        // Both figures share one controller, so a state that one is in also exists for the other.
        first.Controller = second.Controller = AnimatorController.Playing([.. first.OwnClips!.Values]);
        await player.Wait(6);
        var director = Stage("""<AnimationStateTrack><AnimationStateClip duration="4" stateName="yawn" blendRate="1"/></AnimationStateTrack>""");
        var track = director.Asset!.Outputs.Single();
        track.Bound = first;
        director.Play();
        await player.Wait(0.5);

        // The exchange falls in the middle of the one-second fade. The new animator must stand in
        // the incoming state at once, at about the same point of it, instead of fading in again
        // from its beginning.
        track.Bound = second;
        await player.Frames(2);

        Assert.Equal("yawn", second.Current().Name);
        Assert.Equal(first.Next()!.Value.NormalizedTime, second.Current().NormalizedTime, 0.1);
    }

    [Fact]
    public async Task A_face_that_is_bound_to_nobody_is_reported_once()
    {
        await using var player = await Session.Offline();
        Stage("""<FacialTrack on="nobody"><FacialClip duration="1"/></FacialTrack>""").Play();
        // The track is evaluated over many frames in this time, and Single makes sure that they
        // leave one message between them.
        await player.Wait(0.5);
        Assert.Contains("FacialTrackにAnimatorが挿入されていません。", Assert.Single(Logged.TakeErrors()));
    }

    [Fact]
    public async Task A_sound_begins_at_full_weight_and_again_after_a_jump_back()
    {
        await using var player = await Session.LoggedIn();
        var director = Stage("""<SeTrack><SeClip duration="1" easeIn=".5"><cue soundId="10360"/></SeClip></SeTrack>""");
        var heard = new List<double>();
        // The time is rounded to tenths because a sound begins on a frame and not at the exact
        // moment.
        SoundManager.Instance.OnPlayerPlay += _ => heard.Add(Math.Round(director.Time, 1));

        director.Play();
        await player.Wait(1.5);
        director.Time = 0.7;
        await player.Wait(1);

        // With an ease-in of 0.5 the clip reaches full weight at 0.5, so the sound starts there
        // and not at 0. The jump to 0.7 lands inside the clip that has already ended and must
        // start it again.
        Assert.Equal([0.5, 0.7], heard);
    }

    [Fact]
    public async Task An_observed_track_knows_one_clip_at_a_time_and_overlooks_evaluations()
    {
        await using var player = await Session.Offline();
        var director = Stage("");
        var track = director.Asset!.Add(new Witness());
        foreach (var (name, start) in new[] { ("a", 0), ("b", 1), ("c", 3) })
            track.Add(new ActivationClip { Name = name, Start = start, Duration = 1.5 });

        // This evaluation falls inside clip c without playing, so it must add nothing to the list.
        Show(director, 3.2);
        director.Time = 0;
        director.Play();
        await player.Wait(3.5);
        director.Stop();

        // Clips a and b overlap from 1 to 1.5, but a is left before b is entered. Stopping inside
        // c brings no "-c".
        Assert.Equal("+a -a +b -b +c", string.Join(' ', track.Heard));
    }

    /// <summary>
    /// The name is set before the figure is returned, because tracks with on="heroine" are bound by
    /// it; call this before playing such a stage.
    /// </summary>
    static async Task<LiveFigure> Heroine(TestPlayer player)
    {
        var figure = await player.WaitFor(LiveFigure.Load(1));
        figure.Node.Name = "heroine";
        return figure;
    }

    static Director Stage(string tracks, string around = "") =>
        Snippet.Read($"""<Director><asset length="4">{tracks}</asset>{around}</Director>""").Instantiate().Get<Director>()!;

    static void Show(Director director, double time)
    {
        // The time has to be set before Evaluate, which applies the tracks at that moment without
        // starting the director.
        director.Time = time;
        director.Evaluate();
    }

    /// <summary>
    /// Writes down each entry and exit in the order the base class reports them.
    /// </summary>
    sealed class Witness : ObservedTrack<ActivationClip>
    {
        public List<string> Heard { get; } = [];

        protected override void OnClipIn(ActivationClip clip) => Heard.Add($"+{clip.Name}");

        protected override void OnClipOut(ActivationClip clip) => Heard.Add($"-{clip.Name}");
    }
}
