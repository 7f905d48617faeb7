using Google.Protobuf;
using Nerith.Api.Heartscope;
using Nerith.Api.Weapon;
using static Nerith.General.ErrorCode;

namespace Nerith.Server.Tests;

public sealed class BoardAndForgeTests : IDisposable
{
    const int Iron = 150, BronzeHeart = 500, Riese = 1;

    static readonly MHeartScope[] board = [.. Testbed.Master.Rows<MHeartScope>().Where(static row => row.CharacterId == Riese)];

    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_whole_board_costs_and_gives_what_its_rows_say()
    {
        var device = Veteran();
        device.Change(static player =>
        {
            player.Give(eRewardTypes.Fragment, Riese, 1000);
            foreach (var item in (int[])[501, 502, 503, 600])
                player.Give(eRewardTypes.Item, item, 1000);
        });
        var answers = new List<ResponseRelease>();
        var flags = GrowthBoard.Flags("");
        while (board.FirstOrDefault(row => flags[row.NodeId - 1] == '0' && GrowthBoard.IsReachable(flags, row)) is { } next)
        {
            answers.Add(device.Call<ResponseRelease>("heartscope/release", Release(next.NodeId)));
            flags = GrowthBoard.Flags(answers[^1].TUserCharacterInventoryList.Single().ReleaseNodeFlags);
        }

        var all = device.Call<ResponseGet>("heartscope/get", new RequestGet());
        var her = all.TUserCharacterInventoryList.Single(static character => character.CharacterId == Riese);
        Assert.Equal(new string('1', 128), her.ReleaseNodeFlags);
        Assert.All(board.Where(static row => row.RewardType == (int)eRewardTypes.Parameter).GroupBy(static row => row.RewardValue),
            nodes => Assert.Equal(nodes.Sum(static row => row.RewardQuantity), UnitStatus.OfBoard(her).GetParam((eStatusType)nodes.Key)));
        Assert.Equal(1 + board.Count(static row => row.RewardType == (int)eRewardTypes.MainSkillLevel), her.SkillLevel);
        var voice = Assert.Single(answers, static answer => answer.TUserVoiceInventoryList.Count > 0);
        int FromHerLevels(int item) => voice.HeroineRewardList
            .Where(reward => reward.RewardType == (int)eRewardTypes.Item && reward.RewardId == item).Sum(static reward => reward.Quantity);
        Assert.All(board.Skip(1).GroupBy(static row => row.ConsumeId), nodes => Assert.Equal(
            1000 - nodes.Sum(static row => row.ConsumeQuantity) + FromHerLevels(nodes.Key),
            nodes.Key == 0 ? her.Fragment : all.TUserItemInventoryList.Single(item => item.ItemId == nodes.Key).Quantity));
        Assert.Equal(200, voice.TUserHeroineInventoryList.Single().Exp);
    }

    [Fact]
    public void Both_forms_of_a_board_are_the_same_board()
    {
        var device = Veteran();
        var node = BoardOf(device).Single(static node => node.Id == board[1].Id);
        Assert.Equal((0, BronzeHeart, board[1].ConsumeQuantity),
            (node.IsUnlocked, node.LockItemId, node.NeedUnlockQuantity));
        Assert.Contains(node.RelationSphereNodeIdList, static neighbour => neighbour == board[0].Id);
        var answer = device.Call<Api.Sphereboard.ResponseRelease>(
            "sphereboard/release", new Api.Sphereboard.RequestRelease { Id = node.Id });
        Assert.Equal(1000 - board[1].ConsumeQuantity, answer.TUserItemInventoryList.Single().Quantity);
        Assert.Equal([board[0].Id, board[1].Id],
            BoardOf(device).Where(static node => node.IsUnlocked == 1).Select(static node => node.Id));
        Assert.Equal(InvalidInventoryOperation, device.Refusal("heartscope/release", Release(2))?.Code);

        static IEnumerable<Api.Sphereboard.SphereNode> BoardOf(Device device) => device.Call<Api.Sphereboard.ResponseGet>(
            "sphereboard/get", new Api.Sphereboard.RequestGet()).SphereBoardMap[Riese].SphereNodeList_;
    }

    [Fact]
    public void A_weapon_takes_its_materials_and_the_lesser_one()
    {
        var device = Veteran();
        var lesser = device.Read(static player => player.GiveWeapon(102).Id);

        var answer = device.Call<ResponseCreate>("weapon/create", Create(103, lesser));

        Assert.Equal(103, answer.TUserWeaponInventoryList.Single().WeaponId);
        Assert.Equal([994, 994], answer.TUserItemInventoryList.Select(static item => item.Quantity));
        Assert.Null(device.Read(player => player.Weapons.Find(lesser)));
    }

