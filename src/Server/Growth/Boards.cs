/*
 * Lets players release nodes on the growth boards of their characters. A release goes through
 * NextNode, which checks that the node is open to the player, and then through Release, which
 * takes the price, marks the node, grants its reward and announces it. Both are public because
 * another form of the protocol uses them too. Release checks nothing about the node itself, so
 * callers must get it from NextNode first.
 */
using Nerith.Api.Heartscope;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>The characters' growth boards.</summary>
static class Boards
{
    [Operation("api/heartscope/get")]
    static ResponseGet Get(Player player, RequestGet request) =>
        new() { TUserItemInventoryList = { player.Items }, TUserCharacterInventoryList = { player.Characters } };

    [Operation("api/heartscope/release")]
    static ResponseRelease Release(Player player, RequestRelease request)
    {
        var node = player.NextNode(request.CharacterId, request.NodeId);
        // The client repeats the price as a list with exactly one entry. An empty list, a longer
        // one or another quantity is refused before anything is taken.
        if (request.ItemQuantityList is not [var offered] || offered != node.ConsumeQuantity)
            throw GameError.WrongCount();
        player.Release(node);
        var answer = player.Answer<ResponseRelease>();
        // This has to follow the release, because a voice node may raise the heroine's level, and
        // HeroineRewards reads the announcements made in this call.
        answer.HeroineRewardList.Add(player.HeroineRewards());
        return answer;
    }

    /// <summary>A node that the player may release now; the call fails if it is not one.</summary>
    public static MHeartScope NextNode(this Player player, int characterId, int number)
    {
        if (!player.HasUnlocked(eTutorialIds.IVREL_15))
            throw Refusal("Ivrelスコープはまだ使えません");
        var character = player.Joined(characterId) ?? throw GameError.NotOwned();
        var node = player.Realm.Master.Rows<MHeartScope>()
            .FirstOrDefault(row => row.CharacterId == characterId && row.NodeId == number);
        var flags = GrowthBoard.Flags(character.ReleaseNodeFlags);
        // The node must exist on this character's board, must still be closed and must be
        // reachable from the nodes released so far.
        return node is not null && !GrowthBoard.IsReleased(flags, node.NodeId) && GrowthBoard.IsReachable(flags, node)
            ? node
            : throw Refusal("そのマスは解放できません");
    }

    public static void Release(this Player player, MHeartScope node)
    {
        var row = player.Realm.Master.Row<MCharacter>(node.CharacterId);
        player.Pay(node, row);
        GrowthBoard.Release(player.Character(row.Id)!, node);
        player.Grant(node, row);
        player.Raise(new SpheresUnlocked(row.Id, Count: 1));
    }

    static void Pay(this Player player, MHeartScope node, MCharacter character)
    {
        // Fragments are kept under the character's id; for other costs the item depends on the
        // cost type and the heroine.
        var cost = (RequireType)node.ConsumeType;
        if (cost == RequireType.Fragment)
            player.Take(eRewardTypes.Fragment, character.Id, node.ConsumeQuantity);
        else
            player.Take(eRewardTypes.Item, GrowthBoard.ItemOf(cost, character.HeroineId), node.ConsumeQuantity);
    }

    static void Grant(this Player player, MHeartScope node, MCharacter character)
    {
        // A character who has already joined is turned into her fragments, RewardQuantity of them.
        // In the other branch one piece is given and RewardQuantity is not read.
        var kind = (eRewardTypes)node.RewardType;
        if (kind == eRewardTypes.Character && player.Joined(node.RewardValue) is not null)
            player.Give(eRewardTypes.Fragment, node.RewardValue, node.RewardQuantity);
        else
            player.Give(kind, node.RewardValue, 1, character.Id);
        // A voice also brings its heroine experience, by the character's rarity; this may raise
        // her level and give further rewards.
        if (kind == eRewardTypes.Voice)
            player.GainExp(player.Heroines.First(heroine => heroine.HeroineId == character.HeroineId),
                GameDefine.GetHeroineExpInHeartScope(character.Rare));
    }

    static GameError Refusal(string why) => new(ErrorCode.InvalidInventoryOperation, why);
}
