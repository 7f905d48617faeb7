namespace Nerith.UI;

/// <summary>
/// Holds the mode of an element, and passes it to the <see cref="UISwitcher"/>s on and below it, which change their
/// targets.
/// </summary>
public sealed class UISwitch : Component
{
    [Authored] readonly List<UISwitcher> switchers = [];

    [Authored] public SwitchMode Mode { get; private set; }

    /// <summary>Sets the mode and applies it, also if it has not changed.</summary>
    public void SetMode(SwitchMode mode)
    {
        Mode = mode;
        ChangeMode();
    }

    public void ChangeMode()
    {
        for (var i = 0; i < switchers.Count; i++)
            switchers[i].Alive()?.ChangeMode(Mode);
    }

    /// <summary>Removes a switcher from the list.</summary>
    /// <returns>How often it was listed.</returns>
    public int RemoveSwitcher(UISwitcher switcher) => switchers.RemoveAll(other => other == switcher);

    /// <summary>Searches for the switchers again and applies the mode.</summary>
    public void Reset()
    {
        switchers.Clear();
        switchers.AddRange(Node.AllBelow<UISwitcher>(inactive: true).Where(switcher => switcher.UISwitch == this));
        ChangeMode();
    }

    protected override void OnCreate()
    {
        if (switchers.Count == 0)
            Reset();
        else
            ChangeMode();
    }
}

/// <summary>The modes of a <see cref="UISwitch"/>. The meaning of the patterns depends on the element.</summary>
public enum SwitchMode
{
    None, Disable, Selectable, Selected,
    PatternA, PatternB, PatternC, PatternD, PatternE, PatternF, PatternG, PatternH, PatternI, PatternJ,
    PatternK, PatternL, PatternM, PatternN, PatternO, PatternP, PatternQ, PatternR, PatternS, PatternT,
    Default = 99
}
