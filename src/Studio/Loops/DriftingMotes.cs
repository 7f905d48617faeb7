using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Loops;

/// <summary>Draws drifting motes for a loop: at its end each is where it began.</summary>
static class DriftingMotes
{
    /// <summary>The share of its way on which a mote comes and goes.</summary>
    const float Dawn = 0.15f;

    public static void Draw(SKCanvas canvas, List<Speck> specks, float share, float seconds)
    {
        foreach (var (number, speck) in specks.Index())
        {
            // Each starts elsewhere on its way, and none while it comes or goes: at first all are seen.
            var start = 0.25f + 0.5f * (number * 0.618f % 1);
            var progress = (share + start) % 1;
            var (across, down, turn) = DriftOf(speck.Kind);
            var distance = (progress - start) * seconds * (0.6f + speck.Size / 12);
            var sway = MathF.Sin(progress * MathF.Tau) - MathF.Sin(start * MathF.Tau);
            canvas.Save();
            canvas.Translate(speck.Position.X + across * distance + 9 * sway, speck.Position.Y + down * distance);
            canvas.RotateDegrees(turn * (progress - start) * (number % 2 == 0 ? 1 : -1));
            using var paint = Drawing.Flat(SKColors.White.Faded(MathF.Min(progress, 1 - progress) / Dawn));
            canvas.DrawPicture(speck.Shape, paint);
            canvas.Restore();
        }
    }

    /// <summary>Pixels a second to the right and down, and degrees in a round.</summary>
    static (float Across, float Down, float Turn) DriftOf(Mote kind) => kind switch
    {
        Mote.Petals or Mote.Leaves => (34, 42, 200),
        Mote.Snow => (-12, 44, 0),
        Mote.Embers => (22, -70, 0),
        Mote.Lanterns => (7, -17, 0),
        Mote.Shards => (0, -18, 50),
        _ => (4, -12, 0)
    };
}
