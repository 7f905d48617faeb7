/*
 * Tests how characters, cards, skills and weapons grow on materials and gold, and how a character
 * gains a star. One theory runs each fault against all four growing operations: Prepare sets the
 * player's state, Name finds the id by which an operation knows a material, and Request builds the
 * message. Two further tests cover the price of a star and the level cap of a weapon. The players
 * of a test share one server, so one can name what belongs to another.
 */
using Google.Protobuf;

namespace Nerith.Server.Tests;

public sealed class StrengtheningTests : IDisposable
{
    const int Riese = 1, Card = 1001;
    /// <summary>
    /// These paths are also the keys of the materials and the cases in Request, where the weapon is
    /// the default case.
    /// </summary>
    const string Character = "character/grow", CardLevel = "card/grow", Skill = "card/upgrade_skill", Weapon = "weapon/grow";

    /// <summary>For each operation a material that a newcomer holds, and what one of it costs.</summary>
    static readonly Dictionary<string, (int Item, int Price)> materials = new()
    {
        [Character] = (21, 100), [CardLevel] = (201, 100), [Skill] = (130, 100), [Weapon] = (140, 200)
    };

    readonly Testbed server = new();

    /// <summary>
    /// Each value spoils one thing in a valid request for two pieces, and None leaves it valid.
    /// Prepare applies TooLittleGold and AtTheCap through the player's state; the others change the
    /// ids, counts or money that are sent.
    /// </summary>
    public enum Fault
    {
        None, TooLittleGold, TooFewItems, Zero, BelowZero, Huge, Nothing, UnevenLists, Twice, WrongKind, FalsePrice, AtTheCap,
        AnothersUnit, AnothersMaterial
    }

    public void Dispose() => server.Dispose();

    /// <summary>
    /// The words are a fragment to be found in the refusal, and null means that the request must
    /// succeed. The short ending in the last two rows fits more messages than the full phrases do.
    /// </summary>
    [Theory]
    [InlineData(Fault.None, null)]
    [InlineData(Fault.TooLittleGold, "所持数が足りません")]
    [InlineData(Fault.TooFewItems, "所持数が足りません")]
    [InlineData(Fault.Zero, "個数が正しくありません")]
    [InlineData(Fault.BelowZero, "個数が正しくありません")]
    [InlineData(Fault.Huge, "所持数が足りません")]
    [InlineData(Fault.Nothing, "個数が正しくありません")]
    [InlineData(Fault.UnevenLists, "個数が正しくありません")]
    [InlineData(Fault.Twice, "個数が正しくありません")]
    [InlineData(Fault.WrongKind, "使えません")]
    [InlineData(Fault.FalsePrice, "Lumeが正しくありません")]
    [InlineData(Fault.AtTheCap, "最大レベル")]
    [InlineData(Fault.AnothersUnit, "ません")]
    [InlineData(Fault.AnothersMaterial, "ません")]
    public void Growing_is_refused_without_a_trace(Fault fault, string? words)
    {
        var other = server.NewPlayer(static player =>
        {
            player.Give(eRewardTypes.Character, 4, 1);
            player.Give(eRewardTypes.Card, 1004, 1);
            player.Give(eRewardTypes.Weeapon, 102, 1);
            player.Give(eRewardTypes.Item, 132, 9);
        });
        // Last picks the weapon and the item just given, whose inventory ids belong to the other
        // player.
        var (othersWeapon, othersItem) = other.Read(static player => (player.Weapons.Last().Id, player.Items.Last().Id));
        foreach (var (path, (item, price)) in materials)
        {
            var device = server.NewPlayer(player => Prepare(player, fault));
            // A skill takes the item id itself, so another's material is 132 there and an
            // inventory id elsewhere. For those other operations Name also proves that the skip
            // ticket is held, so its kind is what gets refused.
            var id = fault switch
            {
                Fault.AnothersMaterial => path == Skill ? 132 : othersItem,
                Fault.WrongKind => Name(device, path, GameDefine.SKIP_TICKET_ITEM_ID),
                _ => Name(device, path, item)
            };
            (int[] Ids, int[] Counts) lists = fault switch
            {
                Fault.TooFewItems => ([id], [21]),
                Fault.Zero => ([id], [0]),
                Fault.BelowZero => ([id], [-1]),
                Fault.Huge => ([id], [int.MaxValue]),
                Fault.Nothing => ([], []),
                Fault.UnevenLists => ([id], [1, 1]),
                Fault.Twice => ([id, id], [1, 1]),
                _ => ([id], [2])
            };
            // All three ids are swapped at once; Request uses only the one that suits the path.
            var unit = fault == Fault.AnothersUnit ? (4, 1004, othersWeapon) : (Riese, Card, WeaponOf(device));
            // The claimed price follows the counts, so a bad count is not refused for a false
            // price alone. For 21 pieces it is 2100 or 4200, within the 10000 gold of a newcomer.
            // For int.MaxValue pieces at 100 the product wraps to -100, which unchecked allows.
            var money = fault == Fault.FalsePrice ? 1 : unchecked(price * lists.Counts.Sum());
            var request = Request(path, unit, lists.Ids, lists.Counts, money);
            var refusal = device.Refusal(path, request);
            // Two pieces at 100 must leave 9800 gold, and two at 200 must leave 9600. In the other
            // rows a missing refusal gives a null message, which fails too.
            if (words is null)
                Assert.Equal((null, 10000 - money), (refusal, device.User.Money));
            else
                Assert.Contains(words, refusal?.Message);
        }
    }

