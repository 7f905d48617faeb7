/*
 * Checks what timeline tracks do to camera filters, nodes, time and animators, on a small stage
 * read from markup instead of in a battle. Stage puts the given tracks into a Director of four
 * seconds and adds the nodes of Around, which the tracks name as their targets. Some tests then
 * jump to a moment with Show, which evaluates without playing; others call Play and let frames
 * pass. The expected numbers rest on a clip lasting one second where it gives no duration.
 */
using System.Numerics;
using Nerith.Battle;
using Nerith.SkillSystem;
using Nerith.Timeline;

namespace Nerith.Game.Tests.Battle;

public sealed class TrackTests
{
    /// <summary>
    /// Many expected values start from here: bloom is off with intensity 2, a is at the origin, b
    /// is 20 along z, and prop is 5 high with its constraint off.
    /// </summary>
    const string Around = """
        <Camera name="eye" tag="MainCamera" with="StageResolutionCamera ImpulseSource" volume_effect="volume" volume_stage="volume"/>
        <Volume name="volume">
          <profile>
            <Bloom isOn="false" intensity="2"/><DepthOfField isOn="false"/><LiftGammaGain isOn="false"/><ColorCurves isOn="false"/>
            <ColorAdjustments/><BlockGlitch/>
          </profile>
        </Volume>
        <Node name="a"/>
        <Node name="b" position="0 0 20"/>
        <PositionConstraint name="prop" position="0 5 0" enabled="false"/>
        """;

    /// <summary>
    /// At 2.5 only the second clip, from 1 to 3, is left. At 3.5 there is none, so bloom is off
    /// again with its own intensity of 2.
    /// </summary>
    [Theory]
    [InlineData(0.5, 6, 0.5f)]   // half eased in, from 2 towards 10; the threshold at once
    [InlineData(1.5, 10, 0.5f)]  // the second overlaps, and waits
    [InlineData(2.5, 4, 1)]
    [InlineData(3.5, 2, 0.85f)]
    public async Task The_first_clip_with_any_strength_sets_the_filter(double time, float intensity, float threshold)
    {
        await using var player = await Session.Offline();
        var director = Stage("""
            <BloomIntensityTrack on="eye">
              <BloomIntensityClip duration="2" easeIn="1" intensity="10" threshold=".5"/>
              <BloomIntensityClip start="1" duration="2" intensity="4"/>
            </BloomIntensityTrack>
            """);

        // Brings the filter to its full 10 first, so that the next jump must still count from the
        // stage's 2: half eased in is 2 + 8 * 0.5 = 6, where a blend from the current 10 would
        // stay at 10.
        Show(director, 1);
        Show(director, time);

        var bloom = Effect<Bloom>(director);
        Assert.Equal((time < 3, intensity, threshold), (bloom.IsOn, bloom.Intensity.Value, bloom.Threshold.Value));
    }

    /// <summary>
    /// The fade is the smaller of 0.5 s and half the clip. A clip of 0.6 s fades for 0.3 s, so 0.15
    /// is halfway; in one of 2 s, 1.2 is fully black and 1.75 is halfway back.
    /// </summary>
    [Theory]
    [InlineData(0.6, 0.15, 0.5f)]
    [InlineData(2, 0.25, 0.5f)]
    [InlineData(2, 1.2, 0)]
    [InlineData(2, 1.75, 0.5f)]
    public async Task A_filter_fades_for_half_a_second_or_half_its_clip(double duration, double time, float red)
    {
        await using var player = await Session.Offline();
        var director = Stage(
            $"""<BlackOutPassTrack on="eye"><BlackOutPassClip duration="{duration}" targetColor="#000000"/></BlackOutPassTrack>""");

        Show(director, time);

        Assert.Equal(red, Effect<ColorAdjustments>(director).Filter.Value.R, 0.001f);
    }

