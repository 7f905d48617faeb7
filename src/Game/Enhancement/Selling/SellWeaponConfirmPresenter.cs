namespace Nerith.UI;

/// <summary>Shows the weapons that are about to be sold, and the gold that they bring.</summary>
public sealed class SellWeaponConfirmPresenter : UIPresenter<SellWeaponConfirmPresenter.Context>
{
    /// <param name="sellItems">Inventory ids.</param>
    public sealed record Context(IReadOnlyList<int> sellItems, int money)
    {
        /// <summary>Whether the player has agreed.</summary>
        public bool isSell { get; set; }
    }

    [Authored] readonly SellWeaponConfirmView view = null!;

    Context context = null!;

    protected override void OnAwake(Context sale)
    {
        context = sale;
        view.Show(sale);
    }

    void ClickOk()
    {
        context.isSell = true;
        view.Close();
    }
}

public sealed class SellWeaponConfirmView : UIView
{
    [Authored] readonly ItemIcon cloneTarget = null!;
    [Authored] readonly Text question = null!, beforeMoney = null!, afterMoney = null!;

    public void Show(SellWeaponConfirmPresenter.Context sale)
    {
        foreach (var id in sale.sellItems)
        {
            var icon = cloneTarget.Another();
            icon.SetItem(LocalUser.Instance.GetTUserWeaponInventory(id));
            icon.LongClick = null;
        }
        var gold = LocalUser.Instance.Gold.CurrentValue;
        question.Value = $"{sale.sellItems.Count}個の武器を {sale.money:N0} Lumeに変換します。よろしいですか？";
        beforeMoney.Value = $"{gold:N0}";
        afterMoney.Value = $"{(long)gold + sale.money:N0}";
    }
}
