using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>A button that steps through the values of an enumeration, each with a look of its own.</summary>
public abstract class CycleToggle<T> : Component where T : struct, Enum
{
    static readonly T[] states = Enum.GetValues<T>();

    [Authored] readonly Button tgl = null!;
    [Authored] readonly UISwitch look = null!;

    int index;

    /// <summary>A value that the enumeration lacks counts as its first.</summary>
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

    /// <summary>The value that each tap asks for.</summary>
    public Observable<T> ToggleEvent => tgl.Clicked.Select(_ => states[(index + 1) % states.Length]);
}

public sealed class ToggleAuto : CycleToggle<AutoType>;

public sealed class ToggleSpeed : CycleToggle<SpeedType>;
