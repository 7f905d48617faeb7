/*
 * Runs short scripts of stage, camera, object, picture and sound commands and checks the resulting
 * state of the engine. Most tests call Open, which plays an empty 3D story, and then Play, which
 * appends the end of the scenario to some rows and returns when it is reached. What the rows have
 * set up outlasts that end, so later calls of Play build on earlier ones and their order matters.
 * Tests that must look at a story while it runs call Story.Begin themselves and wait for a
 * condition.
 */
using System.Numerics;
using Nerith.ADV;
using Nerith.Auralis;
using Nerith.EventMacro;

namespace Nerith.Game.Tests;

/// <summary>
/// Effects of the commands for stage, camera, objects and pictures that cannot be judged from a picture.
/// </summary>
public class StageCommandTests
{
    const string Things = "Assets/AssetBundle/Scenario/EventMacro/Prefab", Picture = "Assets/AssetBundle/UI/BG/Main_001.png";

    static ADVCmds Host => Story.Host;

    [Fact]
    public async Task The_camera_goes_where_the_last_move_says_and_patterns_load_in_turn()
    {
        await using var player = await Open();
        // The second move starts while the first still has time to run, and has to win. A turn of
        // 90 degrees about Y makes the camera look along X.
        await Play(player, "MOVE_CAMERA_A | | 10 | 9,9,9\nMOVE_CAMERA fov=50 | | 20 | 1,2,3 | 0,90,0");
        Near(new(1, 2, 3), Camera.Main!.Transform.Position);
        Near(Vector3.UnitX, Camera.Main.Transform.Forward);
        Assert.Equal(50, Camera.Main.FieldOfView);

        // The named shot brings its own field of view of 40, which overrides the 50 in the row.
        await Play(player, "MOVE_CAMERA fov=50 | | 4 | Wide");
        Assert.Equal(40, Camera.Main.FieldOfView);

        // Both patterns are requested without waiting. Each callback notes the pattern set at that
        // moment, so BRIEFING comes first only if the second request waits for the first to
        // finish.
        var told = new List<string>();
        Host.Locator.SetPositionPattern("BRIEFING", () => told.Add(Host.Locator.PositionPattern));
        Host.Locator.SetPositionPattern("BG2D", () => told.Add(Host.Locator.PositionPattern));
        await player.WaitFor(static () => Host.Locator.IsReady, "both patterns");
        Assert.Equal(["BRIEFING", "BG2D"], told);
    }

    [Fact]
    public async Task Removing_a_stage_restores_light_and_post_processing_of_the_one_before()
    {
        await using var player = await Open();
        // Bloom is switched off before there is a stage, so the setting has to reach the profile
        // that the stage brings along.
        await Play(player, "BLOOM_ACTIVE | false\nSTAGE name=3 | main | 0,0,0 | Night");
        // These values of the night stage are kept for comparison after a second stage has come
        // and gone.
        var (hall, look) = (Scenes.Active, Host.PostProcess.GetSetting(PostProcessVolumeType.Stage)!);
        var (profile, lamps) = (look.CurrentProfile, Shader.Globals.GetColor("_Lamps"));
        Assert.Equal("night", Atmosphere.Current!.Mood);
        Assert.False(profile!.Get<Bloom>()!.IsOn);

        await Play(player, "STAGE name=5 | main | 0,0,0");
        Assert.NotSame(profile, look.CurrentProfile);
        Assert.Equal(Color.White, look.ColorAdjustments!.Filter.Value);

        // The preload must leave a stage alone that is in use.
        await Play(player, "STAGEOUT name=5\nLOADING\nLOADING_HIDE\nSTAGE name=3 | tea | 0,0,0");
        Assert.Equal(lamps, Shader.Globals.GetColor("_Lamps"));
        // Without a time the row goes back to noon, on the same scene and the same profile object;
        // only the mood changes.
        await Play(player, "STAGE_TIME name=3");
        Assert.Same(hall, Scenes.Active);
        Assert.Same(profile, look.CurrentProfile);
        Assert.Equal("noon", Atmosphere.Current.Mood);

        await Play(player, "QUAKE | ALL | 60 | 80\nWAIT | 6\nQUAKE | POP | 2\nWAIT | 10");
        // The comparison is exact: a quake that ends must not leave the stage even slightly
        // displaced.
        Assert.Equal(Vector3.Zero, Host.MapModel.Find("stage003")!.Top.Transform.LocalPosition);

        // With the last stage gone, the scene of the host is active again and the original profile
        // is back.
        await Play(player, "STAGEOUT name=3\nWAIT | 2");
        Assert.Same(Host.Node.Scene, Scenes.Active);
        Assert.Same(look.OriginProfile, look.CurrentProfile);
    }

