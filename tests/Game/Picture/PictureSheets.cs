/*
 * Holds one moment of the terrace still and changes one thing at a time: post effects, volumes,
 * render features, light, wipes, quality and cameras. Most tests get terrace and sheet from Still,
 * take a picture per change and end with SaveAndCompare, which fails if any picture looks like an
 * earlier one. Pictures meant to match another are taken through the player instead, as on the
 * sheet they would count as look-alikes. Quality levels are global, so a test that changes them
 * ends on MEDIUM.
 */
using Nerith.OvraEx;
using Nerith.Transition;
using Qel.Graphics.Lighting;
using Qel.Graphics.PostEffect.ShaderPackage;
using SkiaSharp;
using static Nerith.General.GameDefine;

namespace Nerith.Game.Tests.Picture;

/// <summary>One moment on the terrace under everything that can change its picture; see build/pictures/picture.</summary>
public sealed class PictureSheets
{
    /// <summary>
    /// Each kind is both the element that SetOf writes and the label on the sheet, so it must be a
    /// valid element name and occur once. The values have to be strong enough to change at least
    /// 0.4 percent of the pixels, the share from which the sheet tells two pictures apart.
    /// </summary>
    static readonly (string Kind, string Values)[] passes =
    [
        ("Vignetting", """
            mechanicalRadius=".75" mechanicalSmoothness=".5" mechanicalScale="1" naturalFactor="1" naturalPower="2" naturalScale=".4"
            """),
        ("Gaussian", """samplingDistance="2" weightCount="6" weightDispersion="9" """),
        ("GetLuminance", """luminanceBorder=".75" """),
        ("RadiationBlur", """centerUV=".38 .62" intensity=".7" """),
        ("Sepia", """fadeValue="1" """),
        ("Monochrome", ""),
        ("InverseColor", "")
    ];

    /// <summary>
    /// These elements stand by themselves and are shown without the wrapping that SetOf adds.
    /// </summary>
    static readonly (string Name, string Values)[] sets =
        [("BloomSet", "strength='2'"), ("LensSet", "focus='4.7' aperture='1'"), ("DistanceSet", "ranges='7, 4, 12'")];

    /// <summary>
    /// The label is cut from the text between the opening bracket and the first space, so the first
    /// entry is labelled Bloom. An entry without an attribute has no space, and the cut would
    /// throw.
    /// </summary>
    static readonly string[] volumeEffects =
    [
        """<Bloom intensity="2" threshold=".75"/>""",
        """<DepthOfField focusDistance="4.7" aperture="1" focalLength="90"/>""",
        """<ColorAdjustments hueShift="70" saturation="20"/>""",
        """<ColorCurves master="0 0, .6 .3, 1 1"/>""",
        """<LiftGammaGain lift="1 1 1.3 0" gain="1.15 .95 .7 0"/>""",
        """<ToneMapping mode="film"/>""",
        """<ChromaticAberration intensity="1"/>""",
        """<Vignette intensity=".8" smoothness=".4"/>"""
    ];

    [Fact]
    public async Task Every_post_effect_has_a_look_of_its_own()
    {
        await using var player = await Session.LoggedIn();
        var (terrace, sheet) = await Still(player, "post-effects");
        var plain = await sheet.Take("plain");
        foreach (var (kind, values) in passes)
        {
            terrace.ShowSet(SetOf(kind, values));
            await sheet.Take(kind);
        }
        foreach (var (name, values) in sets)
        {
            terrace.ShowSet($"<{name} {values}/>");
            await sheet.Take(name);
        }

        // Without an amount the lines must leave the picture as it was. This one goes round the
        // sheet, where it would be reported as looking like the plain one.
        var lines = terrace.ShowSet(SetOf("ConcentrationLine", "centerX='.38' centerY='.6'")).Below<ConcentrationLine>()!;
        Assert.Equal(0, ContactSheet.Difference(plain, await player.Picture("picture/post-effects/no lines yet")), 0.001);
        lines.LineAmount = 0.4f;
        await sheet.Take("ConcentrationLine");

        // A still texture takes the place of the film, so no video has to be played.
        terrace.ShowSet(SetOf("MovieMulti", "")).Below<MovieMulti>()!.MovieTexture = Clouds();
        await sheet.Take("MovieMulti");

        var fade = terrace.ShowSet(SetOf("CrossFade", "weight='.5'")).Below<CrossFade>()!;
        await player.Frames();
        // Frames have to run first, so that there is something to capture. The camera moves only
        // after the capture: at a weight of a half, the old view and the new one then lie over
        // each other.
        fade.ScreenCapture();
        terrace.Camera.Transform.Position = new(1, 1.55f, -2.6f);
        await sheet.Take("CrossFade");
        sheet.SaveAndCompare();
    }

