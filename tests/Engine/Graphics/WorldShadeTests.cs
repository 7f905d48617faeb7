/*
 * Checks when the picture of the world is held and when it is drawn anew. An image with WorldShade
 * covers the left half of a 40 by 20 canvas, and the right half shows the camera's background,
 * which changes between frames to reveal whether the world was redrawn.
 */
namespace Nerith.Engine.Tests;

public sealed class WorldShadeTests
{
    static readonly Color red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1);

    [Fact]
    public Task The_world_rests_while_a_window_comes_and_lives_while_it_goes() => Sheet.Draw(40, 20, root =>
    {
        var camera = new Scenode("Camera").Add<Camera>();
        camera.Clear = ClearMode.Color;
        var shade = Sheet.Add<Image>(root, 0, 0, 20, 20);
        shade.Node.Add<WorldShade>();
        // The cases are successive frames, so their order counts. At 0.6 the world is held on the
        // way up, still green, but drawn on the way down.
        foreach (var (strength, world, seen) in new[]
            { (0f, red, red), (0.3f, green, green), (0.6f, blue, green), (1, red, green), (1, blue, green), (0.6f, blue, blue), (0.3f, red, red) })
        {
            shade.Color = Color.White with { A = strength };
            camera.Background = world;
            using var picture = Sheet.Show();
            Assert.Equal(seen.ToSkia(), picture.GetPixel(30, 10));
        }
    });

    [Fact]
    public Task The_world_rests_behind_a_window_and_while_one_is_made() => Sheet.Draw(40, 20, root =>
    {
        var camera = new Scenode("Camera").Add<Camera>();
        camera.Clear = ClearMode.Color;
        var shade = Sheet.Add<Image>(root, 0, 0, 20, 20);
        shade.Color = red;
        shade.Node.Add<WorldShade>();
        shade.Node.ActiveSelf = false;
        Assert.Equal((green, green), Show(green));

        shade.Node.ActiveSelf = true;
        Assert.Equal((red, blue), Show(blue));
        // The first frame behind the shade still drew blue; this one keeps it.
        Assert.Equal((red, blue), Show(green));
        shade.Node.ActiveSelf = false;
        Assert.Equal((green, green), Show(green));

        shade.Node.ActiveSelf = true;
        // For one frame both the shade's appearance and the world wait, so the last green stays.
        InterfaceLayer.Postpone();
        Assert.Equal((green, green), Show(blue));
        Assert.Equal((red, blue), Show(blue));

        (Color Left, Color Right) Show(Color world)
        {
            camera.Background = world;
            using var picture = Sheet.Show();
            return (At(10), At(30));

            // Single throws if the pixel is none of the three colours, so a blend fails too.
            Color At(int x) => new[] { red, green, blue }.Single(color => color.ToSkia() == picture.GetPixel(x, 10));
        }
    });
}
