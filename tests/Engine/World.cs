using Nerith.Robot;

namespace Nerith.Engine.Tests;

/// <summary>Lets the engine's world run until something has happened.</summary>
static class World
{
    /// <summary>Steps frames until something holds, however long a busy machine takes for it.</summary>
    public static void RunUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Loop.Step(1 / 30f);
        return condition();
    }, TestPlayer.LongestLoading));

    public static Pending<T> Finish<T>(Pending<T> pending)
    {
        RunUntil(() => pending.IsDone);
        return pending;
    }
}
