using Nerith.Tutorial;

namespace Nerith.UI.SHOP;

/// <summary>Controls the main shop's music and back key, and lets the guide welcome the player once.</summary>
public sealed class ShopToggleGroupPresenter : UIPresenter<ShopToggleGroupPresenter.Context>
{
    [Authored] readonly ShopListView view = null!;

    BackButtonManager.Handle? handle;

    protected override void OnAwake(Context context)
    {
        view.Init(context);
        view.BeforeShow += view.Refresh;
        if (ShopListView.IsToggleTransition && !TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.SHOP))
            view.AfterOpen += Welcome;
    }

    protected override void OnEnable()
    {
        ShopCommon.PlayShopBGM();
        handle = BackButtonManager.RegisterBackAction(BackButton);
    }

    protected override void OnDisable() => handle?.Dispose();

    static void Welcome() => Tutorial.Utility.TutorialGuideCharaDialogs(Tutorial.Utility.TUTORIAL_GCSET_SHOP,
        static () => TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.SHOP));

    void BackButton()
    {
        if (view.HeaderMode == HeaderMode.UITop)
            Header.Instance.SetSection(Section.Home, isCallOnValueChanged: true);
        else
            view.Close();
    }

    /// <param name="PurchaseID">The goods that are offered as soon as the shop opens; below 1 for none.</param>
    public sealed record Context(ShopData ShopData, int PurchaseID = -1,
        TransitionType TransitionType = TransitionType.None);
}
