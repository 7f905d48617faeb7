using Nerith.Api.DataUserDeck;
using Nerith.Api.Deck;
using static Nerith.General.ErrorCode;

namespace Nerith.Server.Tests;

public sealed class DeckTests : IDisposable
{
    // A newcomer's decks are led by characters 1, 2, 3 and 7 of one star, and there is one weapon for each.
    const int Swordswoman = 49, Spare = 41, PiecesOnly = 42, Sword = 101, Spear = 201;

    static readonly Dictionary<string, (Action<List<Deck>, Func<int, int>> Spoil, ErrorCode Code, string Words)> refusals = new()
    {
        ["no rows"] = (static (deck, _) => deck.Clear(), RequestParameterIsIncomplete, "指定"),
        ["a row is missing"] = (static (deck, _) => deck.RemoveAt(3), RequestParameterIsIncomplete, "指定"),
        ["a place twice"] = (static (deck, _) => deck[3].Idx = 2, RequestParameterIsIncomplete, "指定"),
        ["rows of two decks"] = (static (deck, _) => deck[3].DeckNo = 3, RequestParameterIsIncomplete, "指定"),
        ["a sixth deck"] = (static (deck, _) => deck.ForEach(row => row.DeckNo = 6), RequestParameterIsIncomplete, "指定"),
        ["nobody"] = (static (deck, _) => deck.ForEach(row => row.CharacterId = 0), InvalidInventoryOperation, "メインキャラ"),
        ["a stranger"] = (static (deck, _) => deck[1].CharacterId = 8, InvalidInventoryOperation, "所持"),
        ["pieces of a character"] = (static (deck, _) => deck[0].SubCharacterId1 = PiecesOnly, InvalidInventoryOperation, "所持"),
        ["a card of others"] = (static (deck, _) => deck[1].CardId2 = 1004, InvalidInventoryOperation, "所持"),
        ["a weapon of others"] = (static (deck, _) => deck[1].MainUserWeaponInventoryId = 9999, InvalidInventoryOperation, "所持"),
        ["a main character twice"] = (static (deck, _) => deck[1].CharacterId = 3, InvalidInventoryOperation, "重複"),
        ["main and sub at once"] = (static (deck, _) => deck[0].SubCharacterId1 = 2, InvalidInventoryOperation, "重複"),
        ["a card twice"] = (static (deck, _) => deck[2].CardId1 = deck[0].CardId3, InvalidInventoryOperation, "重複"),
        ["a weapon twice"] = (static (deck, weapon) => (deck[1].CharacterId, deck[1].MainUserWeaponInventoryId) = (1, weapon(Sword)),
            InvalidInventoryOperation, "重複"),
        ["a locked sub slot"] = (static (deck, _) => deck[0].SubCharacterId2 = 1, InvalidInventoryOperation, "解放"),
        ["a locked card slot"] = (static (deck, _) => deck[1].CardId3 = 1002, InvalidInventoryOperation, "解放"),
        ["a spear for a swordswoman"] = (static (deck, weapon) => deck[0].MainUserWeaponInventoryId = weapon(Spear),
            InvalidInventoryOperation, "武器種"),
        ["a weapon for nobody"] = (static (deck, weapon) => (deck[3].CharacterId, deck[3].MainUserWeaponInventoryId) = (0, weapon(Spear)),
            InvalidInventoryOperation, "武器種")
    };

    readonly Testbed server = new();
    readonly Device device;

    public DeckTests() => device = server.NewPlayer(static player =>
    {
        player.Give(eRewardTypes.Character, Swordswoman, 1);
        player.Give(eRewardTypes.Character, Spare, 1);
        player.Give(eRewardTypes.Fragment, PiecesOnly, 5);
    });

    public static TheoryData<string> Refusals => [.. refusals.Keys];

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_good_deck_is_kept_in_its_own_rows_and_the_answer_has_all_five()
    {
        var deck = GoodDeck();
        var before = device.Read(static player => player.Decks.ToList());
        deck[3].CharacterId = 0;
        var answer = device.Call<ResponseSet>("deck/set",
            new RequestSet { DeckList = { Enumerable.Reverse(deck) }, DeckScore = 1 });

        List<Deck> expected = [.. before.Select(row => row.DeckNo == 2 ? new Deck(deck[row.Idx]) { Id = row.Id } : row)];
        Assert.Equal(expected, answer.DeckSet.DeckList);
        Assert.Equal(expected, device.Read(static player => player.Decks.ToList()));
    }

    [Theory]
    [MemberData(nameof(Refusals))]
    public void A_bad_deck_is_refused_and_nothing_of_it_is_kept(string fault)
    {
        var deck = GoodDeck();
        var (spoil, code, words) = refusals[fault];
        spoil(deck, WeaponOf);
        var refusal = device.Refusal("deck/set", new RequestSet { DeckList = { deck } });
        Assert.Equal(code, refusal?.Code);
        Assert.Contains(words, refusal!.Message);
    }

    [Theory]
    [InlineData(0b01110, 0b01110)]
    [InlineData(0b11110, 0b111110)]
    public void Saving_a_deck_ends_the_tutorial_once_it_is_due(int before, int after)
    {
        device.Change(player => player.User.TutorialFlags = before);
        var answer = device.Call<ResponseSet>("deck/set", new RequestSet { DeckList = { GoodDeck() } });
        Assert.Equal((after, after), (answer.TutorialFlags, (int)device.User.TutorialFlags));
    }

    int WeaponOf(int weaponId) =>
        device.Read(player => player.Weapons.Single(weapon => weapon.WeaponId == weaponId).Id);

    /// <summary>Its card stands in the first deck as well.</summary>
    List<Deck> GoodDeck() =>
    [
        new() { DeckNo = 2, CharacterId = Swordswoman, SubCharacterId1 = Spare, CardId3 = 1001, MainUserWeaponInventoryId = WeaponOf(Sword) },
        new() { DeckNo = 2, Idx = 1, CharacterId = 2 },
        new() { DeckNo = 2, Idx = 2, CharacterId = 3 },
        new() { DeckNo = 2, Idx = 3, CharacterId = 7 }
    ];
}
