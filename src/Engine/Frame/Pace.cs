using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>Steps the engine in real time.</summary>
public static class Pace
{
    /// <summary>
    /// The most seconds by which one frame can advance the game. After a longer stall, the game continues without a
    /// jump.
    /// </summary>
    const double LongestFrame = 0.2;

    /// <summary>
    /// For each level of quality, the smallest share of the window's pixels, along each side, that a slow machine may
    /// draw. A player who chooses the highest level gets every pixel, at whatever rate.
    /// </summary>
    static readonly float[] leastShares = [0.5f, 0.5f, 0.8f, 1];

    /// <summary>Runs frames at <see cref="Time.TargetRate"/> until the game or the system asks for the end.</summary>
    public static void RunUntilQuit()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndInOrder);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndInOrder);
        var clock = Stopwatch.StartNew();
        var resolution = new AutoResolution();
        var level = RenderQuality.Level;
        double last = 0, due = 0;
        while (!Loop.IsQuitting)
        {
            var now = clock.Elapsed.TotalSeconds;
            Loop.Step((float)Math.Min(now - last, LongestFrame));
            last = now;
            if (SceneDrawing.FillsDisplay)
                resolution.Note(clock.Elapsed.TotalSeconds - now);
            if (level != RenderQuality.Level)
            {
                // Another level takes effect at once. What the machine can afford of it, only its own frames tell.
                level = RenderQuality.Level;
                resolution = new AutoResolution();
            }
            RenderQuality.Affordable = Math.Max(resolution.Share, leastShares[level]);
            // Counting from when the frame was due keeps the rate even, however coarsely the system sleeps.
            due = Math.Max(due + (Time.TargetRate > 0 ? 1.0 / Time.TargetRate : 0), clock.Elapsed.TotalSeconds);
            var rest = due - clock.Elapsed.TotalSeconds;
            if (rest > 0)
                MainThread.Rest(TimeSpan.FromSeconds(rest));
        }
        RenderQuality.Affordable = 1;
    }

    /// <summary>
    /// Ends the loop after this frame, so that everything is saved. A second signal ends the process at once, should
    /// the game hang.
    /// </summary>
    static void EndInOrder(PosixSignalContext signal)
    {
        signal.Cancel = !Loop.IsQuitting;
        Loop.Quit();
    }
}
