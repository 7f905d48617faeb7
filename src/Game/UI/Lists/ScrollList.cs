namespace Nerith.UI;

/// <summary>
/// Adds cells for units to a <see cref="RestrictedScroll"/>, and finds the cell of a unit by its inventory id.
/// </summary>
public sealed class ScrollList(ScrollListContext context)
{
    readonly Dictionary<Scenode, IListIcon> cells = [];

    public IReadOnlyDictionary<Scenode, IListIcon> DicIconView => cells;

    public List<IListIcon> ListIconView => [.. cells.Values];

    public void SetContentSize(int length) => context.RestrictedScroll.Max = length;

    public void Reposition() => context.RestrictedScroll.Reposition();

    public void OnStart() => context.RestrictedScroll.StartScroll();

    public void Refresh(bool isStayScrollHeight) => context.RestrictedScroll.Refresh(isStayScrollHeight);

    /// <summary>
    /// The cell of a unit, which is created if there is none. With null, each call creates a cell that removes a unit.
    /// </summary>
    public ListIcon<T> Add<T>(T? data) where T : class, IInventoryData
    {
        if (GetView(data) is { } known)
            return known;
        var node = context.Icon.Instantiate(context.Content);
        var cell = node.Get<ListIcon<T>>()
            ?? throw new InvalidOperationException($"\"{context.Icon}\" is not a cell for a {typeof(T).Name}.");
        var quad = (Quadnode)node.Transform;
        quad.AnchorMin = quad.AnchorMax = new(0, 1);
        cells[node] = cell;
        context.RestrictedScroll.ItemList.AddLast(quad);
        Replace(node, data);
        return cell;
    }

    public ListIcon<T>? GetView<T>(T? data) where T : class, IInventoryData =>
        cells.Values.OfType<ListIcon<T>>().FirstOrDefault(cell => data.EqualsByInventoryId(cell.InventoryID));

    /// <summary>Updates the cell of a unit.</summary>
    public ListIcon<T>? Replace<T>(T? data) where T : class, IInventoryData =>
        GetView(data) is { } cell ? Replace(cell.Node, data) : null;

    /// <summary>Shows a unit in a given cell; null shows the button that removes a unit.</summary>
    public ListIcon<T>? Replace<T>(Scenode node, T? data) where T : class, IInventoryData
    {
        var cell = cells.GetValueOrDefault(node) as ListIcon<T>;
        if (data.IsNull())
            cell?.SetDetach();
        else
            cell?.Set(data);
        return cell;
    }
}

/// <summary>What a <see cref="ScrollList"/> works with.</summary>
/// <param name="Icon">The original of the cells.</param>
/// <param name="Content">Where the cells go.</param>
public sealed record ScrollListContext(Scenode Icon, Scenode Content, RestrictedScroll RestrictedScroll);
