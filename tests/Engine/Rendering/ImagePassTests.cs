/*
 * Checks the ways to change or redirect a camera's picture: recorded commands, render features,
 * image filters, volumes and a target texture. Most scenes start from Arrange, and Look reads one
 * pixel of the solid ball, one of the mixed ball and one of the ground. Negative serves as a pass
 * that is easy to recognise: red becomes cyan and black becomes white, and a second one restores
 * the first picture. Commands are only recorded while the scene is arranged and run when the
 * camera reaches their moment.
 */
using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class ImagePassTests
{
    static readonly SKColor red = new(255, 0, 0), cyan = new(0, 255, 255), white = SKColors.White, black = SKColors.Black;

    /// <summary>A solid red ball on the left, a mixed one on the right, before black.</summary>
    static Camera Arrange()
    {
        var camera = ModelTests.LookAhead();
        camera.Transform.LocalPosition = new(0, 0, -10);
        Shapes.AddBall(new(-1, 0, 0), 0.5f, Shapes.Plain("#FF0000", "UNLIT"));
        // Blending puts this ball among the things drawn after the solid ones, so a pass at the
        // Solid moment misses it.
        var mixed = Shapes.Plain("#FF0000", "UNLIT", "MIXED");
        mixed.Blend = Blend.Alpha;
        Shapes.AddBall(new(1, 0, 0), 0.5f, mixed);
        return camera;
    }

    static Material Negative()
    {
        var material = new Material("Finish");
        material.Set("_Grade", 1);
        // Each row takes one channel times -1 and adds 1, so (1, 0, 0) becomes (0, 1, 1).
        material.Set("_GradeRows", [new Vector4(-1, 0, 0, 1), new Vector4(0, -1, 0, 1), new Vector4(0, 0, -1, 1)]);
        return material;
    }

    static (SKColor Solid, SKColor Mixed, SKColor Ground) Look(SKBitmap picture) =>
        (picture.GetPixel(100, 200), picture.GetPixel(300, 200), picture.GetPixel(200, 50));

    [Theory]
    [InlineData(DrawMoment.Solid)]
    [InlineData(DrawMoment.Things)]
    [InlineData(DrawMoment.Output)]
    public async Task A_pass_changes_what_was_drawn_before_its_moment(DrawMoment moment)
    {
        var picture = await Studio.Shoot($"rendering/pass-{moment}", () =>
        {
            var commands = new CommandList();
            // Null, as source or as target, stands for the picture the camera is drawing.
            commands.Pass(null, null, Negative());
            Arrange().AddCommands(moment, commands);
        }, width: 400, height: 400);
        Assert.Equal((cyan, moment == DrawMoment.Solid ? red : cyan, white), Look(picture));
    }

    [Fact]
    public async Task Commands_read_other_pictures_and_set_values_on_their_way()
    {
        var picture = await Studio.Shoot("rendering/commands", () =>
        {
            var commands = new CommandList();
            var aside = commands.Temporary(200, 200);
            // It sets no _Vignette of its own, so the values the commands set reach it, and no
            // _Grade, so it does not turn the colours again.
            var vignette = new Material("Finish");
            commands.Copy(null, aside);
            commands.SetTarget(null);
            // A set value holds for the passes recorded after it: the negative is drawn without a
            // vignette, the next pass with a full one.
            commands.Set("_Vignette", 0);
            commands.Pass(aside, null, Negative());
            commands.Set("_Vignette", 1);
            commands.Set("_VignetteColor", Color.Black);
            commands.Pass(null, null, vignette);
            Arrange().AddCommands(DrawMoment.Things, commands);
        }, width: 400, height: 400);
        // The corner was black, became white in the negative and was then darkened by the
        // vignette, while the middle stays white.
        Assert.Equal(black, picture.GetPixel(2, 2));
        Assert.True(picture.GetPixel(200, 200) is { Red: > 250, Green: > 250 });
        Assert.True(picture.GetPixel(100, 200) is { Red: < 20, Green: > 200 });
    }

    [Fact]
    public async Task A_pass_over_the_output_reads_the_picture_with_its_effects()
    {
        var picture = await Studio.Shoot("rendering/pass-after-effects", () =>
        {
            var camera = Arrange();
            var commands = new CommandList();
            Snippet.Read("""<Volume><profile><ColorAdjustments saturation="-100"/></profile></Volume>""").Instantiate();
            commands.Pass(null, null, Negative());
            camera.AddCommands(DrawMoment.Output, commands);
            camera.HasEffects = true;
        }, width: 400, height: 400);
        // Without saturation red is a grey, and its negative is a grey too. If the pass had read
        // the picture without its effects, the ball would be cyan, with no red at all.
        Assert.True(Look(picture).Solid is { Red: > 170 and < 185, Green: > 170 and < 185 }, $"{Look(picture)}");
    }

    sealed class Halved : RenderFeature
    {
        protected internal override void Record(Camera camera, CommandList commands)
        {
            // The picture takes a detour through half the size, so the feature proves that a
            // temporary picture can be written and read again.
            var small = commands.Temporary(camera.PixelWidth / 2, camera.PixelHeight / 2);
            commands.Copy(null, small);
            commands.Pass(small, null, Negative());
        }
    }

    sealed class Turned : Component, IImageFilter
    {
        public void Filter(RenderTexture source, RenderTexture target) => target.Draw(source, Negative());
    }

    [Fact]
    public async Task A_filter_of_a_camera_gets_the_picture_that_render_features_have_changed()
    {
        var once = await Studio.Shoot("rendering/feature", () =>
        {
            Arrange();
            RenderFeature.All.Add(new Halved());
        }, width: 400, height: 400);
        Assert.Equal((cyan, cyan, white), Look(once));
        var twice = await Studio.Shoot("rendering/filter", () =>
        {
            Arrange().Node.Add<Turned>();
            RenderFeature.All.Add(new Halved());
        }, width: 400, height: 400);
        // Two negatives cancel out. A filter that got the picture from before the feature would
        // give cyan instead. This also relies on the feature of the first shot being gone, as
        // three negatives would give cyan again.
        Assert.Equal((red, red, black), Look(twice));
    }

    [Fact]
    public async Task Volumes_cover_each_other_by_priority_and_weight()
    {
        var picture = await Studio.Shoot("rendering/volumes", () =>
        {
            var camera = Arrange();
            camera.HasEffects = true;
            camera.VolumeMask = Layers.Mask(8);
            // Added first but with priority 2, so it goes over the white one of priority 1: half
            // of black over white is 127.5, hence the 128 below. In the order of adding, white
            // would win.
            Add(8, 2, 0.5f, new() { Filter = On(Color.Black) });
            // The contrast has a value but is not marked as set, so it must have no effect.
            Add(8, 1, 1, new() { Filter = On(Color.White), Contrast = new() { Value = 100 } });
            // This one is switched off and the next is on layer 9, outside the camera's mask;
            // either would turn the picture black.
            Add(8, 3, 1, new() { IsOn = false, Filter = On(Color.Black) });
            Add(9, 4, 1, new() { Filter = On(Color.Black) });
        }, width: 400, height: 400);
        Assert.Equal(128, picture.GetPixel(100, 200).Red, 2f);

        static void Add(int layer, float priority, float weight, ColorAdjustments effect)
        {
            var volume = new Scenode("volume") { Layer = layer }.Add<Volume>();
            volume.Priority = priority;
            volume.Weight = weight;
            volume.Profile = new() { Effects = [effect] };
        }
        static Setting<T> On<T>(T value) => new() { Value = value, IsSet = true };
    }

    [Fact]
    public async Task A_camera_draws_into_a_texture_that_things_show()
    {
        var picture = await Studio.Shoot("rendering/target", () =>
        {
            var camera = ModelTests.LookAhead();
            camera.Transform.LocalPosition = new(0, 0, -10);
            camera.CullingMask = Layers.Mask(0);
            var seen = new RenderTexture(64, 64);
            var inner = new Scenode("inner").Add<Camera>();
            (inner.Target, inner.Order, inner.Clear, inner.Background, inner.CullingMask) =
                (seen, -1, ClearMode.Color, Color.Parse("#00FF00"), 0);
            var screen = Shapes.Plain("#FFFFFF", "UNLIT");
            screen.MainTexture = seen;
            Shapes.AddBall(default, 1, screen);
        }, width: 400, height: 400);
        Assert.Equal(new SKColor(0, 255, 0), picture.GetPixel(200, 200));
    }
}
