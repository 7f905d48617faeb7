using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>An item icon with the amount that the player has chosen and the number that the player owns.</summary>
public sealed class ItemIconAmount : ItemIcon
{
    public enum Pattern { UseStock = SwitchMode.PatternA, UnuseStock = SwitchMode.PatternB }

    [Authored] readonly UISwitch? uiSwitch = null;
    [Authored] readonly Text? amount = null, stock = null;

    int amountValue = -1, stockValue = -1;

    public int Amount
    {
        get => amountValue;
        set
        {
            amountValue = value;
            SetTextMesh(amount, value);
        }
    }

    public int Stock
    {
        get => stockValue;
        set
        {
            stockValue = value;
            SetTextMesh(stock, value);
        }
    }

    public static void SetTextMesh(Text? text, int value) => text?.Value = Plain(value);

    public void SetMode(Pattern pattern) => uiSwitch?.SetMode((SwitchMode)pattern);

    public override void SetItem(int itemID)
    {
        base.SetItem(itemID);
        ShowAmount(Pattern.UnuseStock);
    }

    public override void SetItem(MItem? row)
    {
        base.SetItem(row);
        ShowAmount(Pattern.UnuseStock);
    }

    public override void SetItem(TUserItemInventory? owned)
    {
        base.SetItem(owned);
        Stock = owned?.Quantity ?? 0;
        ShowAmount(owned is null ? Pattern.UnuseStock : Pattern.UseStock);
    }

    void ShowAmount(Pattern pattern)
    {
        SetMode(pattern);
        // Until an amount is set, none has been chosen.
        SetTextMesh(amount, Math.Max(amountValue, 0));
    }
}
