/*
 * Finds the one tower floor that a player may fight next and runs the battle for it. Nothing
 * stores that position: CurrentFloor works it out from the cleared floors each time.
 * TowerFloor.IsOpenTo compares itself with the result, and TowerInfo reports it to the game, so
 * both move on as soon as a floor counts as cleared.
 */
using Nerith.Api.DataTower;
using Nerith.Api.DataUserBattle;
using Nerith.Api.Tower;

namespace Nerith.Server;

/// <summary>The towers. Their floors are fought one after the other, and never again once they are won.</summary>
static class Towers
{
    /// <summary>The floor that comes next; null when all that are open have been climbed.</summary>
    public static MTowerHierarchy? CurrentFloor(this Player player)
    {
        var master = player.Realm.Master;
        // Holds uncleared floors only, so a tower with none left has no key at all. IsOpen relies
        // on that.
        var left = master.Rows<MTowerHierarchy>().Where(floor => !player.HasCleared(BattleCategory.Tower, floor.Id))
            .ToLookup(static floor => floor.TowerId);
        // Takes the lowest floor left in the first open tower of the table. With floors 1 and 2 of
        // 3 cleared it is floor 3; after that the tower yields nothing and the next open one
        // follows.
        return master.Rows<MTower>().Where(IsOpen)
            .SelectMany(tower => left[tower.Id].OrderBy(static floor => floor.Hierarchy))
            .FirstOrDefault();

        bool IsOpen(MTower tower) => tower.IsUnpublished == 0 && (tower.IsInitialOpen == 1
            || master.Rows<MTower>().Any(opener => opener.NextOpenTowerId == tower.Id && !left.Contains(opener.Id)));
    }

    public static Tower TowerInfo(this Player player) =>
        player.CurrentFloor() is { } floor ? new() { Id = floor.TowerId, Hierarchy = floor.Hierarchy } : new();

    [Operation("api/tower/start")]
    static ResponseStart Start(Player player, RequestStart request)
    {
        var master = player.Realm.Master;
        var floor = master.Rows<MTowerHierarchy>()
            .FirstOrDefault(row => row.TowerId == request.TowerId && row.Hierarchy == request.Hierarchy);
        // A tower and floor that match no row are passed on as id 0.
        var quest = Quest.Of(master, BattleCategory.Tower, floor?.Id ?? 0);
        return player.Start<ResponseStart>(quest, request.DeckNo, request.FollowCode, request.RetryFlag);
    }

    [Operation("api/tower/end")]
    static ResponseEnd End(Visitor visitor, RequestEnd request)
    {
        var loot = visitor.Finish(BattleCategory.Tower, request.EndType);
        var answer = visitor.Player.Answer<ResponseEnd>();
        answer.FirstRewardList.Add(loot.FirstRewards);
        answer.HeroineRewardList.Add(visitor.Player.HeroineRewards());
        answer.EventList.Add(visitor.Realm.EventIds);
        // Worked out after Finish, so a victory already shows the next floor.
        answer.TowerInfo = visitor.Player.TowerInfo();
        return answer;
    }
}

public sealed class TowerFloor(MasterTables master, MTowerHierarchy row) : Quest(master, BattleCategory.Tower, row.Id)
{
    public override int Stamina => row.NeedStamina;
    public override bool IsStory => false;
    public override Earnings Earnings => new(row.PlayerExp, row.HeroineExp, row.CharacterExp, row.Money);
    protected override int FirstRewardId => row.RewardId;

    public override bool IsOpenTo(Player player) => player.CurrentFloor()?.Id == Id;

    public override List<Wave> Waves() => Master.WavesOf(row);
}
