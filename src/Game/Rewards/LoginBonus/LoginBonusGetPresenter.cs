namespace Nerith.UI;

/// <summary>Shows the reward of one day of a login bonus.</summary>
public sealed class LoginBonusGetPresenter : AnimationPresenterBase<LoginBonusPresenter.AwakeData>
{
    [Authored] readonly LoginBonusGetView view = null!;

    protected override void OnAwake(LoginBonusPresenter.AwakeData data)
    {
        base.OnAwake(data);
        view.SetUp(data.bonus);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0293_sys_reward);
    }
}

public sealed class LoginBonusGetView : UIView
{
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Text textEx = null!;
    [Authored] readonly Scenode mailed = null!;

    public void SetUp(Api.Myhome.Bonus? bonus)
    {
        itemIcon.Node.ActiveSelf = bonus is not null;
        if (bonus is null)
            return;
        var kind = (eRewardTypes)bonus.ItemType;
        itemIcon.ShowBare(kind, bonus.ItemId);
        textEx.Value = $"{MasterData.GetRewardName(kind, bonus.ItemId)}を{bonus.ItemQuantity:#,0}個入手しました！";
        mailed.ActiveSelf = GameDefine.IsLoginBonusMailed(kind);
    }
}
