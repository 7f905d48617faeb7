namespace Nerith.General;

/// <summary>Lays a common dialog out from its argument, and answers what the pressed button carries.</summary>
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

    /// <summary>A notice can be waved away; a choice cannot.</summary>
    public void ClickBG()
    {
        if (Argument.Cancel is null)
            ClickOK();
    }
}
