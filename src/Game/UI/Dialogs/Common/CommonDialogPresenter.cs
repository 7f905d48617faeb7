namespace Nerith.General;

/// <summary>
/// The presenter of common dialogs. It fills the view, and answers with the response of the button that is pressed.
/// </summary>
public class CommonDialogPresenter : DialogPresenter
{
    public CommonDialogArgument Argument { get; private set; } = new();

    public CommonDialogView View => (CommonDialogView)BaseView;

    public Observable<DialogResponse> OnAwake(CommonDialogArgument argument)
    {
        Argument = argument;
        View.Set(argument);
        View.OkButton?.Clicked.Subscribe(_ => ClickOK()).AddTo(this);
        View.CancelButton?.Clicked.Subscribe(_ => ClickCancel()).AddTo(this);
        return Observer;
    }

    public void ClickOK()
    {
        if (View.OkButton is not { Interactable: false })
            Answer(Argument.OK.Responce, Argument.OK.OnClick);
    }

    public void ClickCancel()
    {
        if (Argument.Cancel is { } cancel && View.CancelButton is not { Interactable: false })
            Answer(cancel.Responce, cancel.OnClick);
    }

    /// <summary>
    /// A tap beside the dialog or the back key confirms a notice. A dialog with two buttons stays open.
    /// </summary>
    public void ClickBG()
    {
        if (Argument.Cancel is null)
            ClickOK();
    }
}
