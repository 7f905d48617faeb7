using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Loops;

/// <summary>
/// An illustration that has come to life: the same scenery, in which the figure and the air move, and the camera
/// breathes.
/// </summary>
sealed class LivingPicture : IDisposable
{
    /// <summary>By how much background, figure and foreground grow as the camera comes nearer.</summary>
    const float Far = 0.012f, Middle = 0.022f, Near = 0.05f;

    readonly Easel easel;
    readonly SKImage land;
    readonly List<Speck> far, near;

    public LivingPicture(Shot shot, Scenery scenery, int seed)
    {
        easel = new Easel(scenery, new Random(seed), new(shot.Position.X * Illustration.Width, shot.Position.Y * Illustration.Height));
        land = Illustration.Paint(LoopFilm.Width, LoopFilm.Height, canvas => Illustration.Land(canvas, shot, easel));
        far = Motes.Gather(easel, isNear: false);
        near = Motes.Gather(easel, isNear: true);
    }

    /// <summary>Paints the frame at a point of the loop, from 0 to 1, and disposes the figure's picture.</summary>
    public SKImage At(float share, SKImage figure)
    {
        using var plain = Illustration.Paint(LoopFilm.Width, LoopFilm.Height, canvas =>
        {
            From(Far, () =>
            {
                canvas.DrawImage(land, new SKRect(0, 0, Illustration.Width, Illustration.Height), Drawing.Smooth);
                DriftingMotes.Draw(canvas, far, share, Montage.Seconds);
            });
            From(Middle, () =>
            {
                Illustration.Gleam(canvas, figure, easel);
                Illustration.Stand(canvas, figure, easel);
            });
            From(Near, () => DriftingMotes.Draw(canvas, near, share, Montage.Seconds));

            void From(float depth, Action draw)
            {
                var size = 1 + depth * (1 - MathF.Cos(share * MathF.Tau)) / 2;
                canvas.Save();
                canvas.Scale(size, size, easel.Head.X, easel.Head.Y);
                draw();
                canvas.Restore();
            }
        });
        figure.Dispose();
        return Illustration.Develop(plain, easel);
    }

    public void Dispose()
    {
        land.Dispose();
        foreach (var speck in far.Concat(near))
            speck.Shape.Dispose();
    }
}
