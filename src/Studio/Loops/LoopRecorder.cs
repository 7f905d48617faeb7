using System.Collections.Concurrent;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Loops;

/// <summary>
/// Records one scene of a loop. Frames are finished on other threads while the engine draws the next.
/// </summary>
static class LoopRecorder
{
    public const int StepsPerSecond = 30, StepsPerFrame = StepsPerSecond / LoopFilm.FramesPerSecond;

    /// <summary>The engine's steps in a scene, and those before it that are drawn.</summary>
    public const int Round = Montage.Length * StepsPerFrame, Early = Montage.Overlap * StepsPerFrame;

    /// <summary>Frames that may wait to be finished.</summary>
    const int Ahead = 12;

    /// <param name="open">Opens the scene, and returns a function that moves it to a point of the loop, from 0 to 1.</param>
    /// <param name="settling">Steps before the first frame, for hair and cloth to settle.</param>
    /// <param name="finish">Makes a frame of what was drawn, and of its share of the round.</param>
    public static IEnumerable<SKImage> Film(Func<RenderTexture, Action<float>> open, int settling,
        Func<SKImage, float, SKImage> finish)
    {
        using var drawn = new BlockingCollection<SKImage>(Ahead);
        var shooting = Task.Run(() => Photographer.InStudio(() => Shoot(open, settling, drawn)));
        var frames = Partitioner.Create(drawn.GetConsumingEnumerable().Index(), EnumerablePartitionerOptions.NoBuffering)
            .AsParallel().AsOrdered().WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(frame => finish(frame.Item, ShareOf((frame.Index - Montage.Overlap) * StepsPerFrame)));
        foreach (var frame in frames)
            yield return frame;
        shooting.GetAwaiter().GetResult();
    }

    static float ShareOf(int step) => (float)((step + 2 * Round) % Round) / Round;

    static bool Shoot(Func<RenderTexture, Action<float>> open, int settling, BlockingCollection<SKImage> drawn)
    {
        try
        {
            Photographer.Prepare();
            // Stills are smoothed by being made smaller, which would take too long here.
            RenderQuality.SmoothsEdges = true;
            using var target = new RenderTexture(LoopFilm.Width, LoopFilm.Height);
            var move = open(target);
            for (var step = -settling - Early; step < Round; step++)
            {
                move(ShareOf(step));
                Loop.IsDrawing = step >= -Early && step % StepsPerFrame == 0;
                Loop.Step(1f / StepsPerSecond);
                if (Loop.IsDrawing)
                    drawn.Add(target.ToImage());
            }
            return true;
        }
        finally
        {
            drawn.CompleteAdding();
            Loop.Stop();
        }
    }
}
