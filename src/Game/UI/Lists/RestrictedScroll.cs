namespace Nerith.UI;

/// <summary>
/// A list with a fixed number of items that needs only as many cells as are visible. The content is as long as all
/// items need. Cells are moved line by line, and those without an item are hidden.
/// </summary>
public class RestrictedScroll : InfiniteScroll
{
    /// <summary>Whether there is room for another line after a full last one.</summary>
    [Authored] readonly bool hasSpareLine = true;

    /// <summary>The number of cells in a line.</summary>
    int across = 1;

    /// <summary>The number of items.</summary>
    [Authored] public int Max { get; set; } = 30;

    /// <summary>Raised when a cell must show an item. It is not raised for hidden cells.</summary>
    [Authored] public AuthoredEvent<(int Item, Scenode Cell)> UpdateItemEvent { get; private set; } = new();

    /// <summary>Raised for each cell when the list starts, with the cell's number.</summary>
    [Authored] public AuthoredEvent<int> StartItemEvent { get; private set; } = new();

    /// <summary>
    /// The number of cells that are needed to fill the window at any position: the lines that fit, and two more.
    /// </summary>
    public int CellCount => LineLength * (2 + (CellLayout == Layout.Grid
        ? Fitting(Window[Along] + 2 * Lead, Along)
        : (int)((Window[Along] - 2 * Inset(Along)) / (Pitch - Spacing)[Along])));

    /// <summary>The distance by which the content can be scrolled.</summary>
    public float ViewSize => Quad.SizeDelta[Along];

    /// <summary>The size of the visible part of the list.</summary>
    public Vector2 Window => ((Quadnode)Quad.Parent!).Rect.Size;

    int Along => (int)Direction;

    /// <summary>The space before the first line, as far as it is larger than that between two lines.</summary>
    float Lead => MathF.Max(Inset(Along) - Spacing[Along], 0);

    int LineLength => CellLayout == Layout.Grid ? Math.Max(1, Fitting(Window[1 - Along], 1 - Along)) : 1;

    /// <summary>
    /// The first visible line. It stays the same while the content is pulled beyond an end, and is always 0 if all
    /// items have a cell.
    /// </summary>
    int LineInView => Max <= ItemList.Count || ItemScale <= 0 ? 0
        : (int)(Math.Clamp(-AnchoredPosition - Lead, 0, MathF.Max(ViewSize, 0)) / ItemScale);

    public override void StartScroll()
    {
        base.StartScroll();
        StartInitialized();
        for (var i = 0; i < InstantateItemCount; i++)
            StartItemEvent.Invoke(i);
    }

    /// <summary>Makes the content as small as the visible part and scrolls to the start.</summary>
    public void Init()
    {
        Quad.SizeDelta = default;
        Quad.AnchoredPosition = default;
        CurrentItemNo = 0;
        ParentScrollRect.StopMovement();
    }

    /// <summary>Makes the content long enough for all items, and centres the lines.</summary>
    public void StartInitialized()
    {
        across = LineLength;
        InstantateItemCount = CellCount;
        var lines = hasSpareLine ? Max / across + 1 : (Max + across - 1) / across;
        var size = 2 * Inset(Along) + ItemScale * lines - (hasSpareLine ? 0 : Spacing[Along]);
        if (Direction == Axis.Vertical)
            Quad.Height = MathF.Max(Quad.Height, size);
        else
            Quad.Width = MathF.Max(Quad.Width, size);
        var side = 1 - Along;
        Offset = (Window[side] + Spacing[side] - 2 * Inset(side) - Pitch[side] * across) / 2;
    }

    /// <summary>Fills all cells again, after the items or their number have changed.</summary>
    public void Refresh(bool isStayScrollHeight)
    {
        var share = ViewSize > 0 ? -AnchoredPosition / ViewSize : 0;
        Init();
        StartInitialized();
        Reposition();
        if (isStayScrollHeight)
            ScrollBy(share * ViewSize);
        ShowFrom(LineInView);
    }

    public void SetZeroToOffset() => Offset = 0;

    /// <summary>Scrolls until the line of an item is the first one, or as far as possible.</summary>
    public void ScrollTo(int item) => ScrollBy(item / across * ItemScale);

    public override void LateUpdate()
    {
        if (!Initialized || ItemList.Count < across)
            return;
        var line = LineInView;
        // After a jump all cells need other items, and the lines in between need not be shown.
        if (Math.Abs(line - CurrentItemNo) * across >= ItemList.Count)
            ShowFrom(line);
        for (; CurrentItemNo < line; CurrentItemNo++)
            for (var i = 0; i < across; i++)
                Show(FirstToEnd(), CurrentItemNo * across + ItemList.Count + i);
        for (; CurrentItemNo > line; CurrentItemNo--)
            for (var i = 1; i <= across; i++)
                Show(LastToFront(), CurrentItemNo * across - i);
    }

    protected override void Place(Quadnode cell, int item)
    {
        var (line, column) = Math.DivRem(item, across);
        var corner = new Vector2(Padding.X, Padding.Y);
        corner[Along] += ItemScale * line;
        corner[1 - Along] += Offset + Pitch[1 - Along] * column;
        cell.AnchorMin = cell.AnchorMax = cell.Pivot = new(0, 1);
        cell.AnchoredPosition = corner with { Y = -corner.Y };
    }

    void ScrollBy(float fromStart)
    {
        fromStart = Math.Clamp(fromStart, 0, MathF.Max(ViewSize, 0));
        ParentScrollRect.StopMovement();
        Quad.AnchoredPosition = Direction == Axis.Vertical ? new(0, fromStart) : new(-fromStart, 0);
    }

    void ShowFrom(int line)
    {
        CurrentItemNo = line;
        var item = line * across;
        foreach (var cell in ItemList)
            Show(cell, item++);
    }

    void Show(Quadnode cell, int item)
    {
        Place(cell, item);
        cell.Node.ActiveSelf = item < Max;
        OnItemPositionChange.Invoke((item, cell.Node));
        if (item < Max)
            UpdateItemEvent.Invoke((item, cell.Node));
    }
}
