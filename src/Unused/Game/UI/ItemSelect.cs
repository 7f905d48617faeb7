/*
 * Builds a fixed grid of cells once and afterwards changes only what they show. Registered ids
 * collect in ItemIDList, Page selects a slice of them, and UpdateUI hands each cell its id through
 * OnUpdateElementUI before it calls OnUpdateUI. Rebuilding the cells or registering an id on the
 * present page sets isDirty, and the next Update then redraws once, however many ids came in.
 * Changing Page or the list directly does not set it, so the caller must call UpdateUI.
 */
namespace Nerith.UI;

/// <summary>
/// A page of cells in columns and rows. It reports the id that each cell must show; -1 for an empty one.
/// </summary>
public sealed class ItemSelect : Component, IUpdate
{
    [AuthoredRecord]
    public sealed class Prefab
    {
        /// <summary>The cell that is copied. It is at the place of the first one.</summary>
        [Authored] public Scenode? Element { get; set; }
    }

    [AuthoredRecord]
    public sealed class Setting
    {
        /// <summary>Additional distances between the cells, except for the first.</summary>
        [AuthoredRecord]
        public sealed class Offset
        {
            [Authored] public Vector2 Column { get; set; }
            [Authored] public Vector2 Row { get; set; }
        }

        /// <summary>Whether the original itself is the first cell.</summary>
        [Authored] public bool isUsePrefabElement = true;

        /// <summary>The numbers of columns and rows.</summary>
        [Authored] public Vector2 element;

        /// <summary>The size of a cell; zero for that of the original.</summary>
        [Authored] public Vector2 size;

        [Authored] public Offset offset = new();
    }

    [Authored] readonly Prefab prefab = new();
    [Authored] readonly Setting setting = new();
    [Authored] readonly Quadnode? content = null;

    Vector2 elementSize;
    Vector3 startPosition;
    string prefix = "";
    bool isInit, isDirty;

    public Action? OnUpdateUI { get; set; }
    public Action<Scenode, int>? OnUpdateElementUI { get; set; }
    public List<Scenode> Elements { get; set; } = [];
    public List<int> ItemIDList { get; set; } = [];

    /// <summary>The page, from 0. A change becomes visible with the next <see cref="UpdateUI"/>.</summary>
    public int Page { get; set; }

    public int PageStartIndex => Page * Columns * Rows;

    /// <summary>
    /// Inclusive. With 3 columns, 2 rows and 8 ids, page 1 runs from 6 to 7. On a page without ids
    /// it is below PageStartIndex.
    /// </summary>
    public int PageEndIndex => Math.Min(PageStartIndex + Columns * Rows, ItemIDList.Count) - 1;

    int Columns => (int)setting.element.X;

    int Rows => (int)setting.element.Y;

    public void Init()
    {
        if (isInit)
            return;
        // Set before the template is checked, so a call without a template also counts and later
        // calls do nothing.
        isInit = true;
        if (prefab.Element is not { } model)
            return;
        // Position and name are read first because CreateElement may move and rename the template.
        // The size must also be known before cells are placed.
        startPosition = model.Transform.LocalPosition;
        prefix = model.Name;
        GetElementSize();
        CreateElement();
        SetContentSize();
    }

    public void RegisterItemID(int id)
    {
        // The cell that the new id will fill. With six cells on page 1, the eighth id gives 7 - 6
        // = 1 and needs a redraw; the thirteenth gives 6, which is beyond the page.
        var cell = ItemIDList.Count - PageStartIndex;
        ItemIDList.Add(id);
        isDirty |= cell >= 0 && cell < Elements.Count;
    }

    public void CurrentPageElement(Action<Scenode, int> action)
    {
        for (var i = 0; i < Elements.Count; i++)
            action(Elements[i], ItemIDList.Skip(PageStartIndex + i).FirstOrDefault(-1));
    }

    public void CurrentPageElement<T>(Action<T, int> action) where T : class => CurrentPageElement((cell, id) =>
    {
        // Cells without a T are skipped, so the action may run fewer times than there are cells.
        if (cell.Alive()?.Get<T>() is { } component)
            action(component, id);
    });

    public void UpdateUI()
    {
        CurrentPageElement(UpdateElementUI);
        OnUpdateUI?.Invoke();
        isDirty = false;
    }

    public void UpdateElementUI(Scenode cell, int id) => OnUpdateElementUI?.Invoke(cell, id);

    public void GetElementSize() =>
        elementSize = setting.size == Vector2.Zero && prefab.Element?.Transform is Quadnode model ? model.Rect.Size
            : setting.size;

    public void CreateElement()
    {
        ClearElements();
        if (prefab.Element is not { } model)
            return;
        for (var i = 0; i < Columns * Rows; i++)
        {
            // Cells run row by row: with 3 columns, index 4 is row 1, column 1, and its name ends
            // in [04]_x01_y01.
            var (row, column) = Math.DivRem(i, Columns);
            var cell = i == 0 && setting.isUsePrefabElement ? model : model.Clone();
            cell.Name = FormattableString.Invariant($"{prefix}[{i:00}]_x{column:00}_y{row:00}");
            cell.Transform.LocalPosition = ElementPosition(row, column);
            Elements.Add(cell);
        }
    }

    public void ClearElements()
    {
        // The template survives even when it served as the first cell, since new cells are cloned
        // from it.
        foreach (var cell in Elements.Where(cell => cell != prefab.Element))
            cell.Destroy();
        Elements.Clear();
        isDirty = true;
    }

    public Vector3 ElementPosition(int row, int column)
    {
        // The extra offset starts at the second gap: with width 100 and offset 10, columns 1, 2
        // and 3 begin at 100, 210 and 320. Rows go down, so Y is subtracted.
        var way = elementSize * new Vector2(column, row) + setting.offset.Column * Math.Max(column - 1, 0)
            + setting.offset.Row * Math.Max(row - 1, 0);
        return new Vector3(startPosition.X + way.X, startPosition.Y - way.Y, 0);
    }

    public void SetContentSize()
    {
        // Measures to the cell diagonally past the last one; Y is negated below because it falls
        // with each row.
        var diagonal = ElementPosition(Rows, Columns) - ElementPosition(0, 0);
        content?.SizeDelta = new Vector2(diagonal.X, -diagonal.Y);
    }

    void IUpdate.Update()
    {
        if (isDirty)
            UpdateUI();
    }

    protected override void OnCreate() => Init();
}
