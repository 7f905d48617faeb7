/*
 * Checks the chain of post effects by drawing small scenes and looking at the colour of one pixel,
 * or at the numbers that passes send to shaders and shadow settings. Each test writes its cameras
 * as markup, and Start builds them and returns the manager. Shows then compares the drawn colour
 * with the expected one. The scenes use plain colours, so the work of a chain can be reckoned by
 * hand.
 */
using System.Numerics;
using Qel.Graphics.PostEffect;
using Qel.Graphics.PostEffect.ShaderPackage;
using SkiaSharp;

namespace Nerith.Game.Tests.Picture;

public sealed class PostEffectTests
{
    /// <summary>
    /// Makes a pass read the camera's picture instead of another pass. A pass with neither this nor
    /// an effectBase has no input and reports an error.
    /// </summary>
    const string FromCamera = "<inputRTSelecter sourceColorTexture='true'/>";

    /// <summary>Red, which one pass turns to cyan and the next to a light grey.</summary>
    const string RedCamera = $"""
        <Camera clear="color" background="#FF0000" with="PostEffectManager" ATTRIBUTES>
          <PostEffectSet name="set">
            <InverseColor name="inverse">{FromCamera}</InverseColor>
            <Node name="no pass"/>
            <Monochrome name="grey"><inputRTSelecter effectBase="inverse"/></Monochrome>
          </PostEffectSet>
        </Camera>
        """;

    /// <summary>
    /// The index counts passes only, so the plain node between them takes no place: 0 is the
    /// inversion, 1 the grey. Indices out of range go to the nearest end, 99 to 1 and -5 to 0. Cyan
    /// turns to a grey of 0.701 × 255 = 179 (#B3) and red to 0.299 × 255 = 76 (#4C), so the grey
    /// tells whether the inversion ran before it.
    /// </summary>
    [Theory]
    [InlineData(99, "", true, "#B3B3B3")]
    [InlineData(-5, "", true, "#00FFFF")]
    [InlineData(1, "inverse", true, "#4C4C4C")]   // a pass that sleeps hands its input on
    [InlineData(1, "grey", true, "#00FFFF")]
    [InlineData(1, "set", true, "#FF0000")]
    [InlineData(1, "", false, "#FF0000")]
    public async Task Passes_draw_in_their_order_up_to_the_shown_one(int shown, string asleep, bool isEnabled, string expected)
    {
        await using var player = await Session.Offline();
        // The placeholder has to go even when nothing takes its place, as a bare word among
        // attributes is not valid XML.
        var manager = await Start(player, RedCamera.Replace("ATTRIBUTES", ""));
        (manager.ShowPackageIndex, manager.EnablePostEffect) = (shown, isEnabled);
        manager.Node.FindBelow(asleep)?.ActiveSelf = false;
        await Shows(player, expected);
    }

    /// <summary>
    /// The first camera's passes end at #B3B3B3 and the second inverts that: 255 - 179 = 76, which
    /// is #4C. The second also takes over the far plane of 77, which its own markup does not set.
    /// </summary>
    [Fact]
    public async Task A_second_camera_goes_on_with_what_the_first_has_kept()
    {
        await using var player = await Session.Offline();
        await Start(player, $"""
            <Node>
              {RedCamera.Replace("ATTRIBUTES", "name='first' isOutputRT='true' far='77'")}
              <Camera name="second" order="1" clear="depth" with="PostEffectManager" inputTexture="first">
                <PostEffectSet><InverseColor>{FromCamera}</InverseColor></PostEffectSet>
              </Camera>
            </Node>
            """);
        await Shows(player, "#4C4C4C");
        Assert.Equal(77, Scenes.FindNode("second")!.Get<Camera>()!.Far);
    }

    [Fact]
    public async Task Pictures_follow_the_camera_s_size_and_an_empty_set_or_a_resting_manager_shows_the_plain_one()
    {
        await using var player = await Session.Offline();
        var manager = await Start(player, $"""
            <Camera clear="color" background="#FF0000" with="PostEffectManager">
              <PostEffectSet name="set">
                <InverseColor isDisplaySizeTexture="false" outputRTSize="0 256" outputRTScale=".5">{FromCamera}</InverseColor>
              </PostEffectSet>
              <PostEffectSet name="empty"/>
            </Camera>
            """);
        manager.PostCamera!.Target = new RenderTexture(1280, 720);
        await player.Picture("picture/checks/size");
        var output = manager.Node.Below<InverseColor>()!.OutputRenderTexture!;
        // An outputRTSize of 0 means the camera's own size, and the scale applies afterwards:
        // (1280, 256) × 0.5 gives 640 by 128.
        Assert.Equal((1280, 640, 128), (manager.CameraColorTexture!.Width, output.Width, output.Height));

        (manager.PostCamera.Target, manager.Enabled) = (null, false);
        await Shows(player, "#FF0000");
        manager.Enabled = true;
        await Shows(player, "#00FFFF");
        manager.ShowPostEffectSet = manager.Node.Find("empty")!.Get<PostEffectSet>();
        await Shows(player, "#FF0000");
    }

