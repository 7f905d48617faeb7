namespace Nerith.UI;

/// <summary>
/// Opens, closes and finds the screens of the current window. Each screen has a method here that opens it, such as
/// <c>MainCanvas.AddNoticeView(page)</c>. Other code does not use the layers directly.
/// </summary>
public sealed partial class MainCanvas
{
    static readonly PerGame<MainCanvas> mInstance = new(static () => new MainCanvas());

    string lastOpened = "";

    public static MainCanvas Instance => mInstance.Value;

    public ActionObservable<UIView> OnBeforeAddContentView { get; } = new();

    public ActionObservable<UIView> OnBeforeAddOverlayView { get; } = new();

    /// <summary>Raised when a content screen has faded out. It still counts as the front one then.</summary>
    public ActionObservable OnCompleteCloseContentView { get; } = new();

    public ActionObservable OnCompleteCloseOverlayView { get; } = new();

    /// <summary>The front overlay, else the front content screen.</summary>
    public UIView? CurrentView => GetOverlayCanvas()?.GetTopView() ?? GetTopContentView();

    public int ContentViewCount => GetContentCanvas()?.ViewCount ?? 0;

    /// <summary>The canvas of the current window; null if there is no window.</summary>
    public AddedCanvas? GetCurrentCanvas() =>
        WindowManager.IsInstance && WindowManager.Instance.CurrentWindow is { } window
            ? UIManager.Instance.GetDispatchCanvas(window.Node.Name)
            : null;

    public LayerManager? GetContentCanvas() => GetCurrentCanvas()?.ContentManager;

    public LayerManager? GetOverlayCanvas() => GetCurrentCanvas()?.OverlayManager;

    public UIView? GetTopContentView() => GetContentCanvas()?.GetTopView();

    public UIView? GetBottomContentView() => GetContentCanvas()?.GetBottomView();

    public bool IsTopView<T>() where T : UIView => GetTopContentView() is T;

    /// <summary>Whether the front screen was made from the same template.</summary>
    public bool IsCurrentView(UIView? view) => !view.IsGone() && view.Node.Name == CurrentView?.Node.Name;

    /// <summary>Whether the screen that was opened last was made from the same template.</summary>
    public bool IsAddView(UIView? view) => !view.IsGone() && view.Node.Name == lastOpened;

    public static void InvokeChangeData() => Instance.CurrentView?.ChangeData();

    public void IsTouchGuard(bool isTouch) => GetOverlayCanvas()?.RayTarget = isTouch;

    public void SetOverlayBackGroundActive(float alpha) => GetOverlayCanvas()?.SetBackGroundAlpha(alpha);

    public void WhiteOut(bool isActive) => GetContentCanvas()?.SetWhiteOut(isActive);

    public UIView? AddViewCore(CanvasLayer layer, string path, object? data = null) =>
        Load(layer, AssetPath.VIEW + path, data);

    public UIView? AddViewNewCore(CanvasLayer layer, string path, object? data = null) =>
        Load(layer, AssetPath.VIEW_NEW + path, data);

    public UIView? AddAnimViewCore(CanvasLayer layer, string path, object? data = null) =>
        Load(layer, AssetPath.ANIM_VIEW + path, data);

    /// <summary>Opens a screen from a template. If that fails, the reason is logged and the result is null.</summary>
    public UIView? AddView(CanvasLayer layer, Scenode? view, object? data = null)
    {
        if (view is null || !Enum.IsDefined(layer))
        {
            Log.Error(view is null ? "生成予定のViewがnullです" : "対象になるLayerが存在しません");
            return null;
        }
        if (WindowManager.Instance.CurrentWindow is null)
            WindowManager.Instance.ChangeTo(WindowType.Simple);
        UpdateCanvas();
        var canvas = GetCurrentCanvas()!;
        var screen = layer == CanvasLayer.Overlay ? AddOverlay(canvas, view, data) : AddContent(canvas, view, data);
        if (screen is null)
            return null;
        UIManager.DestroyToast();
        screen.Open();
        canvas.TouchGuard.Enabled = !screen.IgnoreTouchGuard;
        lastOpened = screen.Node.Name;
        InterfaceLayer.Postpone();
        NextScreens.Read(screen.LeadsTo);
        return screen;
    }

    /// <summary>
    /// Closes the front screen of a layer, unless a screen there is animated. <see cref="UIView.Close"/> waits for that
    /// instead.
    /// </summary>
    public void CloseView(CanvasLayer layer) =>
        CloseFront(layer switch { CanvasLayer.Content => GetContentCanvas(), CanvasLayer.Overlay => GetOverlayCanvas(), _ => null });

