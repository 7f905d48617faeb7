namespace Nerith.ADV;

/// <summary>A dialog with a message and a list of buttons. The answer is the number of the button.</summary>
public class CommonDialogPresenter : DialogPresenter
{
    public CommonDialogView View => (CommonDialogView)BaseView;

    public Observable<DialogResponse> OnAwake(string message)
    {
        View.Message.Value = message;
        foreach (var (index, button) in View.Buttons.Index())
            button.Clicked.Subscribe(_ => OnClick(index)).AddTo(this);
        return Observer;
    }

    public void OnClick(int number) => Answer((DialogResponse)number);
}

public class CommonDialogView : DialogView
{
    [Authored] public Text Message { get; } = null!;

    [Authored] public List<Button> Buttons { get; } = [];
}
