namespace Nerith.General;

public static partial class UnusedDialogs
{
    extension(Dialog dialogs)
    {
        /// <summary>Shows a notice that a feature has opened.</summary>
        public Observable<Unit> AddDialogContentRelease(string titleText, string middleTitleText, string bodyText,
            string yesButtonText, Action? closed = null) => dialogs.Ask<ContentReleaseDialogView>(Dialog.PATH_DIALOG_CONTENT_RELEASE,
            view => view.Set(titleText, middleTitleText, bodyText, yesButtonText), closed: closed).AsUnitObservable();
    }
}

public sealed class ContentReleaseDialogView : DialogView
{
    [Authored] readonly Text title = null!, middleText = null!, bodyText = null!;
    [Authored] readonly Scenode btnOk = null!;

    public void Set(string titleText, string middle, string body, string confirm)
    {
        title.Value = titleText;
        middleText.Value = middle;
        bodyText.Value = body;
        btnOk.Below<Text>()!.Value = confirm;
    }
}
