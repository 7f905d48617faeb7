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
        password == again ? LinkPassword.IsAllowed(password) ? null : "入力したパスワードに不備があります"
        : again == "" ? "連携パスワード（再入力）を入力してください"
        : password == "" ? "連携パスワードを入力してください"
        : "入力したパスワードが一致していません";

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

    void Send() => API.SetPassoard(passwordInputField.Value).SelectMany(static _ => Dialog.Instance.AddConfirmDialog("パスワード設定",
        "連携パスワードが設定されました。\nデータ連携には、UserIDと連携パスワードが必須です。\n\n"
        + $"<color=red>UserID:{Instance.GetString(ePlayerPrefsType.UserCode)}</color>")).Subscribe().AddTo(this);
}
