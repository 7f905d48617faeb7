using Nerith.UI;

namespace Nerith.General;

/// <summary>Dialogs about one thing: what it is, and how many of it to use.</summary>
public sealed partial class Dialog
{
    public Observable<DialogResponse> AddItemInfoDialog(ItemIconType type, int itemID, string name,
        string description, Action<DialogResponse>? decide = null) =>
        NotBuilt.Yet($"details of {type} {itemID}", Observable.Empty<DialogResponse>());

    public Observable<DialogResponse> AddCardInfoDialog(int cardId, Action<DialogResponse>? decide = null) =>
        NotBuilt.Yet($"details of card {cardId}", Observable.Empty<DialogResponse>());
}
