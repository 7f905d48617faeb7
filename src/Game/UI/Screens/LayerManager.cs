namespace Nerith.UI;

/// <summary>
/// A stack of screens. A content screen hides the one below it. Overlays leave those below them visible, and the dimmed
/// background is below the front one. While a screen opens, the back key and the header are blocked. While any screen
/// is animated, none can be closed.
/// </summary>
public sealed partial class LayerManager : EmphasisLayer
{
    [Authored] readonly Scenode body = null!;
    [Authored] readonly HitArea rayTarget = null!;

    /// <summary>The screens, the lowest first. A screen that closes stays in the list until it is destroyed.</summary>
    readonly List<UIView> listView = [];
    BackButtonManager.Handle? handle;
    UIView? awaited;
    bool isDeleting;

    [Authored] public bool IsOverlay { get; }

    public int ViewCount => listView.Count;

    /// <summary>Whether the layer blocks touches on what lies behind it.</summary>
    public bool RayTarget
    {
        get => rayTarget.Enabled;
        set => rayTarget.Enabled = value;
    }

    /// <summary>The front screen with 0, the one below it with −1, and so on; null if there is none.</summary>
    public UIView? GetFrontView(int plus = 0) => listView.ElementAtOrDefault(ViewCount - 1 + plus);

    public UIView? GetTopView() => GetFrontView();

    public UIView? GetBottomView() => listView.FirstOrDefault();

    public bool Contains(UIView view) => listView.Contains(view);

    /// <summary>
    /// Creates a screen from a template, wakes its presenter and adds it to the stack. The caller has to open it.
    /// </summary>
    public UIView? AddView(Scenode template, object? data)
    {
        // Before the screen wakes, as it may register an action of its own.
        var backKey = !IsOverlay && listView.Exists(static below => !below.IsClosing)
            ? BackButtonManager.Instance.RegisterScreen() : null;
        var node = template.Instantiate(body);
        backKey?.AddTo(node);
        var view = node.Get<UIView>();
        view?.Layer = this;
        if (view is null || view.Presenter?.Wake(data) == false)
        {
            Log.Error(view is null ? $"{template} is not a screen; begin it with <Screen>."
                : $"{view.Presenter} does not take {data?.GetType().Name ?? "an empty context"}; its entry point must name the type.");
            node.DestroyNow();
            return null;
        }
        RayTarget = !view.IgnoreTouchGuard;
        Await(view);
        if (IsOverlay)
            DimUnder(view);
        else
            listView.FindLast(static below => !below.IsClosing)?.Hide();
        listView.Add(view);
        view.AfterOpen += () => EndWaiting(view);
        view.AfterHide += () => node.ActiveSelf = false;
        view.AfterShow += () => OnReturned(view);
        view.BeforeDestroy += () => CloseEvent(view);
        backgroundObj.ActiveSelf = true;
        ChangeLayerBackground(view);
        return view;
    }

    /// <summary>Closes the front screen. Does nothing while any screen is animated.</summary>
    public void CloseFrontView()
    {
        if (GetTopView() is not { } front || !CanClose(front))
            return;
        var below = GetFrontView(-1);
        // Started before the animation of the screen below, so that it also ends first and this screen has left the
        // stack by then.
        front.PlayClose();
        if (GetTopView() != front)
            return;
        if (IsOverlay)
            DimUnder(below);
        else if (below is not null)
            BringBack(below);
    }

    /// <summary>Applies the front screen's settings for header, touches and the 3D world.</summary>
    public void RestoreCurrentView()
    {
        if (GetTopView() is not { } front)
            return;
        if (!IsOverlay)
            front.Presenter?.ReturnUpdate(isOverlay: false);
        RayTarget = !front.IgnoreTouchGuard;
        MainCanvas.Instance.SetWindowActive(front);
    }

    /// <summary>Removes all screens from the front down, without animation.</summary>
    public void DeleteAllView()
    {
        var bare = WindowManager.Instance.CurrentWindowType == WindowType.Home ? HeaderMode.Myhome : HeaderMode.Home;
        isDeleting = true;
        foreach (var view in Enumerable.Reverse(listView).ToList())
        {
            view.ForceClose();
            Header.Instance.ChangeHeaderMode(bare);
        }
        isDeleting = false;
    }

    public void ChangeHeaderParent()
    {
        if (!IsOverlay && GetTopView() is { } front)
            Header.ChangeHeaderModeStatic(front.HeaderMode);
    }

    internal bool CanClose(UIView view) => GetTopView() == view && !listView.Exists(static other => other.IsAnimation);

    // The header lives longer than the layer, and must not stay blocked for a screen that will never open.
    protected override void OnDestroy() => EndWaiting(awaited);

    void BringBack(UIView view)
    {
        view.FinishAnimation();
        MainCanvas.Instance.SetWindowActive(view);
        // As it wakes, the screen may give the back key an action, which must wait as well.
        view.Node.ActiveSelf = true;
        Await(view);
        view.Show();
    }

    void OnReturned(UIView view)
    {
        ChangeHeaderParent();
        ChangeLayerBackground(view);
        EndWaiting(view);
    }

    void CloseEvent(UIView view)
    {
        listView.Remove(view);
        EndWaiting(view);
        if (GetTopView() is not { } front)
        {
            ClearLayerBackGround();
            RayTarget = false;
            WindowManager.Instance.CurrentWindow?.SetActiveWindow(true);
            return;
        }
        // After a forced close, the screen below has not been brought back yet.
        if (IsOverlay)
            DimUnder(front);
        else if (front.IsHidden && !isDeleting)
            BringBack(front);
        RestoreCurrentView();
    }

    /// <summary>Blocks the back key and the header until this screen has opened.</summary>
    void Await(UIView view)
    {
        awaited = view;
        handle?.Dispose();
        handle = BackButtonManager.RegisterBackAction(null);
        SetHeaderGuard(true);
    }

    void EndWaiting(UIView? view)
    {
        if (view is null || view != awaited)
            return;
        awaited = null;
        handle?.Dispose();
        SetHeaderGuard(false);
    }

    static void SetHeaderGuard(bool isActive)
    {
        if (Header.IsInstance)
            Header.Instance.SetActiveTouchGuard(isActive);
    }
}
