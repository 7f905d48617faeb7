namespace Nerith.General;

/// <summary>Lets the button beside it answer the dialog that it stands in.</summary>
public sealed class ResponseButton : Component
{
    [Authored] public DialogResponse Response { get; set; }

    public Button Button => Node.Get<Button>()!;

    protected override void OnCreate() =>
        Button.Clicked.Subscribe(_ => Node.Above<DialogPresenter>()?.ClickDialogButton(Response)).AddTo(this);
}