    [Fact]
    public async Task Every_effect_of_volumes_and_every_render_feature_has_a_look_of_its_own()
    {
        await using var player = await Session.LoggedIn();
        var (terrace, sheet) = await Still(player, "volumes");
        await sheet.Take("plain");
        foreach (var effect in volumeEffects)
        {
            // One volume at a time: it is destroyed right after its picture, or its effect would
            // run on into the next one.
            var volume = Snippet.Read($"<Volume priority='9'><profile>{effect}</profile></Volume>").Instantiate();
            await sheet.Take(effect[1..effect.IndexOf(' ')]);
            volume.DestroyNow();
        }
        var features = RendererFeatures.Instance;
        // So many bands that some are torn at whatever moment time has stopped.
        features.GlitchNoise.Frequency = 0.25f;
        await Switched(sheet, "glitches", terrace.Stage.ActivateVanticGlitch);
        await Switched(sheet, "DiffusionFilter", on => terrace.Camera.Node.Get<DiffusionFilter>()!.Enabled = on);
        await Switched(sheet, "feature RadialBlur", on => features.RadialBlur.RadialBlurActive = on);
        await Switched(sheet, "feature ChromaticAberration", on => features.ChromaticAberration.ChromaticAberrationActive = on);
        await Switched(sheet, "feature GlitchNoise", on => features.GlitchNoise.GlitchNoiseActive = on);

        // The blur leaves its picture in a global texture when a frame is drawn. So one picture is
        // taken outside the sheet first, and only then can the glass fetch the texture and show
        // it.
        features.Blur.Active = true;
        await player.Picture("picture/volumes/grabbing");
        var glass = Snippet.Read("<Canvas><RawImage size='800 460'/></Canvas>").Instantiate().Below<RawImage>()!;
        glass.Texture = Shader.Globals.GetTexture("_GrabBlurTexture");
        await sheet.Take("feature Blur");
        glass.Node.DestroyNow();
        features.Blur.Active = false;

        // The same pane is taken twice, at the level the test began with and at HIGH, and the two
        // must differ. That is why it isn't destroyed between them.
        Snippet.Read("<FrostedGlass position='-.4 1.5 -2.6' scale='1.5 1.6 1'/>").Instantiate();
        await sheet.Take("pale glass");
        GameQualitySettings.Instance.SetQuality(QualityLevels.HIGH);
        await player.Frames();
        await sheet.Take("frosted glass");
        GameQualitySettings.Instance.SetQuality(QualityLevels.MEDIUM);
        sheet.SaveAndCompare();
    }

    [Fact]
    public async Task Times_of_day_lights_fog_and_clouds_reach_stage_and_figures()
    {
        await using var player = await Session.LoggedIn();
        var (terrace, sheet) = await Still(player, "light");
        // Members below zero are left out, so only the others are shown and need a look of their
        // own.
        foreach (var zone in Enum.GetValues<eTimezoneTypes>().Where(zone => zone >= 0))
        {
            terrace.Show(zone);
            await sheet.Take(zone.ToString());
        }
        // The lamp is lit at night, and its picture is compared with the one of the night without
        // it, taken in the loop above.
        terrace.Show(eTimezoneTypes.NIGHT);
        var lamp = Snippet.Read("""<QelLight isPointLight="true" color="#FF8030" intensity="1.3" range="6" position=".2 .8 -2"/>""")
            .Instantiate();
        await sheet.Take("QelLight");
        lamp.DestroyNow();

        terrace.Show(eTimezoneTypes.NOON);
        var (lights, air) = (QelLightManager.Instance!, Scenes.FindFirst<ShaderGlobalPropertyManager>()!);
        // Each switch goes back to a neutral value, black for the added colours and white for the
        // remap, so that the changes don't pile up from picture to picture.
        await Switched(sheet, "ambient", on => lights.GlobalAmbientColor = on ? Color.Parse("#700050") : Color.Black);
        await Switched(sheet, "shadow colour", on => lights.RealtimeShadowColor = on ? Color.Parse("#900000") : Color.Black);
        await Switched(sheet, "remap", on => lights.DiffuseReampColor = on ? Color.Parse("#505070") : Color.White);
        air.CloudMapScale.Value = 14;
        await Switched(sheet, "clouds", on => air.CloudMap.Value = on ? Clouds() : null);
        (air.FogRate.Value, air.StartDepth.Value, air.EndDepth.Value) = (1, 2, 18);
        await sheet.Take("fog");
        // The picture without fog has to differ from the thick fog just before it and, like every
        // picture on the sheet, from all earlier ones, the one of noon included.
        ShaderGlobalPropertyManager.Fog(false);
        await sheet.Take("no fog");
        sheet.SaveAndCompare();
    }

