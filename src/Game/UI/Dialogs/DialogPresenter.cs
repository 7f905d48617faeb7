using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// The base of dialog presenters. After the player's choice the dialog closes, runs its closed action, reports the
/// answer and is destroyed. After the choice it takes no more input. It has the back key only while it is the open
/// dialog.
/// </summary>
public abstract class DialogPresenter : Component
{
    /// <summary>The answer that the back key gives. With Non, the key presses the button that changes nothing.</summary>
    [Authored] readonly DialogResponse back = DialogResponse.Non;

    /// <summary>Whether a tap beside the dialog does what the back key does.</summary>
    [Authored] readonly bool closesOutside = false;

    readonly Subject<DialogResponse> responseSubject = new();
    Action? openedAction, closedAction, backAction, backgroundAction;
    IDisposable? openDisposable, backButtonHandle;
    bool isHead, isDying, hasOpened;

    public Observable<DialogResponse> Observer => responseSubject;

    public DialogData? DialogData { get; set; }

    /// <summary>Whether the player has answered.</summary>
    public bool IsAnswered { get; private set; }

    /// <summary>
    /// Whether the dialog takes input: it is visible, no other dialog covers it, and it has no answer yet.
    /// </summary>
    public bool IsCurrent => isHead && !IsAnswered && !BaseView.IsWaiting;

    protected DialogView BaseView => field ??= Node.Get<DialogView>()
        ?? throw new InvalidOperationException($"{this} needs a view beside it.");

    protected DialogResponse Response { get; private set; }

    /// <summary>
    /// Called when a button with a response or the back key is pressed. Dialogs that must check something before they
    /// close override it.
    /// </summary>
    public virtual void ClickDialogButton(DialogResponse response) => Answer(response);

    /// <summary>Closes the dialog with an answer. Only the first call has an effect.</summary>
    public void Answer(DialogResponse response, Action? pressed = null)
    {
        if (IsAnswered)
            return;
        IsAnswered = true;
        Response = response;
        BaseView.Lock();
        if (pressed is not null)
            Guard.Run(pressed, this);
        if (IsAlive)
            OnClose();
    }

    public void SetBackAction(Action? action) => backAction = action;

    /// <summary>Sets the action of the back key, and of a tap beside the dialog.</summary>
    public void SetBackgroundAction(Action? action, bool isBackground = true)
    {
        backAction = action;
        if (isBackground)
            backgroundAction = action;
    }

    public virtual void SetOpenedAction(Action? action) => openedAction = action;

    public virtual void SetClosedAction(Action? action) => closedAction = action;

    public void Pause(bool isPause) => BaseView.Pause(isPause);

    /// <summary>Called when the dialog opens, and when a dialog above it has closed.</summary>
    public virtual void OnOpen()
    {
        isHead = true;
        TakeBackKey();
        // Not before the dialog has opened: the second half of a double click must not close it.
        Dialog.Instance.SetBackgroundClickCallBack(() => IfCurrent(hasOpened ? backgroundAction : null));
        if (IsAnswered)
            return;
        openDisposable?.Dispose();
        openDisposable = BaseView.Open().Subscribe(_ =>
        {
            hasOpened = true;
            openedAction?.Invoke();
        });
    }

    /// <summary>Called when another dialog opens above this one.</summary>
    public virtual void OnCover()
    {
        isHead = false;
        BackButtonHandleDispose();
    }

    public void BackButtonHandleDispose()
    {
        backButtonHandle?.Dispose();
        backButtonHandle = null;
    }

    /// <summary>Destroys the dialog's object, unless it is being destroyed already.</summary>
    internal void Remove()
    {
        if (!isDying)
            Node.DestroyNow();
    }

    protected virtual void OnClose()
    {
        if (Response == DialogResponse.Non)
            Log.Warn("ダイアログのユーザーレスポンスが更新されていません");
        openDisposable?.Dispose();
        BaseView.Close().Subscribe(_ =>
        {
            if (closedAction is not null)
                Guard.Run(closedAction, this);
            responseSubject.OnNext(Response);
            responseSubject.OnCompleted();
            Remove();
        });
    }

    protected override void OnCreate()
    {
        SetBackgroundAction(back == DialogResponse.Non ? PressBackButton : () => ClickDialogButton(back), closesOutside);
        Scenes.Unloaded += KeepBackKey;
    }

    protected override void OnDestroy()
    {
        isDying = true;
        Scenes.Unloaded -= KeepBackKey;
        openDisposable?.Dispose();
        BackButtonHandleDispose();
        responseSubject.OnCompleted();
        DialogData?.Dispose();
    }

    /// <summary>Presses the only button, in the foot if there is one, or else the only white one.</summary>
    void PressBackButton()
    {
        var answers = Node.AllBelow<Button>().ToList();
        if (answers.Exists(IsInFoot))
            answers.RemoveAll(static button => !IsInFoot(button));
        if (answers.Count > 1)
            answers.RemoveAll(static button => button.Node.Get<Shape>() is not { Style: "secondary" });
        if (answers is [var backButton])
            backButton.Click();

        static bool IsInFoot(Button button) => button.Node.Parent is { Name: "buttons" };
    }

    void TakeBackKey()
    {
        BackButtonHandleDispose();
        backButtonHandle = BackButtonManager.RegisterBackAction(() => IfCurrent(backAction), isOverScreens: true);
    }

    /// <summary>
    /// Registers for the back key again after a change of scene. Registrations end with their scene and dialogs do not,
    /// and this one must come after those of the new scene.
    /// </summary>
    void KeepBackKey(Scene ended) => Observable.NextFrame().Where(_ => isHead && IsAlive).Subscribe(_ => TakeBackKey());

    void IfCurrent(Action? action)
    {
        if (IsCurrent)
            action?.Invoke();
    }
}
