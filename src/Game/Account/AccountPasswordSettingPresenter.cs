using Nerith.Networking;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.UI;

/// <summary>Sets the password with which this account opens on another device.</summary>
public sealed class AccountPasswordSettingPresenter : UIPresenter
{
    [Authored] readonly TextField passwordInputField = null!, confirmInputField = null!;
    [Authored] readonly Button setButton = null!;
    [Authored] readonly Text noticeText = null!;

    string? Fault => CheckPassword(passwordInputField.Value, confirmInputField.Value);

    /// <summary>What is wrong with a password and its repetition; null if nothing is.</summary>
    public static string? CheckPassword(string password, string again)
    {
        if (password == again)
            return LinkPassword.IsAllowed(password) ? null : Word.PASSWORD_FORMAT_INVALID;
        if (again == "")
            return Word.PASSWORD_RECONFIRMATION_NOTHING;
        return password == "" ? Word.PASSWORD_NOTHING : Word.PASSWORD_NOT_SAME;
    }

    protected override void OnAwake()
    {
        setButton.Interactable = false;
        foreach (var field in (TextField[])[passwordInputField, confirmInputField])
        {
            // The notice appears only when the player leaves the field, but the button follows every letter.
            field.Changed.Subscribe(_ => Executable(notice: "")).AddTo(this);
            field.Ended.Subscribe(_ => Executable(Fault ?? "")).AddTo(this);
        }
    }

    void Executable(string notice)
    {
        setButton.Interactable = Fault is null;
        noticeText.Value = notice;
    }

    void Send() => API.SetPassoard(passwordInputField.Value).SelectMany(_ =>
    {
        // An empty form shows that nothing waits to be saved.
        passwordInputField.Value = confirmInputField.Value = "";
        return Dialog.Instance.AddConfirmDialog(
            Word.PASSWORD_DIALOG_TITLE, string.Format(Word.PASSWORD_DIALOG, Instance.GetString(ePlayerPrefsType.UserCode)));
    }).Subscribe().AddTo(this);
}
