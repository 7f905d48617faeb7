/*
 * Pairs prefab paths with presenters that fill a dialog and return the observable of its answer.
 * Most presenters only turn their texts into arguments for the inherited OnAwake, while
 * ThreeChoiceDialogPresenter writes to its own texts and buttons. The click handlers report the
 * choice through Answer.
 */
namespace Nerith.General;

// Dialogs that have a template and a presenter, but no method in Dialog that opens them.

public static partial class UnusedDialogs
{
    public const string PATH_DIALOG_CONFIRM = "Prefabs/Dialogs/ConfirmDialog",
        PATH_DIALOG_ITEM = "Prefabs/Dialogs/ItemDialog",
        PATH_DIALOG_MIDDLE_TITLE = "Prefabs/Dialogs/MiddleTitleYesNoConfirmDialog",
        PATH_DIALOG_YES_NO = "Prefabs/Dialogs/YesNoDialog",
        PATH_DIALOG_YES_NO_CLOSE = "Prefabs/Dialogs/YesNoCloseDialog",
        PATH_DIALOG_YES_NO_MSG = "Prefabs/Dialogs/YesNoMsgDialog";
}

public class YesNoDialogPresenter : CommonDialogPresenter
{
    public Observable<DialogResponse> OnAwake(string title, string text, string yesText, string noText) =>
        OnAwake(Dialog.YesNoArgument(title, text, yesText, noText, null, null));

    public void YesNoOnClick(bool isYes) => Answer(isYes ? DialogResponse.Yes : DialogResponse.No);

    /// <summary>
    /// Closing picks neither Yes nor No: it answers with whatever Response holds at that moment.
    /// </summary>
    public void CloseOnClick() => Answer(Response);

    public void EmphasisYes() => View.SetEmphasisOkButton();
}

public sealed class YesNoCloseDialogPresenter : YesNoDialogPresenter;

public sealed class MiddleTitleYesNoConfirmDialogPresenter : YesNoDialogPresenter
{
    /// <summary>
    /// Joins three texts into the one body text, each on its own line with the middle title in
    /// bold. An empty confirmText still leaves the last line break.
    /// </summary>
    public Observable<DialogResponse> OnAwake(string title, string middleTitle, string text, string confirmText,
        string yesText, string noText) => OnAwake(title, $"<b>{middleTitle}</b>\n{text}\n{confirmText}", yesText, noText);
}

public sealed class YesNoMsgDialogPresenter : CommonDialogPresenter
{
    public Observable<DialogResponse> OnAwake(
        string message, string yesText, string noText, Action<DialogResponse, DialogView>? onClick)
    {
        // Response and View are read when a button calls this, not when the dialog opens, so one
        // onClick can serve both buttons and tell them apart.
        void Tell() => onClick?.Invoke(Response, View);
        return OnAwake(Dialog.YesNoArgument("", message, yesText, noText, Tell, Tell));
    }
}

public sealed class ConfirmDialogPresenter : CommonDialogPresenter
{
    public Observable<DialogResponse> OnAwake(string title, string text, string confirmText, Alignment anchor) =>
        OnAwake(new() { Title = title, TextScroll = new(text, anchor), OK = new(confirmText) });
}

/// <summary>The presenter of a dialog with up to four buttons. The answer tells which one was pressed.</summary>
public sealed class ThreeChoiceDialogPresenter : DialogPresenter
{
    [Authored] readonly Text title = null!, mainText = null!;
    [Authored] readonly List<ResponseButton> choices = [];

    public Observable<DialogResponse> OnAwake(string titleText, string text, params string[] labels)
    {
        title.Value = titleText;
        mainText.Value = text;
        foreach (var (index, choice) in choices.Index())
        {
            // The position in the list decides the answer: with two labels, the first two buttons
            // give First and First + 1, and the others are hidden. Labels beyond the last button
            // are ignored.
            choice.Response = DialogResponse.First + index;
            choice.Node.Below<Text>()!.Value = labels.ElementAtOrDefault(index) ?? "";
            choice.Node.ActiveSelf = index < labels.Length;
        }
        return Observer;
    }

    public void CloseOnClick() => Answer(Response);
}
