/*
 * Plays a timeline that drives picture passes, a cover, a set switch and a moving prop, and checks
 * what it leaves on its targets. Stage builds the scene from two markup texts and hands back the
 * director. The tests then either play it against the clock or set Time and call Evaluate, which
 * applies one exact moment without waiting. Pass and Range read the results from the live scene by
 * name, and Values gathers them in one array so that two moments can be compared.
 */
using Nerith.Transition;
using Qel.Graphics.PostEffect;
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Nerith.Game.Tests.Picture;

public sealed class PictureTrackTests
{
    /// <summary>Every kind of track over one second, in a timeline of two.</summary>
    const string Everything = """
        <Director>
          <asset length="2">
            <PostEffectVignettingTrack on="rim">
              <PostEffectVignettingClip startMechanicalRadius="1" endMechanicalRadius=".6"
                                        endMechanicalSmoothnes=".8" endMechanicalScale="1"/>
            </PostEffectVignettingTrack>
            <PostEffectGaussianTrack on="narrow">
              <PostEffectGaussianClip endWeightCount="8" endSamplingDistance="10"/>
            </PostEffectGaussianTrack>
            <PostEffectGetLuminanceTrack on="luminance">
              <PostEffectGetLuminanceClip startLuminanceBorder="1" endLuminanceBorder=".5"/>
            </PostEffectGetLuminanceTrack>
            <PostEffectBloomBlendTrack on="bloom"><PostEffectBloomBlendClip endColorContrast="3"/></PostEffectBloomBlendTrack>
            <PostEffectDofBlendTrack on="distance"><PostEffectDofBlendClip endListDepthRange="4 5 6"/></PostEffectDofBlendTrack>
            <PostEffectRadiationBlurTrack on="rush">
              <PostEffectRadiationBlurClip startCenterUV=".5" endCenterUV=".5" endIntensity=".5"/>
            </PostEffectRadiationBlurTrack>
            <PostEffectSepiaTrack on="memory"><PostEffectSepiaClip/></PostEffectSepiaTrack>
            <CrossFadeTrack on="fade"><CrossFadeClip startWeight="1"/></CrossFadeTrack>
            <PostEffectManagerTrack on="camera">
              <PostEffectManagerClip showPostEffectSet="glow" start=".7" duration=".3"/>
            </PostEffectManagerTrack>
            <RuleTransitionTrack on="cover">
              <RuleTransitionClip ruleTextureVariantKey="__RULEKEY_FOUR__" mainColor="#10203C" duration="1.8"/>
            </RuleTransitionTrack>
            <Transform2Track on="prop">
              <Transform2Clip><position end="0 2 0"/><angle end="0 40 0" easingPattern="QuadraticIn"/></Transform2Clip>
            </Transform2Track>
          </asset>
          <PostEffectSet name="usual">
            <CrossFade name="fade" active="false"><inputRTSelecter sourceColorTexture="true"/></CrossFade>
            <RadiationBlur name="rush"><inputRTSelecter effectBase="fade"/></RadiationBlur>
            <Sepia name="memory"><inputRTSelecter effectBase="rush"/></Sepia>
            <Vignetting name="rim"><inputRTSelecter effectBase="memory"/></Vignetting>
          </PostEffectSet>
          <BloomSet name="glow"/>
          <DistanceSet/>
          <Node name="prop" position="1 0 0"/>
        </Director>
        """;

    /// <summary>
    /// The cover lies in a canvas of its own, outside the director's markup. Its fill of 0 is the
    /// open state that Range reads again once a wipe is over.
    /// </summary>
    const string Cover = """<Canvas><RawImage name="cover" with="RuleTransitionImage" fill="0"/></Canvas>""";

