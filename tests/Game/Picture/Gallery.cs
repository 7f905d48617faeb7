/*
 * Puts figures, cameras, interface, effects and scenes together on the terrace and checks them by
 * pictures and by positions. Each test opens a session, then the terrace, and builds the rest from
 * markup. Pictures that have to differ go into a ContactSheet, whose SaveAndCompare comes after
 * the last Take; pictures that have to match, or nearly so, are compared directly with
 * ContactSheet.Difference.
 */
using System.Numerics;
using Nerith.Effect;
using Qel.Graphics.Lighting;

namespace Nerith.Game.Tests.Picture;

/// <summary>The engine's parts working together on the game's own stage and figures; see build/pictures/gallery.</summary>
public sealed class Gallery
{
    [Fact]
    public async Task A_plate_follows_a_head_over_a_stage_with_shadows_and_a_lens()
    {
        await using var player = await Session.LoggedIn();
        var terrace = await Terrace.Open(player);
        terrace.ShowSet("<LensSet focus='5' aperture='1.6'/>");
        var page = Snippet.Read("""
            <Canvas>
              <Shape name="plate" style="ribbon" size="112 32" pivot=".5 0">
                <Text style="name" alignment="middleCenter" fill="0">リーゼ</Text>
              </Shape>
              <Shape style="speech" at="bottom right" offset="-28 108" size="380 72">
                <Text style="body" alignment="middleLeft" fill="24 8">いい風。今日は遠くまで行けそうね。</Text>
              </Shape>
              <TextButton at="bottom right" offset="-28 28">出発する</TextButton>
            </Canvas>
            """).Instantiate();
        var (plate, head) = ((Quadnode)page.FindBelow("plate")!.Transform, terrace.Near.Node.FindBelow("SK_Head")!.Transform);
        // Placed anew in each LateUpdate, so the plate follows the waving head as well as the
        // shift of the whole figure further down.
        Loop.On(Phase.LateUpdate, () => plate.Position = page.Get<Canvas>()!.ToWorld(OverHead()));
        terrace.Near.Play("wave");
        await player.Wait(0.8);
        await player.Picture("gallery/stage");
        var before = plate.ToScreen(default);

        // The shift is one unit long, from 0.8 sideways and 0.6 in depth. It must carry the plate
        // more than 100 pixels, and the plate must still be within one pixel of the point over the
        // head.
        terrace.Near.Transform.Position += new Vector3(-0.8f, 0, 0.6f);
        await player.Picture("gallery/stage-moved");
        Assert.True(Vector2.Distance(before, plate.ToScreen(default)) > 100);
        Assert.Equal(0, Vector2.Distance(OverHead(), plate.ToScreen(default)), 1.0);

        // Time stops here, so the wave can't make the next two pictures differ. Only the near
        // figure loses her shadow: at least 0.1 percent of the pixels must change, or the shadow
        // was never there, and at most 5 percent, or more than a shadow has gone.
        Time.Scale = 0;
        var lit = await player.Picture("gallery/stage-moved");
        foreach (var renderer in terrace.Near.Node.AllBelow<MeshRenderer>())
            renderer.Shadows = ShadowCasting.Off;
        Assert.InRange(ContactSheet.Difference(lit, await player.Picture("gallery/stage-one-shadow")), 0.001f, 0.05f);

        // The point 0.32 above the head, in screen coordinates and without its depth. The pattern
        // with var matches whatever comes and only gives the result a name, so the default is
        // never returned.
        Vector2 OverHead() => terrace.Camera.WorldToScreen(head.Position + new Vector3(0, 0.32f, 0)) is var at ? new(at.X, at.Y) : default;
    }