    [Fact]
    public async Task A_story_has_its_own_resolution_also_after_a_stage_has_applied_the_quality()
    {
        await using var player = await Open();
        // The rate must be set before STAGE, so that the later SetQuality meets a story already
        // running at 0.5 and has to leave it there.
        EventMacroSettings.Instance.RESOLURION_MEDIUM_RATE = 0.5f;

        await Play(player, "STAGE name=3 | main | 0,0,0\nWAIT | 2");
        // Every stage's camera does this in its first frame.
        GameQualitySettings.Instance.SetQuality(QualityLevels.MEDIUM);

        Assert.Equal(0.5f, RenderQuality.Scale);
    }

    [Fact]
    public async Task The_tone_of_the_cast_leaves_the_stage_alone_and_outlasts_it()
    {
        await using var player = await Open();
        // The tone is given before stage and cast exist, so it has to be kept for a character who
        // arrives later. FI with 0 clears the picture for the samples.
        await Play(player, """
            COLORGRADING_TONE name=Chara | 0,0,255,255
            STAGE name=2 | main | 0,0,0
            STAY name=1 position=C1
            FI | ALL | 0
            """);
        var face = Host.FindTargetTransform(ADVCmds.TargetTransformType.CHARA, "1", "Face")!;
        var cheek = Camera.Main!.WorldToViewport(face.Position - Vector3.UnitY * 0.05f).AsVector2();
        // The tone 0,0,255 takes the red out of the cheek, while the corner at 0.15 shows the
        // stage and keeps its red. Without the tone the cheek gets its red back.
        Assert.InRange(await Red(cheek), 0, 50);
        Assert.InRange(await Red(new(0.15f, 0.15f)), 80, 255);
        await Play(player, "COLORGRADING_ACTIVE name=Chara | false");
        Assert.InRange(await Red(cheek), 150, 255);

        async Task<int> Red(Vector2 at)
        {
            using var look = await player.Look();
            using var pixels = SkiaSharp.SKBitmap.FromImage(look);
            // The viewport counts its height from below and the image from above, so Y is turned
            // round.
            return pixels.GetPixel((int)(at.X * look.Width), (int)((1 - at.Y) * look.Height)).Red;
        }
    }

    [Fact]
    public async Task The_wayside_passes_at_the_speed_of_the_walk_and_waits_while_the_story_does()
    {
        await using var player = await Open();
        await Play(player, "STAGE name=13 | main | 0,0,0");
        var road = Host.FindTargetTransform(ADVCmds.TargetTransformType.STAGE, "13", "road")!;
        Assert.Equal(0, await Passed(), 0.01);
        await Play(player, "STAGE_ANIM name=13 | WALK_START | 2 | | 0");
        Assert.Equal(2, await Passed(), 0.15);
        Host.Pause(true);
        Assert.Equal(0, await Passed(), 0.01);
        Host.Pause(false);
        // The stop takes 6, and the wait of 12 lets it finish before the road is measured again.
        await Play(player, "STAGE_ANIM name=13 | WALK_STOP | | | 6\nWAIT | 12");
        Assert.Equal(0, await Passed(), 0.01);

        async Task<float> Passed()
        {
            var before = road.LocalPosition.Z;
            await player.Wait(1);
            // The road repeats every 10 units. If it jumps from 9 to 1, the difference of -8
            // becomes 2, the distance really walked. This holds for less than 5 units in the
            // measured second.
            return MathF.IEEERemainder(road.LocalPosition.Z - before, 10);
        }
    }

