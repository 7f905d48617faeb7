using Nerith.Battle;
using static Nerith.Battle.BattleResultUtility;
using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>The full-screen animation for a rare drop.</summary>
public sealed class RareDropPresenter : AnimationPresenterBase<DropView.DropItem>
{
    [Authored] readonly RareDropView view = null!;

    protected override void OnAwake(DropView.DropItem drop)
    {
        base.OnAwake(drop);
        view.OnAwake(drop);
    }
}

/// <summary>The box of a rare drop, which opens over the whole screen.</summary>
public sealed class RareDropView : UIView
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text text = null!;
    [Authored] readonly ImageEx closeBox = null!, openBox = null!;

    public void OnAwake(DropView.DropItem drop)
    {
        icon.ShowBare(drop.Type, drop.Id);
        text.Value = $"{MasterData.GetRewardName(drop.Type, drop.Id)}を入手しました！";
        SoundUtility.PlaySE(eSoundIDs.se_0294_sys_reinforce01);
        Run(ShowBox(new TreasureTextureSet(drop.DropRarity).AddTo(this)));
    }

    IEnumerator<Wait> ShowBox(TreasureTextureSet box)
    {
        yield return Wait.Until(() => box.IsSettled);
        box.Close.SetTexture(closeBox);
        box.Open.SetTexture(openBox);
    }

    /// <summary>The animation calls this as the lid flies open.</summary>
    void Burst() => SoundUtility.PlaySE(eSoundIDs.se_0322_btl_treasurebox01);
}
