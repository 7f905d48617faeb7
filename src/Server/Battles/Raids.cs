using Nerith.Api.Raid;

namespace Nerith.Server;

/// <summary>Bosses that one player finds and many fight.</summary>
static class Raids
{
    [State("raid log")]
    public sealed class RaidLog
    {
        /// <summary>The raids that the player has found, by their ids.</summary>
        public Dictionary<int, eRaidState> Found { get; init; } = [];
    }

    /// <summary>Only who has found a raid calls for help, while it lasts; a call is never taken back.</summary>
    [Operation("api/raid/request_relief")]
    static ResponseRequestRelief RequestRelief(Player player, RequestRequestRelief request)
    {
        var (found, asked) = (player.State<RaidLog>().Found, (eRaidState)request.State);
        if (asked is not (eRaidState.HelpRequestForFriends or eRaidState.HelpRequestForAll))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "救援を依頼する相手が正しくありません");
        if (!found.TryGetValue(request.UserRaidBattleId, out var state) || state >= eRaidState.Defeated)
            throw new GameError(ErrorCode.BattleDataNotFound, "このバトルでは救援を依頼できません");
        found[request.UserRaidBattleId] = asked > state ? asked : state;
        return new() { FriendData = player.FriendData() };
    }
}
