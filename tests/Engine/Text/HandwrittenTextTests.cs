using Nerith.Robot;

namespace Nerith.Engine.Tests;

public sealed class HandwrittenTextTests
{
    const int Width = 600, Height = 300, PixelsAMetre = 75;

    /// <summary>The pane is four metres wide and one high here, in the middle of the picture.</summary>
    [Theory]
    [InlineData("アオバ")]
    [InlineData("十三文字もある名前のかたさま")]     // is written smaller
    [InlineData("𩸽さま")]                      // is not in the hand itself
    public async Task Words_stay_in_their_pane_and_fill_most_of_it(string words)
    {
        var ink = await Ink(words);
        Assert.InRange(ink.Min(static dot => dot.X), Width / 2 - 2 * PixelsAMetre, Width / 2 - PixelsAMetre / 2);
        Assert.InRange(ink.Max(static dot => dot.X), Width / 2 + PixelsAMetre / 2, Width / 2 + 2 * PixelsAMetre);
        Assert.All(ink, static dot => Assert.InRange(dot.Y, (Height - PixelsAMetre) / 2, (Height + PixelsAMetre) / 2));
    }

    [Fact]
    public async Task They_are_read_from_the_front()
    {
        var ink = await Ink("国　・");
        Assert.True(ink.Count(static dot => dot.X < Width / 2) > 3 * ink.Count(static dot => dot.X > Width / 2));
    }

    static async Task<List<(int X, int Y)>> Ink(string words)
    {
        var picture = await Studio.Shoot("rendering/handwritten", () =>
        {
            ModelTests.LookAhead().Background = Color.White;
            var page = new Scenode("page").Add<HandwrittenText>();
            page.Transform.LocalPosition = new(0, 1, 0);
            page.Transform.LocalScale = new(4, 4, 4);
            page.Write(words);
        }, width: Width, height: Height);
        return
        [
            .. from x in Enumerable.Range(0, Width)
               from y in Enumerable.Range(0, Height)
               where picture.GetPixel(x, y).Red < 128
               select (x, y)
        ];
    }
}
