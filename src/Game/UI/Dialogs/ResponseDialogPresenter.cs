namespace Nerith.General;

/// <summary>The presenter of every dialog whose template says all: its buttons carry their answers.</summary>
public class ResponseDialogPresenter : DialogPresenter;

/// <summary>The view of every dialog in which code has nothing to fill in.</summary>
public class ResponseDialogView : DialogView
{
    public Button? GetResponseButton(DialogResponse response) =>
        Node.AllBelow<ResponseButton>(inactive: true).FirstOrDefault(button => button.Response == response)?.Button;
}
