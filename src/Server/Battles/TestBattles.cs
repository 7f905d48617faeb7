/*
 * Opens any battle as a casual one, which the next start may replace, and ends it with an empty
 * result.
 */
using Nerith.Api.Battle;

namespace Nerith.Server;

/// <summary>Any battle of the master data, for developers. It costs nothing and brings nothing.</summary>
static class TestBattles
{
    /// <summary>
    /// The deck is checked before the battle is stored, and a running battle that is not casual
    /// makes the start fail.
    /// </summary>
    [Operation("api/battle/start")]
    static ResponseStart Start(Player player, RequestStart request)
    {
        var master = player.Realm.Master;
        var battle = player.Begin(BattleCategory.Test, request.BattleId, isRetry: false, () =>
            new OpenBattle(BattleCategory.Test, request.BattleId)
            {
                IsCasual = true, Waves = master.WavesOf(master.Row<MBattle>(request.BattleId))
            }.WithParty(player, request.DeckNo));
        return new() { WaveList = { battle.Waves }, BattleDeck = battle.Deck };
    }

    [Operation("api/debugbattle/start")]
    static ResponseStart StartForDebugging(Player player, RequestStart request) => Start(player, request);

    [Operation("api/battle/end")]
    static ResponseEnd End(Visitor visitor, RequestEnd request)
    {
        // A win or loss fails if no test battle is open; a forced quit succeeds regardless. Casual
        // battles need no signature.
        visitor.End(BattleCategory.Test, request.EndType, request.MissionResult);
        return new() { BattleResult = new() { ResultList = new() } };
    }
}
