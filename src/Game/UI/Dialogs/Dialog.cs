using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// The questions and notices that stop the game until the player answers. Only the first of the queue is open; the queue
/// outlives scenes. Every kind of dialog is a factory of one call to <see cref="Ask{T}"/>, in a file beside its presenter.
/// </summary>
public sealed partial class Dialog : Component
{
    public const float DIALOG_ANIMATION_TIME = 0.25f, TUTORIAL_FIXED_WAIT = 1;

    static readonly PerGame<Dialog> instance = new(static () => UIManager.Instance.GetDialogCanvas().Node.Add<Dialog>());

    readonly List<DialogData> listDialogData = [];
    event Action<Scenode>? onOpenDialog, onCloseDialog;
    Tween? switchOff;

    /// <summary>The canvas stays on without a dialog, for the sake of its guard.</summary>
    bool isHoldingTouches;

    public static Dialog Instance => instance.Value;

    public int DialogCount => listDialogData.Count;

    /// <summary>The dialog whose turn it is.</summary>
    public Scenode? Front => listDialogData is [{ Presenter: { IsAlive: true } head }, ..] ? head.Node : null;

    /// <summary>The presenter of the dialog that was queued last; at hand right after subscribing to a factory.</summary>
    public DialogPresenter? AddDialogPresenter { get; set; }

    /// <summary>Every dialog's object when it is made.</summary>
    public Observable<Scenode> OnOpenDialog => Observable.FromEvent<Scenode>(AddOnOpenDialog, RemoveOnOpenDialog);

    /// <summary>Every dialog's object when it is destroyed.</summary>
    public Observable<Scenode> OnCloseDialog => Observable.FromEvent<Scenode>(AddOnCloseDialog, RemoveOnCloseDialog);

    static DialogCanvas DialogCanvas => UIManager.Instance.GetDialogCanvas();

    /// <summary>
    /// A dialog as a stream of its one answer. Each subscription makes the template, sets it up through its component
    /// <typeparamref name="T"/> and queues it; ending the subscription takes the dialog away.
    /// </summary>
    /// <param name="closed">Runs when the dialog has closed, before the answer is told.</param>
    public Observable<DialogResponse> Ask<T>(string template, Action<T>? setUp = null, DialogLayer layer = DialogLayer.Normal,
        Action? closed = null) where T : Component => Ask(template, setUp, static (_, response) => response, layer, closed);

    /// <summary>The same for a dialog whose answer is read from it when it has closed.</summary>
    public Observable<TAnswer> Ask<T, TAnswer>(string template, Action<T>? setUp, Func<T, DialogResponse, TAnswer> answer,
        DialogLayer layer = DialogLayer.Normal, Action? closed = null) where T : Component => Observable.Create<TAnswer>(observer =>
    {
        var node = CreateDialog(template);
        var entry = new DialogData(layer);
        try
        {
            var (presenter, part) = (Need<DialogPresenter>(node, template), Need<T>(node, template));
            presenter.SetClosedAction(closed);
            presenter.Observer.Select(response => answer(part, response)).Subscribe(observer.Wrap());
            setUp?.Invoke(part);
            AddDialogList(entry, presenter);
        }
        catch (Exception error)
        {
            observer.OnCompleted(error);
            node.DestroyNow();
            if (DialogCount == 0)
                OpenCurrentDialog();
        }
        return entry;
    });

    /// <summary>The layer for a factory's flag "over the dialog that is open".</summary>
    public static DialogLayer Over(bool isOverDialog, DialogLayer layer = DialogLayer.Emergency) =>
        isOverDialog ? layer : DialogLayer.Normal;

    /// <summary>Makes a dialog's object, which stays unseen until it is opened.</summary>
    public Scenode CreateDialog(string path)
    {
        var template = ResourceLoader.Load<Scenode>(path)
            ?? throw new ArgumentException($"There is no dialog at \"{path}\".", nameof(path));
        switchOff?.Kill();
        UIManager.Instance.SetActiveDialogCanvas(true);
        var node = template.Instantiate(DialogCanvas.NormalLayer.Node);
        InterfaceLayer.Postpone();
        onOpenDialog?.Invoke(node);
        node.WhenDestroyed(() => onCloseDialog?.Invoke(node));
        return node;
    }

    /// <summary>An ordinary entry waits for its turn; any other opens at once and covers the one that is open.</summary>
    public void AddDialogList(DialogData entry, DialogPresenter presenter)
    {
        entry.Presenter = presenter;
        presenter.DialogData = entry;
        AddDialogPresenter = presenter;
        if (entry.IsPriority && listDialogData is [var covered, ..])
            covered.Presenter.Alive()?.OnCover();
        listDialogData.Insert(entry.IsPriority ? 0 : listDialogData.Count, entry);
        if (listDialogData[0] != entry)
            return;
        DialogCanvas.OpenBackImage(false);
        OpenCurrentDialog();
    }

    public void RemoveDialog(DialogData entry)
    {
        var index = listDialogData.IndexOf(entry);
        if (index >= 0)
            listDialogData.RemoveAt(index);
        // When the program ends, the dialogs die with their canvas.
        if (index == 0 && Node.ActiveInHierarchy && IsAlive)
            OpenCurrentDialog();
    }

    public void RemoveCurrentDialog() => listDialogData.FirstOrDefault()?.Dispose();

    public void OpenCurrentDialog()
    {
        if (listDialogData is [{ Presenter: { } head }, ..])
        {
            head.Node.SiblingIndex = int.MaxValue;
            DialogCanvas.SetBackGroundSibling(DialogCanvas.NormalLayer.Node.Children.Count - 1);
            head.OnOpen();
            return;
        }
        DialogCanvas.CloseBackImage();
        SetBackgroundClickCallBack(null);
        switchOff?.Kill();
        switchOff = new Sequence().Wait(DIALOG_ANIMATION_TIME).Unscaled().For(this)
            .OnComplete(() => UIManager.Instance.SetActiveDialogCanvas(isHoldingTouches || DialogCanvas.IsEmphasisButton()));
    }

    public void SetBackgroundClickCallBack(Action? action) => DialogCanvas.SetBGClickCallback = action;

    public void PauseBackImage(bool isPause) => DialogCanvas.PauseBackImage(isPause);

    public void AddOnOpenDialog(Action<Scenode>? action) => onOpenDialog += action;

    public void RemoveOnOpenDialog(Action<Scenode>? action) => onOpenDialog -= action;

    public void AddOnCloseDialog(Action<Scenode>? action) => onCloseDialog += action;

    public void RemoveOnCloseDialog(Action<Scenode>? action) => onCloseDialog -= action;

    protected override void OnCreate() => PerLogin.OnEnd(EndTutorial);

    static T Need<T>(Scenode node, string template) where T : Component =>
        node.Get<T>() ?? throw new InvalidOperationException($"{template} has no {typeof(T).Name} as its view or presenter.");
}
