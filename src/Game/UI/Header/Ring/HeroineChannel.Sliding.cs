namespace Nerith.UI;

// Opens and closes the ring. While it is open, the back key closes it.
public sealed partial class HeroineChannel
{
    const float SlideSeconds = 0.25f;

    [Authored] readonly Quadnode band = null!;
    [Authored] readonly CanvasGroup bgShadeObject = null!;
    [Authored] readonly Scenode showToggleOn = null!, showToggleOff = null!;
    [Authored] readonly Button showToggle = null!;

    readonly SerialDisposable handle = new();
    Tween? slideAnim;
    Action<int>? previousCharaChangeEvent;

    /// <summary>Whether the ring is open or opening.</summary>
    public bool IsShow { get; private set; }

    /// <summary>Whether the ring has opened completely.</summary>
    public bool IsOpened { get; private set; }

    public bool IsAnimating => slideAnim is { IsAlive: true };

    /// <summary>
    /// Whether the ring is open for a single choice. When it closes, it is hidden and gets its former listeners back.
    /// </summary>
    public bool ToHeroineSceneMode { get; private set; }

    /// <summary>Only tests call this.</summary>
    public void SetToHeroineSceneMode()
    {
        if (ToHeroineSceneMode)
            return;
        ToHeroineSceneMode = true;
        previousCharaChangeEvent = HeroineChangeEvent.GetAction();
        HeroineChangeEvent.ClearAll();
    }

    public Observable<Unit> Show() => Switching(true);

    public Observable<Unit> Hide() => Switching(false);

    public void ClickShowToggle() => Switching(!IsShow).Subscribe();

    /// <summary>Opens or closes the ring when it is subscribed to, and signals when it has arrived.</summary>
    public Observable<Unit> Switching(bool show) => Observable.Defer(() =>
    {
        slideAnim?.Kill(complete: true);
        if (show == IsOpened)
            return Observable.ReturnUnit();
        Begin(show);
        slideAnim = Tween.Value(show ? 0 : 1, show ? 1 : 0, SlideSeconds, Reveal).Ease(show ? Ease.CubicOut : Ease.CubicIn)
            .Unscaled().For(this).OnComplete(() => Arrive(show));
        return slideAnim.AsObservable();
    });

    // A ring that is hidden by a layout must release the back key.
    protected override void OnDisable()
    {
        if (Node.ActiveSelf)
            return;
        slideAnim?.Kill(complete: true);
        if (!IsOpened)
            return;
        Begin(false);
        Arrive(false);
    }

    protected override void OnDestroy() => handle.Dispose();

    /// <summary>Closes the ring, for the back key and a tap beside it.</summary>
    void CloseAction()
    {
        if (!IsAnimating)
            ClickShowToggle();
    }

    void Begin(bool show)
    {
        IsShow = showToggleOff.ActiveSelf = showToggle.LooksSelected = show;
        showToggleOn.ActiveSelf = !show;
        if (!show)
            return;
        Reveal(0);
        band.Node.ActiveSelf = bgShadeObject.Node.ActiveSelf = true;
        handle.Disposable = BackButtonManager.RegisterBackAction(CloseAction, isOverScreens: true);
    }

    void Reveal(float share)
    {
        bgShadeObject.Alpha = share;
        band.AnchoredPosition = new(0, (share - 1) * band.Height);
    }

    void Arrive(bool isOpen)
    {
        IsOpened = isOpen;
        if (isOpen)
            return;
        band.Node.ActiveSelf = bgShadeObject.Node.ActiveSelf = false;
        handle.Disposable = null;
        Header.Instance.RestoreGrandMenuToggles();
        Rewind();
        if (!ToHeroineSceneMode)
            return;
        HeroineChangeEvent.SetAction(previousCharaChangeEvent);
        ToHeroineSceneMode = false;
        previousCharaChangeEvent = null;
        Node.ActiveSelf = false;
    }
}
