using System.Diagnostics.CodeAnalysis;

namespace Nerith.Battle;

/// <summary>
/// Waits for the states of animators. None of them fails: an animator without a controller is passed over, and a state that
/// never comes is given up.
/// </summary>
public static class AnimatorUtility
{
    /// <summary>Seconds of game time, for all of one wait together.</summary>
    public const float StateWaitTimeout = 5;

    public static bool IsUsable([NotNullWhen(true)] this Animator? animator) =>
        animator is { IsAlive: true, Controller: not null };

    public static bool IsSame(Animator? animator, params ReadOnlySpan<string> states) =>
        animator.IsUsable() && states.Contains(animator.Current().Name);

    public static IEnumerator<Wait> WaitEnterThenExit(Animator? animator, string state) =>
        WaitEnterThenExit([animator], [state]);

    /// <param name="haveEntered">They are only waited for to leave.</param>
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

    /// <summary>Ends one frame after the animator was seen in one of the states.</summary>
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
