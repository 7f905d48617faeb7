using Nerith.Networking;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// Logs the player in, step by step: the device's registration, the payment account and its token, the master data, and
/// the player's own. A failure ends in a dialog and at the title; a step that ends without a value ends the login silently,
/// as its own dialog says what is next.
/// </summary>
public sealed class DataLoader : IDisposable
{
    public enum StepType { Start, Register, RegisterPaxora, PaxoraToken, InitAssetBundle, InitOtherAsset, LoadMasterData, LoadUserData, WaitSceneManager, Complete }

    readonly ReactiveProperty<StepType> step = new(StepType.Start);

    public ReadOnlyReactiveProperty<StepType> Step => step;

    public Observable<Unit> Load() => Observable.Return(Unit.Default)
        .SelectMany(_ => Take(StepType.Register, Registrant.RegisterIfNeeded))
        .SelectMany(_ => Take(StepType.RegisterPaxora, Paxora.PaxoraRegisterIfNeeded))
        .SelectMany(_ => Take(StepType.PaxoraToken, Paxora.PaxoraToken))
        .SelectMany(_ => Take(StepType.LoadMasterData, MasterData.Instance.Load))
        .SelectMany(_ => Take(StepType.LoadUserData, static () => LocalUser.Instance.Load(force: false)))
        .Do(_ => step.Value = StepType.Complete)
        .Catch((Exception error) =>
        {
            Log.Error(error, $"Login, {step.Value}");
            Loading.Instance.Hide();
            return ErrorHandler.WaitInputStreamToTitle<Unit>(ErrorCode.SceneInitializeFailed);
        });

    public Observable<Unit> LoadAsObservable(Action? loaded = null) => Load().Do(_ => loaded?.Invoke());

    public void Dispose() => step.Dispose();

    Observable<Unit> Take(StepType next, Func<Observable<Unit>> run)
    {
        step.Value = next;
        return run();
    }
}

/// <summary>Makes the account of this device when it has none.</summary>
public static class Registrant
{
    public static Observable<Unit> RegisterIfNeeded()
    {
        if (Instance.HasKey(ePlayerPrefsType.UserCode))
            return Observable.Return(Unit.Default);
        return Observable.Defer(static () => API.RegistCreateSmartphone("", LocalUser.Instance.UserName.CurrentValue, isSkip: false)
            .Failed(Refused)
            .Select(static request =>
            {
                Instance.SetString(ePlayerPrefsType.UserCode, request.Response.UserCode);
                Paxora.ResetAccessToken();
                return Unit.Default;
            }));
    }

    static void Refused(ResponseHeader header)
    {
        if (header.ErrorCode != (int)ErrorCode.AccessUsersNotFound)
        {
            ResStatusHandler.SimpleFailed(header);
            return;
        }
        // Without the key, the next start makes a new account, as the text says.
        Instance.DeleteKey(ePlayerPrefsType.UserCode);
        Dialog.Instance.AddConfirmDialog("エラー", header.ErrorMsg + "\nユーザを初期化しました。アプリを終了します。").Subscribe(static _ => Loop.Quit());
    }
}

/// <summary>The player's account at the payment service. Its token goes with every request and is never stored.</summary>
public static class Paxora
{
    static readonly PerLogin<(string Token, string Id)> access = new(static () => ("", ""));

    public static string PaxoraAccessToken => access.Value.Token;
    public static string PaxoraTokenId => access.Value.Id;
    public static bool IsRegisteredPaxoraAccessToken => PaxoraTokenId.Length > 0;
    public static bool IsRegisteredPaxoraAccessTokenCode => PaxoraAccessToken.Length > 0;

    /// <summary>Only a password that has really come is stored; without one the next login tries again.</summary>
    public static Observable<Unit> PaxoraRegisterIfNeeded()
    {
        if (Instance.GetString(ePlayerPrefsType.PaxoraCode).Length > 0)
            return Observable.Return(Unit.Default);
        return Observable.Defer(static () => API.RegistPaxoraCreateUser().Select(static request =>
        {
            if (request.Response.ExPassword.Length == 0)
                throw new InvalidDataException("The payment service made an account without a password.");
            Instance.SetString(ePlayerPrefsType.PaxoraCode, request.Response.ExPassword);
            return Unit.Default;
        }));
    }

    public static Observable<Unit> PaxoraToken()
    {
        if (IsRegisteredPaxoraAccessToken && IsRegisteredPaxoraAccessTokenCode)
            return Observable.Return(Unit.Default);
        return Observable.Defer(static () => API.GetPaxoraAccessToken(Instance.GetString(ePlayerPrefsType.PaxoraCode)).Select(static request =>
        {
            access.Value = (request.Response.PaxoraAccessToken, request.Response.PaxoraTokenId);
            Instance.SetString(ePlayerPrefsType.PaxoraUserId, request.Response.PaxoraApplicationUserId);
            return Unit.Default;
        }));
    }

    public static void ResetAccessToken() => access.Reset();
}
