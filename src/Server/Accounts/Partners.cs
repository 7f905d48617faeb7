using System.Security.Cryptography;
using System.Text;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>
/// Tokens by which a campaign page outside the game recognises a player. They cannot open the account.
/// </summary>
static class Partners
{
    const int TokenSeconds = 5 * 60;

    /// <summary>
    /// Answers "follow code.expiry in Unix seconds.signature". The partner, who has the key, checks expiry and
    /// signature.
    /// </summary>
    [Operation("api/user/get_kilnet_info")]
    static ResponseGetKilnetInfo Introduce(Player player, RequestGetKilnetInfo request)
    {
        var claim = $"{player.User.FollowCode}.{player.Realm.Now + TokenSeconds}";
        var signature = HMACSHA256.HashData(Deployment.Current.KilnetKey, Encoding.UTF8.GetBytes(claim));
        return new() { AssociateToken = $"{claim}.{Convert.ToHexStringLower(signature)}" };
    }
}
