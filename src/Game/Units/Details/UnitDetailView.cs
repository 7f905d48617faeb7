namespace Nerith.UI;

/// <summary>What the details of characters, cards and weapons have in common.</summary>
public abstract class UnitDetailView : UIView
{
    [Authored] readonly Button strengthenButton = null!;

    bool isLeaving;

    [Authored] protected FormationCommonItemInfo ItemInfo { get; } = null!;

    /// <summary>The button opens its screen while this one closes.</summary>
    public void OfferStrengthening(bool isShown, Func<UIView?> open)
    {
        strengthenButton.Node.ActiveSelf = isShown;
        strengthenButton.Clicked.Where(_ => !isLeaving).Subscribe(_ =>
        {
            isLeaving = true;
            AddCloseBeforCallback = () => open();
            Close();
        }).AddTo(this);
    }

    /// <summary>These are the details that holding its icon would open.</summary>
    protected void ShowSummary(InventoryData unit)
    {
        ItemInfo.SetItemInfo(unit);
        ItemInfo.SetHoldAction(null);
    }
}
