namespace Nerith.General;

/// <summary>Answers the dialog when the button on the same node is clicked.</summary>
public sealed class ResponseButton : Component
{
    [Authored] public DialogResponse Response { get; set; }

    public Button Button => Node.Get<Button>()!;

    protected override void OnCreate() =>
        Button.Clicked.Subscribe(_ => Node.Above<DialogPresenter>()?.ClickDialogButton(Response)).AddTo(this);
}
