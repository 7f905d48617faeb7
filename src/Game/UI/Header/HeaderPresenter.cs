namespace Nerith.UI;

/// <summary>Updates the header's counters and handles its back button.</summary>
public sealed class HeaderPresenter : EmphasisLayer
{
    Header? headerInstance;
    HeaderModel model = null!;

    [Authored] public HeaderView View { get; } = null!;

    /// <summary>Runs when the crystal store, opened by the header's button, begins to close.</summary>
    public Action? CloseStartCallbackAddCrystalView { get; set; }

    internal Interception? CallBackFuncBeforeBackButtonAction { get; set; }

    HeaderCounters Counters => View.Counters;

    public void SetPurchaseInteractable(bool enable) => Counters.AddCrystalButton.Interactable = enable;

    public void SetStaminaInteractable(bool enable) => Counters.AddStaminaButton.Interactable = enable;

    public void SetAddStaminaObjActive(bool active) => Counters.AddStaminaButton.Node.ActiveSelf = active;

    /// <summary>Does what a tap on the button for crystals does, also while the button is hidden.</summary>
    public void AddCrystalButtonClick() => Counters.AddCrystalButton.Clicked.Invoke();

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
        // Not in Update, because the count must go on while the header is inactive.
        GameFrames.Every.Subscribe(_ => model.CountStamina()).AddTo(this);
        model.GoldCounter.Subscribe(Counters.SetMoney).AddTo(this);
        model.CrystalCounter.Subscribe(Counters.SetCrystal).AddTo(this);
        model.StaminaChanges.Subscribe(Counters.SetStamina).AddTo(this);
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
}
