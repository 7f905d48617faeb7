using Nerith.Makers.Movies;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Loops;

/// <summary>Packs the frames of a loop while others are still being made.</summary>
sealed class LoopFilm
{
    /// <summary>The size of a movie: that of the still it replaces.</summary>
    public const int Width = Illustration.Width, Height = Illustration.Height;

    public const int FramesPerSecond = 15;

    /// <summary>
    /// The quality of the compressed film. It can be moderate, because the film lies behind sharp letters, and small
    /// files arrive sooner.
    /// </summary>
    const int Quality = 56;

    /// <summary>Frames that may wait to be packed.</summary>
    const int Ahead = 24;

    readonly SemaphoreSlim room = new(Ahead);
    readonly List<Task<byte[]>> frames = [];

    /// <summary>Adds a frame, and disposes it once it is packed.</summary>
    public void Add(SKImage frame)
    {
        room.Wait();
        frames.Add(Task.Run(() =>
        {
            using (frame)
            using (var pixels = frame.PeekPixels())
            using (var file = SKWebpEncoder.Encode(pixels, new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, Quality)))
            {
                room.Release();
                return file!.ToArray();
            }
        }));
    }

    public byte[] Finish() => WebpWriter.Write(Width, Height, FramesPerSecond, [.. frames.Select(static frame => frame.Result)]);
}
