namespace Nerith.Engine;

/// <summary>
/// The ears: sounds with a place are heard from here. Of several, the one that was switched on last counts.
/// </summary>
public sealed class SoundListener : Component
{
    static readonly List<SoundListener> active = [];

    public static SoundListener? Current => active.LastOrDefault();

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
