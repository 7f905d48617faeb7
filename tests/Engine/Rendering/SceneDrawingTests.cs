using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class SceneDrawingTests
{
    static Camera LookDown()
    {
        var camera = new Scenode("Camera").Add<Camera>();
        camera.IsOrthographic = true;
        camera.Size = 2;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Black;
        camera.Transform.LocalPosition = new(0, 10, 0);
        camera.Transform.LocalAngles = new(90, 0, 0);
        return camera;
    }

    [Fact]
    public async Task A_thing_casts_its_shadow_away_from_the_light()
    {
        var picture = await Studio.Shoot("rendering/shadow", () =>
        {
            LookDown();
            // From the left, 45 degrees high.
            new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 90, 0);
            Shapes.AddFloor(Shapes.Plain("#FFFFFF"));
            Shapes.AddBall(new(0, 1, 0), 0.4f, Shapes.Plain("#FF0000"));
            Shapes.AddBall(new(0, 1, 1.2f), 0.4f, Shapes.Plain("#FF0000")).Shadows = ShadowCasting.Only;
            Shapes.AddBall(new(0, 1, -1.2f), 0.4f, Shapes.Plain("#FF0000")).Shadows = ShadowCasting.Off;
        }, width: 400, height: 400);
        Assert.True(IsShade(1, 0), "to its right");
        Assert.False(IsShade(-1, 0), "not to its left");
        Assert.True(IsShade(1, 1.2f), "the invisible one too");
        Assert.True(picture.GetPixel(200, 80).Green > 200, "which is not to be seen itself");
        Assert.False(IsShade(1, -1.2f), "but not the one that casts none");

        bool IsShade(float x, float z) =>
            picture.GetPixel((int)(200 + x * 100), (int)(200 - z * 100)) is { Green: < 220, Blue: > 100 };
    }

    /// <summary>Stories put people aside whom the next pictures don't show.</summary>
    [Fact]
    public async Task Who_waits_far_aside_leaves_the_others_their_shadows()
    {
        var picture = await Studio.Shoot("rendering/shadow-aside", () =>
        {
            LookDown();
            new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 90, 0);
            Shapes.AddFloor(Shapes.Plain("#FFFFFF"));
            Shapes.AddBall(new(0, 1, 0), 0.4f, Shapes.Plain("#FF0000"));
            Shapes.AddBall(new(3000, 1, 0), 0.4f, Shapes.Plain("#FF0000"));
        }, width: 400, height: 400);
        Assert.InRange(picture.GetPixel(300, 200).Green, 0, 219);
    }

    [Fact]
    public async Task Water_reflects_at_the_higher_levels_what_stands_above_it()
    {
        const int Width = 400, Height = 300;
        var former = RenderQuality.Level;
        try
        {
            Assert.Equal((false, false), await Seen(level: 1));
            Assert.Equal((false, true), await Seen(level: 2));
        }
        finally
        {
            RenderQuality.Level = former;
        }

        // Whether the water is red to the left, and to the right, where a ball hangs over it.
        static async Task<(bool Left, bool Right)> Seen(int level)
        {
            Camera camera = null!;
            SKPointI left = default, right = default;
            var picture = await Studio.Shoot($"rendering/water-{level}", () =>
            {
                RenderQuality.Level = level;
                camera = new Scenode("Camera").Add<Camera>();
                camera.Clear = ClearMode.Color;
                camera.Background = Color.Black;
                camera.Transform.LocalPosition = new(0, 2, -10);
                new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 0, 0);
                var water = new Material("Stage") { Blend = Blend.Alpha };
                water.SetKeyword("WATER", true);
                water.Set("_Color", Color.Parse("#204060"));
                Shapes.AddFloor(water);
                Shapes.AddBall(new(2, 1.8f, 0), 1, Shapes.Plain("#FF0000"));
                left = PixelOf(-2);
                right = PixelOf(2);
            }, width: Width, height: Height);
            return (IsRed(picture.GetPixel(left.X, left.Y)), IsRed(picture.GetPixel(right.X, right.Y)));

            SKPointI PixelOf(float x)
            {
                var clip = Vector4.Transform(new Vector3(x, -1.8f, 0), camera.ViewProjection);
                return new((int)((clip.X / clip.W + 1) / 2 * Width), (int)((1 - clip.Y / clip.W) / 2 * Height));
            }
        }

        static bool IsRed(SKColor seen) => seen.Red > seen.Green;
    }

    [Fact]
    public async Task A_light_map_stains_each_surface_with_its_own_part()
    {
        var picture = await Studio.Shoot("rendering/light-map", () =>
        {
            LookDown();
            new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(90, 0, 0);
            // Red on the left, blue on the right.
            LightMaps.Pictures = [new(SKImage.FromPixelCopy(new SKImageInfo(2, 1, SKColorType.Rgba8888),
                [255, 0, 0, 255, 0, 0, 255, 255]))];
            Lay(-1.2f, 0, new(0, 1, 0.25f, 0));
            Lay(0, 0, new(0, 1, 0.75f, 0));
            Lay(1.2f, -1, new(0, 1, 0.25f, 0));
        }, width: 400, height: 400);
        Assert.Equal(["red", "blue", "plain"],
            new[] { 80, 200, 320 }.Select(x => picture.GetPixel(x, 200)).Select(static seen =>
            seen is { Red: > 150, Green: < 60, Blue: < 60 } ? "red"
            : seen is { Red: < 60, Green: < 60, Blue: > 150 } ? "blue"
            : seen is { Red: > 150, Green: > 150, Blue: > 150 } ? "plain" : seen.ToString()));

        static void Lay(float x, int map, Vector4 place)
        {
            var tile = Shapes.AddTile(new(x, 0, 0), new Material("Stage"));
            tile.LightMap = map;
            tile.LightMapPlace = place;
        }
    }

    [Fact]
    public async Task Cameras_draw_their_layers_on_top_of_each_other()
    {
        const int Figures = 10;
        var picture = await Studio.Shoot("rendering/layers", () =>
        {
            Shapes.AddBall(new(-1, 0, 0), 0.5f, Shapes.Plain("#FF0000", "UNLIT"));
            var far = Shapes.AddBall(new(0, -3, 0), 0.5f, Shapes.Plain("#00FF00", "UNLIT"));
            Shapes.AddBall(new(0, 0, 0), 0.5f, Shapes.Plain("#FF0000", "UNLIT"));
            Shapes.AddBall(new(1, 0, 0), 0.5f, Shapes.Plain("#0000FF", "UNLIT")).Node.Layer = 9;
            far.Node.Layer = Figures;
            var below = LookDown();
            below.CullingMask = Layers.Mask(Layers.Default);
            var above = LookDown();
            above.CullingMask = Layers.Mask(Figures);
            above.IsOverlay = true;
            above.Clear = ClearMode.Depth;
            below.Stack.Add(above);
        }, width: 400, height: 400);
        Assert.Equal(new SKColor(255, 0, 0), picture.GetPixel(100, 200));
        Assert.Equal(new SKColor(0, 255, 0), picture.GetPixel(200, 200));
        Assert.Equal(SKColors.Black, picture.GetPixel(300, 200));
    }

    [Theory, InlineData(0), InlineData(1), InlineData(2)]
    public async Task A_floor_that_reaches_behind_the_camera_is_whole(int level)
    {
        var former = RenderQuality.Level;
        try
        {
            var picture = await Studio.Shoot($"rendering/floor-{level}", () =>
            {
                RenderQuality.Level = level;
                Shapes.AddFloor(Shapes.Plain("#FFFFFF", "UNLIT"));
                var camera = new Scenode("Camera").Add<Camera>();
                camera.Clear = ClearMode.Color;
                camera.Background = Color.Black;
                camera.Transform.LocalPosition = new(3, 1.5f, 2);
                camera.Transform.LocalAngles = new(30, 25, 0);
            }, width: 400, height: 400);
            Assert.All(new[] { 10, 200, 390 }, x => Assert.Equal(SKColors.White, picture.GetPixel(x, 390)));
        }
        finally
        {
            RenderQuality.Level = former;
        }
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]       // by a pass, where the processor draws
    [InlineData(2, true)]       // by samples
    public async Task Edges_are_smooth_above_the_lowest_level_also_after_an_image_pass(int level, bool isSmooth)
    {
        var former = RenderQuality.Level;
        try
        {
            var picture = await Studio.Shoot($"rendering/edges-{level}", () =>
            {
                RenderQuality.Level = level;
                var white = Shapes.Plain("#FFFFFF", "UNLIT");
                white.Set("_Outline", 0);
                Shapes.AddBall(new(-1, 0, 0), 0.8f, white);
                Shapes.AddBall(new(1, 0, 0), 0.8f, white).Node.Layer = 9;
                Shapes.AddBall(new(-1, -3, 0), 0.5f, Shapes.Plain("#000000", "UNLIT")).Node.Layer = 9;
                var below = LookDown();
                var above = LookDown();
                var commands = new CommandList();
                commands.Pass(null, null, new Material("Copy"));
                below.AddCommands(DrawMoment.Things, commands);
                below.CullingMask = Layers.Mask(Layers.Default);
                above.IsOverlay = true;
                above.Clear = ClearMode.Nothing;
                above.CullingMask = Layers.Mask(9);
                below.Stack.Add(above);
            }, width: 400, height: 400);
            Assert.Equal((SKColors.White, SKColors.White), (picture.GetPixel(100, 200), picture.GetPixel(300, 200)));
            Assert.Equal((isSmooth, isSmooth), (HasGreys(0), HasGreys(200)));

            bool HasGreys(int left) =>
                Enumerable.Range(0, 200 * 400)
                    .Count(i => picture.GetPixel(left + i % 200, i / 200).Red is > 40 and < 215) > 50;
        }
        finally
        {
            RenderQuality.Level = former;
        }
    }

    [Fact]
    public async Task Shadows_that_are_kept_follow_scenery_that_moves_or_goes()
    {
        var picture = await Studio.Shoot("rendering/kept-shadows", () =>
        {
            LookDown();
            new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 90, 0);
            Shapes.AddFloor(Shapes.Plain("#FFFFFF"));
            var balls =
                new[] { -1.2f, 0, 1.2f }.Select(z => Shapes.AddBall(new(0, 1, z), 0.4f, new Material("Stage"))).ToList();
            Shapes.AddBall(new(-1.5f, 1, 0), 0.2f, new Material("Stage"));
            Loop.Step(1 / 30f);
            balls[1].Enabled = false;
            Loop.Step(1 / 30f);
            balls[2].Transform.LocalPosition = new(-1, 1, 1.2f);
            Loop.Step(1 / 30f);
        }, width: 400, height: 400);
        Assert.Equal([true, false, false, true], [IsShade(1, -1.2f), IsShade(1, 0), IsShade(1, 1.2f), IsShade(0, 1.2f)]);

        bool IsShade(float x, float z) => picture.GetPixel((int)(200 + x * 100), (int)(200 - z * 100)).Green < 220;
    }

    [Theory]
    [InlineData(0.1f)]      // before the figure
    [InlineData(0.225f)]    // through her
    [InlineData(0.245f)]    // through her shadow
    [InlineData(0.4f)]      // behind both
    public async Task A_figure_casts_her_whole_shadow_wherever_the_near_map_ends(float split)
    {
        var picture = await Studio.Shoot("rendering/shadow-maps", () =>
        {
            LookDown();
            RenderQuality.ShadowSplit = split;
            new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 90, 0);
            Shapes.AddFloor(Shapes.Plain("#FFFFFF"));
            var figure = Shapes.AddBall(new(-0.5f, 1, 0), 0.5f, Shapes.Plain("#FF0000"));
            figure.Mesh = Posed(figure.Mesh!);
            Shapes.AddBall(new(0, -12, 0), 0.5f, Shapes.Plain("#FF0000"));
        }, width: 400, height: 400);
        Assert.InRange(picture.Pixels.Count(static pixel => pixel.Green is > 100 and < 220), 7000, 13000);
    }

    [Fact]
    public async Task Of_a_large_mesh_all_that_is_before_the_camera_is_drawn()
    {
        var picture = await Studio.Shoot("rendering/patches", () =>
        {
            LookDown();
            // Its rings run along z, and only those in the middle cross the picture.
            Shapes.AddBall(new(0, -12, 0), 12, Shapes.Plain("#FFFFFF", "UNLIT")).Transform.LocalAngles = new(90, 0, 0);
        }, width: 100, height: 100);
        Assert.All(picture.Pixels, pixel => Assert.Equal(SKColors.White, pixel));
    }

    [Theory]
    [InlineData(0.4f)]      // nearly all of its triangles lie between the centres of pixels
    [InlineData(0.9f)]
    [InlineData(1.7f)]
    public async Task A_surface_of_triangles_as_small_as_pixels_has_no_holes(float pixels)
    {
        const int size = 100;
        var picture = await Studio.Shoot($"rendering/fine-{pixels}", () =>
        {
            var camera = LookDown();
            var metres = 2 * camera.Size / size * pixels;
            // Turned, so that its triangles meet the pixels in every way.
            Shapes.Add(Sheet((int)(size * 1.5f / pixels), metres), default, 1, Shapes.Plain("#FFFFFF", "UNLIT"))
                .Transform.LocalAngles = new(0, 17, 0);
        }, width: size, height: size);
        Assert.All(picture.Pixels, pixel => Assert.Equal(SKColors.White, pixel));
    }

    /// <summary>A flat square of small ones around the origin.</summary>
    static Mesh Sheet(int squares, float metres)
    {
        var across = (uint)squares + 1;
        var points = new MeshPoint[across * across];
        for (var i = 0; i < points.Length; i++)
        {
            var place = new Vector3(i % across - squares / 2f, 0, i / across - squares / 2f) * metres;
            points[i] = new(place, Vector3.UnitY, Vector3.UnitY);
        }
        var indices = new List<uint>();
        for (var i = 0u; i + across < points.Length; i++)
            if (i % across < squares)
                indices.AddRange([i, i + 1, i + across, i + 1, i + across + 1, i + across]);
        return new("sheet", points, new MeshPaint[points.Length], [.. indices]);
    }

    [Fact]
    public async Task A_figure_looks_as_it_does_with_all_its_triangles()
    {
        var whole = await Shoot("whole", isFigure: false);
        var culled = await Shoot("culled", isFigure: true);
        // Where two triangles meet on the grid of pixels, either may win.
        Assert.InRange(whole.Pixels.Zip(culled.Pixels).Count(static pair => pair.First != pair.Second), 0, 10);

        static Task<SKBitmap> Shoot(string name, bool isFigure) => Studio.Shoot($"rendering/{name}", () =>
        {
            var camera = LookDown();
            camera.IsOrthographic = false;
            new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 90, 0);
            Shapes.AddFloor(Shapes.Plain("#FFFFFF"));
            foreach (var (place, size) in new[] { (new Vector3(0, 1, 0), 0.8f), (new(2, 1, 1), 0.1f), (new(0, 9.8f, 0.4f), 0.3f), (new(-6, 1, 0), 1) })
                if (Shapes.AddBall(place, size, Shapes.Plain("#FF0000")) is { Mesh: { } mesh } ball && isFigure)
                    ball.Mesh = Posed(mesh);
        }, width: 400, height: 400);
    }

    /// <summary>What can take on shapes is posed like a figure.</summary>
    static Mesh Posed(Mesh mesh) => new("figure", mesh.Points, mesh.Paint, mesh.Indices, mesh.Parts)
    {
        Morphs = [new("still", [0], [default], [default])]
    };

    [Theory]
    [InlineData(10, 20, 1)]         // fast enough
    [InlineData(10, 28, 1)]         // nearly
    [InlineData(10, 32, 0.8f)]      // tries the finer picture now and then
    [InlineData(10, 60, 0.65f)]
    [InlineData(90, 60, 0.5f)]      // nothing helps
    public void The_resolution_settles_where_the_machine_keeps_up_and_comes_back(double always, double forAllPixels, float share)
    {
        var resolution = new AutoResolution();
        var seen = new List<float>();
        for (var frame = 0; frame < 9000; frame++)
        {
            var stall = frame % 10 == 0 || frame < 30 ? 500 : 0;
            resolution.Note((always + forAllPixels * resolution.Share * resolution.Share + stall) / 1000);
            seen.Add(resolution.Share);
        }
        Assert.Equal(share, seen.Min());
        Assert.InRange(seen.Count(other => other != share), 0, seen.Count / 20);
        for (var frame = 0; frame < 100; frame++)
            resolution.Note(0.01);
        Assert.Equal(1, resolution.Share);
    }

    [Fact]
    public void A_camera_finds_places_of_the_world_in_its_picture_and_back()
    {
        Loop.Start();
        foreach (var orthographic in new[] { false, true })
        {
            var camera = new Scenode("Camera").Add<Camera>();
            camera.IsOrthographic = orthographic;
            camera.Transform.LocalPosition = new(3, 2, -5);
            camera.Transform.LocalAngles = new(10, -30, 0);
            var ahead = camera.Transform.Position + camera.Transform.Forward * 4;
            Assert.Equal(new(0.5f, 0.5f, 4), camera.WorldToViewport(ahead), new Near());
            Assert.True(camera.WorldToViewport(ahead + camera.Transform.Right).X > 0.5f);
            var position = new Vector3(0.2f, 0.7f, 6);
            Assert.Equal(position, camera.WorldToViewport(camera.ViewportToWorld(position)), new Near());
            var ray = camera.ViewportToRay(new(0.2f, 0.7f));
            var seen = camera.ViewportToWorld(position);
            Assert.Equal(seen, ray.At(Vector3.Distance(seen, ray.Origin)), new Near());
        }
        Loop.Stop();
    }

    sealed class Near : IEqualityComparer<Vector3>
    {
        public bool Equals(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 0.001f;

        public int GetHashCode(Vector3 v) => 0;
    }
}