    /// <summary>Removes all screens at once, without animation.</summary>
    public void DeleteAllView()
    {
        UIManager.DestroyToast();
        ReturnToWindow();
        if (GetCurrentCanvas() is not { } canvas)
            return;
        canvas.TouchGuard.Enabled = canvas.Node.ActiveSelf = false;
        WindowManager.Instance.CurrentWindow!.SetActiveWindow(true);
        canvas.ContentManager.DeleteAllView();
        canvas.OverlayManager.DeleteAllView();
    }

    public void DeleteAllOverlayView()
    {
        UIManager.DestroyToast();
        GetOverlayCanvas()?.DeleteAllView();
        GetTopContentView()?.Presenter?.ReturnUpdate(isOverlay: false);
    }

    /// <summary>Shows the canvas of the current window and hides all others.</summary>
    public void UpdateCanvas()
    {
        var canvas = GetCurrentCanvas();
        UIManager.Instance.ShowOnly(canvas);
        canvas?.ContentManager.RestoreCurrentView();
    }

    public void SetWindowActive(UIView view) =>
        WindowManager.Instance.CurrentWindow?.SetActiveWindow(view.BackWindowActive != BackWindowActive.Inactive);

    internal void CloseFront(LayerManager? layer)
    {
        UIManager.DestroyToast();
        var below = layer?.GetFrontView(-1);
        layer?.CloseFrontView();
        // The screen below an overlay was visible all the time, so it is in front again at once.
        if (layer is { IsOverlay: true, ViewCount: > 0 })
            (below ?? GetTopContentView())?.Presenter?.ReturnUpdate(isOverlay: below is not null);
    }

    internal UIView? Load(CanvasLayer layer, string path, object? data = null) =>
        AddView(layer, ResourceLoader.Load<Scenode>(path), data);

    UIView? AddOverlay(AddedCanvas canvas, Scenode template, object? data)
    {
        if (canvas.OverlayManager.AddView(template, data) is not { } screen)
            return null;
        screen.BackAction(OverlayBackAction);
        AddLayerEvents(screen, OnBeforeAddOverlayView, OnCompleteCloseOverlayView, () => OverlayViewCloseEvent(canvas));
        return screen;
    }

    UIView? AddContent(AddedCanvas canvas, Scenode template, object? data)
    {
        Parameter.TargetFrameRateType = Parameter.FrameRateType.FPS30;
        if (canvas.OverlayManager.ViewCount == 0)
            canvas.OverlayManager.RayTarget = false;
        else
            Log.Warn("OverlayViewが存在している状態でContetViewがAddされています");
        if (canvas.ContentManager.AddView(template, data) is not { } screen)
            return null;
        Header.ChangeHeaderModeStatic(screen.HeaderMode);
        SetWindowActive(screen);
        AddLayerEvents(screen, OnBeforeAddContentView, OnCompleteCloseContentView, () => ContentViewCloseEvent(canvas));
        return screen;
    }

    static void AddLayerEvents(UIView screen, ActionObservable<UIView> opening, ActionObservable closed, Action closeEvent)
    {
        screen.BeforeOpen += () => opening.Invoke(screen);
        screen.AfterClose += closed.Invoke;
        screen.AfterClose += closeEvent;
    }

    void OverlayBackAction() => CloseView(CanvasLayer.Overlay);

    // Both methods are called while the closing screen still counts.
    static void OverlayViewCloseEvent(AddedCanvas canvas)
    {
        canvas.TouchGuard.Enabled = false;
        if (canvas.ContentManager.ViewCount + canvas.OverlayManager.ViewCount > 1)
            return;
        canvas.Node.ActiveSelf = false;
        // There is no screen left that would show a header again which this one has hidden.
        Header.ChangeHeaderModeStatic(WindowManager.Instance.CurrentBaseHeaderMode);
    }

    static void ContentViewCloseEvent(AddedCanvas canvas)
    {
        OverlayViewCloseEvent(canvas);
        if (canvas.ContentManager.ViewCount == 1)
            ReturnToWindow();
    }

    static void ReturnToWindow()
    {
        Header.ChangeHeaderModeStatic(WindowManager.Instance.CurrentBaseHeaderMode);
        Parameter.TargetFrameRateType = Parameter.FrameRateType.FPS30;
    }
}

public enum CanvasLayer { Content, Overlay }
