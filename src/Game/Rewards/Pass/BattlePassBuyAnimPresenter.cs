/*
 * Writes the season name from the context into the view's text, after the base class has been
 * given the same context, and then plays the reward sound.
 */
namespace Nerith.UI;

/// <summary>Celebrates the purchase of the gold pass.</summary>
public sealed class BattlePassBuyAnimPresenter : AnimationPresenterBase<BattlePassBuyAnimPresenter.Context>
{
    [Authored] readonly BattlePassBuyAnimView view = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        view.Season.Value = data.season_name;
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0293_sys_reward);
    }

    public sealed record Context(string season_name = "");
}

public sealed class BattlePassBuyAnimView : UIView
{
    [Authored] public Text Season { get; } = null!;
}
