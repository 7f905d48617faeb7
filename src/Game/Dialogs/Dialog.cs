/*
 * Gives callers, through one shared instance, an observable for each dialog: Unit for a plain
 * confirmation, bool for a yes-or-no question. Every method hands NotBuilt.Yet a message with the
 * title and text, and with it Observable.Never, which neither emits nor completes.
 */
namespace Nerith.General;

/// <summary>Dialogs one after the other, or over all others.</summary>
public sealed class Dialog
{
    public static Dialog Instance { get; } = new();

    public Observable<Unit> AddConfirmDialog(string title, string text, string button = "OK", bool isOverDialog = false) =>
        NotBuilt.Yet($"the dialog \"{title}\": {text}", Observable.Never<Unit>());

    public Observable<bool> AddYesNoDialog(string title, string text, string yes, string no, bool isOverDialog = false) =>
        NotBuilt.Yet($"the dialog \"{title}\": {text}", Observable.Never<bool>());

    public Observable<Unit> AddMaintenanceConfirmDialog(string title, string text, string button, bool isOverDialog = false) =>
        NotBuilt.Yet($"the dialog \"{title}\": {text}", Observable.Never<Unit>());

    public Observable<bool> AddMaintenanceYesNoDialog(string title, string text, string yes, string no, bool isOverDialog = false) =>
        NotBuilt.Yet($"the dialog \"{title}\": {text}", Observable.Never<bool>());
}
