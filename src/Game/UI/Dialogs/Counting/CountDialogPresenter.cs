namespace Nerith.General;

/// <summary>
/// The presenter of dialogs in which the player chooses an amount. It reports the amount before the dialog closes.
/// </summary>
public class CountDialogPresenter : DialogPresenter
{
    public Action<DialogResponse, int>? OnDecide { get; set; }

    /// <summary>Runs instead of <see cref="OnDecide"/> if OK is pressed while the limit is below 1.</summary>
    public Action? ShortageAction { get; set; }

    /// <summary>The amount that is reported if the player cancels.</summary>
    public int StartValue { get; set; }

    protected CountDialogView View => (CountDialogView)BaseView;

    public sealed override void ClickDialogButton(DialogResponse response)
    {
        if (response == DialogResponse.Yes)
            ClickOK();
        else
            ClickCancel();
    }

    public virtual void ClickOK()
    {
        if (ShortageAction is not null && View.Limit < 1)
            Answer(DialogResponse.No, ShortageAction);
        else
            Answer(DialogResponse.Yes, () => OnDecide?.Invoke(DialogResponse.Yes, View.Amount));
    }

    public void ClickCancel() => Answer(DialogResponse.No, () => OnDecide?.Invoke(DialogResponse.No, StartValue));
}

public sealed partial class Dialog
{
    /// <summary>Opens a dialog in which the player chooses an amount.</summary>
    internal Observable<DialogResponse> AskCount<T>(string template, Action<T> setUp, Action<DialogResponse, int>? decide,
        int startValue = 0,
        Action? shortageAction = null, bool isOverDialog = false) where T : CountDialogView => Ask<CountDialogPresenter>(template, dialog =>
    {
        dialog.OnDecide = decide;
        dialog.ShortageAction = shortageAction;
        dialog.StartValue = startValue;
        var view = Need<T>(dialog.Node, template);
        setUp(view);
        if (shortageAction is not null && view.Limit < 1)
            view.ShowShortage();
    }, Over(isOverDialog, DialogLayer.ItemDetail));
}
