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

    /// <summary>What is wrong with the two, if anything.</summary>
    public static string? CheckPassword(string password, string again) =>
        password == again ? LinkPassword.IsAllowed(password) ? null : Word.PASSWORD_FORMAT_INVALID
        : again == "" ? Word.PASSWORD_RECONFIRMATION_NOTHING
        : password == "" ? Word.PASSWORD_NOTHING
        : Word.PASSWORD_NOT_SAME;

    protected override void OnAwake()
    {
        setButton.Interactable = false;
        foreach (var field in (TextField[])[passwordInputField, confirmInputField])
        {
            // She is not scolded while she types, but the button is ready with her last letter.
            field.Changed.Subscribe(_ => Executable(notice: "")).AddTo(this);
            field.Ended.Subscribe(_ => Executable(Fault ?? "")).AddTo(this);
        }
    }

    void Executable(string notice)
    {
        setButton.Interactable = Fault is null;
        noticeText.Value = notice;
    }

    void Send() => API.SetPassoard(passwordInputField.Value).SelectMany(static _ => Dialog.Instance.AddConfirmDialog(
        Word.PASSWORD_DIALOG_TITLE, string.Format(Word.PASSWORD_DIALOG, Instance.GetString(ePlayerPrefsType.UserCode))))
        .Subscribe().AddTo(this);
}
