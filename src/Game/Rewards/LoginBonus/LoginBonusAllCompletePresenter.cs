namespace Nerith.UI;

/// <summary>Celebrates the last day of a login bonus with that day's reward.</summary>
public sealed class LoginBonusAllCompletePresenter : AnimationPresenterBase<GeneralViewRewards.AwakeData>
{
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Text itemName = null!;

    protected override void OnAwake(GeneralViewRewards.AwakeData data)
    {
        base.OnAwake(data);
        if (data.AwakeElements is not [var (type, id, quantity), ..])
            return;
        itemIcon.Node.ActiveSelf = true;
        itemIcon.SetItem(type, id);
        itemIcon.SetQuantity(quantity, immediate: true);
        itemName.Value = MasterData.GetRewardName(type, id) ?? "";
    }
}
