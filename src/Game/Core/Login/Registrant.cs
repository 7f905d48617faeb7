using Nerith.Networking;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>Creates an account for a device that has none.</summary>
public static class Registrant
{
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

    /// <summary>
    /// Deletes the stored account, because the server does not know it. The device's id stays: if a server knows that
    /// id, the next registration returns the account that belongs to it.
    /// </summary>
    public static void Forget()
    {
        ePlayerPrefsType[] ofAccount =
        [
            ePlayerPrefsType.UserCode, ePlayerPrefsType.UserName, ePlayerPrefsType.PaxoraCode,
            ePlayerPrefsType.PaxoraUserId, ePlayerPrefsType.FinishTutorial
        ];
        foreach (var type in ofAccount)
            Instance.DeleteKey(type);
        ResumeSettings.Instance.DeleteToPlayerPrefs();
        ResumeSettings.Reset();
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
        Dialog.Instance.AddConfirmDialog("エラー", header.ErrorMsg + "\nユーザを初期化しました。アプリを終了します。")
            .Subscribe(static _ => Loop.Quit());
    }
}
