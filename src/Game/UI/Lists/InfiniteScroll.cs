namespace Nerith.UI;

/// <summary>
/// The content of a scroll view that shows an endless row of items with a few cells: the one that leaves on one side comes
/// back on the other, and its owner is told which item it shows now. Item numbers run on in both directions.
/// </summary>
[OnQuad]
public class InfiniteScroll : Component, ILateUpdate
{
    public enum Layout { Vertical, Horizontal, Grid }

    /// <summary>Where the first cell of a horizontal list stands; from the right, cells run leftwards.</summary>
    public enum Side { Left, Center, Right }

    [Authored] readonly Side alignment = Side.Center;

    /// <summary>Taken off the number of every item that a cell is moved to.</summary>
    [Authored] readonly int offsetItemNo = 0;

    [Authored] ScrollView? parentScrollRect;

    /// <summary>The place among its siblings of the cell that is drawn first.</summary>
    int activeItemTop;

    /// <summary>The number of cells.</summary>
    [Authored] public int InstantateItemCount { get; set; } = 9;

    [Authored] public Axis Direction { get; set; }

    [Authored] public Layout CellLayout { get; set; }

    [Authored] public float ItemWidth { get; set; } = -1;

    [Authored] public float ItemHeight { get; set; } = -1;

    [Authored] public Vector2 Spacing { get; set; } = new(10, 10);

    /// <summary>X is the room on the left, Y that at the top; cells that start on the right keep X and the width free.</summary>
    [Authored] public Rect Padding { get; set; } = new(10, 10, 10, 10);

    /// <summary>Shifts the cells to the right.</summary>
    [Authored] public float Offset { get; set; }

    /// <summary>A cell has been moved to another item.</summary>
    [Authored] public AuthoredEvent<(int Item, Scenode Cell)> OnItemPositionChange { get; private set; } = new();

    /// <summary>The cells, that of the lowest item first. The owner puts them in.</summary>
    public LinkedList<Quadnode> ItemList { get; } = [];

    /// <summary>The item of the first cell; in a grid, its row.</summary>
    public int CurrentItemNo { get; protected set; }

    public Quadnode Quad => (Quadnode)Transform;

    public ScrollView ParentScrollRect => parentScrollRect ??= Node.Above<ScrollView>()
        ?? throw new InvalidOperationException($"{this} must lie in a ScrollView.");

    /// <summary>Where the content stands along the axis; it falls as the player scrolls on.</summary>
    public float AnchoredPosition => Direction == Axis.Vertical ? -Quad.AnchoredPosition.Y : Quad.AnchoredPosition.X;

    /// <summary>From one cell to the next along the axis.</summary>
    public float ItemScale => Pitch[(int)Direction];

    protected Vector2 Pitch => new Vector2(ItemWidth, ItemHeight) + Spacing;

    protected bool Initialized { get; private set; }

    /// <summary>Begins at item 0. The owner calls it when the cells are in the list, then <see cref="Reposition"/>.</summary>
    public virtual void StartScroll()
    {
        var view = ParentScrollRect;
        view.Horizontal = Direction == Axis.Horizontal;
        view.Vertical = Direction == Axis.Vertical;
        view.Content = Quad;
        CurrentItemNo = 0;
        Initialized = true;
        if (ItemList.First?.Value.Node.Parent is not { } parent)
            return;
        activeItemTop = parent.Children.Take(ItemList.Count).TakeWhile(child => !child.ActiveSelf).Count();
        foreach (var cell in ItemList)
            cell.Node.SiblingIndex = activeItemTop;
    }

    /// <summary>Gives every cell its size and the place of its position in the list.</summary>
    public void Reposition()
    {
        var index = 0;
        foreach (var cell in ItemList)
        {
            cell.SizeDelta = new(ItemWidth / cell.LocalScale.X, ItemHeight / cell.LocalScale.Y);
            Place(cell, index++);
        }
    }

    public void HorizontalCellPosition(Quadnode cell, int index)
    {
        var start = alignment switch
        {
            Side.Left => Padding.X + cell.Width * cell.Pivot.X - Quad.Width / 2,
            Side.Right => Quad.Width / 2 - cell.Width * (1 - cell.Pivot.X) - Padding.Right,
            _ => 0
        };
        cell.AnchoredPosition = new(Offset + start + Pitch.X * (alignment == Side.Right ? -index : index), 0);
    }

    public virtual void LateUpdate()
    {
        var pitch = ItemScale;
        if (!Initialized || ItemList.Count == 0 || pitch <= 0)
            return;
        var high = Direction == Axis.Vertical ? pitch / 2 : pitch / 2 * (int)alignment;
        while (AnchoredPosition + CurrentItemNo * pitch < high - pitch)
            Recycle(FirstToEnd(), CurrentItemNo++ + InstantateItemCount, activeItemTop);
        while (AnchoredPosition + CurrentItemNo * pitch > high)
            Recycle(LastToFront(), --CurrentItemNo, activeItemTop + InstantateItemCount - 1);
    }

    protected virtual void Place(Quadnode cell, int item)
    {
        if (CellLayout == Layout.Horizontal)
            HorizontalCellPosition(cell, item);
        else if (CellLayout == Layout.Vertical)
            cell.AnchoredPosition = new(0, -Pitch.Y * item);
        else
        {
            var columns = Fitting(Quad.Width, 0);
            var (row, column) = columns > 0 ? Math.DivRem(item, columns) : (0, item);
            cell.Pivot = new(0, 1);
            cell.AnchoredPosition = new(Padding.X + Offset + Pitch.X * column, -Padding.Y - Pitch.Y * row);
        }
    }

    /// <summary>How many whole cells have room in a length along an axis.</summary>
    protected int Fitting(float length, int axis)
    {
        // A little more than nothing, so that cells fit that fill the length exactly.
        const float rounding = 0.01f;
        return (int)((length - 2 * Inset(axis) + Spacing[axis] + rounding) / Pitch[axis]);
    }

    protected float Inset(int axis) => axis == 0 ? Padding.X : Padding.Y;

    protected Quadnode FirstToEnd()
    {
        var entry = ItemList.First!;
        ItemList.Remove(entry);
        ItemList.AddLast(entry);
        return entry.Value;
    }

    protected Quadnode LastToFront()
    {
        var entry = ItemList.Last!;
        ItemList.Remove(entry);
        ItemList.AddFirst(entry);
        return entry.Value;
    }

    void Recycle(Quadnode cell, int item, int siblingIndex)
    {
        item -= offsetItemNo;
        if (Direction == Axis.Horizontal)
            HorizontalCellPosition(cell, item);
        else
            cell.AnchoredPosition = new(0, -Pitch.Y * item);
        cell.Node.SiblingIndex = siblingIndex;
        OnItemPositionChange.Invoke((item, cell.Node));
    }
}

/// <summary>The way along which a list moves.</summary>
public enum Axis { Horizontal, Vertical }
