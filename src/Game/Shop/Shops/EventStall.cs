namespace Nerith.UI.SHOP;

/// <summary>The frame of an event's shop: the event's scenery or movie, its name, and the player's balance.</summary>
public sealed class EventStall : Component
{
    [Authored] readonly EventScenery scenery = null!;
    [Authored] readonly Text eventName = null!;
    [Authored] readonly ShopPurse purse = null!;

    public void Show(int eventId)
    {
        purse.EventId = eventId;
        if (MasterData.GetMEvent(eventId) is not { } row)
            return;
        eventName.Value = row.Name;
        scenery.Show(row);
    }
}
