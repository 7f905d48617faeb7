using Nerith.Networking;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// The player's account at the payment service. Its token goes with every request and is never stored.
/// </summary>
public static class Paxora
{
    static readonly PerLogin<(string Token, string Id)> access = new(static () => ("", ""));

    public static string PaxoraAccessToken => access.Value.Token;
    public static string PaxoraTokenId => access.Value.Id;
    public static bool IsRegisteredPaxoraAccessToken => PaxoraTokenId.Length > 0;
    public static bool IsRegisteredPaxoraAccessTokenCode => PaxoraAccessToken.Length > 0;

    static string Password => Instance.GetString(ePlayerPrefsType.PaxoraCode);

    /// <summary>
    /// Creates an account at the payment service. An answer without a password is a failure, so that the next login
    /// tries again.
    /// </summary>
    public static Observable<Unit> PaxoraRegisterIfNeeded()
    {
        if (Password.Length > 0)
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
        return Observable.Defer(static () => API.GetPaxoraAccessToken(Password).Select(static request =>
        {
            access.Value = (request.Response.PaxoraAccessToken, request.Response.PaxoraTokenId);
            Instance.SetString(ePlayerPrefsType.PaxoraUserId, request.Response.PaxoraApplicationUserId);
            return Unit.Default;
        }));
    }

    public static void ResetAccessToken() => access.Reset();
}
