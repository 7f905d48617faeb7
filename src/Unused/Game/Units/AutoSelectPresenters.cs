namespace Nerith.UI;

/// <summary>
/// The base of a popup that selects units by a setting instead of storing it. It selects the units that
/// <see cref="Sort"/> has listed last.
/// </summary>
public abstract class MultiAutoSelectPresenter : UnitElementSortPresenter
{
    Context context = null!;

    protected List<InventoryData> ListSorted { get; private set; } = [];

    protected override void OnAwake(Context data)
    {
        context = data;
        base.OnAwake(data);
    }

    protected void Sort() => ListSorted = UnitSort.Arrange(context.origList, Edited);

    /// <summary>Makes a decision hand over <see cref="ListSorted"/> as it is, without sorting again.</summary>
    protected void InitBaseButtonEvent() => PublishOnly(() =>
    {
        context.resList.Clear();
        context.resList.AddRange(ListSorted);
    });
}

/// <summary>A popup that selects cards or abilities by a setting instead of storing it.</summary>
public sealed class FormationAutoSelectPresenter : FormationSortPresenter
{
    protected override void OnAwake(Context context)
    {
        base.OnAwake(context);
        InitBaseButtonEvent();
    }

    void InitBaseButtonEvent() => PublishOnly(() => Publish(Edited));
}
