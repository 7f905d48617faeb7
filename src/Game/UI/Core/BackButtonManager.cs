using Nerith.Auralis;

namespace Nerith.UI;

/// <summary>
/// Decides what the back key and the header's back button do: they run the action that was registered last, or else
/// close the front screen. A content screen that opens over others has an action from the start, which closes it. A
/// registration ends when its handle is disposed, at the latest with the scene in which it was made.
/// </summary>
public sealed class BackButtonManager : Component, IUpdate
{
    static readonly GameComponent<BackButtonManager> instance = new();

    /// <summary>The registered actions, oldest first. The back key runs the last one.</summary>
    readonly List<Handle> handles = [];
    readonly ReferenceCount stops = new(safe: true);
    Scenode? autoReleaseManager;

    public static BackButtonManager Instance => instance.Value;

    /// <summary>Has the back key run an action until the handle is disposed. With null, the key does nothing.</summary>
    /// <param name="isOverScreens">
    /// Whether the action is of something that stands over all screens, such as a dialog, and keeps the key when one opens.
    /// </param>
    public static Handle RegisterBackAction(Action? onClick, bool isOverScreens = false) =>
        Instance.Register(onClick, isOverScreens);

    public static Handle RegisterOnClick(Action? onClick) => RegisterBackAction(onClick);

    public static void Unregister(Handle? handle) => handle?.Dispose();

    /// <summary>
    /// Disables the back key until all handles of this kind are disposed. It goes on answering dialogs, which stand over
    /// whatever loads.
    /// </summary>
    public static IDisposable CreateStopBackKeyHandle() => Instance.stops.CreateReference();

    /// <summary>
    /// Has the back key close a content screen that opens over others. The actions so far serve those, even if a scene has
    /// registered them. Only what blocks the key now, or stands over all screens, keeps it.
    /// </summary>
    internal Handle RegisterScreen()
    {
        var handle = new Handle(this, ClickBase, isOverScreens: false);
        handles.Insert(handles.FindLastIndex(static below => !below.IsOverScreens) + 1, handle);
        return handle;
    }

    public void SetActive(Handle? handle, bool value) => handle?.SetActive(value);

    public void SetDisplay(Handle? handle, bool value) => handle?.SetDisplay(value);

    public void SetDisplay(bool value) => SetDisplay(handles.LastOrDefault(), value);

    /// <summary>Whether the last registration wants the back button to be visible.</summary>
    public bool IsDisplay() => handles is [.., { IsDisplay: true }];

    public void Click()
    {
        if (handles is [.., { IsActive: true } current])
            current.OnClick?.Invoke();
        else
            ClickBase();
    }

    /// <summary>Closes the front content screen if the header shows its back button.</summary>
    public void ClickBase()
    {
        if (Header.IsInstance && Header.Instance.IsBackButtonActive)
            MainCanvas.Instance.CloseView(CanvasLayer.Content);
        else
            PlayRefusal();
    }

    void IUpdate.Update()
    {
        if (!Input.WentDown(Key.Escape))
            return;
        if (stops.IsSeeing() && !Dialog.Instance.IsAsking)
        {
            PlayRefusal();
            return;
        }
        Click();
        // The action may have made a sound of its own.
        if (!SoundManager.Instance.SePlayer.IsPlaying())
            SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0266_sys_tap);
    }

    static void PlayRefusal() => SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0267_sys_tap_disable);

    Handle Register(Action? onClick, bool isOverScreens)
    {
        if (autoReleaseManager.IsGone())
        {
            // An ordinary object of the scene. It is destroyed with the scene, and the registrations with it.
            autoReleaseManager = new Scenode(nameof(BackButtonManager));
            autoReleaseManager.WhenDestroyed(handles.Clear);
        }
        var handle = new Handle(this, onClick, isOverScreens);
        handles.Add(handle);
        return handle;
    }

    /// <summary>A registration for the back key.</summary>
    public sealed class Handle(BackButtonManager manager, Action? onClick, bool isOverScreens) : IDisposable
    {
        internal Action? OnClick => onClick;

        internal bool IsOverScreens => isOverScreens || onClick is null;

        internal bool IsActive { get; private set; } = true;

        internal bool IsDisplay { get; private set; } = true;

        /// <summary>While the registration is inactive, the key does what it does without one.</summary>
        public void SetActive(bool isActive) => IsActive = isActive;

        public void SetDisplay(bool isDisplay) => IsDisplay = isDisplay;

        public void Unregister() => manager.handles.Remove(this);

        public void Dispose() => Unregister();
    }
}
