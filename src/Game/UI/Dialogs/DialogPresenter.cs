using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// Leads a dialog from its opening to its one answer: choice, closing, closed action, answer, end.
/// From the choice on it takes no further input, and only while it is the open one does it get the back key.
/// </summary>
public abstract class DialogPresenter : Component
{
    /// <summary>The button that the back key stands for; without one the key does nothing.</summary>
    [Authored] readonly DialogResponse back = DialogResponse.Non;

    /// <summary>Whether a tap beside the dialog does what the back key does.</summary>
    [Authored] readonly bool closesOutside = false;

    readonly Subject<DialogResponse> responseSubject = new();
    Action? openedAction, closedAction, backAction, backgroundAction;
    IDisposable? openDisposable, backButtonHandle;
    bool isHead, isDying, hasOpened;

    public Observable<DialogResponse> Observer => responseSubject;

    public DialogData? DialogData { get; set; }

    /// <summary>Whether the player has chosen.</summary>
    public bool IsAnswered { get; private set; }

    /// <summary>Whether input is meant for this dialog: it is seen, not covered, and not answered.</summary>
    public bool IsCurrent => isHead && !IsAnswered && !BaseView.IsWaiting;

    protected DialogView BaseView => field ??= Node.Get<DialogView>()
        ?? throw new InvalidOperationException($"{this} needs a view beside it.");

    protected DialogResponse Response { get; private set; }

    /// <summary>A button with an answer was pressed, or the back key in its place. Dialogs that check or act first replace this.</summary>
    public virtual void ClickDialogButton(DialogResponse response) => Answer(response);

    /// <summary>Closes with an answer. Only the first call counts, and only it runs what the press is to do.</summary>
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

    /// <summary>The back key gets the action in any case, a tap beside the dialog when the flag says so.</summary>
    public void SetBackgroundAction(Action? action, bool isBackground = true)
    {
        backAction = action;
        if (isBackground)
            backgroundAction = action;
    }

    public virtual void SetOpenedAction(Action? action) => openedAction = action;

    public virtual void SetClosedAction(Action? action) => closedAction = action;

    public void Pause(bool isPause) => BaseView.Pause(isPause);

    /// <summary>Its turn has come, or it is uncovered again.</summary>
    public virtual void OnOpen()
    {
        isHead = true;
        TakeBackKey();
        // The second half of a double click must not close what the first has opened.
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

    /// <summary>Another dialog opens over this one.</summary>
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

    /// <summary>Destroys the dialog's object, unless that is what led here.</summary>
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
        if (back != DialogResponse.Non)
            SetBackgroundAction(() => ClickDialogButton(back), closesOutside);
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

    void TakeBackKey()
    {
        BackButtonHandleDispose();
        backButtonHandle = BackButtonManager.RegisterBackAction(() => IfCurrent(backAction));
    }

    /// <summary>What was registered for the key ends with its scene, but a dialog does not.</summary>
    void KeepBackKey(Scene ended) => Observable.NextFrame().Where(_ => isHead && IsAlive).Subscribe(_ => TakeBackKey());

    void IfCurrent(Action? action)
    {
        if (IsCurrent)
            action?.Invoke();
    }
}