    [Fact]
    public void Nothing_is_taken_on_trust()
    {
        var rich = Veteran();
        var poor = Veteran();
        var full = Veteran();
        var novice = server.NewPlayer();
        var other = Veteran();
        poor.Change(static player => player.Items.ToList().ForEach(static item => item.Quantity = 0));
        full.Change(static player =>
            player.Give(eRewardTypes.Weeapon, 101, GameDefine.MAX_WEAPON_POSSESSION_NUM - player.Weapons.Count()));
        novice.Change(Stock);
        rich.Change(static player => player.Give(eRewardTypes.Fragment, 8, 10));
        int[] Weapons(Device device, int kind, int count) =>
            device.Read(player => Enumerable.Range(0, count).Select(_ => player.GiveWeapon(kind).Id).ToArray());
        var spare = Weapons(rich, 102, 43);
        var locked = spare[0];
        var carried = spare[1];
        var free = spare[2];
        var wrongKind = Weapons(rich, 202, 1)[0];
        var foreign = Weapons(other, 102, 60)[^1];
        rich.Change(
            player => (player.Weapons[locked].IsLock, player.Decks.First().MainUserWeaponInventoryId) = (1, carried));

        (string Why, Device Who, IMessage Request, ErrorCode Code)[] table =
        [
            ("too few hearts", poor, Release(2), InvalidInventoryOperation),
            ("a board that is locked", novice, Release(2), InvalidInventoryOperation),
            ("a node out of reach", rich, Release(128), InvalidInventoryOperation),
            ("a node that is released", rich, Release(1), InvalidInventoryOperation),
            ("no such node", rich, new RequestRelease(Release(2)) { NodeId = 129 }, InvalidInventoryOperation),
            ("a character of another player", rich, new RequestRelease(Release(2)) { CharacterId = 4 }, InvalidInventoryOperation),
            ("only pieces of her", rich, new RequestRelease(Release(2)) { CharacterId = 8 }, InvalidInventoryOperation),
            ("no hearts offered", rich, Release(2, 0), RequestParameterIsIncomplete),
            ("hearts below zero", rich, Release(2, -1), RequestParameterIsIncomplete),
            ("too many hearts", rich, Release(2, int.MaxValue), RequestParameterIsIncomplete),

            ("too little iron", poor, Create(101), InvalidInventoryOperation),
            ("a forge that is locked", novice, Create(101), WeaponCannotBeGenerated),
            ("no room", full, Create(101), WeaponCannotBeGenerated),
            ("a weapon without a recipe", rich, Create(3101001), WeaponCannotBeGenerated),
            ("no iron offered", rich, Create(101, quantity: 0), IllegalWeaponGeneration),
            ("iron below zero", rich, Create(101, quantity: -3), IllegalWeaponGeneration),
            ("too much iron", rich, Create(101, quantity: int.MaxValue), IllegalWeaponGeneration),
            ("no lesser weapon", rich, Create(103), IllegalWeaponGeneration),
            ("a lesser weapon of another kind", rich, Create(103, wrongKind), IllegalWeaponGeneration),
            ("a lesser weapon that is not asked for", rich, Create(101, free), IllegalWeaponGeneration),
            ("a locked lesser weapon", rich, Create(103, locked), InvalidInventoryOperation),
            ("a carried lesser weapon", rich, Create(103, carried), InvalidInventoryOperation),
            ("another player's lesser weapon", rich, Create(103, foreign), InvalidInventoryOperation),

            ("a locked weapon", rich, Sell(free, locked), InvalidInventoryOperation),
            ("a carried weapon", rich, Sell(free, carried), InvalidInventoryOperation),
            ("another player's weapon", rich, Sell(free, foreign), InvalidInventoryOperation),
            ("one weapon twice", rich, Sell(free, free), InvalidInventoryOperation),
            ("no weapon", rich, Sell(), RequestParameterIsIncomplete),
            ("41 weapons", rich, Sell(spare[2..]), RequestParameterIsIncomplete)
        ];

        Assert.Equal(table.Select(static row => $"{row.Why}: {row.Code}"),
            table.Select(static row => $"{row.Why}: {row.Who.Refusal(PathOf(row.Request), row.Request)?.Code}"));
        Assert.All<IMessage>([Release(2), Create(101), Create(103, free), Sell(spare[3..])],
            request => Assert.Null(rich.Refusal(PathOf(request), request)));
    }

    static string PathOf(IMessage request) =>
        request switch { RequestRelease => "heartscope/release", RequestCreate => "weapon/create", _ => "weapon/sell" };

    static RequestRelease Release(int node, int? quantity = null) => new()
    {
        CharacterId = Riese, NodeId = node,
        ItemIdList = { board[node - 1].ConsumeId }, ItemQuantityList = { quantity ?? board[node - 1].ConsumeQuantity }
    };

    static RequestCreate Create(int weaponId, int lesser = 0, int? quantity = null)
    {
        var materials = Testbed.Master.Get<MWeapon>(weaponId).Materials().ToList();
        return new()
        {
            WeaponId = weaponId, UserWeaponInventoryId = lesser,
            ItemIdList = { materials.Select(static material => material.Id) },
            ItemQuantityList = { materials.Select(material => quantity ?? material.Quantity) }
        };
    }

    static RequestSell Sell(params int[] ids) => new() { UserWeaponInventoryIdList = { ids } };

    static void Stock(Player player)
    {
        foreach (var item in Testbed.Master.Get<MWeapon>(103).Materials().Select(static material => material.Id).Concat([Iron, BronzeHeart]))
            player.Give(eRewardTypes.Item, item, 1000 - player.Quantity(item));
    }

    /// <summary>
    /// A player who has unlocked the board and the forge, and has a thousand of what they take first.
    /// </summary>
    Device Veteran()
    {
        var device = server.NewPlayer();
        device.Change(static player =>
        {
            player.ClearAllBefore(BattleCategory.MainQuest, 301);
            Stock(player);
        });
        return device;
    }
}
