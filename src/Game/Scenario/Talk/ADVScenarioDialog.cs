/*
 * Puts a script's dialog on the screen and emits its result as a number, which ActDialog stores as
 * the script's response. PopUp chooses between the common notice and a template loaded by its
 * name, and both run CloseAutomatically beside the player's own answer.
 */
namespace Nerith.ADV;

/// <summary>Dialogs of scripts: a notice, or a template whose buttons answer with their numbers.</summary>
public static class ADVScenarioDialog
{
    /// <summary>Seconds after which a dialog answers 0 if lines advance automatically.</summary>
    const float AutoCloseSeconds = 5;

    public static Observable<int> PopUp(string kind, string message, ADVCmds host)
    {
        if (kind is "" or "INFO" or "NOTICE" or "ALEART")
            return Dialog.Instance.Ask<General.CommonDialogPresenter>(Dialog.PATH_DIALOG_COMMON, dialog =>
            {
                dialog.OnAwake(new CommonDialogArgument { Title = kind, Text = new(message) });
                dialog.SetBackgroundAction(dialog.ClickBG);
                dialog.Run(CloseAutomatically(dialog, host));
            }).Select(static _ => 0);
        // Checked before Ask, so that a wrong kind fails with its name in the message.
        if (ResourceLoader.Load<Scenode>(kind)?.Get<CommonDialogPresenter>() is null)
            throw new ArgumentException($"\"{kind}\" is not a template with a {typeof(CommonDialogPresenter)}.",
                nameof(kind));
        return Dialog.Instance.Ask<CommonDialogPresenter>(kind, dialog =>
        {
            dialog.OnAwake(message);
            dialog.Run(CloseAutomatically(dialog, host));
        }).Select(static response => (int)response);
    }

    static IEnumerator<Wait> CloseAutomatically(DialogPresenter dialog, ADVCmds host)
    {
        // Time counts only while this dialog is current and the mode is not Tap. Otherwise 0 is
        // subtracted, so 2 remaining seconds stay 2 until counting resumes.
        for (var left = AutoCloseSeconds; left >= 0; left -= dialog.IsCurrent && !host.TextMode.IsModeTap ? Time.Delta : 0)
            yield return Wait.Frame;
        dialog.Answer(DialogResponse.Non);
    }
}
