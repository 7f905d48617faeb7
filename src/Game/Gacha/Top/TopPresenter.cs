using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>
/// The gacha's top screen. It is created again after every draw, from the banners in <see cref="GachaData"/>.
/// </summary>
public sealed class TopPresenter : UIPresenter
{
    [Authored] readonly TopView view = null!;

    public static bool IsTutorial => TutorialFlag.Instance.IsNotFlag(TutorialDefine.eTutorialIds.GACHA_DRAW_3);

    public void Close(Action closeComplate) => view.CloseThen(closeComplate);

    public override void ReturnUpdate(bool isOverlay)
    {
        if (view.IsClosing)
            return;
        base.ReturnUpdate(isOverlay);
        view.ReturnUpdate();
    }

    protected override void OnAwake()
    {
        GachaSceneManager.FrameStage();
        GachaSceneManager.ShowStage(false);
        view.Create();
        if (IsTutorial)
            Run(ShowTutorial());
        else if (GachaData.Instance.GachaNotFound)
            Dialog.Instance.AddConfirmDialog("ガチャエラー", "対象ガチャが見つかりませんでした\nタイトルに戻ります。")
                .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
    }

    protected override void Dispose() => GachaSceneManager.ShowStage(true);

    IEnumerator<Wait> ShowTutorial()
    {
        view.Content.ForceExchangeListDisable();
        yield return Wait.For(Pointing.GuardOpening(view));
        Utility.TutorialGuideCharaDialogs(Utility.TUTORIAL_GCSET_003_2, () =>
            Utility.TutorialDialogsWithWait(Utility.TUTORIAL_IPU_GACHA_002, view.Banner.EmphasisClone));
    }
}

/// <summary>Tells the header while the gacha's top screen is open.</summary>
public sealed class IsGachaTop : Component
{
    protected override void OnCreate() => Header.Instance.IsGachaTop(true);

    protected override void OnDestroy()
    {
        if (Header.IsInstance)
            Header.Instance.IsGachaTop(false);
    }
}