    [Fact]
    public async Task Time_can_be_eased_to_a_stop_and_out_of_it_and_keeps_what_somebody_else_has_done()
    {
        await using var player = await Open();
        await player.WaitForEnd();
        // The tap wait behind TIME_SCALE 0 must be reached although time stands still, so the
        // easing cannot depend on scaled time.
        Story.Begin("TIME_SCALE | 0 | 12\nWAIT | TAP\nTIME_SCALE | 0.5 | 12\nWAIT | TAP\nSCENARIO | END");
        await player.WaitFor(static () => Time.Scale == 0 && Host.ScenarioExecutor.IsWaiting(WaitKind.ByClick), "time to stop");
        await player.TapPicture();
        await player.WaitFor(static () => Time.Scale == 0.5f, "time to go on");
        // Somebody else triples the scale of 0.5 to 1.5, and the system scale of 2 has to multiply
        // that to 3. A story that simply wrote its own value would lose the factor of three.
        Time.Scale *= 3;
        Host.FlashVariable.SystemTimeScale = 2;
        await player.Frames(3);
        Assert.Equal(3, Time.Scale);

        // The scale is put to 1 from outside, and the end of the story must leave it there.
        Time.Scale = 1;
        await player.TapPicture();
        await player.WaitForEnd();
        await player.Frames(3);
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public async Task Waits_for_objects_end_even_if_the_object_is_missing_or_removed()
    {
        await using var player = await Open();
        var things = Host.PrefabManager;
        var ends = 0;
        // The object is removed before it can have loaded, yet its callback has to come once, or a
        // script waiting for it would hang.
        things.Add("early", $"{Things}/Basket.prefab", PrefabAddSpace.Default, () => ends++);
        things.Del("early");
        // A move of an unknown object must not stop the script. The second SET_PREFAB replaces the
        // first gem. The second move makes the first jump to its end at 5,0,0, and has covered
        // next to nothing of its own 6000 when the rows end.
        await Play(player, $"""
            MOVE_PREFAB name=nobody position=1,1,1
            SET_PREFAB name=gem position=0,1,0 | {Things}/Memory.prefab
            SET_PREFAB name=gem | {Things}/Basket.prefab | | | 2,2,2
            MOVE_PREFAB_A name=gem position=5,0,0 | | 600
            MOVE_PREFAB_A name=gem position=5,0,4 | | 6000
            PREFAB_TIME_SCALE name=gem | 0.5 | 6
            """);
        Assert.Equal(1, ends);
        var gem = Assert.Single(Host.StageRoot.AllBelow<PrefabScript>());
        Near(new(5, 0, 0), gem.Transform.Position);
        Assert.Equal(new Vector3(2), gem.Transform.LocalScale);

        Host.Pause(true);
        Assert.Equal(0, gem.Node.Get<Animator>()!.Speed);
        Host.Pause(false);
        // After a pause the animator must return to the 0.5 the script has set, not to 1.
        Assert.Equal(0.5f, gem.Node.Get<Animator>()!.Speed);

        var portrait = $"SKIT_PREFAB name=face | {Things}/Portrait.prefab | UICenter | | 3";
        // The same name is used twice, and the second portrait has to replace the first: two
        // cameras are left, the main one and that of a single portrait.
        await Play(player, $"{portrait}\n{portrait}");
        Assert.Equal(2, Scenes.FindAll<Camera>().Count(static camera => !camera.IsInterface));
        await Play(player, "DEL_PREFAB name=face\nWAIT | 4");
        Assert.Single(Scenes.FindAll<Camera>(), static camera => !camera.IsInterface);

        var lamp = $"SET_PREFAB name=lamp | {Things}/Lantern.prefab";
        // The lamp hangs on the hand of character 3 when she is removed. Setting it again under
        // the same name must work all the same.
        await Play(player, $"{lamp}\nATTACH_PREFAB name=lamp | CHARA | 3 | SK_R_Weapon\nMEMOUT name=3\n{lamp}");
        Assert.NotNull(things.GetTransform("lamp"));
    }

    [Fact]
    public async Task A_thing_grows_flies_in_an_arc_and_shrinks_away()
    {
        await using var player = await Open();
        // At 30 of 60 the gem is about half grown, so its scale lies near 1 on the way to 2.
        await Play(player, $"SET_PREFAB name=gem position=0,1,0 | {Things}/Memory.prefab | | | 2,2,2 | 60\nWAIT | 30");
        var gem = Host.PrefabManager.GetTransform("gem")!;
        Assert.InRange(gem.LocalScale.X, 0.5f, 1.5f);
        // Halfway through 600, X is 1 between 0 and 2, and the arc of height 1 lifts Y from 1 to
        // 2. The scale is on its way from 2 to 3, about 2.5.
        await Play(player, "MOVE_PREFAB_A name=gem position=2,1,0 | | 600 | | 1 | 3,3,3\nWAIT | 300");
        Near(new(1, 2, 0), gem.LocalPosition);
        Assert.InRange(gem.LocalScale.X, 2, 2.7f);
        await Play(player, "DEL_PREFAB name=gem | 20\nWAIT | 30");
        Assert.False(Host.PrefabManager.IsExist("gem"));
    }

    /// <summary>
    /// The stage is set up by its spot 2,0,0, so its root lies 2 from the origin and circles it: 90
    /// degrees lead to 0,0,-2 and 180 to -2,0,0.
    /// </summary>
    [Theory]
    [InlineData(90, 0, -2)]
    [InlineData(180, -2, 0)]
    [InlineData(0, 2, 0)]
    public async Task A_stage_turns_behind_the_cast_which_stays_before_the_camera(float degrees, float x, float z)
    {
        await using var player = await Open();
        await Play(player, $"""
            STAGE name=3 | 2,0,0 | 0,0,0 | Noon
            STAY name=1 position=C1
            STAGE_ANIM name=3 | TURN | 45
            MOVE_CAMERA_A | | 0 | 0,1,3 | 0,180,0
            STAGE_ANIM name=3 | TURN | {degrees}
            """);
        // Degrees are counted from where the stage was set up, and not from the side before.
        Near(new(x, 0, z), Host.RootPosition.Transform.ToLocal(Host.MapModel.Find("stage003")!.Top.Transform.Position));
        var face = Host.FindTargetTransform(ADVCmds.TargetTransformType.CHARA, "1", "Face")!;
        // The camera stands at Z 3 and looks back at the origin, so a depth of 3 shows that the
        // cast did not turn with the stage.
        Assert.Equal(3, Camera.Main!.Transform.ToLocal(face.Position).Z, 0.2);
    }

    [Fact]
    public async Task The_sun_shines_on_faces_from_wherever_a_cut_shows_them()
    {
        await using var player = await Open();
        await Play(player, "STAGE name=3 | 0,0,0 | 0,0,0 | Evening\nSTAGE_ANIM name=3 | TURN | 45");
        // After each cut the sun must shine roughly the way the camera looks, which lights the
        // faces it sees. A product of 0.9 allows about 26 degrees between them; the bound of 1.01
        // leaves room for rounding.
        foreach (var round in new[] { 180, 0, 90, 270 })
        {
            await Play(player, $"MOVE_CAMERA_A | | 0 | 0,1,3 | 0,{round},0");
            Assert.InRange(Vector3.Dot(Level(Light.Key!.Transform), Level(Camera.Main!.Transform)), 0.9f, 1.01f);
        }
        // A camera that turns leaves the shadows where they are.
        var before = Level(Light.Key!.Transform);
        // The cut to 270 repeats the last round, and the move to 180 is a turn rather than a cut,
        // so the light must still be that of 270.
        await Play(player, "MOVE_CAMERA_A | | 0 | 0,1,3 | 0,270,0\nMOVE_CAMERA | | 10 | 0,1,3 | 0,180,0");
        Near(before, Level(Light.Key.Transform));

        static Vector3 Level(Transform transform) => Vector3.Normalize(transform.Forward with { Y = 0 });
    }

    [Fact]
    public async Task Grey_clouds_hide_the_sun_at_any_time_of_day_and_rain_falls_before_the_camera()
    {
        await using var player = await Open();
        await Play(player, "STAGE name=2 | main | 0,0,0 | Evening");
        // The clear evening is kept as an object, because after the rain the very same one has to
        // be in use again.
        var clear = Atmosphere.Current!.Now;
        Assert.True(clear.Rays > 0 && clear.Disc.A > 0);
        // The camera stands at X 5 and looks along X, so rain beyond 7 with Z near 0 falls in
        // front of it and not at the origin.
        await Play(player, "WEATHER name=2 | RAIN\nMOVE_CAMERA_A | | 0 | 5,1,0 | 0,90,0\nWAIT | 4");
        Assert.Equal(("evening", 0, 0), (Atmosphere.Current.Mood, Atmosphere.Current.Now.Rays, Atmosphere.Current.Now.Disc.A));
        var rain = Host.RootPosition.Transform.ToLocal(Host.EffectManager.GetScenode(Rain.Name)!.Transform.Position);
        Assert.True(rain.X > 7 && MathF.Abs(rain.Z) < 0.1f, $"{rain}");
        // A new time of day changes the mood under the clouds but must not bring the rays back.
        await Play(player, "STAGE_TIME name=2 | Morning");
        Assert.Equal(("morning", 0), (Atmosphere.Current.Mood, Atmosphere.Current.Now.Rays));
        await Play(player, "WEATHER name=2 | CLEAR\nSTAGE_TIME name=2 | Evening");
        Assert.Same(clear, Atmosphere.Current.Now);
        Assert.Null(Host.EffectManager.GetScenode(Rain.Name));
    }

    [Fact]
    public async Task A_thing_is_gone_from_the_picture_before_its_textures_are_given_back()
    {
        await using var player = await Open();
        // Nothing is asserted here. Drawing must be on, since the test can only fail by an error
        // while frames are drawn around the removal of the cup.
        Loop.IsDrawing = true;
        await Play(player, $"""
            MOVE_CAMERA_A fov=42 | | 0 | 0,1.5,2.66 | 10,200,0
            SET_PREFAB name=cup position=-.1,1.28,2 | {Things}/CupInHand.prefab | | 0,16,0
            WAIT | 10
            DEL_PREFAB name=cup
            WAIT | 4
            """);
    }

    [Fact]
    public async Task A_picture_stays_put_while_its_anchor_moves_and_the_next_one_begins_straight()
    {
        await using var player = await Open();
        // The anchor change moves the pivot to 0,1, but the centre must stay where SET_STILL put
        // it, 30 right of the screen centre at 667,375.
        await Play(player, $"SET_STILL | {Picture} | 30,0,100\nSTILL | ANCHOR | 6 | 0,0,0");
        var quad = Host.CommonUI.StillUI.Quad;
        Assert.Equal(new Vector2(0, 1), quad.Pivot);
        Near(new(667 + 30, 375, 0), new(quad.ToScreen(quad.Rect.Center), 0));

        await Play(player, "STILL | ROTATE | 6 | 90");
        // The script turns the other way than the angles of the quad: 90 there is -90 here, read
        // as 270.
        Assert.Equal(270, quad.LocalAngles.Z, 0.1);
        await Play(player, $"SET_STILL | {Picture}");
        Assert.Equal((new Vector2(0.5f), Quaternion.Identity), (quad.Pivot, quad.LocalRotation));

        // A still without a name logs one error. The moves after it have no picture to act on and
        // must add no further one.
        await Play(player, "DEL_STILL\nSET_STILL |\nSTILL | MOVE | 600 | 0,0,100\nSKELETAL_STILL | MOVE | 600 | 0,0,100");
        Assert.Contains("file not found", Assert.Single(Logged.TakeErrors()));
    }

    [Fact]
    public async Task Music_waits_for_the_first_fade_and_named_sounds_are_addressed_alone()
    {
        await using var player = await Open();
        await player.WaitForEnd();
        Story.Begin("""
            LOADING
            PLAY name=theme | BGM | 1005
            PLAY | SE | 10436
            PLAY | SE | 10436
            WAIT | 20
            FI | ALL | 20
            PLAY | SE | 10437
            STOP name=theme | SE
            FO | ALL | 2 | red
            SCENARIO | END
            """);
        await player.WaitFor(static () => Host.Sounds.Count == 3, "the sounds");
        var theme = Host.Sounds["theme"];
        // Named sounds go by their name; the others get a key from the sound and a running number,
        // so the same effect played twice keeps two entries.
        Assert.Equal(["theme", "se_10436_manage1", "se_10436_manage2"], Host.Sounds.Keys);
        await player.Frames(5);
        // The music has been requested but stays in Wait until FI begins to open the picture.
        Assert.Equal(SoundStatus.Wait, theme.Status);
        await player.WaitFor(() => theme.Status == SoundStatus.Play, "the music");
        Assert.False(Loading.IsShown);

        await player.WaitForEnd();
        // STOP finds theme by its name, although it says SE and theme is BGM. The unnamed effects
        // must play on.
        await player.WaitFor(static () => !Host.Sounds.ContainsKey("theme"), "the music to stop");
        Assert.True(SoundManager.Instance.SePlayer.IsPlaying());
        Assert.False(Loading.IsShown);
        Assert.False(player.CanTap("fullScreenButtonEx"));
    }

    [Fact]
    public async Task Every_moving_still_sways_and_blinks()
    {
        await using var player = await Open();
        // Cards from the list that have no master data are left out.
        int[] cards = [.. GameDefine.SHOW_SKELETAL_LIST.Where(static card => MasterData.GetMCard(card) is not null)];
        using var sheet = new PictureGrid(cards.Length * 2, columns: 4, width: 500, height: 281);
        foreach (var card in cards)
        {
            await Play(player, $"SET_SKELETAL_STILL | {card}");
            var figure = Scenes.FindFirst<SkeletalPicture>()!;
            Assert.Equal(("idling", "blink"), (figure.Playing(0), figure.Playing(1)));
            using var open = await player.Look();
            // Blinking starts over without blending, so that advancing by 2.4 reaches a fixed
            // point of the blink for the second picture.
            figure.Play(1, "blink", loops: true, mix: 0);
            figure.Advance(2.4f);
            using var closed = await player.Look();
            sheet.Add(open, $"{card}");
            sheet.Add(closed);
        }
        sheet.Save("scenario/stills");
    }

    [Fact]
    public async Task No_picture_lacks_a_thing_that_takes_the_place_of_another()
    {
        await using var player = await Story.Play($"""
            SCENARIO | START | | 3D
            LOADING | | Tips
            LOADING_HIDE | | Tips
            SET_PREFAB name=rock | {Things}/WholeRock.prefab
            WAIT | 30
            DEL_PREFAB name=rock
            SET_PREFAB name=rock | {Things}/SplitRock.prefab
            WAIT | 200
            SCENARIO | END
            """);
        await player.WaitFor(Stands, "the rock");
        // The swap comes after a wait of 30 and thus within these 60 frames. In each of them
        // something must stand under the name rock, even while its successor is still loading. The
        // wait of 200 keeps the story running until the count is done.
        for (var frame = 0; frame < 60; frame++)
        {
            await player.Frames(1);
            Assert.True(Stands());
        }
        await player.WaitForEnd();

        static bool Stands() => Story.Host.PrefabManager.GetTransform("rock") is not null;
    }

    static Arrival Open() => Story.Play("SCENARIO | START | | 3D\nSCENARIO | END");

    /// <summary>
    /// The end of the former story is awaited first, since its rows may still be running. Effects
    /// started by commands that do not wait, such as MOVE_PREFAB_A, can still be under way on
    /// return.
    /// </summary>
    static async Task Play(TestPlayer player, string rows)
    {
        await player.WaitForEnd();
        Story.Begin($"{rows}\nSCENARIO | END");
        await player.WaitForEnd();
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.05f, $"{actual} is not {expected}");
}
