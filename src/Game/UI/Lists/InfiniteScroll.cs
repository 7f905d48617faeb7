namespace Nerith.UI;

/// <summary>
/// The content of a scroll view that shows an endless row of items with a few cells. A cell that leaves on one side
/// comes back on the other, and an event reports which item it must show. The numbers of the items go on in both
/// directions, also below 0.
/// </summary>
[OnQuad]
public class InfiniteScroll : Component, ILateUpdate
{
    public enum Layout { Vertical, Horizontal, Grid }

    /// <summary>Where the first cell of a horizontal list is. With Right, the others follow to its left.</summary>
    public enum Side { Left, Center, Right }

    [Authored] readonly Side alignment = Side.Center;

    /// <summary>Is subtracted from an item's number before its cell is placed and the number reported.</summary>
    [Authored] readonly int offsetItemNo = 0;

    [Authored] ScrollView? parentScrollRect;

    /// <summary>The sibling index of the first cell.</summary>
    int activeItemTop;

    /// <summary>The number of cells.</summary>
    [Authored] public int InstantateItemCount { get; set; } = 9;

    [Authored] public Axis Direction { get; set; }

    [Authored] public Layout CellLayout { get; set; }

    [Authored] public float ItemWidth { get; set; } = -1;

    [Authored] public float ItemHeight { get; set; } = -1;

    [Authored] public Vector2 Spacing { get; set; } = new(10, 10);

    /// <summary>
    /// The margins: X on the left, Y at the top. Cells that start on the right leave X and the width free.
    /// </summary>
    [Authored] public Rect Padding { get; set; } = new(10, 10, 10, 10);

    /// <summary>A distance by which the cells are moved to the right.</summary>
    [Authored] public float Offset { get; set; }

    /// <summary>Raised when a cell must show another item.</summary>
    [Authored] public AuthoredEvent<(int Item, Scenode Cell)> OnItemPositionChange { get; private set; } = new();

    /// <summary>The cells in the order of their items. The owner of the list adds them.</summary>
    public LinkedList<Quadnode> ItemList { get; } = [];

    /// <summary>The number of the first cell's item; in a grid, of its row.</summary>
    public int CurrentItemNo { get; protected set; }

    public Quadnode Quad => (Quadnode)Transform;

    public ScrollView ParentScrollRect => parentScrollRect ??= Node.Above<ScrollView>()
        ?? throw new InvalidOperationException($"{this} must lie in a ScrollView.");

    /// <summary>The content's position along the axis. It decreases as the player scrolls on.</summary>
    public float AnchoredPosition => Direction == Axis.Vertical ? -Quad.AnchoredPosition.Y : Quad.AnchoredPosition.X;

    /// <summary>The distance between two cells along the axis.</summary>
    public float ItemScale => Pitch[(int)Direction];

    protected Vector2 Pitch => new Vector2(ItemWidth, ItemHeight) + Spacing;

    protected bool Initialized { get; private set; }

    /// <summary>
    /// Starts the list at item 0. The owner calls it after adding the cells, and then calls <see cref="Reposition"/>.
    /// </summary>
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

    /// <summary>Sets the size and position of all cells.</summary>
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
        {
            var next = CurrentItemNo + InstantateItemCount;
            CurrentItemNo++;
            Recycle(FirstToEnd(), next, activeItemTop);
        }
        while (AnchoredPosition + CurrentItemNo * pitch > high)
        {
            CurrentItemNo--;
            Recycle(LastToFront(), CurrentItemNo, activeItemTop + InstantateItemCount - 1);
        }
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

    /// <summary>The number of whole cells that fit into a length along an axis.</summary>
    protected int Fitting(float length, int axis)
    {
        // Without it, rounding errors would keep out the last of those cells that fill the length exactly.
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

/// <summary>The direction in which a list scrolls.</summary>
public enum Axis { Horizontal, Vertical }
