namespace Nerith.UI;

/// <summary>A page for a text about the store. Its caller sets the text.</summary>
public sealed class PurchaseTextView : UIView
{
    public const string Template = "Prefabs/UI/Shop/PurchaseText";

    [Authored] readonly Text title = null!, message = null!;

    public void SetTitle(string value) => title.Value = value;

    public void SetText(string value) => message.Value = value;
}
