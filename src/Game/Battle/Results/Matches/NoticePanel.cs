using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>A panel with a single message. A tap closes it once it has faded in.</summary>
public abstract class NoticePanel : ResultPanel
{
    [Authored] readonly SpecifySoundID sound = new(eSoundIDs.se_0293_sys_reward);

    bool isTapped;

    /// <summary>Shows the panel. The routine ends when the player has closed it.</summary>
    public IEnumerator<Wait> Present()
    {
        FadeIn();
        sound.Play();
        yield return Wait.Until(() => isTapped);
        yield return Wait.For(FadeOut());
    }

    protected override void OnBack() => OnClickNext();

    protected void OnClickNext() => isTapped = !IsPlayingTween;
}
