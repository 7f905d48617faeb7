using Nerith.UI;

namespace Nerith.Photo;

/// <summary>
/// An entry of a selector with a picture and a name; the chosen one is marked. Its button calls <see cref="Click"/>.
/// </summary>
public abstract class PhotoItem<TRow> : PhotoBase where TRow : class
{
    [Authored] readonly Button button = null!;
    [Authored] readonly TextEx nameText = null!;

    public TRow? Row { get; private set; }

    public Action<PhotoItem<TRow>>? OnClick { get; set; }

    /// <summary>The name that the entry shows, and the id in its node's name.</summary>
    protected abstract (string Name, int Id) Naming { get; }

    public bool IsSelect
    {
        get => button.LooksSelected;
        set => button.LooksSelected = value;
    }

    /// <summary>A row that is missing changes nothing.</summary>
    public void SetUp(TRow? row)
    {
        if (row is null || row.Equals(Row))
            return;
        Row = row;
        var (name, id) = Naming;
        nameText.Value = name;
        Node.Name = $"item-{id}";
        SetUpUI(row);
    }

    public void Click() => OnClick?.Invoke(this);

    protected virtual void SetUpUI(TRow row) { }

    protected override void OnDestroy() => OnClick = null;
}
