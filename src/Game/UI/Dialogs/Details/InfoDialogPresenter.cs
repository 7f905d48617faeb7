namespace Nerith.General;

/// <summary>A dialog that only tells about something. However it is closed, the caller hears of it at the press.</summary>
public abstract class InfoDialogPresenter<TView> : DialogPresenter where TView : DialogView
{
    public Action<DialogResponse, TView>? OnDecide { get; set; }

    public TView View => (TView)BaseView;

    public override void ClickDialogButton(DialogResponse response) => Answer(response, () => OnDecide?.Invoke(response, View));
}

public sealed partial class Dialog
{
    /// <summary>Details open at once, over whatever is open.</summary>
    Observable<DialogResponse> Tell<TView>(string template, Action<TView> fill, Action<DialogResponse, TView>? decide)
        where TView : DialogView => Ask<InfoDialogPresenter<TView>>(template, dialog =>
    {
        dialog.OnDecide = decide;
        fill(dialog.View);
    }, DialogLayer.ItemDetail);
}