    [Fact]
    public async Task Every_wipe_goes_its_own_way_from_nothing_to_all()
    {
        await using var player = await Session.LoggedIn();
        var (_, sheet) = await Still(player, "wipes");
        var plain = await sheet.Take("plain");
        var cover = Snippet.Read("""<Canvas><RawImage with="RuleTransitionImage" ruleColor="#10203C" fill="0"/></Canvas>""")
            .Instantiate().Below<RuleTransitionImage>()!;
        await player.Frames();
        // All variants share one rule picture and are taken at the same threshold of a half, so
        // only the keyword can make them differ.
        RuleTransitionAnimation.ChangeRuleTexture(cover.RuleMaterial, Clouds());
        foreach (var rule in Enum.GetValues<RuleTextureVariantKeyWord>())
        {
            RuleTransitionAnimation.ChangeRuleVariants(cover.RuleMaterial, rule);
            cover.AnimationThreshold(0.5f);
            await sheet.Take(rule.ToString());
        }
        sheet.SaveAndCompare();

        // Whoever drives a wipe may overshoot.
        cover.AnimationThreshold(1.1f);
        // Past the end, the whole picture must be of the rule's colour: Single fails as soon as a
        // second colour is left anywhere.
        Assert.Equal(SKColor.Parse("#10203C"), Assert.Single((await player.Picture("picture/wipes/covered")).Pixels.Distinct()));
        cover.AnimationThreshold(-0.1f);
        Assert.Equal(0, ContactSheet.Difference(plain, await player.Picture("picture/wipes/gone")), 0.001);
    }

    [Fact]
    public async Task The_interface_is_the_same_however_coarse_and_blurred_the_stage_is()
    {
        await using var player = await Session.LoggedIn();
        var (terrace, _) = await Still(player, "sharp");
        var card = Snippet.Read("""<Shape style="card" size="420 120"><Text style="heading" fill="24">ミラヴェイル Miravale</Text></Shape>""");
        // The card hangs in the game's own interface and not in the scene, because the test is
        // about what the stage's resolution must not touch.
        card.Instantiate(UI.UIManager.Instance.Node.FindBelow("headerTransform"));
        var fine = await player.Picture("picture/sharp/fine");

        GameQualitySettings.Instance.SetQuality(QualityLevels.LOW);
        await player.Frames();
        (RenderQuality.Scale, terrace.Camera.Resolution) = (0.4f, 0.5f);
        // Sepia makes sure that the stage differs in more than half of the pixels. The card must
        // still match colour for colour, with no tolerance.
        terrace.ShowSet(SetOf("Sepia", "fadeValue='1'"));
        var coarse = await player.Picture("picture/sharp/coarse");
        GameQualitySettings.Instance.SetQuality(QualityLevels.MEDIUM);

        Assert.True(ContactSheet.Difference(fine, coarse) > 0.5f);
        Assert.Equal(Inside(fine), Inside(coarse));

        // Reads a block of 360 by 80 pixels row by row from (487, 335): i = 361 gives (488, 336).
        // The block is smaller than the card of 420 by 120, which keeps the card's edges, where
        // the stage may show, out of the comparison.
        static SKColor[] Inside(SKBitmap picture) =>
            [.. Enumerable.Range(0, 360 * 80).Select(i => picture.GetPixel(487 + i % 360, 335 + i / 360))];
    }

    [Fact]
    public async Task Every_level_of_quality_shows()
    {
        await using var player = await Session.LoggedIn();
        // Only the terrace is used from Still, as this sheet has two columns.
        var (terrace, _) = await Still(player, "quality");
        var sheet = new ContactSheet(player, "picture/quality", columns: 2);
        terrace.Camera.Transform.Position = new(-0.5f, 1.6f, -4);
        // The usual level comes last, and stays for other tests.
        foreach (var level in new[] { QualityLevels.LOW, QualityLevels.HIGH, QualityLevels.ULTRA, QualityLevels.MEDIUM })
        {
            GameQualitySettings.Instance.SetQuality(level);
            await sheet.Take(level.ToString());
        }
        sheet.SaveAndCompare();
    }

