/*
 * Measures time and garbage of a loop step while 10,000 routines wait, half of them for the next
 * frame.
 */
namespace Nerith.Bench;

static class FrameBench
{
    public static void Run(Report report)
    {
        Loop.Start();
        for (var i = 0; i < 10_000; i++)
            Routine.Start(Waiting(i));
        report.Time("a frame with 10,000 waiting routines", Frame, 1);
        report.Garbage("a frame with 10,000 waiting routines", Frame);
        Loop.Stop();
    }

    static void Frame() => Loop.Step(1 / 30f);

    static IEnumerator<Wait> Waiting(int number)
    {
        while (true)
            yield return number % 2 == 0 ? Wait.Frame : Wait.Seconds(1000);
    }
}
