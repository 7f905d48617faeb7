using System.Security.Cryptography;
using Nerith.Api.Alignment;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// Moves an account to this device. Nothing stored here changes until the server's answer is known to be complete.
/// </summary>
public sealed class AccountVerificationPresenter : UIPresenter
{
    const int CodeLength = 16, GroupLength = 4;

    [Authored] readonly TextField iDInputField = null!, passwordInputField = null!;
    [Authored] readonly Button setButton = null!;

    /// <summary>Formats a typed user code as the server writes it; empty while it is too short.</summary>
    public static string GetID(string typed) =>
        typed.Where(char.IsAsciiLetterOrDigit).Take(CodeLength).ToArray() is { Length: CodeLength } code
            ? string.Join('-', code.Chunk(GroupLength).Select(static group => new string(group)))
            : "";

    protected override void OnAwake()
    {
        setButton.Interactable = false;
        iDInputField.Changed.Merge(passwordInputField.Changed)
            .Subscribe(_ => setButton.Interactable = GetID(iDInputField.Value) != "" && passwordInputField.Value != "")
            .AddTo(this);
    }

    void Connect()
    {
        var userCode = GetID(iDInputField.Value);
        API.ConnectUser(userCode, passwordInputField.Value).Failed(Refused)
            .SelectMany(call => DeviceIdOf(call) is not { } device
            ? Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, "データ連携に失敗しました。\nこの端末のデータは変更されていません")
            : Dialog.Instance.AddYesNoDialog(
                    Word.ACCOUNT_LINKAGE_DIALOG_TITLE, Word.ACCOUNT_LINKAGE_CONFIRM_DIALOG, costs: true)
                .Where(static isYes => isYes).SelectMany(_ => Switch(userCode, device, call.Response.PaxoraPassword)))
            .Subscribe().AddTo(this);
    }

    static void Refused(ResponseHeader header)
    {
        if (header.ErrorCode == (int)ErrorCode.UserAuthenticationError)
            Dialog.ShowNotice(Word.ERROR_TITLE, Word.ACCOUNT_LINKAGE_FAILED_DIALOG);
        else
            ResStatusHandler.SimpleFailed(header);
    }

    /// <summary>The account's device id; null if the answer lacks anything that a login needs.</summary>
    static string? DeviceIdOf(RequestObject<ResponseConnectUser> call)
    {
        try
        {
            var device = Cipher.Open(call.Response.HuidToken, RequestKeys.ApiHeaderHuidKey, call.IV);
            return Guid.TryParse(device, out _) && call.Response.PaxoraPassword != "" ? device : null;
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            return null;
        }
    }

    static Observable<Unit> Switch(string userCode, string device, string paymentPassword)
    {
        GamePlayerPrefs.Instance.ReplaceAccount(userCode, device, paymentPassword);
        Paxora.ResetAccessToken();
        return Dialog.Instance.AddConfirmDialog(Word.ACCOUNT_LINKAGE_DIALOG_TITLE, Word.ACCOUNT_LINKAGE_COMPLETE_DIALOG)
            .Do(static _ => LevelManager.Instance.ResetToFirstScene());
    }
}
