namespace Nerith.UI;

/// <summary>
/// A list of any length on a screen: <c>list.Show&lt;Row&gt;(items.Count, (row, i) => row.Show(items[i]))</c>.
/// It copies the one cell that the template puts into it as often as the window needs, also when that grows.
/// </summary>
public sealed class CellList : Component, IUpdate
{
    /// <summary>So many cells share the width. With 0 they keep their own, and as many as fit stand side by side.</summary>
    [Authored] readonly int columns = 0;

    /// <summary>Shown while there is nothing else.</summary>
    [Authored] readonly Scenode? empty = null;

    /// <summary>Marks the places beside a few cells; shown while they do not fill a row.</summary>
    [Authored] readonly Scenode? places = null;

    readonly Dictionary<Scenode, int> items = [];
    Action<Scenode, int>? fill;
    Quadnode template = null!;
    Vector2 window;

    [Authored] public RestrictedScroll Content { get; } = null!;

    /// <summary>Shows so many items; the action fills a cell whenever it comes to show another one.</summary>
    public void Show<TCell>(int count, Action<TCell, int> show, bool keepPlace = false) where TCell : class
    {
        fill = (cell, item) => show(cell as TCell ?? cell.Get<TCell>()
            ?? throw new InvalidOperationException($"The cell of {this} has no {typeof(TCell).Name}."), item);
        Content.Max = count;
        empty?.ActiveSelf = count == 0;
        places?.ActiveSelf = count > 0 && count < columns;
        Build(keepPlace);
    }

    /// <summary>Fills the cells anew where they stand.</summary>
    public void Refresh() => Build(keepPlace: true);

    /// <summary>The item that a cell, or anything in one, stands for now; −1 for none.</summary>
    public int ItemOf(Scenode? part) => part is null ? -1 : items.TryGetValue(part, out var item) ? item : ItemOf(part.Parent);

    public void Update()
    {
        if (fill is not null && Content.Window != window)
            Refresh();
    }

    protected override void OnCreate()
    {
        template = (Quadnode)Content.Node.Children[0].Transform;
        template.Node.ActiveSelf = false;
        Content.UpdateItemEvent.Subscribe(change => fill?.Invoke(change.Cell, items[change.Cell] = change.Item)).AddTo(this);
    }

    void Build(bool keepPlace)
    {
        window = Content.Window;
        var width = columns == 0 ? template.Width * template.LocalScale.X
            : (window.X - 2 * Content.Padding.X + Content.Spacing.X) / columns - Content.Spacing.X;
        Content.ItemWidth = MathF.Max(width, 1);
        Content.ItemHeight = MathF.Max(template.Height * template.LocalScale.Y, 1);
        var cells = Content.ItemList;
        var needed = Math.Min(Content.CellCount, Content.Max);
        while (cells.Count < needed)
            cells.AddLast((Quadnode)template.Node.Clone().Transform);
        while (cells.Count > Math.Max(Content.CellCount, 0))
        {
            items.Remove(cells.Last!.Value.Node);
            cells.Last.Value.Node.DestroyNow();
            cells.RemoveLast();
        }
        Content.StartScroll();
        // Cells stand in the order of their items, as in a list that is laid out.
        foreach (var cell in cells)
            cell.Node.SiblingIndex = int.MaxValue;
        Content.Refresh(keepPlace);
    }
}
