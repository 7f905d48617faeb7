namespace Nerith.UI;

/// <summary>
/// The base of views, which hold the controls of a screen and its settings. Screens are opened by
/// <see cref="MainCanvas"/>.
/// </summary>
public abstract class UIView : UIPanel
{
    const float IN_START_SCALE = 1.15f, OUT_END_SCALE = 1.05f, HIDE_END_SCALE = 0.8f;
    const Ease IN_EASE = Ease.SineOut, OUT_EASE = Ease.QuadOut;

    BackButtonManager.Handle? handle;
    IDisposable? closeRequest;

    /// <summary>
    /// A background picture that the layer shows instead of the common one. So it is not scaled and faded with the
    /// screen.
    /// </summary>
    [Authored] public Image? BackgroundImage { get; }

    /// <summary>Whether the screen sets the background. Otherwise the present one stays.</summary>
    [Authored] public bool IsOverrideBackGround { get; } = true;

    [Authored] public BackWindowActive BackWindowActive { get; }

    [Authored] public HeaderMode HeaderMode { get; protected set; } = HeaderMode.UI;

    /// <summary>Whether touches beside its controls reach what lies behind.</summary>
    [Authored] public bool IgnoreTouchGuard { get; }

    /// <summary>
    /// The names of the screens that are mostly opened next, the most likely one first. They are loaded in the
    /// background. Large ones, such as the tutorial's guide, are listed only where they are needed first.
    /// </summary>
    [Authored] public List<string> LeadsTo { get; } = [];

    /// <summary>The control at which keys begin; null for the coloured button, or else the one at the upper left.</summary>
    public virtual Control? FirstControl => null;

    /// <summary>Whether the opening animation has ended.</summary>
    public bool IsOpen => isOpenComplete;

    protected bool isOpenComplete { get; private set; }

    internal LayerManager? Layer { get; set; }

    internal UIPresenterBase? Presenter => Node.Get<UIPresenterBase>();

    /// <summary>Prepares the view. Called by the presenter.</summary>
    public virtual void OnAwake() { }

    /// <summary>Updates the view when the screen is in front again. Called by the presenter.</summary>
    public virtual void ReturnUpdate() { }

    public void Open() => PlayOpen();

    /// <summary>
    /// Closes this screen: at once if possible, otherwise as soon as it is in front and no screen of its layer is
    /// animated.
    /// </summary>
    public void Close()
    {
        if (Layer is null)
            PlayClose();
        else if (closeRequest is null && !TryClose())
            closeRequest = GameFrames.Every.TakeWhile(_ => !TryClose()).Subscribe().AddTo(this);
    }

    /// <summary>Closes the screen and then runs an action. Does nothing if the screen is closing already.</summary>
    public void CloseThen(Action closed)
    {
        if (IsClosing || closeRequest is not null)
            return;
        BeforeDestroy += closed;
        Close();
    }

    /// <summary>Has the back key run an action as long as the screen exists. Only the first call has an effect.</summary>
    public void BackAction(Action action) => handle ??= BackButtonManager.RegisterBackAction(action).AddTo(this);

    /// <summary>Tells the presenter that the screen's data have changed.</summary>
    public void ChangeData() => Presenter?.OnChangeData();

    /// <summary>Called when the opening animation has ended.</summary>
    protected virtual void Opened() { }

    protected override void OnCreate()
    {
        Set(IN_START_SCALE, alpha: 0);
        SetInReach(false);
    }

    protected override Tween OpenAnimation() => MoveTo(1, alpha: 1, OPEN_ANIMATION_TIME, IN_EASE);

    protected override Tween ShowAnimation()
    {
        Set(HIDE_END_SCALE, alpha: 0);
        return MoveTo(1, alpha: 1, SHOW_ANIMATION_TIME, IN_EASE);
    }

    protected override Tween HideAnimation()
    {
        Set(1, alpha: 1);
        return MoveTo(HIDE_END_SCALE, alpha: 0, HIDE_ANIMATION_TIME, OUT_EASE);
    }

    protected override Tween CloseAnimation()
    {
        Set(1, alpha: 1);
        return MoveTo(OUT_END_SCALE, alpha: 0, CLOSE_ANIMATION_TIME, OUT_EASE);
    }

    private protected override void SetInReach(bool isInReach) => GetCanvasGroup.BlocksTouches = isInReach;

    private protected override void OnOpened()
    {
        Opened();
        isOpenComplete = true;
    }

    private protected override void OnShown() => Presenter?.ReturnUpdated();

    bool TryClose()
    {
        if (!IsClosing && Layer!.CanClose(this))
            MainCanvas.Instance.CloseFront(Layer);
        return IsClosing;
    }

    void Set(float scale, float alpha)
    {
        Transform.LocalScale = new Vector3(scale);
        GetCanvasGroup.Alpha = alpha;
    }

    Sequence MoveTo(float scale, float alpha, float seconds, Ease ease) =>
        new Sequence().Append(Transform.ScaleTo(scale, seconds).Ease(ease))
            .Join(GetCanvasGroup.FadeTo(alpha, seconds).Ease(ease));
}

/// <summary>Whether the 3D world is drawn behind a screen. Only <see cref="Inactive"/> hides it.</summary>
public enum BackWindowActive { Non, Active, Inactive }

/// <summary>The view of screens whose presenter holds the controls itself.</summary>
public sealed class PlainView : UIView;
