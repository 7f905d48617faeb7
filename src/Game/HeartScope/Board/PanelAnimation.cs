using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>A panel's animations, one at a time; each is the track that is named like its value.</summary>
sealed class PanelAnimation<T>(ScriptAnimMulti player, T first) where T : struct, Enum
{
    public T Current { get; private set; } = first;

    /// <summary>
    /// Plays an animation, unless it is the current one. <paramref name="finished"/> is not called if another animation
    /// interrupts it.
    /// </summary>
    public void Play(T next, Action? finished = null)
    {
        if (next.Equals(Current))
            return;
        var former = Current;
        Current = next;
        player.Complete($"{former}");
        player.Play($"{next}", () =>
        {
            if (next.Equals(Current))
                finished?.Invoke();
        });
    }
}
