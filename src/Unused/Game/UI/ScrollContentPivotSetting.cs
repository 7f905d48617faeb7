namespace Nerith.UI;

/// <summary>
/// Switches the pivot of a scroll view's content between two values, for example to centre a grid that is too short to
/// scroll.
/// </summary>
public sealed class ScrollContentPivotSetting : Component
{
    [Authored] Vector2 pivotValue;

    ScrollView? scroll;
    Vector2 defaultPivotValue;

    public void InitDefaultPivotValue(Vector2 value) => defaultPivotValue = value;

    public void InitPivotValue(Vector2 value) => pivotValue = value;

    public void SetDefaultPivotValue() => scroll?.Content.Pivot = defaultPivotValue;

    public void SetPivotValue() => scroll?.Content.Pivot = pivotValue;

    /// <summary>
    /// Whether the grid is higher than the visible part. Each active child counts as a row. True if there is no grid.
    /// </summary>
    public bool IsContentHeightGreaterViewportHeight()
    {
        if (scroll?.Content is not { Parent: Quadnode viewport } content || content.Node.Get<GridLayout>() is not { } layout)
            return true;
        var rows = content.Node.Children.Count(child => child.ActiveSelf);
        var height = MathF.Max((layout.CellSize.Y + layout.Spacing.Y) * rows - layout.Spacing.Y, 0);
        return viewport.Height < height + layout.Padding[1];
    }

    protected override void OnStart()
    {
        scroll = Node.Get<ScrollView>();
        defaultPivotValue = scroll?.Content.Pivot ?? default;
    }
}
