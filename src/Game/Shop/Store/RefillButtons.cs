using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>What the header's buttons for more lead to: the recovery of stamina, and the store for crystals.</summary>
public sealed class RefillButtons : Component
{
    /// <summary>The store that was opened from here.</summary>
    UIView? tempView;
    bool isShowStamina, isShowCrystal;

    /// <summary>The buttons wait while what one of them has begun goes on.</summary>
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
                screen.AddCloseStartCallback = closing;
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

    /// <summary>Goes where the dialog of recovery has sent the player. It has put the loading screen up.</summary>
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
        screen.AddOpenComplateCallback = static () => Loading.Instance.Hide();
        screen.AddCloseComplateCallback = AddStamina;
    }

    UIView? OpenStore(PurchasePresenter.Context store)
    {
        tempView = MainCanvas.AddPurchaseView(store);
        tempView?.AddCloseComplateCallback = () => tempView = null;
        return tempView;
    }

    static void OpenShop(IEnumerable<Api.Shop.Goods> goods)
    {
        var data = new ShopData(goods, ShopCategoryType.NormalCrystal, QuestUtility.Match);
        MainCanvas.AddShopView(new ShopToggleGroupPresenter.Context(data))?.AddOpenComplateCallback = static () =>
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
