namespace Nerith.General;

/// <summary>The presenter of dialogs that show details. It calls back as soon as the player closes the dialog.</summary>
public abstract class InfoDialogPresenter<TView> : DialogPresenter where TView : DialogView
{
    public Action<DialogResponse, TView>? OnDecide { get; set; }

    public TView View => (TView)BaseView;

    public override void ClickDialogButton(DialogResponse response) =>
        Answer(response, () => OnDecide?.Invoke(response, View));
}

public sealed partial class Dialog
{
    /// <summary>Opens a dialog with details at once, above the other dialogs.</summary>
    Observable<DialogResponse> Tell<TView>(string template, Action<TView> fill, Action<DialogResponse, TView>? decide)
        where TView : DialogView => Ask<InfoDialogPresenter<TView>>(template, dialog =>
    {
        dialog.OnDecide = decide;
        fill(dialog.View);
    }, DialogLayer.ItemDetail);
}
