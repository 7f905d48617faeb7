namespace Nerith.General;

/// <summary>The presenter of dialogs that need no code: the buttons in the template have their responses.</summary>
public class ResponseDialogPresenter : DialogPresenter;

/// <summary>The view of dialogs that need no code.</summary>
public class ResponseDialogView : DialogView
{
    public Button? GetResponseButton(DialogResponse response) =>
        Node.AllBelow<ResponseButton>(inactive: true).FirstOrDefault(button => button.Response == response)?.Button;
}
