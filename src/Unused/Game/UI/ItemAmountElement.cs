namespace Nerith.UI;

/// <summary>An item with an amount, which the player chooses in a dialog.</summary>
public sealed class ItemAmountElement : ItemElementBase
{
    [Authored] readonly Text? amountText = null;

    public int Amount { get; set; }

    /// <summary>The highest amount that the player can choose.</summary>
    public int Stock { get; set; }

    /// <summary>Runs after every choice, and at a tap if the stock is empty.</summary>
    public Action<ItemAmountElement>? Callback { get; set; }

    public string Title { get; set; } = "アイテム個数の設定";

    public void SetAmount(int amount)
    {
        Amount = amount;
        UpdateUI();
    }

    public void SetStock(int stock)
    {
        Stock = stock;
        UpdateUI();
    }

    public void UpdateUI() => amountText?.Value = FormattableString.Invariant($"x{Amount}/{Stock}");

    public void SetFromInventoryItem(int itemID)
    {
        Amount = 0;
        Stock = LocalUser.Instance.GetTUserItemMaterialQuantity(itemID);
    }

    public void Click()
    {
        if (Stock > 0 && MasterData.GetMItem(ItemID) is { } item)
            Dialog.Instance.AddAmountDialog(Title, item, Amount, Stock, SelectedAmount, false, false).Subscribe();
        else
            Callback?.Invoke(this);
    }

    public void SelectedAmount(DialogResponse response, int amount)
    {
        if (response == DialogResponse.Yes)
            SetAmount(amount);
        Callback?.Invoke(this);
    }

    protected override void OnDestroy() => Callback = null;
}

/// <summary>The base of elements with an item icon.</summary>
public class ItemElementBase : Component
{
    [Authored] protected readonly ItemIcon? itemIcon = null;

    public int ElementID { get; set; } = -1;

    public int ItemID => itemIcon?.ItemID ?? -1;

    public virtual void SetItem(int itemID) => itemIcon?.SetItem(itemID);

    public virtual void SetItem(MCharacter fixedItemData) { }
}
