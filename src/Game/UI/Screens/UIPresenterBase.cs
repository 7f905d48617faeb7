namespace Nerith.UI;

/// <summary>
/// The base of presenters, which hold the logic of a screen. A presenter is on the same node as the view, and wakes
/// before the screen opens.
/// </summary>
public abstract class UIPresenterBase : Component
{
    readonly List<SubView> listSubView = [];
    Scenode? subViewParent;

    /// <summary>Subscriptions that end with the screen.</summary>
    protected CompositeDisposable disposables { get; } = [];

    protected UIView baseView => field ??= Node.Get<UIView>()
        ?? throw new InvalidOperationException($"{this} has no view beside it; begin its template with <Screen>.");

    /// <summary>
    /// Called when the screen is in front again. For content screens it is also called before another screen opens, so
    /// it is called often.
    /// </summary>
    public virtual void ReturnUpdate(bool isOverlay)
    {
        if (!isOverlay)
            Header.ChangeHeaderModeStatic(baseView.HeaderMode);
    }

    /// <summary>Called when the screen is visible again and its animation has ended.</summary>
    public virtual void ReturnUpdated() { }

    /// <summary>Called when the data of the screen have changed.</summary>
    public virtual void OnChangeData() { }

    public virtual Observable<Unit> ResetAnimationController() => Observable.ReturnUnit();

    /// <summary>Releases what the presenter holds. Called when the screen is destroyed.</summary>
    protected virtual void Dispose() { }

    protected override void OnDestroy()
    {
        Dispose();
        disposables.Dispose();
    }

    /// <summary>Passes the context to the presenter. False if its type is wrong.</summary>
    internal abstract bool Wake(object? context);

    protected SubView? AddSubView(string path) => AddSubView(ResourceLoader.Load<Scenode>(path));

    /// <summary>Opens a panel with a context.</summary>
    protected SubView? AddSubView(string path, SubView.IContext data)
    {
        var panel = AddSubView(path);
        panel?.OnAwake(data);
        return panel;
    }

    /// <summary>Opens a panel from a template above the screen.</summary>
    protected SubView? AddSubView(Scenode? view)
    {
        if (view?.Instantiate(subViewParent ??= CreateSubViewParent()).Get<SubView>() is not { } panel)
        {
            Log.Error("正常に作成されていないSubViewの為Addできません");
            return null;
        }
        listSubView.Add(panel);
        panel.BeforeClose += () => listSubView.Remove(panel);
        return panel;
    }

    protected SubView? GetFrontSubView() => listSubView.LastOrDefault();

    protected void CloseFrontSubView()
    {
        if (GetFrontSubView() is { } panel)
            panel.Close();
        else
            Log.Error("CloseFrontView:Viewが存在しません");
    }

    Scenode CreateSubViewParent()
    {
        var parent = new Scenode("SubViewParent", Node);
        ((Quadnode)parent.Transform).Stretch();
        return parent;
    }
}
