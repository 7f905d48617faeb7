namespace Nerith.UI;

/// <summary>The controls of a screen, and what it asks of its surroundings. It opens through <see cref="MainCanvas"/>.</summary>
public abstract class UIView : UIPanel
{
    const float IN_START_SCALE = 1.15f, OUT_END_SCALE = 1.05f, HIDE_END_SCALE = 0.8f;
    const Ease IN_EASE = Ease.SineOut, OUT_EASE = Ease.QuadOut;

    BackButtonManager.Handle? handle;
    IDisposable? closeRequest;

    /// <summary>Shown by the layer in place of its backdrop, so that it doesn't scale and fade with the screen.</summary>
    [Authored] public Image? BackgroundImage { get; }

    /// <summary>Whether the screen decides on the background; otherwise the one that is there stays.</summary>
    [Authored] public bool IsOverrideBackGround { get; } = true;

    [Authored] public BackWindowActive BackWindowActive { get; }

    [Authored] public HeaderMode HeaderMode { get; protected set; } = HeaderMode.UI;

    /// <summary>Whether touches beside its controls reach what lies behind.</summary>
    [Authored] public bool IgnoreTouchGuard { get; }

    /// <summary>
    /// The names of the screens to which the player mostly goes on, the likeliest first. They are read while this one is looked at; what
    /// is large, such as the tutorial's guide, only where it is needed first.
    /// </summary>
    [Authored] public List<string> LeadsTo { get; } = [];

    /// <summary>The control at which keys begin; null for the one at the upper left.</summary>
    public virtual Control? FirstControl => null;

    /// <summary>Its opening animation has ended.</summary>
    public bool IsOpen => isOpenComplete;

    protected bool isOpenComplete { get; private set; }

    internal LayerManager? Layer { get; set; }

    /// <summary>The name of the template from which it was made, such as <see cref="AssetPath.VIEW_HOME_TOP"/>.</summary>
    internal string TemplateName { get; set; } = "";

    internal UIPresenterBase? Presenter => Node.Get<UIPresenterBase>();

    /// <summary>The view's own preparation, for its presenter to call.</summary>
    public virtual void OnAwake() { }

    /// <summary>For the presenter to call when the screen is the front one again.</summary>
    public virtual void ReturnUpdate() { }

    public void Open() => PlayOpen();

    /// <summary>Closes this screen and no other: now, or as soon as it is the front one and its layer is at rest.</summary>
    public void Close()
    {
        if (Layer is null)
            PlayClose();
        else if (closeRequest is null && !TryClose())
            closeRequest = GameFrames.Every.TakeWhile(_ => !TryClose()).Subscribe().AddTo(this);
    }

    /// <summary>Closes it, and goes on when it has left its layer. Once that is under way, another call does nothing.</summary>
    public void CloseThen(Action closed)
    {
        if (IsClosing || closeRequest is not null)
            return;
        AddDestroyBeforCallback = closed;
        Close();
    }

    /// <summary>Gives the back key to an action while the screen exists. The first one counts.</summary>
    public void BackAction(Action action) => handle ??= BackButtonManager.RegisterBackAction(action).AddTo(this);

    /// <summary>Tells the presenter that what the screen shows has changed.</summary>
    public void ChangeData() => Presenter?.OnChangeData();

    /// <summary>The opening animation has ended.</summary>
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
        new Sequence().Append(Transform.ScaleTo(scale, seconds).Ease(ease)).Join(GetCanvasGroup.FadeTo(alpha, seconds).Ease(ease));
}

/// <summary>Whether the 3D world is drawn behind a screen. Only <see cref="Inactive"/> hides it.</summary>
public enum BackWindowActive { Non, Active, Inactive }

/// <summary>The view of a screen whose presenter holds its few controls itself.</summary>
public sealed class PlainView : UIView;
