using System.Security.Cryptography;
using Nerith.Api.Env;
using Nerith.Api.Orvex;
using Nerith.Api.Paxora;
using Nerith.Api.Regist;

namespace Nerith.Server;

/// <summary>What a device asks for before it has a player: addresses, registration and the payment account.</summary>
static class Account
{
    [Operation("api/env/get_url")]
    static ResponseGetUrl GetUrl(Visitor visitor, RequestGetUrl request) => new()
    {
        Masterdata0Endpoint = visitor.Root + "files/masterdata/masterdata0",
        Masterdata1Endpoint = visitor.Root + "files/masterdata/masterdata1",
        Masterdata2Endpoint = visitor.Root + "files/masterdata/masterdata2",
        AssetbundleEndpoint = visitor.Root + "files/catalog"
    };

    /// <summary>
    /// A device that did not get the answer registers again at its next start, and gets the account that was made for
    /// it.
    /// </summary>
    [Operation("api/regist/create_smartphone")]
    static ResponseCreateSmartphone Create(Visitor visitor, RequestCreateSmartphone request)
    {
        if (visitor.Realm.ByCredential(Credential.Device, visitor.Device) is { } known)
            return new() { UserCode = visitor.Realm.UserCodeOf(known) };
        // A newcomer cannot go back to change the name, so one that others must not read gives way to the usual one.
        var name = visitor.Realm.Master.IsDecent(ProfileTexts.Short(request.Name)) ? request.Name : "";
        var (player, code) = Register(visitor.Realm, name, request.SkipFlag);
        visitor.Realm.AddCredential(player, Credential.Device, visitor.Device);
        return new() { UserCode = code };
    }

    public static (Player Player, string UserCode) Register(Realm realm, string name, bool isTaught)
    {
        var code = string.Join('-', NewCode(4), NewCode(4), NewCode(4), NewCode(4));
        var followCode = NewCode(9);
        var player = realm.Create(code, followCode);
        Newcomer.Equip(player, name, isTaught);
        player.User.FollowCode = followCode;
        player.State<Friends.Presence>().LoginAt = realm.Now;
        return (player, code);
    }

    [Operation("api/orvex/check_login")]
    static ResponseCheckLogin CheckLogin(Visitor visitor, RequestCheckLogin request) => new();

    [Operation("api/paxora/create_user")]
    static ResponseCreateUser CreatePaymentAccount(Player player, RequestCreateUser request)
    {
        var password = Realm.NewSecret();
        player.Realm.AddCredential(player, Credential.Payment, password);
        return new() { ExPassword = password };
    }

    [Operation("api/paxora/get_access_token")]
    static ResponseGetAccessToken GetAccessToken(Player player, RequestGetAccessToken request)
    {
        if (player.Realm.ByCredential(Credential.Payment, request.ExPassword) != player)
            throw new GameError(ErrorCode.PaxoraAuthUserFailed, "決済アカウントを確認できません",
                (ResStatusCode)ErrorCode.PaxoraAuthUserFailed);
        var token = player.State<PaymentLogins>().NewToken();
        return new() { PaxoraAccessToken = token, PaxoraTokenId = Realm.NewSecret(),
            PaxoraApplicationUserId = $"{player.Id}" };
    }

    /// <summary>Random digits for a code, which players may read out to each other.</summary>
    static string NewCode(int digits) => RandomNumberGenerator.GetString("0123456789", digits);
}
