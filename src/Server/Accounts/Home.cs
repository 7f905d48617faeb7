using Nerith.Api.Myhome;

namespace Nerith.Server;

/// <summary>What a player is told when she comes home.</summary>
static class Home
{
    [Operation("api/myhome/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        var answer = new ResponseGet { EventList = { player.Realm.EventIds } };
        if (player.OpenBattle is { IsCasual: false } battle)
            OfferAgain(answer, battle, player.Realm.Master);
        return answer;
    }

    static void OfferAgain(ResponseGet answer, OpenBattle battle, MasterTables master)
    {
        answer.PlayingBattleCategory = (int)battle.Category;
        answer.QuestId = battle.QuestId;
        answer.BattleDeckNo = battle.DeckNo;
        answer.TargetFollowCode = battle.OtherPlayer;
        if (battle.Category == BattleCategory.Tower && master.Find<MTowerHierarchy>(battle.QuestId) is { } floor)
            (answer.TowerId, answer.Hierarchy) = (floor.TowerId, floor.Hierarchy);
    }
}