    /// <summary>
    /// Stop, called while clips are running, must undo each of them. The proof has two halves: at
    /// 0.8 seconds no value may equal its snapshot, and after Stop all of them must, so a track
    /// that does nothing cannot pass unnoticed.
    /// </summary>
    [Fact]
    public async Task A_timeline_that_ends_in_the_middle_puts_everything_back()
    {
        await using var player = await Session.LoggedIn();
        // The time scale of 0 set next holds the scene still for the picture comparison, while the
        // unscaled clock lets the director run on regardless.
        var director = await Stage(player, (await Terrace.Open(player)).Camera);
        (Time.Scale, director.Clock) = (0, DirectorClock.Unscaled);
        var sheet = new ContactSheet(player, "picture/timeline", columns: 3);
        var (plain, before) = (await sheet.Take("before"), Values(director));

        director.Play();
        await player.WaitFor(() => director.Time >= 0.55, "the middle");
        await sheet.Take("within");
        // The manager's clip covers 0.7 to 1.0 seconds, so at 0.55 the usual set is still shown
        // and only here has that value changed too. Past 1.0 the one-second clips would be over.
        await player.WaitFor(() => director.Time >= 0.8, "the other set");
        await sheet.Take("another set");
        Assert.All(before.Zip(Values(director)), pair => Assert.NotEqual(pair.First, pair.Second));
        director.Stop();

        Assert.Equal(before, Values(director));
        Assert.Equal(0, ContactSheet.Difference(plain, await player.Picture("picture/timeline/after")), 0.001);
        sheet.SaveAndCompare();
    }

    /// <summary>
    /// Running to the end differs from Stop: passes keep what their clips reached, sepia 1 and
    /// distance 10, while the shown set, the cover and the fade pass's active state are as they
    /// were before. The cover's clip lasts 1.8 of the 2 seconds, so it is over before the director
    /// stops.
    /// </summary>
    [Fact]
    public async Task A_timeline_that_is_played_out_leaves_its_last_values_but_no_cover_and_no_other_set()
    {
        await using var player = await Session.Offline();
        var director = await Stage(player, new Scenode("camera").Add<Camera>());
        director.Play();
        await player.WaitFor(() => director.State == DirectorState.Stopped, "the end");

        Assert.Equal((1, 10, false),
            (Pass<Sepia>("memory").FadeValue, Pass<Gaussian>("narrow").SamplingDistance, Pass<CrossFade>("fade").IsActive));
        Assert.Equal([4, 5, 6], Pass<DofBlend>("distance").ListDepthRange);
        Assert.Equal(("usual", 0), (Pass<PostEffectManager>("camera").ShowPostEffectSet!.Node.Name, Range));
    }

    /// <summary>
    /// The distance runs from 0 to 10 and is due a tenth of a second before the clip ends, with at
    /// least a tenth for the way. So 0.45 / (1 - 0.1) is half way and gives 5, and a duration of
    /// 0.15 would leave 0.05 but takes 0.1, where 0.05 is half way again. EaseInQuart at half way
    /// gives 0.5^4 × 10 = 0.625, inside the tolerance of 0.15.
    /// </summary>
    [Theory]
    [InlineData(EaseType.Linear, 1, 0.45, 5)]
    [InlineData(EaseType.Linear, 1, 0.9, 10)]       // it has arrived a tenth of a second early
    [InlineData(EaseType.Linear, 0.15, 0.05, 5)]    // and a short clip takes that tenth
    [InlineData(EaseType.Constant, 1, 0, 10)]
    [InlineData(EaseType.EaseInQuart, 1, 0.45, 0.6)]
    [InlineData(EaseType.EaseOutQuart, 1, 0.45, 9.15)]
    public async Task A_clip_goes_from_its_start_to_its_end_along_its_curve(EaseType ease, double duration, double time, double expected)
    {
        await using var player = await Session.Offline();
        var director = await Stage(player, new Scenode("camera").Add<Camera>());
        var clip = director.Asset!.Outputs.OfType<PostEffectGaussianTrack>().Single().Clips[0];
        (clip.PostEffectAnime.EaseType, clip.Duration, director.Time) = (ease, duration, time);
        director.Evaluate();
        Assert.Equal(expected, Pass<Gaussian>("narrow").SamplingDistance, 0.15);
        Assert.Equal((8, "Gaussian"), (Pass<Gaussian>("narrow").WeightCount, clip.Name));
    }

