using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>
/// The plus buttons in the header: one opens the recovery of stamina, the other the store for crystals.
/// </summary>
public sealed class RefillButtons : Component
{
    /// <summary>The store that was opened from here.</summary>
    UIView? tempView;
    bool isShowStamina, isShowCrystal;

    /// <summary>
    /// Whether the buttons react. They don't while a screen or a dialog that one of them has opened is open.
    /// </summary>
    public bool IsActiveButton => tempView.IsGone() && !isShowStamina && !isShowCrystal;

    HeaderPresenter Presenter => Node.Get<HeaderPresenter>()!;

    void AddCrystals()
    {
        if (!IsActiveButton)
            return;
        isShowCrystal = true;
        Presenter.View.CloseMenu(isFromCrystalButton: true);
        PurchasePresenter.APIProductGet().InThisScene().Do(onDispose: () => isShowCrystal = false).Subscribe(store =>
        {
            if (OpenStore(store) is { } screen && Presenter.CloseStartCallbackAddCrystalView is { } closing)
                screen.CloseStarted += closing;
        }).AddTo(this);
    }

    void AddStamina()
    {
        if (!IsActiveButton)
            return;
        isShowStamina = true;
        Dialog.Instance.AddRecoverStaminaDialog(Parameter.ItemType.RecoverStamina, context: new() { AddCrystal = true })
            .Do(onDispose: () => isShowStamina = false)
            .Where(static answer => answer.IsGotoShop).Subscribe(answer => GoShopping(answer.IsCrystal)).AddTo(this);
    }

    /// <summary>
    /// Opens the store or the shop that the player has chosen in the recovery dialog, which shows the loading screen.
    /// </summary>
    void GoShopping(bool isCrystal)
    {
        Presenter.View.CloseMenu(isFromCrystalButton: true);
        MainCanvas.Instance.DeleteAllOverlayView();
        if (isCrystal)
            PurchasePresenter.APIProductGet().Subscribe(BuyCrystalsForStamina, HideLoadingWithoutStore).AddTo(this);
        else
            API.ShopGet(0).Subscribe(request => OpenShop(request.Response.GoodsList), LeaveAfterFailure).AddTo(this);
    }

    void BuyCrystalsForStamina(PurchasePresenter.Context store)
    {
        if (OpenStore(store) is not { } screen)
            return;
        screen.AfterOpen += static () => Loading.Instance.Hide();
        screen.AfterClose += AddStamina;
    }

    UIView? OpenStore(PurchasePresenter.Context store)
    {
        tempView = MainCanvas.AddPurchaseView(store);
        tempView?.AfterClose += () => tempView = null;
        return tempView;
    }

    static void OpenShop(IEnumerable<Api.Shop.Goods> goods)
    {
        var data = new ShopData(goods, ShopCategoryType.NormalCrystal, QuestUtility.Match);
        MainCanvas.AddShopView(new ShopToggleGroupPresenter.Context(data))?.AfterOpen += static () =>
        {
            Header.Instance.SetSection(Section.Shop, isCallOnValueChanged: false);
            Loading.Instance.Hide();
        };
    }

    void HideLoadingWithoutStore(Result end)
    {
        if (tempView.IsGone())
            Loading.Instance.Hide();
    }

    static void LeaveAfterFailure(Result end)
    {
        if (end.IsSuccess)
            return;
        Loading.Instance.Hide();
        Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE_API, Word.ERROR_RETURN_TITLE_SCENE)
            .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
    }
}
