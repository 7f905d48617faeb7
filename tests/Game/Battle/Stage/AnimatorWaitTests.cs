/*
 * Measures how long the waits for animator states take in game time. Each case names an entry of
 * the table, which builds its wait for a fresh animator that goes from one state to another after
 * half a second. The routine's end is timed and compared with the expected seconds.
 */
using static Nerith.Battle.AnimatorUtility;

namespace Nerith.Game.Tests.Battle;

public sealed class AnimatorWaitTests
{
    /// <summary>The animator is in "Hit" from the start, for half a second, and then in "Idle" for good.</summary>
    static readonly Dictionary<string, Func<Animator, IEnumerator<Wait>>> waits = new()
    {
        ["until it has left"] = static animator => WaitEnterThenExit(animator, "Hit"),
        ["one frame after it is seen"] = static animator => WaitEnterComplete(animator, ["Hit"]),
        ["all are there already"] = static animator => WaitEnterComplete([animator, null], "Hit"),
        ["played twice"] = static animator => WaitEnterThenPlayEnd(animator, "Idle", 2),
        ["a state that never comes"] = static animator => WaitEnterThenExit(animator, "Run"),
        ["no controller"] = static _ => WaitEnterThenExit(new Scenode("Bare").Add<Animator>(), "Run"),
    };

    /// <summary>
    /// Played twice is 0.5 s of Hit and two rounds of Idle at one second each. A state that never
    /// comes is given up after 5 s, while a missing animator or controller holds nothing up.
    /// </summary>
    [Theory]
    [InlineData("until it has left", 0.5)]
    [InlineData("one frame after it is seen", 0.03)]
    [InlineData("all are there already", 0)]
    [InlineData("played twice", 2.5)]
    [InlineData("a state that never comes", 5)]
    [InlineData("no controller", 0)]
    public async Task A_wait_for_states_times_out(string wait, double seconds)
    {
        await using var player = await Session.Offline();
        AnimatorState hit = new() { Name = "Hit", Length = 0.5f, Transitions = [new() { To = "Idle", ExitTime = 1, Seconds = 0 }] };
        var animator = new Scenode("Body").Add<Animator>();
        animator.Controller = new() { Layers = { new() { States = [hit, new() { Name = "Idle", Loops = true }] } } };
        animator.Update(0);
        // NaN stays if the wait never ends, and it fails the range check below.
        var (begun, taken) = (Time.Now, double.NaN);
        Routine.Start(waits[wait](animator)).WhenEnded(() => taken = Time.Now - begun);
        await player.Wait(6);
        Assert.InRange(taken, seconds, seconds == 0 ? 0 : seconds + 0.11);
    }
}
