namespace Nerith.UI;

/// <summary>The gold that a sale has brought, which the player has already.</summary>
public sealed class SellWeaponResultPresenter : UIPresenter<int>
{
    [Authored] readonly SellWeaponResultView view = null!;

    protected override void OnAwake(int added) => view.Show(LocalUser.Instance.Gold.CurrentValue, added);
}

public sealed class SellWeaponResultView : UIView
{
    const float CountAt = 0.4f, CountSeconds = 0.6f;

    [Authored] readonly ItemIcon coin = null!;
    [Authored] readonly Text addedMoney = null!, beforeMoney = null!, afterMoney = null!;

    public void Show(int gold, int added)
    {
        coin.ShowAlone(ItemIconType.Money, 0);
        addedMoney.Value = $"+{added:N0}";
        beforeMoney.Value = afterMoney.Value = $"{gold - added:N0}";
        Tween.Count(gold - added, gold, CountSeconds, value => afterMoney.Value = $"{value:N0}").Delay(CountAt).For(this);
    }
}
