using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

[Collection("World")]
public sealed class SceneDrawingTests
{
    static Camera LookDown()
    {
        var camera = new Scenode("Camera").Add<Camera>();
        (camera.IsOrthographic, camera.Size, camera.Clear, camera.Background) = (true, 2, ClearMode.Color, Color.Black);
        (camera.Transform.LocalPosition, camera.Transform.LocalAngles) = (new(0, 10, 0), new(90, 0, 0));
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

        bool IsShade(float x, float z) => picture.GetPixel((int)(200 + x * 100), (int)(200 - z * 100)) is { Green: < 220, Blue: > 100 };
    }

    [Fact]
    public async Task Cameras_draw_their_layers_on_top_of_each_other()
    {
        var picture = await Studio.Shoot("rendering/layers", () =>
        {
            Shapes.AddBall(new(-1, 0, 0), 0.5f, Shapes.Plain("#FF0000", "UNLIT"));
            var far = Shapes.AddBall(new(0, -3, 0), 0.5f, Shapes.Plain("#00FF00", "UNLIT"));
            Shapes.AddBall(new(0, 0, 0), 0.5f, Shapes.Plain("#FF0000", "UNLIT"));
            Shapes.AddBall(new(1, 0, 0), 0.5f, Shapes.Plain("#0000FF", "UNLIT")).Node.Layer = 9;
            far.Node.Layer = Layers.EventCharacters;
            var below = LookDown();
            below.CullingMask = Layers.Mask(Layers.Default);
            var above = LookDown();
            above.CullingMask = Layers.Mask(Layers.EventCharacters);
            (above.IsOverlay, above.Clear) = (true, ClearMode.Depth);
            below.Stack.Add(above);
        }, width: 400, height: 400);
        Assert.Equal(new SKColor(255, 0, 0), picture.GetPixel(100, 200));
        Assert.Equal(new SKColor(0, 255, 0), picture.GetPixel(200, 200));
        Assert.Equal(SKColors.Black, picture.GetPixel(300, 200));
    }

    [Fact]
    public void A_camera_finds_places_of_the_world_in_its_picture_and_back()
    {
        Loop.Start();
        foreach (var orthographic in new[] { false, true })
        {
            var camera = new Scenode("Camera").Add<Camera>();
            camera.IsOrthographic = orthographic;
            (camera.Transform.LocalPosition, camera.Transform.LocalAngles) = (new(3, 2, -5), new(10, -30, 0));
            var ahead = camera.Transform.Position + camera.Transform.Forward * 4;
            Assert.Equal(new(0.5f, 0.5f, 4), camera.WorldToViewport(ahead), new Near());
            Assert.True(camera.WorldToViewport(ahead + camera.Transform.Right).X > 0.5f);
            var place = new Vector3(0.2f, 0.7f, 6);
            Assert.Equal(place, camera.WorldToViewport(camera.ViewportToWorld(place)), new Near());
            var ray = camera.ViewportToRay(new(0.2f, 0.7f));
            var seen = camera.ViewportToWorld(place);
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
