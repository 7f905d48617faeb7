/*
 * Checks the helpers that change how a model, sprite, camera or bone looks or moves. Two tests log
 * in and load real models, while the others stay offline and build what they need from bare nodes,
 * Dots and markup. Several of them also check that a change stays with its owner: a twin, a shared
 * material or the first sprite must come out untouched.
 */
using System.Numerics;
using Nerith.Ebbet;
using Nerith.Figures;
using SkiaSharp;

namespace Nerith.Game.Tests.Picture;

public sealed class ModelHelperTests
{
    [Fact]
    public async Task A_monster_takes_on_the_hide_asked_for_last_and_its_twin_keeps_its_own()
    {
        const string Wolf = "MOBs/em001/em001";
        await using var player = await Session.LoggedIn();
        var terrace = await Terrace.Open(player);
        terrace.Near.Node.ActiveSelf = terrace.Far.Node.ActiveSelf = false;
        var model = (await player.WaitFor(
            ResourceLoader.AssetBundleLoadAsync<Scenode>($"Assets/AssetBundle/Graphics/Prefabs/{Wolf}.prefab")))!;
        var (wolf, twin) = (Stand(-0.9f), Stand(0.9f));
        var (own, ends) = (twin.Renderer!.Materials[0].MainTexture, 0);

        // Three requests without a wait between them. Water and Fire each add 1 when they end,
        // while the repeated Fire would add 10, so a count of 2 means that both loads have
        // reported and the repeat has not.
        wolf.ChangeElement(Wolf, eElementType.Water, () => ends++);
        wolf.ChangeElement(Wolf, eElementType.Fire, () => ends++);
        wolf.ChangeElement(Wolf, eElementType.Fire, () => ends += 10);
        // The wolf is hidden while its hide is loading and must be visible again after both loads.
        Assert.False(wolf.Renderer!.Enabled);
        await player.WaitFor(() => ends == 2, "both loads");
        await player.Picture("picture/elements");

        Assert.True(wolf.Renderer.Enabled);
        // Every material has to carry the picture of the last request, whichever load ended first.
        // The twin must keep the very same texture object, so the change may not go through a
        // material that both share.
        Assert.All(wolf.Renderer.Materials, material => Assert.Contains("em001_C_alb", material.MainTexture!.Name));
        Assert.Same(own, twin.Renderer.Materials[0].MainTexture);
        ResourceLoader.Release(model);

        EnemyColorChanger Stand(float x)
        {
            var node = model.Instantiate();
            (node.Transform.Position, node.Transform.WorldAngles) = (new(x, 0, -1.2f), new(0, 200, 0));
            return node.Get<EnemyColorChanger>()!;
        }
    }

    [Fact]
    public async Task Eyes_change_their_colour_over_time_and_a_face_answers_once()
    {
        await using var player = await Session.Offline();
        var (node, shared, blush, ends) = (new Scenode("head"), new Material("Toon"), Dots(), 0);
        var renderer = node.Add<MeshRenderer>();
        renderer.Materials = [shared];
        var (eyes, face) = (node.Add<EyeMaterialChanger>(), node.Add<FaceSurfaceChanger>());
        (eyes.ColorSettings, face.Settings) = (["_Color"], [new() { FaceType = FaceType.BlushCheeks, Texture = blush }]);

        // Only one property is listed, so index 5 points past the end and must pass without an
        // exception. Index 0 fades from white to black in one second: halfway, red is near 0.5,
        // and after 1.2 seconds in all the fade is over.
        eyes.SetColor(5, Color.Black);
        eyes.SetColor(0, Color.Black, 1, EasingPattern.Linear);
        await player.Wait(0.5);
        Assert.InRange(renderer.Materials[0].GetColor("_Color").R, 0.4f, 0.6f);
        await player.Wait(0.7);
        face.ChangeFaceType(FaceType.BlushCheeks, () => ends++);
        // The face is already on at the second call, yet its callback must still come, which makes
        // two.
        face.ChangeFaceType(FaceType.BlushCheeks, () => ends++);

        Assert.Equal((Color.Black, blush, 2), (renderer.Materials[0].GetColor("_Color"), renderer.Materials[0].MainTexture, ends));
        // The renderer was given this material, but colour and texture may only change on its own
        // copy.
        Assert.Equal((Color.White, null), (shared.GetColor("_Color"), shared.MainTexture));
    }

    [Fact]
    public async Task A_silhouette_fills_what_can_be_seen_and_gives_the_picture_back()
    {
        await using var player = await Session.Offline();
        var (image, origin) = (Snippet.Read("<Canvas><Image/></Canvas>").Instantiate().Below<Image>()!, new Sprite(Dots()));
        image.Sprite = origin;
        var fill = image.Node.Add<TextureColorFill>();
        fill.ChangeColorFill(new Color(0, 0, 1, 0.5f));

        using var filled = SKBitmap.FromImage(image.Sprite.Texture.Image);
        // The clear pixel stays clear, and the red one takes the fill colour, whose alpha of 0.5
        // becomes 128 of 255.
        Assert.Equal((0, new SKColor(0, 0, 255, 128)), (filled.GetPixel(0, 0).Alpha, filled.GetPixel(1, 0)));
        fill.ClearFill();
        Assert.Same(origin, image.Sprite);
    }

    /// <summary>
    /// The pitch is kept between 0 and 60: 30 passes as it is, 100 is cut to 60, and 250, which is
    /// the same angle as -110 and would look up, ends at 0.
    /// </summary>
    [Theory]
    [InlineData(30, 30)]
    [InlineData(100, 60)]
    [InlineData(250, 0)]
    public async Task The_arm_of_a_camera_neither_looks_up_nor_steeply_down(float turn, float pitch)
    {
        await using var player = await Session.Offline();
        var camera = new Scenode("camera").Add<Camera>();
        var arm = CharaCamera.CreateCharaCamera(new Scenode("figure"), camera.Node, camera);
        arm.Rotate(new(turn, 0, 0));
        arm.Position = new(0, 0, -5);
        await player.Frames();

        Assert.Equal(pitch, camera.Transform.WorldAngles.X, 0.01);
        // The figure stands at the origin, so a camera on an arm of length 5 must be five units
        // behind its own line of sight.
        Assert.Equal(0, Vector3.Distance(camera.Transform.Position, camera.Transform.Forward * -5), 0.001);
    }

    [Fact]
    public async Task A_swinging_bone_is_pulled_the_way_it_hangs()
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(1));
        var gravity = figure.Node.Tree().First(node => node.Name.StartsWith("springSkirt")).Add<SpringBoneGravity>();
        gravity.ReflectBoneGravity();
        // The force has the full strength of gravity, and more than half of it must point down;
        // the rest may go sideways with the bone.
        Assert.Equal(9.81, gravity.Bone!.Force.Length(), 0.001);
        Assert.True(gravity.Bone.Force.Y < -5);
    }

    /// <summary>A clear pixel and a red one.</summary>
    static Texture Dots() => new(SKImage.FromPixelCopy(new SKImageInfo(2, 1, SKColorType.Rgba8888), [0, 0, 0, 0, 255, 0, 0, 255]));
}
