namespace Nerith.UI;

/// <summary>What the details of characters, cards and weapons have in common.</summary>
public abstract class UnitDetailView : UIView
{
    [Authored] readonly Button strengthenButton = null!;

    bool isLeaving;

    [Authored] protected FormationCommonItemInfo ItemInfo { get; } = null!;

    /// <summary>
    /// Shows or hides the button for enhancement, which closes this window and opens the enhancement of the unit.
    /// </summary>
    public void OfferStrengthening(bool isShown, Func<UIView?> open)
    {
        strengthenButton.Node.ActiveSelf = isShown;
        strengthenButton.Clicked.Where(_ => !isLeaving).Subscribe(_ =>
        {
            isLeaving = true;
            BeforeClose += () => open();
            Close();
        }).AddTo(this);
    }

    protected void ShowSummary(InventoryData unit)
    {
        ItemInfo.SetItemInfo(unit);
        // Elsewhere a long press on this icon opens the very window that it stands in here.
        ItemInfo.SetHoldAction(null);
    }
}
