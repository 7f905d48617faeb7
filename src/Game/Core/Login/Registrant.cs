using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>Creates an account for a device that has none.</summary>
public static class Registrant
{
    static readonly PerGame<bool> isDoubted = new(static () => false);

    public static Observable<Unit> RegisterIfNeeded()
    {
        if (Instance.HasKey(ePlayerPrefsType.UserCode))
            return Observable.Return(Unit.Default);
        return Observable.Defer(static () =>
            API.RegistCreateSmartphone("", LocalUser.Instance.UserName.CurrentValue, isSkip: false)
            .Failed(Refused)
            .Select(static request =>
            {
                if (request.Response.UserCode.Length == 0)
                    throw new InvalidDataException("The server made an account without a user code.");
                Instance.SetString(ePlayerPrefsType.UserCode, request.Response.UserCode);
                Paxora.ResetAccessToken();
                return Unit.Default;
            }));
    }

    /// <summary>The server does not know the stored account; the title asks what to do.</summary>
    public static void Doubt() => isDoubted.Value = Instance.HasKey(ePlayerPrefsType.UserCode);

    /// <summary>
    /// If the server did not know the stored account, asks whether to begin with a new one. Otherwise the next login tries
    /// once more with the old one, which the server may have again.
    /// </summary>
    public static Observable<Unit> AskIfDoubted() => !isDoubted.Value
        ? Observable.Return(Unit.Default)
        : Dialog.Instance.AddYesNoDialog(Word.UNKNOWN_ACCOUNT_DIALOG_TITLE,
            string.Format(Word.UNKNOWN_ACCOUNT_DIALOG, Instance.GetString(ePlayerPrefsType.UserCode)),
            Word.UNKNOWN_ACCOUNT_DIALOG_YES, Word.UNKNOWN_ACCOUNT_DIALOG_NO, costs: true).Select(static isNew =>
        {
            isDoubted.Value = false;
            if (isNew)
                Forget();
            return Unit.Default;
        });

    /// <summary>
    /// Takes the account that belongs to this device when either has been forgotten here, because a file was damaged.
    /// </summary>
    /// <param name="recognise">
    /// Asks the server on this device: for a user code and a device's id, the code of the device's account, or null.
    /// </param>
    public static void Recall(Func<string, string, string?> recognise)
    {
        var remembered = Instance.GetString(ePlayerPrefsType.UserCode);
        if (remembered == "" && !Instance.HasKey(ePlayerPrefsType.UserId))
            return;
        if (recognise(remembered, UID.GetUID()) is { } own && own != remembered)
            Instance.SetString(ePlayerPrefsType.UserCode, own);
    }

    /// <summary>
    /// Deletes the stored account, because the server does not know it. The device's id stays: if a server knows that
    /// id, the next registration returns the account that belongs to it.
    /// </summary>
    static void Forget()
    {
        AccountTraces.Delete(keepsSettings: true);
        Instance.DeleteKey(ePlayerPrefsType.PaxoraCode);
    }

    static void Refused(ResponseHeader header)
    {
        if (header.ErrorCode != (int)ErrorCode.AccessUsersNotFound)
        {
            ResStatusHandler.SimpleFailed(header);
            return;
        }
        // Without the key, the next start creates a new account, as the dialog says.
        Instance.DeleteKey(ePlayerPrefsType.UserCode);
        Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, header.ErrorMsg + "\nユーザを初期化しました。アプリを終了します。")
            .Subscribe(static _ => Loop.Quit());
    }
}