    /// <summary>
    /// The ease-in spans 1.8 seconds, so at 0.9 the weight is 0.5, and it enters three times. The
    /// clip would have arrived by 0.9, but at half speed it is at 0.5; the aim of 1 drops to 0.5,
    /// giving 0.25; and the result is halved to 0.125. Outputs[0] is the vignetting track only
    /// because the markup names it first.
    /// </summary>
    [Fact]
    public async Task Half_the_weight_slows_a_vignette_lowers_its_aim_and_halves_the_result()
    {
        await using var player = await Session.Offline();
        var director = await Stage(player, new Scenode("camera").Add<Camera>());
        (director.Asset!.Outputs[0].Clips[0].EaseIn, director.Time) = (1.8, 0.9);
        director.Evaluate();
        Assert.Equal(0.125, Pass<Vignetting>("rim").MechanicalScale, 0.001);
    }

    /// <summary>
    /// FADE_OUT takes the cover from 1 down to 0. A duration of 1.8 leaves 1.7 seconds for the way,
    /// so 0.425 is a quarter of it and Range reads 1 - 0.25 = 0.75.
    /// </summary>
    [Fact]
    public async Task A_wipe_out_comes_down_from_full_cover_and_a_rebound_track_lets_go()
    {
        await using var player = await Session.Offline();
        var director = await Stage(player, new Scenode("camera").Add<Camera>());
        var clip = director.Asset!.Outputs.OfType<RuleTransitionTrack>().Single().Clips[0];
        (clip.FadeType, director.Time) = (FadeType.FADE_OUT, 0.425);
        director.Evaluate();
        Assert.Equal(0.75, Range, 0.001);
        Assert.Equal("OUT", clip.Name);

        // Only the target changes here, not the time. On the next Evaluate the old target is back
        // at a count of 4 and the new one has the clip's 8.
        director.Asset.Outputs.OfType<PostEffectGaussianTrack>().Single().Bound = Pass<Gaussian>("wide");
        director.Evaluate();
        Assert.Equal((4, 8), (Pass<Gaussian>("narrow").WeightCount, Pass<Gaussian>("wide").WeightCount));
    }

    static float Range => Pass<RuleTransitionImage>("cover").RuleMaterial!.Get("_Range").X;

    /// <summary>
    /// Inactive components are searched too, because the fade pass starts asleep. A name that
    /// matches nothing throws at First.
    /// </summary>
    static T Pass<T>(string name) where T : Component => Scenes.FindAll<T>(inactive: true).First(found => found.Node.Name == name);

    /// <summary>
    /// The cover exists before the tracks that name it are created, and the director goes below the
    /// camera, where Values later looks upwards for the manager. That manager is added only after
    /// the markup is read, so SetReference has to bind the camera track by hand.
    /// </summary>
    static async Task<Director> Stage(TestPlayer player, Camera camera)
    {
        Snippet.Read(Cover).Instantiate();
        var director = Snippet.Read(Everything).Instantiate(camera.Node).Get<Director>()!;
        director.SetReference("camera", camera.Node.Add<PostEffectManager>());
        await player.Frames();
        return director;
    }

    /// <summary>
    /// Entries are compared by position, and the stopping test demands that each has changed by 0.8
    /// seconds, so a value that no clip moves would fail it. The depth range is read as a single
    /// number, which keeps its old value when the live list changes.
    /// </summary>
    static object[] Values(Director director) =>
    [
        Pass<Vignetting>("rim").MechanicalRadius, Pass<Gaussian>("narrow").WeightCount, Pass<GetLuminance>("luminance").LuminanceBorder,
        Pass<BloomBlend>("bloom").ColorContrast, Pass<DofBlend>("distance").ListDepthRange[2], Pass<RadiationBlur>("rush").CenterUV,
        Pass<Sepia>("memory").FadeValue, Pass<CrossFade>("fade").Weight, Pass<CrossFade>("fade").IsActive,
        director.Node.Above<PostEffectManager>()!.ShowPostEffectSet!, Range,
        Pass<RuleTransitionImage>("cover").RuleMaterial!.Get("_MainColor"),
        director.Node.Find("prop")!.Transform.LocalPose
    ];
}
