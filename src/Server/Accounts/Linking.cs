using Nerith.Api.Alignment;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>
/// Opens an account on a further device, with its user code and a password that its owner has chosen.
/// </summary>
static class Linking
{
    [Operation("api/user/set_alignment_password")]
    static ResponseSetAlignmentPassword SetPassword(Visitor visitor, RequestSetAlignmentPassword request)
    {
        var player = visitor.Player;
        if (!LinkPassword.IsAllowed(request.Password))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "パスワードは大文字・小文字・数字を含む8～16文字の英数字にしてください");
        player.Realm.SetPasswordHash(player, visitor.InBackground("hash", () => Passwords.Hash(request.Password)));
        return new();
    }

    /// <summary>
    /// Gives this device an identity of its own for the account, so that the other device keeps working. Neither the
    /// answer nor the time that it takes tells whether a user code exists.
    /// </summary>
    [Operation("api/alignment/connect_user")]
    static ResponseConnectUser Connect(Visitor visitor, RequestConnectUser request)
    {
        var realm = visitor.Realm;
        var kept = realm.PasswordHashOf(request.UserCode) ?? Passwords.Decoy;
        var isRight = visitor.InBackground(kept, () =>
            realm.Guesses.Try(request.UserCode, () => Passwords.Fits(request.Password, kept)));
        if (!isRight)
            throw new GameError(ErrorCode.UserAuthenticationError, Refusals.WrongIdOrPassword);
        var player = realm.ByUserCode(request.UserCode)!;
        var device = Guid.NewGuid().ToString();
        var payment = Realm.NewSecret();
        realm.AddCredential(player, Credential.Device, device);
        realm.AddCredential(player, Credential.Payment, payment);
        return new() { HuidToken = Cipher.Seal(device, Deployment.Current.ApiHeaderHuidKey, visitor.Iv),
            PaxoraPassword = payment };
    }
}
