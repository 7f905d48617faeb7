namespace Nerith.UI;

/// <summary>The animation after a dungeon's try was recovered.</summary>
public sealed class AddChallengeAnimPresenter : AnimationPresenterBase<AddChallengeAnimPresenter.Context>
{
    public sealed record Context;

    [Authored] readonly AddChallengeAnimView view = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        view.OnAwake();
    }
}

/// <summary>Shows the key that has brought back a try at a dungeon.</summary>
public sealed class AddChallengeAnimView : UIView
{
    [Authored] readonly ItemIcon icon = null!;

    public override void OnAwake()
    {
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0307_sys_unlock);
        if (MasterData.GetMItemAll().FirstOrDefault(static item => item.Type == (int)eItemType.RecoverItemDungeon) is { } key)
            icon.ShowBare(eRewardTypes.Item, key.Id);
    }
}
