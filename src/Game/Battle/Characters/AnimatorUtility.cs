using System.Diagnostics.CodeAnalysis;

namespace Nerith.Battle;

/// <summary>
/// Routines that wait for the states of animators. They ignore animators without a controller, and end after a time-out if a state
/// never comes.
/// </summary>
public static class AnimatorUtility
{
    /// <summary>The time-out of a whole wait, in seconds of game time.</summary>
    public const float StateWaitTimeout = 5;

    public static bool IsUsable([NotNullWhen(true)] this Animator? animator) =>
        animator is { IsAlive: true, Controller: not null };

    public static bool IsSame(Animator? animator, params ReadOnlySpan<string> states) =>
        animator.IsUsable() && states.Contains(animator.Current().Name);

    public static IEnumerator<Wait> WaitEnterThenExit(Animator? animator, string state) =>
        WaitEnterThenExit([animator], [state]);

    /// <param name="haveEntered">Whether the animators are already in one of the states, so that the wait is only for them
    /// to leave it.</param>
    public static IEnumerator<Wait> WaitEnterThenExit(IReadOnlyList<Animator?> animators, string[] states, bool haveEntered = false) =>
        InTurn([
            .. While(haveEntered ? [] : animators, one => !IsSame(one, states)),
            .. While(animators, one => IsSame(one, states))
        ]);

    public static IEnumerator<Wait> WaitEnterThenPlayEnd(Animator? animator, string state, int loopCount) =>
        WaitEnterThenPlayEnd([animator], state, loopCount);

    public static IEnumerator<Wait> WaitEnterThenPlayEnd(IEnumerable<Animator?> animators, string state, int loopCount) =>
        InTurn([
            .. While(animators, one => !IsSame(one, state)),
            .. While(animators, one => IsSame(one, state) && one.Current().NormalizedTime < loopCount)
        ]);

    public static IEnumerator<Wait> WaitEnterComplete(IEnumerable<Animator?> animators, string state) =>
        InTurn([.. While(animators, one => !IsSame(one, state))]);

    /// <summary>Waits until the animator is in one of the states, and for one more frame.</summary>
    public static IEnumerator<Wait> WaitEnterComplete(Animator? animator, string[] states)
    {
        if (!animator.IsUsable())
            yield break;
        yield return Wait.For(InTurn([.. While([animator], one => !IsSame(one, states))]));
        yield return Wait.Frame;
    }

    static IEnumerable<Func<bool>> While(IEnumerable<Animator?> animators, Func<Animator, bool> holds) =>
        animators.Select(Func<bool> (animator) => () => animator.IsUsable() && holds(animator));

    /// <summary>Waits while the first condition holds, then while the second does, and so on.</summary>
    static IEnumerator<Wait> InTurn(Func<bool>[] conditions)
    {
        var waited = 0f;
        foreach (var holds in conditions)
            while (holds())
            {
                yield return Wait.Frame;
                waited += Time.Delta;
                if (waited > StateWaitTimeout)
                    yield break;
            }
    }
}
