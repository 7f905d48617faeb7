using Nerith.Api.DataReward;
using Nerith.UI;

namespace Nerith.General;

// Notices with the icons of rewards.
public sealed partial class Dialog
{
    public Observable<DialogResponse> AddItemLineDialog(string title, string message, params IEnumerable<Reward> rewards) =>
        AddCommonDialog(new()
        {
            Title = title,
            IconLine = new() { Message = message, Array = [.. rewards], Prefab = ItemCell, InitPrefab = SimpleItemInit }
        });

    /// <summary>Only tests call this.</summary>
    public Observable<DialogResponse> AddItemGridDialog(string title, string message, params IEnumerable<Reward> rewards) =>
        AddCommonDialog(new()
        {
            Title = title,
            IconGrid = new() { Message = message, Array = [.. rewards], Prefab = ItemCell, InitPrefab = SimpleItemInit }
        });

    public static void SimpleItemInit(Scenode cell, object element)
    {
        if (element is Reward reward)
            cell.Below<ItemIcon>()?.SetItem(reward);
    }

    static Scenode ItemCell => ResourceLoader.Load<Scenode>(PATH_ITEM_ICON_BASE)!;
}
