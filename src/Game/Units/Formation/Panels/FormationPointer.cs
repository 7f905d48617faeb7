namespace Nerith.UI;

/// <summary>Which of a few decks or units is shown: its number, and a dot for each.</summary>
public sealed class FormationPointer : Component
{
    [Authored] readonly Text number = null!;
    [Authored] readonly List<Shape> dots = [];

    /// <param name="place">Counts from 1.</param>
    public void Show(int place)
    {
        number.Value = $"{place:00}";
        foreach (var (index, dot) in dots.Index())
            dot.State = index == place - 1 ? ShapeState.Selected : ShapeState.Normal;
    }
}
