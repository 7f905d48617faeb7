using Nerith.UI;

namespace Nerith.General;

public sealed record ToastSelectDialogArgument(string Message, ToastButtonArgument ConfirmButton);

public static partial class UnusedDialogs
{
    extension(Dialog dialogs)
    {
        /// <summary>Shows a message on a strip that stays until its button is pressed.</summary>
        public Observable<DialogResponse> AddToastSelectDialog(string message, string text) =>
            dialogs.Ask<ToastSelectDialogPresenter>(Dialog.PATH_DIALOG_TOAST_SELECT, dialog => dialog.OnAwake(new(message, new(text))));
    }
}

public sealed class ToastSelectDialogPresenter : DialogPresenter
{
    [Authored] readonly ToastSelectDialogView view = null!;

    public void OnAwake(ToastSelectDialogArgument argument) =>
        view.SetUp(argument).Subscribe(_ => Answer(argument.ConfirmButton.Responce, argument.ConfirmButton.OnClick))
            .AddTo(this);
}

/// <summary>The view of a message on a strip. It opens and closes without animation.</summary>
public sealed class ToastSelectDialogView : DialogView
{
    [Authored] readonly Text message = null!;
    [Authored] readonly Button button = null!;

    public override float AnimationTime => 0;

    /// <summary>Fills the view. The result reports the clicks on the button.</summary>
    public Observable<Unit> SetUp(ToastSelectDialogArgument argument)
    {
        message.Value = argument.Message;
        button.Node.Below<Text>()!.Value = argument.ConfirmButton.Text;
        return button.Clicked;
    }
}

public sealed record ToastButtonArgument(string Text = Word.DIALOG_NEXT, Action? OnClick = null,
    DialogResponse Responce = DialogResponse.Confirm, Observable<bool>? EnableObserver = null) : IButtonArgument;
