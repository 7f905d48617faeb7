/*
 * Checks what shapes the look of a stage: quality levels, volumes and their timed changes, lights,
 * light maps, fog and hand-made shadows. Each test builds its scene from markup, awaits frames
 * where the outcome depends on them, and reads the result from components or from global shader
 * and render values. Much of this is static state that several components write to, so the order
 * of steps within a test often is the very thing it checks.
 */
using System.Numerics;
using Nerith.Ebbet;
using Qel.Graphics.Lighting;
using static Nerith.General.GameDefine;
using static Nerith.General.PostProcessVolumeType;

namespace Nerith.Game.Tests.Picture;

public sealed class StageLookTests
{
    /// <summary>
    /// Only the stage is given a volume, which is why GetSetting(Chara) is null further down. The
    /// focus distance of 10 and the aperture of 4 are the starting points of the numbers expected
    /// there.
    /// </summary>
    const string Cameras = """
        <Camera name="stage" clear="color" stack="chara" with="StageResolutionCamera DiffusionFilter PostProcessManage"
                camera_stage="." camera_chara="chara" volume_stage="volume">
          <settings><VolumeTypeSettings volume="volume" diffusionFilter="."/></settings>
          <Camera name="chara" isOverlay="true" clear="nothing" with="EffectCamera"/>
          <Volume name="volume">
            <profile><Bloom/><DepthOfField focusDistance="10" aperture="4"/><ColorAdjustments/><ChromaticAberration/></profile>
          </Volume>
        </Camera>
        """;

    /// <summary>
    /// The expected text lists the effects that are on, in the profile's order, then diffusion,
    /// then the cameras that draw shadows. Each level adds to the one before: MEDIUM brings bloom,
    /// colours and the stage's shadows, HIGH depth of field and diffusion, ULTRA chromatic
    /// aberration and the shadows of the chara camera.
    /// </summary>
    [Theory]
    [InlineData(QualityLevels.LOW, "", 1)]
    [InlineData(QualityLevels.MEDIUM, "Bloom ColorAdjustments stage", 2)]
    [InlineData(QualityLevels.HIGH, "Bloom DepthOfField ColorAdjustments diffusion stage", 2)]
    [InlineData(QualityLevels.ULTRA, "Bloom DepthOfField ColorAdjustments ChromaticAberration diffusion stage chara", 2)]
    public async Task The_quality_decides_about_effects_shadows_and_cameras(QualityLevels level, string expected, int cascades)
    {
        await using var player = await Session.Offline();
        var node = Snippet.Read(Cameras).Instantiate();
        // The list is made while both cameras are awake, the stage first, because LOW switches the
        // second one off and the check still needs it.
        var (stage, cameras) = (node.Get<StageResolutionCamera>()!, node.AllBelow<Camera>().ToList());
        await player.Frames();
        GameQualitySettings.Instance.SetQuality(level);
        await player.Frames();
        stage.ChangeCamera();

        string[] diffusion = node.Get<DiffusionFilter>()!.Enabled ? ["diffusion"] : [];
        var effects = stage.Volume_stage!.Profile!.Effects.Where(effect => effect.IsOn).Select(effect => effect.GetType().Name);
        var shadows = cameras.Where(camera => camera.DrawsShadows).Select(camera => camera.IsOverlay ? "chara" : "stage");
        Assert.Equal((expected, cascades), (string.Join(' ', [.. effects, .. diffusion, .. shadows]), RenderQuality.ShadowCascades));
        // On LOW the stage camera works alone: bit 10 (1024) of its mask is set, its node carries
        // an EffectCamera, and the chara camera is off. On the other levels all three are the
        // other way round.
        var isAlone = level == QualityLevels.LOW;
        Assert.Equal((isAlone, isAlone, !isAlone),
            ((cameras[0].CullingMask & 1024) != 0, node.Get<EffectCamera>() is not null, cameras[1].IsActive));
        // The settings are one shared instance, so the level of a case would otherwise carry over
        // into whatever runs next.
        GameQualitySettings.Instance.SetQuality(QualityLevels.MEDIUM);
    }

