using System.Security.Cryptography;
using System.Text;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>Introduces a player to the outside page of a campaign, by nothing with which the account could be opened.</summary>
static class Partners
{
    const int TokenSeconds = 5 * 60;

    /// <summary>"follow code.last second.signature"; the partner, who has the key, checks the last two.</summary>
    [Operation("api/user/get_kilnet_info")]
    static ResponseGetKilnetInfo Introduce(Player player, RequestGetKilnetInfo request)
    {
        var claim = $"{player.User.FollowCode}.{player.Realm.Now + TokenSeconds}";
        var signature = HMACSHA256.HashData(Deployment.Current.KilnetKey, Encoding.UTF8.GetBytes(claim));
        return new() { AssociateToken = $"{claim}.{Convert.ToHexStringLower(signature)}" };
    }
}
