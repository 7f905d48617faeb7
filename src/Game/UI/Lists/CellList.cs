namespace Nerith.UI;

/// <summary>
/// A list of any length on a screen: <c>list.Show&lt;Row&gt;(items.Count, (row, i) => row.Show(items[i]))</c>.
/// It copies the one cell that the template puts into it as often as the window needs, also when that grows.
/// </summary>
public sealed class CellList : Component, IUpdate
{
    /// <summary>
    /// The number of columns, which share the width. With 0, cells keep their own width and as many as fit are side by
    /// side.
    /// </summary>
    [Authored] readonly int columns = 0;

    /// <summary>Visible while the list is empty.</summary>
    [Authored] readonly Scenode? empty = null;

    /// <summary>Marks the empty places of the first row; visible while the cells do not fill it.</summary>
    [Authored] readonly Scenode? places = null;

    readonly Dictionary<Scenode, int> items = [];
    Action<Scenode, int>? fill;
    Quadnode template = null!;
    Vector2 window;

    [Authored] public RestrictedScroll Content { get; } = null!;

    /// <summary>Shows a number of items. The action fills a cell each time the cell has to show another item.</summary>
    public void Show<TCell>(int count, Action<TCell, int> show, bool keepPosition = false) where TCell : class
    {
        fill = (cell, item) => show(cell as TCell ?? cell.Get<TCell>()
            ?? throw new InvalidOperationException($"The cell of {this} has no {typeof(TCell).Name}."), item);
        Content.Max = count;
        empty?.ActiveSelf = count == 0;
        places?.ActiveSelf = count > 0 && count < columns;
        Build(keepPosition);
    }

    /// <summary>Fills the visible cells again without scrolling.</summary>
    public void Refresh() => Build(keepPosition: true);

    /// <summary>The number of the item that a cell shows now; −1 for none. Any node within a cell can be given.</summary>
    public int ItemOf(Scenode? part)
    {
        for (var node = part; node is not null; node = node.Parent)
            if (items.TryGetValue(node, out var item))
                return item;
        return -1;
    }

    public void Update()
    {
        if (fill is not null && Content.Window != window)
            Refresh();
    }

    protected override void OnCreate()
    {
        template = (Quadnode)Content.Node.Children[0].Transform;
        template.Node.ActiveSelf = false;
        Content.UpdateItemEvent.Subscribe(change =>
        {
            items[change.Cell] = change.Item;
            fill?.Invoke(change.Cell, change.Item);
        }).AddTo(this);
    }

    void Build(bool keepPosition)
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
        // The nodes have the same order as their items, as in any other list.
        foreach (var cell in cells)
            cell.Node.SiblingIndex = int.MaxValue;
        Content.Refresh(keepPosition);
    }
}
