using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Loops;

/// <summary>
/// Joins scenes to a loop without a seam. Each begins a little early, and those frames come softly over the last ones
/// of the scene before it; over its own, if it is the only one.
/// </summary>
static class Montage
{
    public const float Seconds = 4;

    /// <summary>Frames of each scene, and those before its beginning that it has besides.</summary>
    public const int Length = (int)(Seconds * LoopFilm.FramesPerSecond), Overlap = 8;

    public static byte[] Cut(IEnumerable<IEnumerable<SKImage>> scenes)
    {
        var film = new LoopFilm();
        List<SKImage> opening = [], ending = [];
        foreach (var scene in scenes)
        {
            var former = ending;
            ending = [];
            foreach (var (number, frame) in scene.Index())
            {
                if (number >= Length)
                    ending.Add(frame);
                else if (number >= Overlap)
                    film.Add(frame);
                else if (former.Count == 0)
                    opening.Add(frame);
                else
                    film.Add(Blend(former[number], frame, number));
            }
        }
        foreach (var (number, frame) in opening.Index())
            film.Add(Blend(ending[number], frame, number));
        return film.Finish();
    }

    /// <summary>Blends two frames, and disposes both.</summary>
    static SKImage Blend(SKImage former, SKImage next, int number)
    {
        using (former)
        using (next)
            return Drawing.Paint(next.Width, next.Height, canvas =>
            {
                using var share = Drawing.Flat(SKColors.White.Faded((number + 1f) / (Overlap + 1)));
                canvas.DrawImage(former, 0, 0, Drawing.Smooth);
                canvas.DrawImage(next, 0, 0, Drawing.Smooth, share);
            });
    }
}
