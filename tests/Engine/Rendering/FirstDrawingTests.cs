/*
 * Checks what is drawn, and what is made ready, before a thing is first seen. A cover holds back
 * the things and images below it, unless a warmup is asked for, which draws the things all the
 * same. A warmup can also upload the texture of a hidden thing, and a texture that was laid to
 * rest must be back when its thing is drawn. Each test arranges a scene in Studio.Shoot and then
 * looks at pixels.
 */
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class FirstDrawingTests
{
    /// <summary>The cover here shows nothing, so that whatever is drawn below it is seen.</summary>
    [Theory]
    [InlineData(true, false, false, false)]
    [InlineData(true, true, true, false)]
    [InlineData(false, false, true, true)]
    public async Task Below_a_cover_only_a_warmup_is_drawn(bool isCovered, bool isWarmedUp, bool showsBall, bool showsImage)
    {
        var picture = await Studio.Shoot("rendering/cover", () =>
        {
            ModelTests.LookAhead();
            Shapes.AddBall(new(0, 1, 0), 1, Shapes.Plain("#FF0000", "UNLIT"));
            var canvas = Canvas.Create("canvas");
            // The order of adding is the order of drawing: this image is below the cover, "above"
            // is over it.
            canvas.Quad.Add("below", new(1000, 20)).Node.Add<Image>().Color = new(0, 0, 1);
            canvas.Quad.Add("cover", new(1, 1)).Node.Add<ScreenCover>().Enabled = isCovered;
            canvas.Quad.Add("above", new(20, 700)).Node.Add<Image>().Color = new(0, 1, 0);
            if (isWarmedUp)
                Warmup.Request();
        });
        // This pixel lies on the ball but beside both images: it is 53 right of the middle and 55
        // above it, and each image reaches only 10 to that side.
        Assert.Equal(showsBall, picture.GetPixel(720, 320).Red > 200);
        // The image spans x from 167 to 1167, so 200 is on it and well away from the ball.
        Assert.Equal(showsImage, picture.GetPixel(200, 375).Blue > 200);
        Assert.True(picture.GetPixel(667, 50).Green > 200);
    }

    [Fact]
    public async Task A_warmup_uploads_the_picture_of_a_hidden_thing_without_showing_it()
    {
        using var pixels = new SKBitmap(5, 3);
        pixels.Erase(SKColors.White);
        using var file = pixels.Encode(SKEncodedImageFormat.Png, 100);
        var texture = Texture.DecodeForSurfaces(file.AsSpan(), "white");
        var picture = await Studio.Shoot("rendering/warmup", () =>
        {
            ModelTests.LookAhead();
            var material = Shapes.Plain("#FF0000", "UNLIT");
            material.SetKeyword("TEXTURED", true);
            material.MainTexture = texture;
            Shapes.AddBall(new(0, 1, 0), 1, material);
            // The ball is the only mesh in the scene, so the first one found is the right one. It
            // is sought before it is hidden.
            var ball = Scenes.FindFirst<MeshRenderer>()!.Node;
            ball.ActiveSelf = false;
            Warmup.Request(ball);
        });
        Assert.True(texture.IsUploaded);
        // The ball would be red, so any red pixel means that the warmup showed it.
        Assert.DoesNotContain(picture.Pixels, static pixel => pixel.Red > 20);
        // By now the decoded pixels are gone, and only the file is left.
        using var again = SKBitmap.FromImage(texture.Image);
        // The last pixel of 5 by 3, so the picture has to be decoded again in full.
        Assert.Equal(SKColors.White, again.GetPixel(4, 2));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_picture_that_rested_is_there_when_its_thing_is_drawn(bool wakes)
    {
        using var pixels = new SKBitmap(64, 64);
        pixels.Erase(SKColors.Lime);
        using var file = pixels.Encode(SKEncodedImageFormat.Png, 100);
        var picture = await Studio.Shoot("rendering/rested", () =>
        {
            ModelTests.LookAhead();
            var material = Shapes.Plain("#FFFFFF", "UNLIT");
            material.SetKeyword("TEXTURED", true);
            material.MainTexture = Texture.DecodeForSurfaces(file.AsSpan(), "lime");
            Shapes.AddBall(new(0, 1, 0), 1, material);
            var ball = Scenes.FindFirst<MeshRenderer>()!.Node;
            Warmup.Rest(ball);
            // Both cases must look alike: a thing drawn without having been woken has to fetch its
            // picture itself.
            if (wakes)
                Warmup.Wake(ball);
        });
        // White times the texture gives lime. Without its texture the ball would be white or
        // missing, and either fails.
        Assert.True(picture.GetPixel(667, 320) is { Green: > 200, Red: < 50 });
    }
}
