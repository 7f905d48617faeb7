namespace Nerith.UI;

/// <summary>Tells which deck or which unit is shown: by its number, and by a dot for each of them.</summary>
public sealed class FormationPointer : Component
{
    [Authored] readonly Text number = null!;
    [Authored] readonly List<Shape> dots = [];

    /// <param name="place">The number of the deck or the unit, from 1.</param>
    public void Show(int place)
    {
        number.Value = $"{place:00}";
        foreach (var (index, dot) in dots.Index())
            dot.State = index == place - 1 ? ShapeState.Selected : ShapeState.Normal;
    }
}
