using System.Numerics;
using Nerith.Robot;

namespace Nerith.Engine.Tests;

public sealed class CanvasTests
{
    [Theory]
    [InlineData(1334, 750, 1334, 750)]
    [InlineData(2436, 1125, 1624, 750)]      // wider: more room at the sides
    [InlineData(2048, 1536, 1334, 1000.5f)]  // higher: more above and below
    [InlineData(667, 375, 1334, 750)]
    public Task A_canvas_has_room_for_every_screen_in_any_window(int width, int height, float unitsWide, float unitsHigh) =>
        GameThread.Run(() =>
    {
        var display = Display.Current ?? Display.Open("Test", 1334, 750, hidden: true);
        display.Resize(1334, 750);
        Loop.Start();
        var canvas = Canvas.Create("canvas");
        display.Resize(width, height);
        Loop.Step(1 / 30f);
        Assert.Equal((unitsWide, unitsHigh), (canvas.Quad.Width, canvas.Quad.Height));
        Assert.Equal(new Vector2(width, height), canvas.ToScreen(new(unitsWide / 2, unitsHigh / 2, 0)));
        Loop.Stop();
    });
}