    [Fact]
    public async Task Changes_of_a_volume_take_the_time_they_are_given_and_a_new_one_first_ends_the_old()
    {
        await using var player = await Session.Offline();
        var manage = Snippet.Read(Cameras).Instantiate().Get<PostProcessManage>()!;
        var (lens, colors) = (manage.GetSetting(Stage)!.DepthOfField!, manage.GetSetting(Stage)!.ColorAdjustments!);

        // A null leaves a value alone, so the aperture stays at 4 while the focus distance and the
        // focal length move.
        manage.ChangeDepthOfField(Stage, 2, null, 0, EasingPattern.Linear, 1);
        manage.ChangeColorGrading(Stage, Color.Black, 0, -100, 0, EasingPattern.Linear, 1);
        manage.UpdateTime(0.5f);
        manage.UpdateTime(0.25f);
        // The values stand at half way although 0.75 seconds have been passed in, so the second
        // step of 0.25 does not show yet. The focus is 10 + (2 - 10) × 0.5 = 6, the saturation is
        // half way from 0 to -100, and the focal length half way from 100 to 0.
        Assert.Equal((6, 4, 50, -50), (lens.FocusDistance.Value, lens.Aperture.Value, lens.FocalLength.Value, colors.Saturation.Value));

        manage.ChangeColorGrading(Stage, Color.White, 0, 20, 0, EasingPattern.Linear, 1);
        // Starting a new change puts the running one at its end, -100, and not at the -50 it had
        // reached. The next change has a time of 0 and has arrived at 30 by the following update.
        Assert.Equal(-100, colors.Saturation.Value);
        manage.ChangeColorGrading(Stage, Color.White, 0, 30, 0, EasingPattern.Linear, 0);
        manage.UpdateTime(0.1f);
        Assert.Equal(30, colors.Saturation.Value);
        Assert.Null(manage.GetSetting(Chara));
    }

    /// <summary>
    /// Merge(map) makes the story work on the map's own profile object and carries over what the
    /// story has changed, here bloom off and a focus of 3. The map's volume and diffusion filter go
    /// off, while the story's filter stays on.
    /// </summary>
    [Fact]
    public async Task A_map_s_profile_takes_on_what_the_story_has_done_and_is_given_back()
    {
        await using var player = await Session.Offline();
        var template = Snippet.Read(Cameras);
        var (story, map) = (template.Instantiate().Get<PostProcessManage>()!, template.Instantiate().Get<PostProcessManage>()!);
        var (own, other) = (story.GetSetting(Stage)!, map.GetSetting(Stage)!);
        story.SetActive(Stage, PostProcessClass.Bloom, false);
        story.ChangeDepthOfField(Stage, 3, null, null, EasingPattern.Linear, 0);

        story.Merge(map);
        Assert.Same(other.OriginProfile, own.CurrentProfile);
        Assert.Equal((false, 3), (own.CurrentProfile!.Get<Bloom>()!.IsOn, own.DepthOfField!.FocusDistance.Value));
        Assert.Equal((true, false, false), (own.DiffusionFilterActive, other.DiffusionFilterActive, other.Volume!.Enabled));

        // Merging with itself is the way back to the story's own profile, with volume and filter
        // on. Merging with null turns both off.
        story.Merge(story);
        Assert.Equal((own.OriginProfile, true, true), (own.CurrentProfile, own.Volume!.Enabled, own.DiffusionFilterActive));
        story.Merge(null);
        Assert.Equal((false, false), (own.Volume.Enabled, own.DiffusionFilterActive));
    }

    /// <summary>
    /// Two of the three lights get a place, in their order, and the third is put to sleep. Of the
    /// two managers the first one stays: the markup gives them distances of 21 and 22, and 21 is in
    /// force. A red of 1 times the intensity of 2 makes the 2 in the light's vector.
    /// </summary>
    [Fact]
    public async Task Two_lights_find_room_from_the_first_moment_and_a_second_manager_goes()
    {
        await using var player = await Session.Offline();
        var node = Snippet.Read("""
            <Node>
              <QelLight each="1..3" name="light{each}" isPointLight="true" color="#FF0000" intensity="2" range="5"/>
              <QelLightManager each="1..2" name="manager{each}" keyLight="sun" realtimeShadowDefaultDistance="2{each}"/>
              <Light name="sun"/>
            </Node>
            """).Instantiate();
        var lights = node.AllBelow<QelLight>(inactive: true).ToList();
        await player.Frames(2);

        Assert.Equal([true, true, false], lights.Select(light => light.Node.ActiveSelf));
        Assert.Equal(new Vector4(2, 0, 0, 1), lights[0].LightColorAndDecays);
        var manager = Assert.Single(node.AllBelow<QelLightManager>());
        Assert.Equal(21, RenderQuality.ShadowDistance);

        (lights[0].Enabled, lights[2].Node.ActiveSelf) = (false, true);
        // The assignment runs from left to right, so the first light gives up its place before the
        // third wakes. The third has it at once, with no frame awaited.
        Assert.True(manager.IsFindLightData(lights[2]));

        manager.EmissionReampColor = Color.Black;
        await player.Frames();
        manager.Enabled = false;
        // No frame follows the switch-off, so disabling the manager must itself put the shared
        // colour back to white.
        Assert.Equal(Color.White, Shader.Globals.GetColor("_EmissionRemapColor"));
    }

