namespace Nerith.Photo;

/// <summary>
/// A window that offers everything of one kind. A tap shows the choice in the studio at once; OK and the back key keep
/// it, and Cancel brings back what was there when the window opened.
/// </summary>
public abstract class PhotoItemSelect<TRow, TValue> : PhotoBase where TRow : class
{
    [Authored] readonly Scenode content = null!;

    /// <summary>The first entry, of which the others are copies.</summary>
    [Authored] readonly PhotoItem<TRow> item = null!;

    readonly List<PhotoItem<TRow>> items = [];
    PhotoItem<TRow>? selectingItem;
    TValue start = default!;

    protected IReadOnlyList<PhotoItem<TRow>> Items => items;

    /// <summary>The selected slot.</summary>
    protected int Order => Cache.SelectCharaButtonOrder;

    protected virtual bool NeedsHeroine => false;

    protected abstract IEnumerable<TRow> Rows { get; }

    /// <summary>What the layout has now.</summary>
    protected abstract TValue Current { get; }

    protected abstract TValue ValueOf(TRow row);

    protected virtual bool IsChosen(TRow row) => EqualityComparer<TValue>.Default.Equals(ValueOf(row), Current);

    protected abstract void Apply(TValue value);

    protected abstract void Close();

    public void Click(PhotoItem<TRow> tapped)
    {
        selectingItem?.IsSelect = false;
        selectingItem = tapped;
        tapped.IsSelect = true;
        Apply(ValueOf(tapped.Row!));
    }

    public void ClickOK() => Close();

    public void ClickCancel()
    {
        Apply(start);
        Close();
    }

    protected override void OnStart()
    {
        if (NeedsHeroine && !Data.IsSelectingChara)
        {
            Close();
            return;
        }
        start = Current;
        foreach (var row in Rows)
            items.Add(Add(row));
        item.Node.ActiveSelf = items.Count > 0;
    }

    PhotoItem<TRow> Add(TRow row)
    {
        var next = items.Count == 0 ? item : item.Node.Instantiate(content).Get<PhotoItem<TRow>>()!;
        next.SetPhotoBase(this);
        next.SetUp(row);
        next.OnClick = Click;
        next.IsSelect = IsChosen(row);
        if (next.IsSelect)
            selectingItem = next;
        return next;
    }
}
