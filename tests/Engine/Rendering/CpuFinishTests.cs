/*
 * Compares CpuFinish with the "Finish" shader on the same picture and the same material settings.
 * A scene is shot first, then finished once by each into a texture of its own, and the bytes of
 * the two are subtracted. The cases switch smoothing, bloom and grading on alone and together,
 * with a vignette wherever bloom or grading is on.
 */
using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class CpuFinishTests
{
    [Theory]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    [InlineData(true, true, true)]
    [InlineData(false, false, true)]
    public async Task Without_a_graphics_card_a_picture_is_finished_as_the_shader_would(bool smooths, bool blooms, bool grades)
    {
        using var picture = await Studio.Shoot("rendering/finish-before", static () =>
        {
            // Jagged edges must be left in the picture, or the smoothing under test would have
            // little to do.
            RenderQuality.SmoothsEdges = false;
            ModelTests.LookAhead();
            for (var i = 0; i < 6; i++)
                Shapes.AddBall(new(i - 2.5f, 1 + 0.1f * i, i), 0.5f, Shapes.Plain("#FF8040"));
        }, width: 403, height: 301);
        var differences = await GameThread.Run(() =>
        {
            using var texture = new Texture(SKImage.FromBitmap(picture));
            using var source = new RenderTexture(picture.Width, picture.Height);
            using RenderTexture ours = new(source.Width, source.Height), shaders = new(source.Width, source.Height);
            source.Draw(texture);
            var finish = new Material("Finish");
            finish.Set("_Smooths", smooths ? 1 : 0);
            finish.Set("_Bloom", blooms ? 0.7f : 0);
            finish.Set("_Threshold", 0.6f);
            finish.Set("_Vignette", blooms || grades ? 0.4f : 0);
            finish.Set("_VignetteSmooth", 0.3f);
            finish.Set("_VignetteColor", Color.Parse("#18204C"));
            finish.Set("_Grade", grades ? 1 : 0);
            // Each row makes one channel: x, y and z weigh red, green and blue, and w is added.
            // The first gives 1.2 * red + 0.1 * green - 0.1.
            finish.Set("_GradeRows",
                [new Vector4(1.2f, 0.1f, 0, -0.1f), new Vector4(0, 0.9f, 0, 0.02f), new Vector4(0.1f, 0, 1, 0)]);
            Assert.True(CpuFinish.CanRun(source, finish));
            using (Gpu.Use())
            {
                CpuFinish.Run(source, ours, finish);
                // The shader needs the glow as a ready texture, while CpuFinish has run before
                // this is set and so cannot rely on it.
                finish.Set("_BloomTex", blooms ? ImageEffects.Shine(source, finish) : null);
                Gpu.Pass(source, shaders, finish, 0);
            }
            return Pixels(ours).Zip(Pixels(shaders), static (a, b) => Math.Abs(a - b)).ToList();
        });
        // A driver weighs neighbouring pixels more coarsely.
        Assert.True(differences.Average() < 0.3, $"{differences.Average():0.00} on average");
        // Of the 403 * 301 * 4 = 485212 bytes, fewer than 485 may differ by more than 6.
        Assert.True(differences.Count(static difference => difference > 6) < differences.Count / 1000);
    }

    /// <summary>
    /// Reads four bytes for each pixel. It needs a current display, and the array is pinned while
    /// the driver writes into it.
    /// </summary>
    static unsafe byte[] Pixels(RenderTexture picture)
    {
        var pixels = new byte[picture.Width * picture.Height * 4];
        picture.BindForReading();
        fixed (byte* start = pixels)
            Display.Current!.Gl.ReadPixels(0, 0, (uint)picture.Width, (uint)picture.Height,
                Silk.NET.OpenGL.PixelFormat.Rgba, Silk.NET.OpenGL.PixelType.UnsignedByte, start);
        return pixels;
    }
}
