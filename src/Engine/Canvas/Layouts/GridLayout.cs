using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Places children in cells of one size, row by row from the top left. With a fixed number of rows it fills column by
/// column.
/// </summary>
public class GridLayout : LayoutGroup
{
    Vector2 cellSize = new(100, 100), spacing;
    int columns, rows;

    [Authored]
    public Vector2 CellSize
    {
        get => cellSize;
        set => Change(ref cellSize, value);
    }

    [Authored]
    public Vector2 Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>The number of columns; 0 takes as many as there is room for.</summary>
    [Authored, DefaultValue(0)]
    public int Columns
    {
        get => columns;
        set => Change(ref columns, value);
    }

    /// <summary>The number of rows; 0 takes as many as the columns need.</summary>
    [Authored, DefaultValue(0)]
    public int Rows
    {
        get => rows;
        set => Change(ref rows, value);
    }

    protected override DesiredSize? Measure(int axis)
    {
        if (axis == 0 && columns == 0 && rows == 0)
            return null;
        int count;
        if (axis == 0)
            count = columns > 0 ? columns : Lines(rows);
        else
            count = rows > 0 ? rows : Lines(ColumnsNow());
        return new DesiredSize(Length(count, axis), Length(count, axis));
    }

    protected override void Place(int axis)
    {
        var across = rows > 0 ? rows : ColumnsNow();
        var along = rows > 0 ? 1 : 0;
        var count = axis == along ? Math.Min(across, Items.Count) : Lines(across);
        var start = Padding.Before(axis) + (Quad.Rect.Size[axis] - Length(count, axis)) * Alignment.Share()[axis];
        for (var i = 0; i < Items.Count; i++)
        {
            var cell = axis == along ? i % across : i / across;
            Items[i].SetLaidSize(axis, cellSize[axis]);
            Items[i].SetLaidPosition(axis, start + cell * (cellSize[axis] + spacing[axis]), 1);
        }
    }

    int ColumnsNow()
    {
        if (columns > 0)
            return columns;
        // The small surplus lets cells fit that fill the width exactly.
        var room = Quad.Rect.Width - Padding[0] + spacing.X + 0.001f;
        return Math.Max(1, (int)(room / (cellSize.X + spacing.X)));
    }

    int Lines(int across) => (Items.Count + across - 1) / across;

    float Length(int count, int axis) => Padding[axis] + count * cellSize[axis] + Math.Max(0, count - 1) * spacing[axis];
}
