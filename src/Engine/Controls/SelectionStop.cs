namespace Nerith.Engine;

/// <summary>
/// A control that was selected, and where it stood in its window. When a list is made anew, keys find the same row by that, or
/// the one that has taken its place.
/// </summary>
sealed class SelectionStop
{
    readonly string[] names;
    readonly bool costs;

    /// <param name="window">The front window.</param>
    public SelectionStop(Control control, Scenode? window)
    {
        Control = control;
        Window = window is not null && control.Node.IsBelow(window) ? window : null;
        Position = control.ScreenCenter;
        costs = control.Costs;
        IsField = control is TextField;
        names = [.. Way(control)];
    }

    /// <summary>Whether the player could write there.</summary>
    public bool IsField { get; }

    /// <summary>Null when it has been destroyed.</summary>
    public Control? Control { get; private set; }

    /// <summary>The window in which the control stood; null if it stood in none.</summary>
    public Scenode? Window { get; }

    /// <summary>The window that was in front when a key pressed the control.</summary>
    public Scenode? PressedIn { get; init; }

    /// <summary>The pixel at which the control's centre was last seen.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Whether keys can't return here any more.</summary>
    public bool IsOver => PressedIn is { IsAlive: false } || Control is null && Window is not { IsAlive: true };

    public void Forget(Control control)
    {
        if (Control == control)
            Control = null;
    }

    /// <summary>
    /// How much a control of the same window is like the one that stood here: 2 for the same row, 1 for the same part of another row,
    /// whose name differs by its number, and 0 for anything else. What costs something only follows on what did as well.
    /// </summary>
    public int Likeness(Control control)
    {
        if (control.Costs && !costs)
            return 0;
        var index = 0;
        var isSame = true;
        foreach (var name in Way(control))
        {
            if (index == names.Length || !Unnumbered(name).SequenceEqual(Unnumbered(names[index])))
                return 0;
            isSame &= name == names[index++];
        }
        return index < names.Length ? 0 : isSame ? 2 : 1;
    }

    /// <summary>The names from a control up to its window.</summary>
    IEnumerable<string> Way(Control control)
    {
        for (var node = control.Node; node is not null && node != Window; node = node.Parent)
            yield return node.Name;
    }

    static IEnumerable<char> Unnumbered(string name) => name.Where(static letter => !char.IsAsciiDigit(letter));
}
