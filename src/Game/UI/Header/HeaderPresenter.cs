using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>Feeds the header's counters, and answers its back button and its buttons for more.</summary>
public sealed class HeaderPresenter : EmphasisLayer
{
    Header? headerInstance;
    HeaderModel model = null!;

    /// <summary>The store that was opened from here.</summary>
    UIView? tempView;
    bool isShowStamina, isShowCrystal;

    [Authored] public HeaderView View { get; } = null!;

    /// <summary>Runs when a store that the button for crystals has opened begins to close.</summary>
    public Action? CloseStartCallbackAddCrystalView { get; set; }

    /// <summary>The buttons for more wait while what one of them has begun goes on.</summary>
    public bool IsActiveButton => tempView.IsGone() && !isShowStamina && !isShowCrystal;

    internal Interception? CallBackFuncBeforeBackButtonAction { get; set; }

    HeaderCounters Counters => View.Counters;

    public void SetPurchaseInteractable(bool enable) => Counters.AddCrystalButton.Interactable = enable;

    public void SetStaminaInteractable(bool enable) => Counters.AddStaminaButton.Interactable = enable;

    public void SetAddStaminaObjActive(bool active) => Counters.AddStaminaButton.Node.ActiveSelf = active;

    public void AddCrystalButtonClick()
    {
        if (!IsActiveButton)
            return;
        isShowCrystal = true;
        View.CloseMenu(isFromCrystalButton: true);
        PurchasePresenter.APIProductGet().InThisScene().Do(onDispose: () => isShowCrystal = false).Subscribe(store =>
        {
            if (OpenStore(store) is { } screen && CloseStartCallbackAddCrystalView is { } closing)
                screen.AddCloseStartCallback = closing;
        }).AddTo(this);
    }

    public void EmphasisBackButton()
    {
        var copy = View.BackButton.Node.Get<TutorialEmphasisButton>()!.CreateTutorialClone()!;
        var emphasis = copy.Get<TutorialEmphasisButton>()!;
        EmphasisToggle(copy);
        emphasis.RestoreBackAction();
        emphasis.SetHighLight(true);
        emphasis.AddTutorialEmphasisButtonEvent().Subscribe(_ =>
        {
            View.BackButton.Click();
            EmphasisButton(null);
        });
    }

    internal void OnAwake(Header header)
    {
        headerInstance = header;
        model = new HeaderModel().AddTo(this);
        // A stream, because the count goes on while the header is switched off.
        GameFrames.Every.Subscribe(_ => model.CountStamina()).AddTo(this);
        model.GoldCounter.Subscribe(Counters.SetMoney).AddTo(this);
        model.CrystalCounter.Subscribe(Counters.SetCrystal).AddTo(this);
        model.StaminaChanges.Subscribe(Counters.SetStamina).AddTo(this);
        Counters.AddStaminaButton.Clicked.Subscribe(_ => AddStamina()).AddTo(this);
        Counters.AddCrystalButton.Clicked.Subscribe(_ => AddCrystalButtonClick()).AddTo(this);
        View.BackButton.Clicked.Subscribe(_ => Back()).AddTo(this);
        View.GrandMenu.OnAwake();
        View.HeroineChannel.OnAwake();
        View.ChangeMode(HeaderMode.Home);
    }

    protected override void OnDestroy() => headerInstance?.Destroy();

    void Back()
    {
        if (CallBackFuncBeforeBackButtonAction is { } intercept)
            intercept(Proceed, null);
        else
            Proceed();

        void Proceed()
        {
            View.CloseMenu(isFromCrystalButton: false);
            BackButtonManager.Instance.Click();
        }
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
        View.CloseMenu(isFromCrystalButton: true);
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

    void OpenShop(IEnumerable<Api.Shop.Goods> goods)
    {
        var data = new ShopData(goods, ShopCategoryType.NormalCrystal, QuestUtility.Match);
        MainCanvas.AddShopView(new ShopToggleGroupPresenter.Context(data))?.AddOpenComplateCallback = () =>
        {
            View.GrandMenu.SetSection(Section.Shop, isCallOnValueChanged: false, null);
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
