using Nerith.UI;

namespace Nerith.Home;

// A card's picture in place of the stage. The device remembers whether one is shown, and which.
public sealed partial class HomeTopView
{
    const string DisplayFormatKey = "HomeDisplayFormat";
    const float CoverSeconds = 0.3f, RevealSeconds = 0.4f, SwitchSeconds = 0.5f;

    /// <summary>Holds the stills. It moves behind all screens, so that it does not scale and fade with this one.</summary>
    [Authored] readonly Scenode skeletalBackgroundCanvas = null!;

    [Authored] readonly FullStill originalStill = null!;
    [Authored] readonly Image stillFadeImage = null!;
    [Authored] readonly Scenode arrowButtonParent = null!;

    /// <summary>One for each of the member cards, in their order.</summary>
    readonly List<FullStill> list2DIllustObjects = [];

    int currentIllustIndex;
    Routine? pageChange;

    public bool IsIllustMode { get; private set; }

    /// <summary>
    /// Makes the stills of the member cards. Call it once for each top screen, when the stage's camera is known.
    /// </summary>
    public void Init2DIllust()
    {
        foreach (var cardId in LocalUser.Instance.HomeMemberCardList.Where(static id => id > 0))
        {
            var still = originalStill.Node.Instantiate(originalStill.Node.Parent).Get<FullStill>()!;
            still.SetCard(cardId);
            list2DIllustObjects.Add(still);
        }
        HomeManager.Instance.PutBehindScreens(skeletalBackgroundCanvas);
        this.WhenDestroyed(() => skeletalBackgroundCanvas.Alive()?.Destroy());
        LocalDisplaySettingLoad();
        ShowFormat();
    }

    /// <summary>
    /// Shows the member cards in place of the stage, or the stage again. A player without such cards can choose some at
    /// once.
    /// </summary>
    public void SwitchDisplay()
    {
        if (list2DIllustObjects.Count > 0)
        {
            Routine.Start(DisplaySwitchAction());
            return;
        }
        MainCanvas.AddHomeLayoutSettingTopView();
        UIManager.CreateToast(Word.ENCOURAGE_HOME_CARD);
    }

    void PrevIllustChange() => ChangeIllust(-1);

    void NextIllustChange() => ChangeIllust(1);

    void ChangeIllust(int step)
    {
        if (pageChange is not { IsDone: false })
            pageChange = Run(illustChangeAction(step));
    }

    IEnumerator<Wait> DisplaySwitchAction()
    {
        Loading.Instance.Show(LoadingType.Tips);
        HideMessageWindow();
        pageChange?.Stop();
        IsIllustMode = !IsIllustMode;
        currentIllustIndex = 0;
        ShowFormat();
        yield return Wait.Seconds(SwitchSeconds);
        Loading.Instance.Hide(LoadingType.Tips);
    }

    IEnumerator<Wait> illustChangeAction(int step)
    {
        try
        {
            stillFadeImage.Node.ActiveSelf = true;
            yield return Wait.For(Fade(0, 1, CoverSeconds).Ease(Ease.QuadOut).AsObservable());
            currentIllustIndex = (currentIllustIndex + step + list2DIllustObjects.Count) % list2DIllustObjects.Count;
            ShowFormat();
            yield return Wait.For(Fade(1, 0, RevealSeconds).Ease(Ease.QuadIn).AsObservable());
        }
        finally
        {
            stillFadeImage.Alive()?.Node.ActiveSelf = false;
        }

        Tween Fade(float from, float to, float seconds) =>
            Tween.Value(from, to, seconds, alpha => stillFadeImage.Color = stillFadeImage.Color with { A = alpha })
                .For(stillFadeImage);
    }

    void ShowFormat()
    {
        HomeManager.Instance.SetIllustCamera(IsIllustMode);
        skeletalBackgroundCanvas.ActiveSelf = arrowButtonParent.ActiveSelf = IsIllustMode;
        foreach (var (index, still) in list2DIllustObjects.Index())
            still.Node.ActiveSelf = index == currentIllustIndex;
        LocalDisplaySettingSave();
    }

    void LocalDisplaySettingLoad()
    {
        IsIllustMode = Preferences.Game.GetInt(DisplayFormatKey) == 1 && list2DIllustObjects.Count > 0;
        var saved = Preferences.Game.GetInt(HomeLayoutSettingPresenter.DisplayIndexKey);
        currentIllustIndex = IsIllustMode ? Math.Clamp(saved, 0, list2DIllustObjects.Count - 1) : 0;
    }

    void LocalDisplaySettingSave()
    {
        GamePlayerPrefs.Instance.SetInt(DisplayFormatKey, IsIllustMode ? 1 : 0);
        GamePlayerPrefs.Instance.SetInt(HomeLayoutSettingPresenter.DisplayIndexKey, currentIllustIndex);
    }
}
