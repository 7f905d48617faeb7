using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// The queue of dialogs. Only its first dialog is open, and the queue lives through all scenes. Each kind of dialog has
/// a factory method, which calls <see cref="Ask{T}"/> and stands in a file beside the dialog's presenter.
/// </summary>
public sealed partial class Dialog : Component
{
    public const float DIALOG_ANIMATION_TIME = 0.25f, TUTORIAL_FIXED_WAIT = 1;

    static readonly PerGame<Dialog> instance = new(static () => UIManager.Instance.GetDialogCanvas().Node.Add<Dialog>());

    readonly List<DialogData> listDialogData = [];
    event Action<Scenode>? onOpenDialog, onCloseDialog;
    Tween? switchOff;

    /// <summary>Whether the canvas must stay active without a dialog, because its guard blocks touches.</summary>
    bool isHoldingTouches;

    public static Dialog Instance => instance.Value;

    public int DialogCount => listDialogData.Count;

    /// <summary>The object of the open dialog; null if there is none.</summary>
    public Scenode? Front => listDialogData is [{ Presenter: { IsAlive: true } head }, ..] ? head.Node : null;

    /// <summary>Whether a dialog is open and waits for an answer.</summary>
    public bool IsAsking => listDialogData is [{ Presenter: { IsAlive: true, IsCurrent: true } }, ..];

    /// <summary>
    /// The presenter of the dialog that was queued last. It is set as soon as a factory's result has been subscribed
    /// to, and null again when that dialog is destroyed: its listeners may hold a whole scene.
    /// </summary>
    public DialogPresenter? AddDialogPresenter { get; set; }

    /// <summary>Reports the object of each dialog when it is created.</summary>
    public Observable<Scenode> OnOpenDialog => Observable.FromEvent<Scenode>(AddOnOpenDialog, RemoveOnOpenDialog);

    /// <summary>Reports the object of each dialog when it is destroyed.</summary>
    public Observable<Scenode> OnCloseDialog => Observable.FromEvent<Scenode>(AddOnCloseDialog, RemoveOnCloseDialog);

    static DialogCanvas DialogCanvas => UIManager.Instance.GetDialogCanvas();

    /// <summary>
    /// Creates a dialog when the result is subscribed to, and queues it. The result has one value, the answer.
    /// Disposing the subscription removes the dialog.
    /// </summary>
    /// <typeparam name="T">The component of the template that <paramref name="setUp"/> fills.</typeparam>
    /// <param name="closed">Runs when the dialog has closed, before the answer is reported.</param>
    public Observable<DialogResponse> Ask<T>(string template, Action<T>? setUp = null, DialogLayer layer = DialogLayer.Normal,
        Action? closed = null) where T : Component => Ask(template, setUp, static (_, response) => response, layer, closed);

    /// <summary>Creates and queues a dialog whose answer is read from its component when it has closed.</summary>
    public Observable<TAnswer> Ask<T, TAnswer>(string template, Action<T>? setUp, Func<T, DialogResponse, TAnswer> answer,
        DialogLayer layer = DialogLayer.Normal, Action? closed = null) where T : Component => Observable.Create<TAnswer>(observer =>
    {
        var node = CreateDialog(template);
        var entry = new DialogData(layer);
        try
        {
            var presenter = Need<DialogPresenter>(node, template);
            var part = Need<T>(node, template);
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

    /// <summary>The layer for a dialog that is to open above the present one, or in the normal queue.</summary>
    public static DialogLayer Over(bool isOverDialog, DialogLayer layer = DialogLayer.Emergency) =>
        isOverDialog ? layer : DialogLayer.Normal;

    /// <summary>Creates the object of a dialog from its template. It is invisible until the dialog opens.</summary>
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

    /// <summary>Adds a dialog to the queue. A dialog with priority opens at once and covers the present one.</summary>
    public void AddDialogList(DialogData entry, DialogPresenter presenter)
    {
        entry.Presenter = presenter;
        presenter.DialogData = entry;
        AddDialogPresenter = presenter;
        presenter.WhenDestroyed(() => AddDialogPresenter = AddDialogPresenter == presenter ? null : AddDialogPresenter);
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
        // At the end of the program the canvas is destroyed with all dialogs, and no other one must open.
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