    [Fact]
    public async Task A_timeline_that_is_broken_off_leaves_picture_and_time_as_they_were()
    {
        await using var player = await Session.Offline();
        var director = Stage("""
            <BloomIntensityTrack on="eye"><BloomIntensityClip intensity="9"/></BloomIntensityTrack>
            <DOFShifterTrack on="eye"><DOFShifterClip focusDistance="2"/></DOFShifterTrack>
            <LiftGammaGainTrack on="eye"><LiftGammaGainClip gain=".5"/></LiftGammaGainTrack>
            <ColorInversionTrack on="eye"><ColorInversionClip/></ColorInversionTrack>
            <BlackOutPassTrack on="eye"><BlackOutPassClip/></BlackOutPassTrack>
            <RadialBlurTrack on="."><RadialBlurClip centerX=".2"/></RadialBlurTrack>
            <ChromaticAberrationTrack on="."><ChromaticAberrationClip size=".5"/></ChromaticAberrationTrack>
            <GlitchNoiseTrack on="."><GlitchNoiseClip frameRate="4"/></GlitchNoiseTrack>
            <TimeControllerTrack><TimeControllerClip timescale=".5"/></TimeControllerTrack>
            <CameraEpicenterTrack on="eye"><CameraEpicenterClip amplitudeGain="2" frequencyGain="3"/></CameraEpicenterTrack>
            <TransformMoveTrack on="prop"><TransformMoveClip><from begin="a"/><to begin="b"/></TransformMoveClip></TransformMoveTrack>
            <MarkerTrack><VanticGlitchMarker time=".1" isEnable="true"/></MarkerTrack>
            """);
        var (camera, passes) = (director.Node.Below<StageResolutionCamera>()!, RendererFeatures.Instance);
        var (shaker, prop) = (camera.Node.Get<ImpulseSource>()!, director.Node.Find("prop")!.Transform);
        director.Node.Get<VanticGlitchMarkerReceiver>()!.StageResolutionCamera = camera;
        var (volume, before) = (camera.Volume_effect!.Profile!, Values());

        director.Play();
        await player.WaitFor(() => director.Time > 0.4, "the middle");
        // Without this the last comparison would also pass for a track that does nothing. At 0.4
        // the marker at 0.1 has passed, and the clips of one second still run.
        Assert.All(before.Zip(Values()), pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal((2, 1.5f), (shaker.Amplitude, shaker.Frequency));
        Assert.False(volume.Get<LiftGammaGain>()!.Lift.IsSet);
        // Breaks the timeline off in mid-clip. Everything must be back at once, as no frame passes
        // before the comparison.
        director.Enabled = false;

        Assert.Equal(before, Values());

        // Reads the live objects anew at each call and in a fixed order, since the results are
        // compared by position. A track added above is covered only if its value is added here.
        object[] Values() =>
        [
            Effect<Bloom>(director).Intensity.Value, Effect<DepthOfField>(director).IsOn, Effect<LiftGammaGain>(director).Gain.Value,
            Effect<ColorCurves>(director).IsOn, Effect<ColorAdjustments>(director).Filter.IsSet,
            Effect<BlockGlitch>(director).Enabled.Value,
            passes.RadialBlur.RadialBlurActive, passes.RadialBlur.CenterX, passes.ChromaticAberration.Size, passes.GlitchNoise.FrameRate,
            ParticleEffect.TimeScale, director.Speed, shaker.Amplitude, prop.Position, Camera.Main!.Resolution
        ];
    }

    /// <summary>
    /// At half speed the first 0.5 s of the clip take 1 s, and the ease back to full speed
    /// stretches the other 0.5 s to ln 2, about 0.69, which makes 1.7. A timescale of 0 must not
    /// stop the timeline for good: its clip of 0.01 s is left after one second.
    /// </summary>
    [Theory]
    [InlineData("""timescale=".5" easeOut=".5" """, 1.7)]
    [InlineData("""timescale="0" duration=".01" """, 1)]
    public async Task A_slowed_timeline_comes_to_the_end_of_its_clip(string clip, double seconds)
    {
        await using var player = await Session.Offline();
        var director = Stage($"<TimeControllerTrack><TimeControllerClip {clip}/></TimeControllerTrack>");
        var start = Time.Now;

        director.Play();
        // Puts the clip's speed in force before the first frame, which at full speed could leap
        // over a clip of only 0.01 s.
        director.Evaluate();
        await player.WaitFor(() => director.Time > director.Asset!.Outputs[0].Clips[0].End, "the clip's end");

        Assert.Equal(seconds, Time.Now - start, 0.1);
    }

    [Fact]
    public async Task A_still_is_held_only_around_its_clip()
    {
        await using var player = await Session.Offline();
        var director = Stage("""<StillFadeTrack on="eye"><StillFadeClip start="1"/><StillFadeClip start="3"/></StillFadeTrack>""");
        var track = (StillFadeTrack)director.Asset!.Outputs[0];

        // The clips run from 1 to 2 and from 3 to 4, and the still is already held 0.1 s ahead of
        // each. Show always returns true, so it only moves the time before HoldsStill is read. The
        // last moment leaves the still held, for Stop to release.
        Assert.Equal([false, true, true, false, true],
            new[] { 0.5, 0.9, 1.5, 2.5, 2.9 }.Select(time => Show(director, time) && track.HoldsStill));
        director.Stop();

        Assert.False(track.HoldsStill);
    }

    /// <summary>
    /// All cases look at half of a one-second clip. Between a and b lies z = 10, so the prop has
    /// reached 5; two metres from a towards b give 1. With axes Z the height of 5 stays, but
    /// without a target the prop stands right on a. Deceleration is past the 10 of an even move by
    /// then.
    /// </summary>
    [Theory]
    [InlineData("", """<to begin="a" end="b"/>""", 0, 5)]
    [InlineData("", """<to begin="a" end="b" distanceType="Meter" distance="2"/>""", 0, 1)]
    [InlineData("""axes="Z" """, """<to begin="b"/>""", 5, 10)]
    [InlineData("""axes="Z" """, "", 0, 0)]
    [InlineData("""tweenType="Deceleration" """, """<to begin="b"/>""", 0, 13.93f)]
    public async Task A_move_is_measured_from_its_anchors(string fields, string to, float y, float z)
    {
        await using var player = await Session.Offline();
        var director = Stage($"""
            <TransformMoveTrack on="prop"><TransformMoveClip {fields}><from begin="a"/>{to}</TransformMoveClip></TransformMoveTrack>
            """);

        Show(director, 0.5);

        Assert.Equal(0, Vector3.Distance(new(0, y, z), director.Node.Find("prop")!.Transform.Position), 0.02);
    }

    [Fact]
    public async Task Two_copies_of_a_timeline_keep_their_own_anchors_and_arrive_even_in_long_frames()
    {
        await using var player = await Session.Offline();
        var first = Stage("""
            <TransformMoveTrack on="prop">
              <TransformMoveClip start=".1" duration=".1"><from begin="a"/><to begin="b"/></TransformMoveClip>
            </TransformMoveTrack>
            <TransformScaleTrack on="prop"><TransformScaleClip from="a" to="b"/></TransformScaleTrack>
            """);
        var second = first.Node.Clone().Get<Director>()!;
        second.Node.Find("b")!.Transform.Position = new(0, 0, 5);
        // Makes each frame nine times as long in game time, so that one frame can begin before the
        // move's 0.1 s and end after them. The prop must still arrive at b.
        Time.Scale = 9;

        first.Play();
        second.Play();
        await player.Frames(3);

        // Each prop ends at its own b, at 20 and 5, and its scale is a tenth of the distance
        // between its own anchors.
        Assert.Equal([(20, 2), (5, 0.5f)],
            new[] { first, second }.Select(director => director.Node.Find("prop")!.Transform)
                .Select(prop => (prop.Position.Z, prop.LocalScale.X)));
    }

    /// <summary>
    /// The constraint starts off, so Revert ends with it off as well. LeaveAsIs keeps what the
    /// moment of the stop had: on at 0.5 within the clip, off at 1.5 after it.
    /// </summary>
    [Theory]
    [InlineData(PostPlaybackState.Active, 1.5, true)]
    [InlineData(PostPlaybackState.Inactive, 0.5, false)]
    [InlineData(PostPlaybackState.Revert, 0.5, false)]
    [InlineData(PostPlaybackState.LeaveAsIs, 0.5, true)]
    [InlineData(PostPlaybackState.LeaveAsIs, 1.5, false)]
    public async Task A_constraint_is_on_within_clips_and_is_left_as_its_track_says(PostPlaybackState state, double stop, bool isLeftOn)
    {
        await using var player = await Session.Offline();
        var director = Stage(
            $"""<PositionConstraintTrack on="prop" postPlaybackState="{state}"><ConstraintClip/></PositionConstraintTrack>""");
        var constraint = director.Node.Below<PositionConstraint>()!;

        Show(director, stop);
        Assert.Equal(stop < 1, constraint.Enabled);
        director.Stop();

        Assert.Equal(isLeftOn, constraint.Enabled);
    }

    [Fact]
    public async Task An_animator_is_led_through_its_states_and_a_replaced_one_goes_on_where_the_other_was()
    {
        await using var player = await Session.Offline();
        var director = Stage("""
            <AnimationStateTrack>
              <AnimationStateClip duration="4" stateName="strike" speedMultiplier="2" relationAnimatorName="other" nextStateName="recover"
                                  boringWaitDuration="2" boringStateName="yawn"/>
            </AnimationStateTrack>
            """);
        var (first, second, track) = (Figure("first"), Figure("second"), director.Asset!.Outputs[0]);
        Figure("other");
        // The track names no target in the markup, so it is bound by hand before Play.
        track.Bound = first;

        director.Play();
        await player.Wait(0.3);
        Assert.Equal(("strike", 2), (first.Current().Name, first.Speed));
        track.Bound = second;
        await player.Frames(2);
        Assert.Equal(("strike", 1), (second.Current().Name, first.Speed));
        // 0.3 s at double speed are 0.6 of a clip that lasts one second; the tolerance leaves room
        // for the two frames since.
        Assert.Equal(0.6, second.Current().NormalizedTime, 0.15);
        await player.Wait(1);
        Assert.Equal("recover", second.Current().Name);
        await player.Wait(1);
        // About 2.3 s have passed, so the wait of 2 s counts from the start of the clip. Counted
        // from the end of the strike at 0.5 s, it would last until 2.5.
        Assert.Equal("yawn", second.Current().Name);

        static Animator Figure(string name)
        {
            var animator = new Scenode(name).Add<Animator>();
            animator.Controller = AnimatorController.Playing(
                [.. "idle strike recover yawn".Split(' ').Select(clip => new AnimationClip { Name = clip, Length = 1 })]);
            return animator;
        }
    }

    static Director Stage(string tracks) => Snippet.Read($"""
        <Director with="RadialBlurRenderComponent ChromaticAberrationRenderComponent GlitchNoiseRenderComponent VanticGlitchMarkerReceiver">
          <asset length="4">{tracks}</asset>
          {Around}
        </Director>
        """).Instantiate().Get<Director>()!;

    /// <summary>
    /// Returns true only so that it can stand inside an expression, as in the test of the still.
    /// </summary>
    static bool Show(Director director, double time)
    {
        director.Time = time;
        director.Evaluate();
        return true;
    }

    static T Effect<T>(Director director) where T : VolumeEffect => director.Node.Below<Volume>()!.Profile!.Get<T>()!;
}