    [Fact]
    public async Task A_timeline_drives_figure_camera_and_effect_is_rebound_and_edited_and_ends_held()
    {
        await using var player = await Session.LoggedIn();
        var terrace = await Terrace.Open(player);
        var sheet = new ContactSheet(player, "gallery/timeline", columns: 3);
        // Effects that are downloaded together share their pictures, which only the game's own loader finds.
        _ = EffectResourcesManager.Instance;
        var magic = await player.WaitFor(
            ResourceLoader.AssetBundleLoadAsync<Scenode>("Assets/AssetBundle/Graphics/Fyrex/Battle/CMN_0200_Heal.prefab"));
        var director = Snippet.Read("""
            <Director atEnd="hold">
              <asset>
                <AnimationTrack name="Figure" on="heroine"><AnimationTrackClip clip="skill" duration="2" easeIn=".2"/></AnimationTrack>
                <CameraTrack><CameraClip camera="close" start=".3" duration="1.7" easeIn=".8"/></CameraTrack>
                <EffectTrack><EffectClip effect="magic" anchor="heroine" start=".6" duration="1.4"/></EffectTrack>
              </asset>
              <VirtualCamera name="close" priority="0" offset=".9 1.25 3.7" lookOffset="0 1 0" fieldOfView="34" near=".6" far="2600"/>
              <VirtualCamera name="wide" position="0 1.75 -6.4" angles="6.5 0 0" fieldOfView="32" near=".6" far="2600"/>
            </Director>
            """).Instantiate().Get<Director>()!;
        var (close, effect) = (director.Node.Find("close")!.Get<VirtualCamera>()!, magic!.Instantiate().Below<ParticleEffect>()!);
        var (asset, start) = (director.Asset!, terrace.Camera.Transform.Position);
        var figures = (AnimationTrack)asset.Find("Figure")!;
        // The markup gives the camera track neither a name nor a target, so it is found by its
        // default name and bound here to a brain on the terrace camera.
        asset.Find(CameraTrack.DefaultName)!.Bound = terrace.Camera.Node.Add<CameraBrain>();
        director.SetReference("magic", effect);
        await player.WaitFor(() => effect.IsLoaded, "the effect");

        // The heroine is cast before Play, because figure track, close camera and effect anchor
        // all need her from the first frame.
        Cast(terrace.Near);
        director.Play();
        await sheet.Take("begins");
        // The camera clip starts at 0.3 and eases in over 0.8, so 0.7 is halfway through the move
        // and 1.15 just past its end at 1.1. The effect starts at 0.6 and has begun by both.
        await player.WaitFor(() => director.Time >= 0.7, "the camera to move");
        await sheet.Take("the camera comes");
        await player.WaitFor(() => director.Time >= 1.15, "the blow");
        await sheet.Take("the blow");
        Assert.True(effect.IsPlaying && Vector3.Distance(start, terrace.Camera.Transform.Position) > 1);

        // Recast while the director is playing: the running effect must move to the other figure
        // without a new start.
        Cast(terrace.Far);
        await sheet.Take("rebound");
        Assert.Equal(terrace.Far.Transform.Position, effect.Transform.Position);

        // The new clip runs from 1.8 to 3.5 and overlaps the skill, which ends at 2. The camera
        // clip, from 0.3 for 3.2, now ends at 3.5 as well, so the whole timeline grows from 2 to
        // 3.5 while it plays.
        figures.Add(new AnimationTrackClip { Clip = "posePresent", Start = 1.8, Duration = 1.7 });
        asset.Find(CameraTrack.DefaultName)!.Clips[0].Duration = 3.2;
        await player.WaitFor(() => director.Time >= 2.2, "the added clip");
        await sheet.Take("edited");
        await player.Wait(3);
        await sheet.Take("held");
        sheet.SaveAndCompare();

        var hand = terrace.Far.Node.FindBelow("SK_R_Weapon")!.Transform;
        var held = hand.Position;
        await player.Wait(0.7);
        // Some three seconds after 2.2 the end is well past. With atEnd set to hold, the clock
        // stays at 3.5, the state is still Playing, and the hand must not drift.
        Assert.Equal((3.5, DirectorState.Playing), (director.Time, director.State));
        Assert.Equal(0, Vector3.Distance(held, hand.Position), 0.002);
        ResourceLoader.Release(magic);

        // Makes one figure the heroine. The other lays down her weapon, and track, camera and
        // effect reference turn to the new one together; if one were left out, the camera or the
        // effect would stay with the wrong figure.
        void Cast(Nerith.Figures.LiveFigure figure)
        {
            (figure == terrace.Near ? terrace.Far : terrace.Near).Disarm();
            figure.Arm(MasterData.GetMWeapon(figure == terrace.Near ? 103 : 403)!).Subscribe().AddTo(figure);
            (figures.Bound, close.Follow, close.LookAt) = (figure.Node, figure.Transform, figure.Transform);
            director.SetReference("heroine", figure.Node);
        }
    }

    [Fact]
    public async Task An_additive_scene_comes_and_goes_and_leaves_nothing_behind()
    {
        await using var player = await Session.LoggedIn();
        var sheet = new ContactSheet(player, "gallery/additive", columns: 2);
        Snippet.Read("""
            <Node>
              <Camera order="-1" clear="color" background="#27405C"/>
              <Canvas>
                <Shape style="card" at="top left" offset="28 -28" size="300 64"><Text style="heading" fill="20 14">はじめの場面</Text></Shape>
              </Canvas>
            </Node>
            """).Instantiate();
        var (first, before) = (Scenes.Active, await sheet.Take("before"));

        var terrace = await Terrace.Open(player);
        await sheet.Take("with the terrace");
        Assert.Same(first, Scenes.Active);
        sheet.SaveAndCompare();

        // Unloading takes time, so the flag is waited for. Then no pixel may differ noticeably
        // from the first picture, and neither the figure, the atmosphere nor the light manager may
        // outlive the scene.
        Scenes.Unload(terrace.Scene);
        await player.WaitFor(() => !terrace.Scene.IsLoaded, "the terrace to go");
        Assert.Equal(0, ContactSheet.Difference(before, await player.Picture("gallery/additive/after")));
        Assert.True(terrace.Near.IsGone() && Atmosphere.Current is null && QelLightManager.Existing is null);
    }
}
