namespace Nerith.UI;

/// <summary>The present look of an element. The switchers on and below it know what that means for their own targets.</summary>
public sealed class UISwitch : Component
{
    [Authored] readonly List<UISwitcher> switchers = [];

    [Authored] public SwitchMode Mode { get; private set; }

    /// <summary>Applies a mode, also when it is the present one.</summary>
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

    /// <summary>Lets a switcher go its own way; tells how often it was listed.</summary>
    public int RemoveSwitcher(UISwitcher switcher) => switchers.RemoveAll(other => other == switcher);

    /// <summary>Finds its switchers anew and applies the mode.</summary>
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

/// <summary>The looks that an element can have. What each means is up to the element.</summary>
public enum SwitchMode
{
    None, Disable, Selectable, Selected,
    PatternA, PatternB, PatternC, PatternD, PatternE, PatternF, PatternG, PatternH, PatternI, PatternJ,
    PatternK, PatternL, PatternM, PatternN, PatternO, PatternP, PatternQ, PatternR, PatternS, PatternT,
    Default = 99
}
