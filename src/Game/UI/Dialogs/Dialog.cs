namespace Nerith.General;

/// <summary>The questions and notices that stop the game until the player answers, one after the other.</summary>
public sealed partial class Dialog
{
    static readonly PerGame<Dialog> instance = new(static () => new Dialog());

    public static Dialog Instance => instance.Value;

    /// <summary>A notice with one button. It shows when it is subscribed to, and answers once.</summary>
    public Observable<Unit> AddConfirmDialog(string titleText, string mainText, string confirmText = "OK", Action? closed = null, bool isOverDialog = false) =>
        NotBuilt.Yet($"dialog \"{titleText}\": {mainText}", Observable.Never<Unit>());

    /// <summary>A question: true for yes.</summary>
    public Observable<bool> AddYesNoDialog(string titleText, string mainText, string yesText, string noText,
        Action? closed = null, Action? yes = null, Action? no = null, bool isOverDialog = false) =>
        NotBuilt.Yet($"dialog \"{titleText}\": {mainText}", Observable.Never<bool>());

    public Observable<Unit> AddMaintenanceConfirmDialog(string titleText, string mainText, string confirmText = "OK", Action? closed = null, bool isOverDialog = false) =>
        NotBuilt.Yet($"dialog \"{titleText}\": {mainText}", Observable.Never<Unit>());

    public Observable<bool> AddMaintenanceYesNoDialog(string titleText, string mainText, string yesText, string noText,
        Action? closed = null, Action? yes = null, Action? no = null, bool isOverDialog = false) =>
        NotBuilt.Yet($"dialog \"{titleText}\": {mainText}", Observable.Never<bool>());

    public Observable<Unit> NoDiskSpaceDialog() =>
        AddConfirmDialog("空き容量不足", "端末の容量が不足しています。\n不要なファイルを削除して空き容量を確保してください");
}

public enum DialogResponse { Non, Confirm, Yes, No, First, Second, Third, Fourth }