    [Fact]
    public async Task Figures_with_a_camera_of_their_own_look_the_same_and_still_cast_shadows()
    {
        await using var player = await Session.LoggedIn();
        var (terrace, _) = await Still(player, "cameras");
        var stage = terrace.Camera;
        // Effects are off in both pictures, so that only the split between the cameras can make
        // them differ.
        stage.HasEffects = false;
        var together = await player.Picture("picture/cameras/one");

        // The second camera hangs under the first, clears nothing and draws only the figures'
        // layer, while the first draws all the others. Field of view, near and far have to be the
        // same in both, or the figures would no longer fit the stage. Half a percent of the pixels
        // may differ, which leaves no room for missing shadows.
        var own = new Scenode("characters", stage.Node).Add<Camera>();
        (own.IsOverlay, own.Clear, own.CullingMask) = (true, ClearMode.Nothing, Layers.Mask((int)LayerType.EventChara));
        (own.FieldOfView, own.Near, own.Far) = (stage.FieldOfView, stage.Near, stage.Far);
        (stage.Stack, stage.CullingMask) = ([own], ~own.CullingMask);
        terrace.Near.Node.SetLayer((int)LayerType.EventChara);
        terrace.Far.Node.SetLayer((int)LayerType.EventChara);
        Assert.InRange(ContactSheet.Difference(together, await player.Picture("picture/cameras/two")), 0, 0.005f);
    }

    [Fact]
    public async Task A_frame_on_the_terrace_leaves_no_garbage()
    {
        await using var player = await Session.LoggedIn();
        var terrace = await Terrace.Open(player);
        terrace.ShowSet("<DistanceSet/>");
        // With drawing on, the measured steps include the rendering. Three frames run beforehand,
        // so that what is set up once doesn't count.
        Loop.IsDrawing = true;
        await player.Frames(3);

        // The least of several frames: a download may end in one of them.
        Assert.Equal(0, Enumerable.Range(0, 8).Min(static _ =>
        {
            // Counts what this thread allocates during one step of a thirtieth of a second. At
            // least one of the eight steps must get by without a single byte.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Loop.Step(1 / 30f);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
    }

    /// <summary>
    /// Opens the terrace and only then stops time, so whatever differs between two pictures comes
    /// from the test and not from movement. The pictures go under "picture/" and the given name.
    /// </summary>
    static async Task<(Terrace, ContactSheet)> Still(TestPlayer player, string name)
    {
        var terrace = await Terrace.Open(player);
        Time.Scale = 0;
        return (terrace, new ContactSheet(player, $"picture/{name}"));
    }

    /// <summary>
    /// Takes the picture between on and off. The callback must undo with false all that it did with
    /// true, or the next picture shows both changes.
    /// </summary>
    static async Task Switched(ContactSheet sheet, string label, Action<bool> change)
    {
        change(true);
        await sheet.Take(label);
        change(false);
    }

    /// <summary>
    /// Wraps one pass in a PostEffectSet: kind becomes the element, values its attributes, and an
    /// input selector that asks for the source colour its child. The values may be empty, as for
    /// Monochrome.
    /// </summary>
    static string SetOf(string kind, string values) =>
        $"<PostEffectSet><{kind} {values}><inputRTSelecter sourceColorTexture='true'/></{kind}></PostEffectSet>";

    /// <summary>Blots from black to white, without a seam.</summary>
    static Texture Clouds()
    {
        using var surface = SKSurface.Create(new SKImageInfo(256, 256));
        // The fixed seed gives the same blots in every run, and the tile size equals the
        // picture's, so the edges meet. The matrix makes grey out of red alone, as 4 times red
        // minus 1.5: 0.375 becomes black, 0.5 stays 0.5 and 0.625 becomes white. Alpha is set to 1
        // throughout.
        using var paint = new SKPaint
        {
            Shader = SKShader.CreatePerlinNoiseFractalNoise(1 / 64f, 1 / 64f, 3, 1, new SKSizeI(256, 256)),
            ColorFilter = SKColorFilter.CreateColorMatrix([4, 0, 0, 0, -1.5f, 4, 0, 0, 0, -1.5f, 4, 0, 0, 0, -1.5f, 0, 0, 0, 0, 1])
        };
        surface.Canvas.DrawPaint(paint);
        return new Texture(surface.Snapshot());
    }
}
