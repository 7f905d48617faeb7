using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>A button that steps through the values of an enumeration, and has a look for each.</summary>
public abstract class CycleToggle<T> : Component where T : struct, Enum
{
    static readonly T[] states = Enum.GetValues<T>();

    [Authored] readonly Button tgl = null!;
    [Authored] readonly UISwitch look = null!;

    int index;

    /// <summary>The present value. If it is set to an undefined one, the first value is taken.</summary>
    public T State
    {
        get => states[index];
        set
        {
            index = Math.Max(0, Array.IndexOf(states, value));
            look.SetMode(SwitchMode.PatternA + index);
        }
    }

    public bool Interactable { set => tgl.Interactable = value; }

    /// <summary>Emits the next value at each tap. The button doesn't change its own state.</summary>
    public Observable<T> ToggleEvent => tgl.Clicked.Select(_ => states[(index + 1) % states.Length]);
}

/// <summary>The button that turns automatic play on and off.</summary>
public sealed class ToggleAuto : CycleToggle<AutoType>;

/// <summary>The button that changes the speed of a battle.</summary>
public sealed class ToggleSpeed : CycleToggle<SpeedType>;
