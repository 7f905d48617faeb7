/*
 * Checks the drawing order of two canvases and a ball between them, with a flat and a perspective
 * camera. Five pixels are turned into colour names, and both cameras must give the same ones.
 */
using System.Numerics;
using Nerith.Robot;

namespace Nerith.Engine.Tests;

public sealed class CanvasDrawingTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Things_stand_between_the_canvases_of_their_camera(bool isFlat)
    {
        var picture = await Studio.Shoot("rendering/canvases", () =>
        {
            var camera = ModelTests.LookAhead();
            camera.IsOrthographic = isFlat;
            camera.FieldOfView = 20;
            Shapes.AddBall(new(0, 1, 0), 1, Shapes.Plain("#FF0000", "UNLIT"));
            Add(camera.Far, new(0, 0, 1), new(600, 100));
            // Half transparent, so over the red ball it gives about (128, 128, 0), the olive in
            // the middle, and over black a green of 128.
            Add(1, new(0, 1, 0, 0.5f), new(100, 600));

            void Add(float distance, Color color, Vector2 size)
            {
                var canvas = Canvas.Create("canvas");
                canvas.Camera = camera;
                canvas.Distance = distance;
                var image = canvas.Quad.Add("image", size).Node.Add<Image>();
                image.Color = color;
            }
        });
        Assert.Equal("black green blue red olive",
            string.Join(' ', At(-500, 0), At(0, 290), At(-250, 0), At(-100, 0), At(0, 0)));

        // Offsets count from the middle of a picture of 1334 by 750, with y downwards. At (0, 290)
        // only the tall canvas is hit, which reaches 300 up and down; at (-250, 0) only the wide
        // one.
        string At(int x, int y) => picture.GetPixel(667 + x, 375 + y) switch
        {
            { Red: < 20, Green: < 20, Blue: < 20 } => "black",
            { Red: > 200, Green: < 20 } => "red",
            { Blue: > 200, Green: < 20 } => "blue",
            { Red: > 100, Green: > 100, Blue: < 20 } => "olive",
            { Red: < 20, Green: > 100 } => "green",
            var other => other.ToString()
        };
    }
}
