using System.Runtime.InteropServices;

namespace Nerith;

/// <summary>
/// The controls behind a developer window. Each drawing call finds the control that it used in the last pass, so that
/// pointer, keyboard and input method work as on any other screen.
/// </summary>
sealed class DebugCells
{
    readonly Dictionary<(Type Kind, string Name, int Number), DebugCell> cells = [];
    readonly Dictionary<(Type, string), int> counts = [];
    readonly Scenode ground;
    string caption = "";
    bool hasNew;
    int pass;

    public DebugCells(Scenode canvas)
    {
        ground = DebugCell.Stretched("Cells", canvas);
        var ring = DebugCell.Stretched("Ring", canvas);
        ring.Add<Shape>().Style = "ring";
        ring.Add<SelectionRing>();
    }

    /// <summary>Whether the pointer has gone down on the window itself and not on one of its controls.</summary>
    public bool IsGrabbed =>
        Input.Primary is { IsDown: true, Pressed: { } pressed } && pressed.Get<DebugGround>() is not null
        && pressed.IsBelow(ground);

    public bool IsUnder(Pointer pointer) => pointer.Over.Alive()?.IsBelow(ground) == true;

    public void Begin()
    {
        pass++;
        hasNew = false;
        caption = "";
        counts.Clear();
    }

    /// <summary>Removes what was not drawn again. True when the window has other cells than before.</summary>
    public bool End()
    {
        foreach (var (key, cell) in cells)
            if (cell.Pass != pass)
            {
                hasNew = true;
                cell.Node.DestroyNow();
                cells.Remove(key);
            }
        return hasNew;
    }

    public void Label(Rect rect, string text, DebugStyle style, Alignment alignment = Alignment.MiddleLeft)
    {
        caption = text;
        Next<DebugLabel>("Label", rect).Show(text, style, alignment);
    }

    /// <summary>A control is called after the last words before it and its own, such as "Bloom:ON".</summary>
    public T Control<T>(Rect rect, string label = "") where T : DebugCell, new() =>
        Next<T>(caption.Length > 0 && label.Length > 0 ? $"{caption}:{label}" : caption + label, rect);

    public T Next<T>(string name, Rect rect) where T : DebugCell, new()
    {
        var number = CollectionsMarshal.GetValueRefOrAddDefault(counts, (typeof(T), name), out _)++;
        ref var cell = ref CollectionsMarshal.GetValueRefOrAddDefault(cells, (typeof(T), name, number), out _);
        if (cell is null)
        {
            cell = new T();
            cell.Build(name, ground);
            hasNew = true;
        }
        cell.Pass = pass;
        cell.Place(rect);
        return (T)cell;
    }
}
