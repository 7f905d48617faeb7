using System.Numerics;
using Nerith.Robot;
using SkiaSharp;
using static Nerith.Engine.Tests.TestEffects;

namespace Nerith.Engine.Tests;

public sealed class EffectDrawingTests
{
    [Fact]
    public async Task In_the_interface_an_effect_lies_between_its_neighbours_and_leaves_nothing_behind()
    {
        var picture = await Studio.Shoot("rendering/effect-among-elements", () =>
        {
            var canvas = Canvas.Create("canvas").Node;
            AddPanel(canvas, "#0000FF", new(2000));
            Play("""<Sprites picture="plain" at="-400 0 0" push="1200 0 0" life="9" size="200" color="#FF0000"/>""", canvas);
            AddPanel(canvas, "#00FF00", new(50));
        }, frames: 10);
        Assert.Equal([SKColors.Lime, SKColors.Red, SKColors.Blue],
            new[] { 667, 600, 400 }.Select(x => picture.GetPixel(x, 375)));
    }

    [Theory]
    [InlineData(true, 0, "#FF0000")]
    [InlineData(true, 1, "#FF00FF")]      // as light it adds to what is behind
    [InlineData(false, 0, "#0000FF")]
    public async Task A_camera_that_sees_effects_draws_them_behind_nearer_things(bool sees, int light, string seen)
    {
        var picture = await Studio.Shoot("rendering/effect-in-depth", () =>
        {
            AddCamera().Enabled = sees;
            Shapes.AddBall(new(0, 0, 3), 0.2f, Shapes.Plain("#00FF00", "UNLIT"));
            Play($"""<Sprites picture="plain" at="0 0 8" size="4" color="#FF0000" light="{light}"/>""");
        }, width: 200, height: 200);
        Assert.Equal((SKColors.Lime, SKColor.Parse(seen)), (picture.GetPixel(100, 100), picture.GetPixel(130, 100)));
    }

    [Fact]
    public async Task A_soft_effect_fades_towards_the_surface_behind_it()
    {
        var picture = await Studio.Shoot("rendering/effect-soft", () =>
        {
            AddCamera();
            Shapes.AddBall(new(0, 0, 4), 0.5f, Shapes.Plain("#00FF00", "UNLIT"));
            // What faces the camera stands half its size before its place.
            Play("""<Sprites picture="plain" at="0 0 3.25" size="4" front="-2" soft=".5" color="#FF0000"/>""");
        }, width: 200, height: 200);
        Assert.InRange(picture.GetPixel(100, 100).Red, 100, 155);
        Assert.Equal(SKColors.Red, picture.GetPixel(130, 100));
    }

    [Theory]
    [InlineData("0 0 2", 100, "#00FF00")]
    [InlineData(".27 0 4.5", 110, "#FF0000")]   // behind the face
    [InlineData(".35 0 2", 130, "#FF0000")]     // beside it
    [InlineData("-.1 0 .5", 65, "#0000FF")]     // right before the camera
    public async Task Lights_that_yield_leave_a_face_and_the_air_before_the_camera_free(string at, int column, string seen)
    {
        var picture = await Studio.Shoot("rendering/effect-yields", () =>
        {
            AddCamera();
            Shapes.AddBall(new(0, 0, 4), 0.2f, Shapes.Plain("#00FF00", "UNLIT"));
            var face = new Scenode("face").Add<ClearView>();
            face.Transform.Position = new(0, 0, 4);
            face.Radius = 0.3f;
            Play($"""<Sprites picture="plain" at="{at}" life="99" size=".1" color="#FF0000" yields="true"/>""");
        }, width: 200, height: 200);
        Assert.Equal(SKColor.Parse(seen), picture.GetPixel(column, 100));
    }

    [Fact]
    public Task Playing_and_drawing_allocate_nothing() => Studio.Shoot("rendering/effect-mixture", () =>
    {
        var camera = AddCamera().Node.Get<Camera>()!;
        var effect = Play(Mixture);
        var target = new CameraPicture();
        effect.Transform.Position = new(0, 0, 6);
        using var sheet = SKSurface.Create(new SKImageInfo(8, 8));
        var canvas = sheet.Canvas;
        Loop.Step(0.1f);
        Allocated();
        effect.Frame = 0;
        Assert.Equal(0, Allocated());

        long Allocated()
        {
            using var session = Gpu.Use();
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var frame = 0; frame < 20; frame++)
            {
                ((IUpdate)effect).Update();
                EffectCamera.Draw(camera, target);
                effect.Pictures!.Brush.Draw(canvas, effect);
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }, width: 200, height: 200);

    /// <summary>What is made of them for the 3D renderer or the interface takes far more memory than their file.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Pictures_that_a_scene_has_done_without_are_let_go_and_drawn_again_as_before(bool isInInterface)
    {
        var picture = await Studio.Shoot("rendering/effect-again", () =>
        {
            var camera = AddCamera().Node;
            var parent = isInInterface ? Canvas.Create("canvas").Node : new Scenode("world");
            Scenes.Keep(camera);
            Scenes.Keep(parent);
            var effect = Play("""<Sprites picture="plain" at="0 0 8" life="99" size="40" color="#FF0000"/>""", parent);
            Loop.Step(1 / 30f);
            Assert.Equal(!isInInterface, effect.Pictures!.Texture.IsUploaded);

            parent.ActiveSelf = false;
            Scenes.Source = new EmptyScenes();
            Scenes.Load("next");
            for (var i = 0; i < 3; i++)
                Loop.Step(1 / 30f);
            EffectPictures.ForgetUnused();
            Assert.False(effect.Pictures.Texture.IsUploaded);
            parent.ActiveSelf = true;
        }, width: 200, height: 200);
        Assert.Equal(SKColors.Red, picture.GetPixel(100, 100));
    }

    static EffectCamera AddCamera()
    {
        var camera = new Scenode("camera").Add<Camera>();
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Parse("#0000FF");
        return camera.Node.Add<EffectCamera>();
    }

    static void AddPanel(Scenode canvas, string color, Vector2 size)
    {
        var panel = new Scenode("panel", canvas).Add<Image>();
        panel.Color = Color.Parse(color);
        panel.Quad.SizeDelta = size;
    }
}
