using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// A panel that shows whether a match was won, with numbers that count up. A tap shows the final numbers, the next one
/// closes the panel.
/// </summary>
public abstract class MatchResultPanel : ResultPanel
{
    protected const float CountSeconds = 3;

    const int FramesOfATick = 3;

    [Authored] readonly Scenode winCircleObject = null!, winImageObject = null!, loseImageObject = null!;
    [Authored] readonly Cascade cascade = null!;

    bool isTapped;

    public bool IsAnimationEnd { get; private set; }

    /// <summary>Waits for a tap, and closes the panel.</summary>
    public IEnumerator<Wait> Dismiss()
    {
        isTapped = false;
        yield return Wait.Until(() => isTapped);
        yield return Wait.For(FadeOut());
    }

    /// <param name="render">Shows the numbers for a share of the animation, from 0 to 1.</param>
    protected IEnumerator<Wait> ValueAnimation(BattleEndType endType, Action<float> render)
    {
        winCircleObject.ActiveSelf = winImageObject.ActiveSelf = endType == BattleEndType.Win;
        loseImageObject.ActiveSelf = endType == BattleEndType.Lose;
        FadeIn();
        for (var elapsed = 0f; elapsed < CountSeconds && !isTapped; elapsed += Time.UnscaledDelta)
        {
            render(elapsed / CountSeconds);
            if (cascade.IsDone && Time.Frame % FramesOfATick == 0)
                SoundUtility.PlaySE(eSoundIDs.se_0316_sys_countup);
            yield return Wait.Frame;
        }
        cascade.Finish();
        render(1);
        IsAnimationEnd = true;
    }

    protected override void OnBack() => OnClickNext();

    protected void OnClickNext() => isTapped = true;
}