    /// <summary>
    /// A part that names no light map must end up with index -1 and the place (1, 1, 0, 0), or it
    /// would be lit from a picture that is not its own.
    /// </summary>
    [Fact]
    public async Task Parts_of_a_map_that_come_later_find_their_place_in_its_light_maps()
    {
        await using var player = await Session.LoggedIn();
        var node = Snippet.Read("""
            <MapSeparateLoader commonPath="Assets/AssetBundle/Graphics/Prefabs/ITEMs/ITEM_prop/">
              <QelLightManager keyLight="sun" lightmapLight="Pictures/Guide/crystal"/>
              <Light name="sun"/>
            </MapSeparateLoader>
            """).Instantiate();
        var (loader, isDone) = (node.Get<MapSeparateLoader>()!, false);
        loader.Parts.Add(new() { Path = "ITEM_prop_teacup.prefab", LightMap = 0, LightMapPlace = new(0.5f, 0.5f, 0, 0.5f) });
        loader.Parts.Add(new() { Path = "ITEM_prop_openBook.prefab" });
        loader.LoadStart(() => isDone = true);
        await player.WaitFor(() => isDone, "both parts");

        // Distinct folds equal renderers and keeps the order in which they are found, so the
        // teacup has to come before the book.
        Assert.Equal([(0, new Vector4(0.5f, 0.5f, 0, 0.5f)), (-1, new Vector4(1, 1, 0, 0))],
            node.AllBelow<MeshRenderer>().Select(static part => (part.LightMap, part.LightMapPlace)).Distinct());
        Assert.Single(LightMaps.Pictures);
        // The pictures are held in a static list, so they must be taken out when the node is
        // destroyed. DestroyNow makes this visible without a frame.
        node.DestroyNow();
        Assert.Empty(LightMaps.Pictures);
    }

    [Fact]
    public async Task Fog_is_told_when_it_changes_and_its_scene_is_the_active_one()
    {
        await using var player = await Session.Offline();
        // The time of day is set before the manager exists, so its first values are those of noon.
        // The fogRate of 1.5 in the markup arrives as 1.
        LocalUser.Instance.UpdateTimezone(eTimezoneTypes.NOON_Summer);
        var air = Snippet.Read("""<ShaderGlobalPropertyManager><fogRate value="1.5"/></ShaderGlobalPropertyManager>""")
            .Instantiate().Get<ShaderGlobalPropertyManager>()!;
        await player.Frames();
        Assert.Equal((1, air.ColorDirect_Noon), (Rate(), Shader.Globals.GetColor(FogNames.ColorDirect)));

        // The new component brings the shared rate to 0.5, and two frames later the manager has
        // not written over it, as none of its own values have changed.
        new Scenode("other").Add<AtmosphereScatteringFogSetting>();
        await player.Frames(2);
        Assert.Equal(0.5f, Rate());

        // An update asked for while another scene is active has no effect yet, so the rate stays
        // at 0.5. It becomes 1 in the frame after the manager's scene is active again, without a
        // second ForceUpdate.
        Scenes.Active = new Scene("elsewhere");
        air.ForceUpdate();
        await player.Frames();
        Assert.Equal(0.5f, Rate());
        Scenes.Active = air.Node.Scene!;
        await player.Frames();
        Assert.Equal(1, Rate());

        static float Rate() => Shader.Globals.GetFloat(FogNames.FogRate);
    }

    /// <summary>
    /// A mesh shows if its level is not above the current one: a, which names no level, and b at
    /// normal do, c at maximum does not. No frame is awaited after building or after the change to
    /// None, so both must take effect at once.
    /// </summary>
    [Fact]
    public async Task Hand_made_shadows_show_up_to_the_level()
    {
        await using var player = await Session.Offline();
        var node = Snippet.Read("""
            <ShadowSettingManager>
              <meshInfos>
                <MeshInfo shadowMesh="a"/><MeshInfo shadowMesh="b" level="normal"/><MeshInfo shadowMesh="c" level="maximum"/>
              </meshInfos>
              <MeshRenderer each="a, b, c" name="{each}"/>
            </ShadowSettingManager>
            """).Instantiate();
        Assert.Equal([true, true, false], node.Children.Select(shadow => shadow.ActiveSelf));
        ShadowSettingDevopt.ShowLevel = ShadowSettingManager.ShowLevel.None;
        Assert.DoesNotContain(node.Children, shadow => shadow.ActiveSelf);
    }
}
