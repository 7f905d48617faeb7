/*
 * Measures whether the memory of deleted textures goes back to the system. The test takes the
 * working set after one release, draws with large textures and deletes them, releases again and
 * compares. All of it runs on the game thread with an open display.
 */
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class UnusedMemoryTests
{
    /// <summary>The driver draws several pictures at a time, and would keep for each what it was drawn with.</summary>
    [Fact]
    public Task Deleted_textures_take_no_memory_after_a_release() => GameThread.Run(() =>
    {
        const int size = 2048, count = 6, megabytesOfOne = 21;
        Studio.OpenDisplay(1334, 750);
        Loop.Start();
        Release();
        var before = System.Environment.WorkingSet;
        DrawAndDelete(size, count);
        Release();
        var kept = (System.Environment.WorkingSet - before) >> 20;
        Loop.Stop();
        // The working set belongs to the whole process and wavers, so the limit is generous: 6 *
        // 21 / 2 = 63 MB.
        Assert.True(kept < count * megabytesOfOne / 2, $"{kept} MB are kept");
    });

    static void DrawAndDelete(int size, int count)
    {
        using var pixels = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        pixels.Erase(SKColors.Red);
        // ToList matters: a lazy query would make new textures at each pass, and those disposed
        // would not be those drawn.
        var textures = Enumerable.Range(0, count).Select(_ => new Texture(SKImage.FromBitmap(pixels))).ToList();
        textures.ForEach(static texture => _ = texture.Id);
        var copy = new Material("Copy");
        using (Gpu.Use())
        {
            var target = Gpu.Temporary(1334, 750);
            foreach (var texture in textures)
            {
                // Enough work that the next picture begins before this one is done.
                for (var i = 0; i < 20; i++)
                    Gpu.Pass(texture, target, copy, 0);
                // Flush hands the work to the driver without waiting for its end, so the pictures
                // overlap.
                Display.Current!.Gl.Flush();
            }
            Gpu.Return(target);
        }
        textures.ForEach(static texture => texture.Dispose());
    }

    static void Release()
    {
        UnusedMemory.Release();
        Loop.Step(1 / 30f);
    }
}