    /// <summary>
    /// The passes have the indices 0 to 3 in the order of the markup, DofBlend being the last. It
    /// has three depth ranges for two blurred inputs, because it demands one more range than
    /// inputs.
    /// </summary>
    [Fact]
    public async Task Passes_send_what_their_optics_say_and_keep_shadows_in_focus()
    {
        await using var player = await Session.Offline();
        var manager = await Start(player, $"""
            <Camera clear="color" with="PostEffectManager QelLightManager" keyLight="sun">
              <Light name="sun"/>
              <PostEffectSet>
                <Gaussian name="blur" weightCount="3" weightDispersion="1">{FromCamera}</Gaussian>
                <CocCalculator focusWidth="50" focusDistance="10" aperture="5.6">
                  <inputRTSelecter sourceDepthTexture="true"/>
                </CocCalculator>
                <Sepia>{FromCamera}</Sepia>
                <DofBlend listDepthRange="10, 30, 60">
                  {FromCamera}<inputDepthRT sourceDepthTexture="true"/>
                  <listInputBlurRT><InputRTSelecter effectBase="blur"/><InputRTSelecter effectBase="blur"/></listInputBlurRT>
                </DofBlend>
              </PostEffectSet>
            </Camera>
            """);
        manager.PostCamera!.Target = new RenderTexture(96, 1080);
        await player.Picture("picture/checks/optics");

        // For a count of 3 and a dispersion of 1 the weights are e^(-x²/2) at x = 0, 1 and 2, that
        // is 1, 0.6065 and 0.1353, each divided by 2.4837. They are laid out as two mirrored
        // halves, and the seventh entry is 0.
        float[] bell = [0.0545f, 0.2442f, 0.4026f, 0.4026f, 0.2442f, 0.0545f, 0];
        Assert.Equal(bell, manager.Node.Below<Gaussian>()!.Weights.Take(7).Select(weight => MathF.Round(weight, 4)));
        Assert.Equal(9.35e-4, Shader.Globals.GetFloat("_LensCoeff"), 1e-6);
        Assert.Equal(108, Shader.Globals.GetFloat("_MaxCoc"), 0.01);
        Assert.Equal(0, Vector2.Distance(new(8.2976f, 0.25f), new(RenderQuality.ShadowDistance, RenderQuality.ShadowSplit)), 0.001);
        Assert.True(ShaderFinder.IsSepia());

        // Sepia is put to sleep, and index 2 ends the chain before DofBlend. With both out of the
        // picture, the shadow distance and split read 40 and 0.3 and IsSepia is false, so nothing
        // of theirs may stay behind in these shared settings.
        manager.Node.Below<Sepia>()!.Node.ActiveSelf = false;
        manager.ShowPackageIndex = 2;
        await player.Picture("picture/checks/optics");
        Assert.Equal((40, 0.3f, false), (RenderQuality.ShadowDistance, RenderQuality.ShadowSplit, ShaderFinder.IsSepia()));
    }

    /// <summary>
    /// The messages say in turn that nothing is set in the pass's InputRTSelecter, that the number
    /// of blend textures must be 3, and that the number of depth ranges is not the number of inputs
    /// plus one. They are compared literally.
    /// </summary>
    [Theory]
    [InlineData("<Monochrome name='x'/>", "xにはInputRTSelecterに何も指定がありません。")]
    [InlineData($"<BloomBlend name='x'>{FromCamera}</BloomBlend>", "xのブレンドテクスチャ数を[3]に設定して下さい")]
    [InlineData($"<DofBlend name='x'>{FromCamera}<inputDepthRT sourceDepthTexture='true'/></DofBlend>",
        "DofBlendのxにおいて、listDepthRangeの数が(listInputRTEffect+1)に一致していません。")]
    public async Task A_pass_that_is_wired_wrongly_says_so_and_nothing_else_fails(string pass, string error)
    {
        await using var player = await Session.Offline();
        await Start(player, $"<Camera clear='color' with='PostEffectManager'><PostEffectSet>{pass}</PostEffectSet></Camera>");
        await player.Picture("picture/checks/wrong");
        // Distinct folds repeats of the same message. What is left must be this one text, so an
        // error of another kind fails the test as well.
        Assert.Equal([error], Robot.Logged.TakeErrors().Distinct());
    }

    /// <summary>
    /// Below has to find the manager on the root as well as deeper down, since most markups start
    /// with the camera but one starts with a plain node.
    /// </summary>
    static async Task<PostEffectManager> Start(TestPlayer player, string xml)
    {
        var manager = Snippet.Read(xml).Instantiate().Below<PostEffectManager>()!;
        await player.Frames();
        return manager;
    }

    /// <summary>
    /// One pixel is enough because the scenes are filled with a single colour. The differences of
    /// the three channels may add up to 3, which allows for rounding but keeps the expected colours
    /// apart.
    /// </summary>
    static async Task Shows(TestPlayer player, string expected)
    {
        var (seen, wanted) = ((await player.Picture("picture/checks/colour")).GetPixel(600, 400), SKColor.Parse(expected));
        Assert.True(Math.Abs(seen.Red - wanted.Red) + Math.Abs(seen.Green - wanted.Green) + Math.Abs(seen.Blue - wanted.Blue) <= 3,
            $"It is {seen}.");
    }
}
