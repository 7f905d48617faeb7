using Nerith.Api.DataUserInventory;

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
    [Authored] readonly Text question = null!, warning = null!, beforeMoney = null!, afterMoney = null!;

    /// <summary>Whether the player has put so much into a weapon, or into getting it, that selling it may be a mistake.</summary>
    static bool IsDear(TUserWeaponInventory owned) => owned.Level > 1 || MasterData.GetMWeapon(owned.WeaponId)?.Rare >= 4;

    public void Show(SellWeaponConfirmPresenter.Context sale)
    {
        foreach (var id in sale.sellItems)
        {
            var owned = LocalUser.Instance.GetTUserWeaponInventory(id);
            var icon = cloneTarget.Another();
            icon.SetItem(owned);
            icon.LongClick = null;
            warning.Node.ActiveSelf |= owned is not null && IsDear(owned);
        }
        var gold = LocalUser.Instance.Gold.CurrentValue;
        question.Value = $"{sale.sellItems.Count}個の武器を {sale.money:N0} Lumeに変換します。よろしいですか？";
        beforeMoney.Value = $"{gold:N0}";
        afterMoney.Value = $"{(long)gold + sale.money:N0}";
    }
}
