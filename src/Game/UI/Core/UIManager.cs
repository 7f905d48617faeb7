namespace Nerith.UI;

/// <summary>
/// The root of the interface, which outlives every scene: its camera, and a fixed place for everything that shows.
/// "Prefabs/UI" says what lies above what.
/// </summary>
public sealed partial class UIManager : Component, IUpdate
{
    static readonly PerGame<UIManager?> mInstance = new(static () => null);
    static readonly PerGame<bool> updatesCameraStack = new(static () => true);

    [Authored] readonly Graphic backgroundImage = null!;
    [Authored] readonly Quadnode headerTransform = null!, loadTransform = null!, fadeTransform = null!, achievementTransform = null!;
    [Authored] readonly DialogCanvas dialogCanvas = null!;
    [Authored] readonly Scenode toastCanvas = null!;
    [Authored] readonly Scenode UITouchGuard = null!;
    [Authored] readonly Button UITouchGuardButton = null!;

    readonly SerialDisposable guardAction = new();

    public static UIManager Instance
    {
        get
        {
            if (mInstance.Value.Alive() is { } root)
                return root;
            var node = ResourceLoader.Load<Scenode>("Prefabs/UI")!.Instantiate();
            Scenes.Keep(node);
            return node.Get<UIManager>()!;
        }
    }

    public static bool IsInstance => !mInstance.Value.IsGone();

    /// <summary>Tools that arrange the cameras themselves switch this off.</summary>
    public static bool UpdateUICameraStack
    {
        get => updatesCameraStack.Value;
        set => updatesCameraStack.Value = value;
    }

    [Authored] public Scenode? HeaderPrefab { get; }

    [Authored] public Camera UICamera { get; } = null!;

    /// <summary>Holds the canvases of the windows.</summary>
    [Authored] public Quadnode AddedTransform { get; } = null!;

    public Graphic BackGround => backgroundImage;

    /// <summary>Holds the header and, above it, the overlay screens.</summary>
    public Quadnode GetHeaderTransform() => headerTransform;

    public Quadnode GetLoadFadeTransform() => loadTransform;

    public Quadnode GetFadeFadeTransforms() => fadeTransform;

    public Quadnode GetLoadAchievementTransform() => achievementTransform;

    public DialogCanvas GetDialogCanvas() => dialogCanvas;

    public void SetActiveDialogCanvas(bool isAct) => dialogCanvas.Node.ActiveSelf = isAct;

    public void SetActiveLoadCanvas(bool isAct) => loadTransform.Node.ActiveSelf = isAct;

    public void SetActiveFadeCanvas(bool isAct) => fadeTransform.Node.ActiveSelf = isAct;

    /// <summary>Shows or hides all screens and the header.</summary>
    public void SetUIObjectActive(bool isActive) => AddedTransform.Node.ActiveSelf = headerTransform.Node.ActiveSelf = isActive;

    public void SetUiCamera(Canvas targetCanvas) => targetCanvas.Camera = UICamera;

    /// <summary>Shows a short message in place of the last one; the action runs when it has played out.</summary>
    public static void CreateToast(string text, ToastComponent.Type type = ToastComponent.Type.Normal, Action? action = null)
    {
        Instance.toastCanvas.ActiveSelf = true;
        Instance.toastCanvas.Below<Toast>()!.CreateToast(text, type, action);
    }

    /// <summary>Takes the toast away, if there is one.</summary>
    public static void DestroyToast()
    {
        if (IsInstance)
            Instance.toastCanvas.ActiveSelf = false;
    }

    /// <summary>Covers screens and header while the game plays by itself. Taking the cover away ends its action.</summary>
    public void SetActiveTouchGuard(bool isActive)
    {
        UITouchGuard.ActiveSelf = isActive;
        if (!isActive)
            SetTouchGuardButtonAction(null);
    }

    /// <summary>What a tap on the cover does.</summary>
    public void SetTouchGuardButtonAction(Action? action) =>
        guardAction.Disposable = action is null ? null : UITouchGuardButton.Clicked.Subscribe(_ => action());

    // What wakes with the root may ask for it already.
    protected override void OnCreate()
    {
        mInstance.Value = this;
        Selection.Windows = new FrontWindow();
    }

    protected override void OnDestroy() => guardAction.Dispose();

    /// <summary>The interface is drawn on top of the scene's main camera, and is the main camera where there is none.</summary>
    void IUpdate.Update()
    {
        if (!UpdateUICameraStack)
            return;
        // Untagged while asking, or it would always find itself.
        UICamera.Node.Tag = "Untagged";
        var main = Camera.Main;
        UICamera.IsOverlay = main is not null;
        if (main is null)
            UICamera.Node.Tag = Camera.MainTag;
        else if (!main.IsOverlay && !main.Stack.Contains(UICamera))
            main.Stack.Add(UICamera);
    }
}
