namespace Nerith.UI;

/// <summary>
/// The root of the interface, which lives through all scenes. It holds the interface's camera and a layer for each kind
/// of element. The template "Prefabs/UI" defines their order.
/// </summary>
public sealed partial class UIManager : Component, IUpdate
{
    static readonly PerGame<UIManager?> mInstance = new(static () => null);
    static readonly PerGame<bool> updatesCameraStack = new(static () => true);

    [Authored] readonly Graphic backgroundImage = null!;
    [Authored] readonly Quadnode headerTransform = null!, loadTransform = null!, fadeTransform = null!,
        achievementTransform = null!;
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

    /// <summary>
    /// Whether the interface's camera is added to the main camera. Tools that arrange the cameras themselves switch
    /// this off.
    /// </summary>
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
    public void SetUIObjectActive(bool isActive)
    {
        AddedTransform.Node.ActiveSelf = isActive;
        headerTransform.Node.ActiveSelf = isActive;
    }

    public void SetUiCamera(Canvas targetCanvas) => targetCanvas.Camera = UICamera;

    /// <summary>
    /// Shows a short message, which replaces the last one. The action runs when the message has disappeared.
    /// </summary>
    public static void CreateToast(string text, ToastComponent.Type type = ToastComponent.Type.Normal, Action? action = null)
    {
        Instance.toastCanvas.ActiveSelf = true;
        Instance.toastCanvas.Below<Toast>()!.CreateToast(text, type, action);
    }

    /// <summary>Hides the toast.</summary>
    public static void DestroyToast()
    {
        if (IsInstance)
            Instance.toastCanvas.ActiveSelf = false;
    }

    /// <summary>
    /// Blocks touches on screens and header while the game plays by itself. Switching the guard off also removes its
    /// action.
    /// </summary>
    public void SetActiveTouchGuard(bool isActive)
    {
        UITouchGuard.ActiveSelf = isActive;
        if (!isActive)
            SetTouchGuardButtonAction(null);
    }

    /// <summary>Sets the action for a tap on the guard.</summary>
    public void SetTouchGuardButtonAction(Action? action) =>
        guardAction.Disposable = action is null ? null : UITouchGuardButton.Clicked.Subscribe(_ => action());

    // Set in OnCreate, because components of the same template already use the instance when they wake.
    protected override void OnCreate()
    {
        mInstance.Value = this;
        Selection.Windows = new FrontWindow();
    }

    protected override void OnDestroy() => guardAction.Dispose();

    /// <summary>
    /// Has the interface drawn over the picture of the main camera. In a scene without one, the interface's camera is
    /// the main camera.
    /// </summary>
    void IUpdate.Update()
    {
        if (!UpdateUICameraStack)
            return;
        // Without its tag, or Camera.Main would find the interface's own camera.
        UICamera.Node.Tag = "Untagged";
        var main = Camera.Main;
        UICamera.IsOverlay = main is not null;
        if (main is null)
            UICamera.Node.Tag = Camera.MainTag;
        else if (!main.IsOverlay && !main.Stack.Contains(UICamera))
            main.Stack.Add(UICamera);
    }
}
