using Nerith.UI;

namespace Nerith.General;

// Questions, notices and the free form of the common dialog.
public sealed partial class Dialog
{
    /// <summary>
    /// Asks a question; true means yes. The back key means no. The actions run when a button is pressed.
    /// </summary>
    /// <param name="costs">
    /// Whether yes takes something from the player that does not come back. Keys then begin at no.
    /// </param>
    public Observable<bool> AddYesNoDialog(string titleText, string mainText,
        string yesText = Word.DIALOG_OK, string noText = Word.DIALOG_CANCEL,
        Action? closed = null, Action? yes = null, Action? no = null, bool isOverDialog = false, bool costs = false) =>
        YesNoCommonDialog(PATH_DIALOG_COMMON, YesNoArgument(titleText, mainText, yesText, noText, yes, no, costs), closed,
            isOverDialog);

    public Observable<bool> AddMaintenanceYesNoDialog(string titleText, string mainText, string yesText, string noText,
        Action? closed = null, Action? yes = null, Action? no = null, bool isOverDialog = false) =>
        YesNoCommonDialog(PATH_DIALOG_MAINTE, YesNoArgument(titleText, mainText, yesText, noText, yes, no), closed,
            isOverDialog);

    /// <summary>
    /// Asks a question and points the player at the button for yes, for the tutorial. Only tests call it.
    /// </summary>
    public Observable<bool> AddTutorialYesNoDialog(string titleText, string mainText, string yesText, string noText,
        Action? closed = null, Action? yes = null, Action? no = null, bool isOverDialog = false) =>
        YesNoCommonDialog(PATH_DIALOG_COMMON, YesNoArgument(titleText, mainText, yesText, noText, yes, no), closed,
            isOverDialog, true);

    public Observable<bool> AddYesNoDownloadDialog(string titleText, string mainText, string yesText, string noText,
        Action? closed = null, Action? yes = null, Action? no = null, bool isOverDialog = false) =>
        YesNoCommonDialog(PATH_DIALOG_YES_NO_DOWNLOAD,
            YesNoArgument(titleText, mainText, yesText, noText, yes, no, costs: true), closed, isOverDialog);

    /// <summary>
    /// Asks whether to visit the shop that has opened for a limited time. Title and labels are those of the template.
    /// </summary>
    public Observable<bool> AddOpenLimitedShopDialog(string titleText, string mainText, string yesText, string noText,
        Action? closed = null, Action? yes = null, Action? no = null, bool isOverDialog = false) =>
        YesNoCommonDialog(PATH_DIALOG_EXTRASHOP,
            YesNoArgument(titleText, mainText, yesText, noText, yes, no) with { IsTextOverride = false }, closed,
            isOverDialog);

    /// <summary>
    /// Asks whether to go on with something that is under way; true means yes, and so does the back key. No gives it up.
    /// </summary>
    public Observable<bool> AddResumeDialog(string titleText, string mainText)
    {
        var question = YesNoArgument(titleText, mainText, Word.DIALOG_OK, Word.DIALOG_CANCEL, yes: null, no: null);
        return YesNoCommonDialog(PATH_DIALOG_COMMON,
            question with { Cancel = new(Word.DIALOG_CANCEL, Costs: true) });
    }

    public static CommonDialogArgument YesNoArgument(string title, string text, string yesText, string noText, Action? yes,
        Action? no, bool costs = false) => new()
    {
        Title = title, Text = new(text), OK = new(yesText, yes, DialogResponse.Yes, Costs: costs), Cancel = new(noText, no)
    };

    public Observable<bool> YesNoCommonDialog(string template, CommonDialogArgument argument, Action? closed = null,
        bool isOverDialog = false, bool isTutorial = false) => Ask<CommonDialogPresenter>(template, dialog =>
    {
        dialog.OnAwake(argument);
        // The back key never gives the answer that costs something.
        dialog.SetBackAction(argument.Cancel is { Costs: true } ? dialog.ClickOK : dialog.ClickCancel);
        if (isTutorial)
            dialog.View.SetEmphasisOkButton();
    }, Over(isOverDialog), closed).IsYes();

    /// <summary>Shows a notice with one button. The back key and a tap beside the dialog close it too.</summary>
    public Observable<Unit> AddConfirmDialog(string titleText, string mainText,
        string confirmText = Word.DIALOG_CONFIRM, Action? closed = null, bool isOverDialog = false) =>
        AddConfirmDialogBase(PATH_DIALOG_COMMON, titleText, mainText, confirmText, closed, isOverDialog);

    /// <summary>Shows a notice, and whoever calls goes on at once. Disposing the result removes it.</summary>
    public static IDisposable ShowNotice(string title, string text) => Instance.AddConfirmDialog(title, text).Subscribe();

    /// <summary>Shows a notice. A routine that yields the result goes on when the player has closed it.</summary>
    public static Wait WaitForNotice(string title, string text) => Wait.For(Instance.AddConfirmDialog(title, text).Take(1));

    public Observable<Unit> AddMaintenanceConfirmDialog(string titleText, string mainText,
        string confirmText = Word.DIALOG_CONFIRM, Action? closed = null, bool isOverDialog = false) =>
        AddConfirmDialogBase(PATH_DIALOG_MAINTE, titleText, mainText, confirmText, closed, isOverDialog);

    /// <summary>Only tests call this.</summary>
    public Observable<Unit> AddScrollConfirmDialog(string titleText, string mainText,
        string confirmText = Word.DIALOG_CONFIRM, Action? closed = null, Alignment textAnchor = Alignment.UpperLeft,
        bool isOverDialog = false) => AddCommonDialogBase(PATH_DIALOG_COMMON,
        new() { Title = titleText, TextScroll = new(mainText, textAnchor), OK = new(confirmText), DialogLayer = Over(isOverDialog) },
        closed).AsUnitObservable();

    public Observable<Unit> AddConfirmDialogBase(string template, string titleText, string mainText, string confirmText,
        Action? closed = null, bool isOverDialog = false) => AddCommonDialogBase(template,
        new() { Title = titleText, Text = new(mainText), OK = new(confirmText), DialogLayer = Over(isOverDialog) },
        closed).AsUnitObservable();

    /// <param name="missing">How many bytes must be freed; 0 if nobody knows.</param>
    public Observable<Unit> NoDiskSpaceDialog(long missing = 0) =>
        AddConfirmDialog(Word.ERROR_DISK_SPACE_TITLE, DiskSpace.Explain(missing));

    public Observable<Unit> ErrorAssetBundleDownloadDialog() =>
        AddConfirmDialog(Word.ERROR_TITLE, Word.ERROR_DOWNLOAD_RESOURCE);

    public Observable<DialogResponse> AddCommonDialog(CommonDialogArgument argument) =>
        AddCommonDialogBase(PATH_DIALOG_COMMON, argument);

    public Observable<DialogResponse> AddMaintenanceDialog(CommonDialogArgument argument) =>
        AddCommonDialogBase(PATH_DIALOG_MAINTE, argument);

    public Observable<DialogResponse> AddCommonDialogBase(string template, CommonDialogArgument argument, Action? closed = null) =>
        Ask<CommonDialogPresenter>(template, dialog =>
        {
            dialog.OnAwake(argument);
            dialog.SetBackgroundAction(dialog.ClickBG);
        }, argument.DialogLayer, closed);
}
