namespace Nerith.UI;

/// <summary>
/// The ground of a popup that selects units by a setting instead of keeping it. What is selected is what it has sorted last.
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

    /// <summary>Lets a decision hand over <see cref="ListSorted"/> as it stands, without sorting again.</summary>
    protected void InitBaseButtonEvent() => PublishOnly(() =>
    {
        context.resList.Clear();
        context.resList.AddRange(ListSorted);
    });
}

/// <summary>The popup for cards or their abilities that selects them by a setting instead of keeping it.</summary>
public sealed class FormationAutoSelectPresenter : FormationSortPresenter
{
    protected override void OnAwake(Context context)
    {
        base.OnAwake(context);
        InitBaseButtonEvent();
    }

    void InitBaseButtonEvent() => PublishOnly(() => Publish(Edited));
}
