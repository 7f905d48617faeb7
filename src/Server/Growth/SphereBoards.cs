using Nerith.Api.DataUserDeck;
using Nerith.Api.Sphereboard;

namespace Nerith.Server;

/// <summary>
/// The growth boards in an older form of the protocol, with all their nodes, for a game that has no table of them.
/// </summary>
static class SphereBoards
{
    /// <summary>Answers each board under the id of its character.</summary>
    [Operation("api/sphereboard/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        var answer = new ResponseGet();
        var boards = player.Realm.Master.Rows<MHeartScope>().ToLookup(static node => node.CharacterId);
        foreach (var character in player.Units.Characters)
        {
            var flags = GrowthBoard.Flags(character.ReleaseNodeFlags);
            answer.SphereBoardMap[character.CharacterId] =
                new() { SphereNodeList_ = { boards[character.CharacterId].Select(node => Describe(node, flags)) } };
        }
        return answer;
    }

    [Operation("api/sphereboard/release")]
    static ResponseRelease Release(Player player, RequestRelease request)
    {
        var row = player.Realm.Master.Row<MHeartScope>(request.Id);
        var node = player.NextNode(row.CharacterId, row.NodeId);
        player.Release(node);
        var character = player.Character(node.CharacterId)!;
        var answer = player.Answer<ResponseRelease>();
        answer.HeroineId = node.HeroineId;
        answer.SphereNode = Describe(node, GrowthBoard.Flags(character.ReleaseNodeFlags));
        answer.CharacterGainSphereParam = new CharacterGainSphereParam
        {
            Id = character.CharacterId, Hp = character.Hp, Atk = character.Atk, Int = character.Int, Def = character.Def,
            Mgr = character.Mgr, Agi = character.Agi,
            CriticalRate = character.CriticalRate, CriticalDamageRate = character.CriticalDamageRate
        };
        return answer;
    }

    static SphereNode Describe(MHeartScope node, char[] flags) => new()
    {
        Id = node.Id, LockType = node.ConsumeType, LockItemId = node.ConsumeId, NeedUnlockQuantity = node.ConsumeQuantity,
        RewardType = node.RewardType, RewardValue1 = node.RewardValue, RewardValue2 = node.RewardQuantity,
        IsInitialPosition = node.IsStart, IsUnlocked = GrowthBoard.IsReleased(flags, node.NodeId) ? 1 : 0,
        // Nodes are numbered within their board, and known by their rows here.
        RelationSphereNodeIdList = { node.RelationSphereBoardIdArray.Select(neighbour => node.Id - node.NodeId + neighbour) }
    };
}
