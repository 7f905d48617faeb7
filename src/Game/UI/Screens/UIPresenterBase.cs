namespace Nerith.UI;

/// <summary>What a screen decides. It stands beside the view, is woken before the screen opens, and ends with it.</summary>
public abstract class UIPresenterBase : Component
{
    readonly List<SubView> listSubView = [];
    Scenode? subViewParent;

    /// <summary>Subscriptions that end with the screen.</summary>
    protected CompositeDisposable disposables { get; } = [];

    protected UIView baseView => field ??= Node.Get<UIView>()
        ?? throw new InvalidOperationException($"{this} has no view beside it; begin its template with <Screen>.");

    /// <summary>
    /// The screen is the front one again, of the overlays or of the content. Content also hears it before anything
    /// opens over it, so it comes often.
    /// </summary>
    public virtual void ReturnUpdate(bool isOverlay)
    {
        if (!isOverlay)
            Header.ChangeHeaderModeStatic(baseView.HeaderMode);
    }

    /// <summary>The animation with which the screen came back has ended.</summary>
    public virtual void ReturnUpdated() { }

    /// <summary>What the screen shows has changed.</summary>
    public virtual void OnChangeData() { }

    public virtual Observable<Unit> ResetAnimationController() => Observable.ReturnUnit();

    /// <summary>Gives back what the presenter holds, when the screen is destroyed.</summary>
    protected virtual void Dispose() { }

    protected override void OnDestroy()
    {
        Dispose();
        disposables.Dispose();
    }

    /// <summary>False when the context is not of the kind that the presenter takes.</summary>
    internal abstract bool Wake(object? context);

    protected SubView? AddSubView(string path) => AddSubView(ResourceLoader.Load<Scenode>(path));

    /// <summary>Opens a panel and hands it its context.</summary>
    protected SubView? AddSubView(string path, SubView.IContext data)
    {
        var panel = AddSubView(path);
        panel?.OnAwake(data);
        return panel;
    }

    /// <summary>Opens a copy of a template over the screen.</summary>
    protected SubView? AddSubView(Scenode? view)
    {
        if (view?.Instantiate(subViewParent ??= CreateSubViewParent()).Get<SubView>() is not { } panel)
        {
            Log.Error("正常に作成されていないSubViewの為Addできません");
            return null;
        }
        listSubView.Add(panel);
        panel.AddCloseBeforCallback = () => listSubView.Remove(panel);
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