    /// <summary>
    /// The accepted rows hold exactly the price, 20 pieces at rarity 1 and 400 at rarity 4, so none
    /// may remain; 399 is one short. At rarity 5 even 999 pieces do not help.
    /// </summary>
    [Theory]
    [InlineData(Riese, 1, 20, 20, 0, true)]
    [InlineData(Riese, 4, 400, 400, 0, true)]
    [InlineData(Riese, 4, 399, 400, 0, false)]
    [InlineData(Riese, 2, 60, 1, 0, false)]     // a price that the game made up
    [InlineData(Riese, 1, 19, 20, 1, false)]    // general pieces are no substitute
    [InlineData(Riese, 5, 999, 0, 0, false)]
    [InlineData(4, 1, 20, 20, 0, false)]        // pieces of one who has not joined
    public void A_star_takes_her_own_pieces(int id, int rarity, int held, int claimed, int items, bool isBroken)
    {
        var device = server.NewPlayer(player =>
        {
            // The pieces are given first. Character must then find a record even for 4, who has
            // not joined, or setting the rarity would throw.
            player.Give(eRewardTypes.Fragment, id, held);
            player.Character(id)!.Rare = rarity;
        });
        var request = new Api.Character.RequestIncrease { CharacterId = id, FragmentCount = claimed, ItemId = 900, ItemQuantity = items };
        if (!isBroken)
            Assert.NotNull(device.Refusal("character/increase", request));
        else
            Assert.True(device.Call<Api.Character.ResponseIncrease>("character/increase", request).TUserCharacterInventoryList
                is { Fragment: 0 } record && record.Rare == rarity + 1);
    }

    [Fact]
    public void A_weapon_stops_at_its_cap_and_an_option_grows_at_each_step_on_the_way()
    {
        var device = server.NewPlayer(static player =>
        {
            player.Give(eRewardTypes.Item, 142, 200);
            player.User.Money = 1_000_000;
        });
        // The 200 pieces cost 5000 each, which takes all of the gold. The character and card ids
        // are 0 because a weapon request does not read them.
        var answer = device.Call<Api.Weapon.ResponseGrow>(Weapon,
            Request(Weapon, (0, 0, WeaponOf(device)), [Name(device, Weapon, 142)], [200], money: 1_000_000));
        var weapon = answer.TUserWeaponInventoryList;
        // Experience must equal the threshold of level 20 exactly, so what the materials give
        // beyond the cap is not kept.
        Assert.Equal((20, Testbed.Master.Curve(eExpType.Weapon).Stage(20)!.Exp), (weapon.Level, weapon.Exp));
        // Only the sum of the first two ranks is compared, so the four steps may be split between
        // them in any way.
        Assert.Equal((4, 0), (weapon.WeaponOptionRank1 + weapon.WeaponOptionRank2, weapon.WeaponOptionRank3));
        // The used-up material is still reported, as a single row with quantity 0.
        Assert.Equal((0, 0), (answer.UserData.Money, answer.TUserItemInventoryList.Single().Quantity));
    }

    static void Prepare(Player player, Fault fault)
    {
        // One short of the 200 that two pieces cost at the lower price.
        if (fault == Fault.TooLittleGold)
            player.User.Money = 199;
        if (fault != Fault.AtTheCap)
            return;
        // All four caps are set together, so the same player suits whichever operation is tried.
        // The first weapon is the one that WeaponOf will name.
        var card = player.Cards.First(static card => card.CardId == Card);
        player.Character(Riese)!.Level = 40;
        card.Level = 10;
        card.SkillLevel = 10;
        player.Weapons.First().Level = 20;
    }

    static int WeaponOf(Device device) => device.Read(static player => player.Weapons.First().Id);

    /// <summary>
    /// Inventory ids differ between players, so they are looked up for each device; First throws if
    /// the item is not held.
    /// </summary>
    static int Name(Device device, string path, int itemId) =>
        path == Skill ? itemId : device.Read(player => player.Items.First(item => item.ItemId == itemId).Id);

    /// <summary>
    /// ItemIdList carries inventory ids for characters and weapons but item ids for skills, as Name
    /// supplies them.
    /// </summary>
    static IMessage Request(string path, (int Character, int Card, int Weapon) unit, int[] ids, int[] counts, int money) => path switch
    {
        Character => new Api.Character.RequestGrow
        {
            CharacterId = unit.Character, ItemIdList = { ids }, ItemQuantityList = { counts }, Money = money
        },
        CardLevel => new Api.Card.RequestGrow
        {
            BaseId = unit.Card, UserItemInventoryIdList = { ids }, ItemQuantityList = { counts }, Money = money
        },
        Skill => new Api.Card.RequestUpgradeSkill { CardId = unit.Card, ItemIdList = { ids }, ItemQuantityList = { counts }, Money = money },
        _ => new Api.Weapon.RequestGrow
        {
            UserWeaponInventoryId = unit.Weapon, ItemIdList = { ids }, ItemQuantityList = { counts }, Money = money
        }
    };
}
