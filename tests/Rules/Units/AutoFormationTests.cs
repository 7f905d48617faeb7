/*
 * Checks AutoFormation, which fills the rows of a deck with the best of what a player owns. Owned
 * turns the small master data into an inventory with a chosen rarity, Form runs the formation over
 * empty numbered rows, and the tests compare the ids it put into the slots. The master data is
 * shared by the tests, so a new character, card or weapon in it can change the expected ids of
 * several.
 */
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using static Nerith.Rules.AutoFormation;

namespace Nerith.Rules.Tests.Units;

public sealed class AutoFormationTests
{
    const int Fire = 1, Festival = 7, Attack = (int)eStatusType.PATK, Flat = IWeaponStatus.Flat;
    const int Swordswoman = 1, Lancer = 2, Sword = (int)eWeaponType.Sword, Spear = (int)eWeaponType.Spear;

    /// <summary>
    /// The element of a character or card comes from its skill's attribute. Characters 4 and 10 tie
    /// at 500 to test the order of ids, and 10 alone is a lancer, for whom there is no weapon.
    /// </summary>
    static readonly MasterTables master = SmallWorld.Of(
        new MSkill { Id = Fire, Attribute = Fire },
        new MHeroine { Id = Swordswoman, WeaponType = Sword }, new MHeroine { Id = Lancer, WeaponType = Spear },
        Character(2, 450), Character(4, 500), Character(10, 500, Lancer), Character(5, 300, skill: Fire),
        Character(6, 100, eventId: Festival), Character(7, 200), Character(8, 50, skill: Fire), Character(9, 900),
        Card(1, 90), Card(2, 80), Card(3, 70), Card(4, 60, skill: Fire), Card(5, 50, skill: Fire), Card(6, 40, skill: Fire),
        Card(7, 30, eventId: Festival),
        new MWeapon { Id = 1, Rare = 1, WeaponType = Sword, WeaponMainStatusId1 = 1 },
        new MWeapon { Id = 2, Rare = 1, WeaponType = Sword, WeaponMainStatusId1 = 2 },
        new MWeaponMainStatus { Id = 1, Type = Attack, ValueType = Flat, MinValue = 20, MaxValue = 20 },
        new MWeaponMainStatus { Id = 2, Type = Attack, ValueType = Flat, MinValue = 10, MaxValue = 10 },
        new MWeaponOptionLot { Id = 1, Type = Attack, ValueType = Flat, Rank1 = 100 });

    /// <summary>
    /// With Fire, 5 and 8 overtake the stronger 4, and with the event 6 leads in spite of its 100.
    /// Levels equal the ids here. Nobody has any defence, so in the last case the id alone decides.
    /// </summary>
    [Theory]
    [InlineData(Param.Atk, None, None, "4 10 2 5")]        // equal values go to the lower id; of 9 there are only pieces
    [InlineData(Param.Atk, Fire, None, "5 8 4 10")]
    [InlineData(Param.Atk, Fire, Festival, "6 5 8 4")]
    [InlineData(Param.Level, None, None, "10 8 7 6")]
    [InlineData(Param.Def, None, None, "2 4 5 6")]
    public void Main_characters_rank_by_event_then_element_then_value_then_id(Param param, int element, int eventId, string mains) =>
        Assert.Equal(mains, string.Join(' ', Form(Owned(rarity: 1), new(param, element, eventId)).Select(static row => row.CharacterId)));

    /// <summary>
    /// Rarity 1 opens two card slots and no sub slot, 2 opens a third card, 4 gives two subs and
    /// four cards, and 5 opens them all. With Fire, cards 4 and 5 take the first two slots, but the
    /// fire card 6 loses the rest to 1, 2 and 3.
    /// </summary>
    [Theory]
    [InlineData(1, None, None, "4 | 0 0 0 | 1 2 0 0 0")]
    [InlineData(2, None, None, "4 | 0 0 0 | 1 2 3 0 0")]
    [InlineData(5, None, None, "4 | 10 2 5 | 1 2 3 4 5")]
    [InlineData(5, Fire, None, "5 | 4 10 2 | 4 5 1 2 3")]      // the element counts for neither subs nor status cards
    [InlineData(4, None, Festival, "6 | 4 10 0 | 7 1 2 3 0")]
    public void A_row_gets_the_best_for_the_slots_that_its_rarity_opens(int rarity, int element, int eventId, string slots)
    {
        var row = Form(Owned(rarity), new(Param.Atk, element, eventId), rows: 1).Single();
        Assert.Equal(slots,
            $"{row.CharacterId} | {string.Join(' ', row.SubCharacterIds())} | {string.Join(' ', row.CardIds())}");
    }

    /// <summary>
    /// The main characters are 4, 10, 2 and 5. Sword 11 has 20 attack; 12 has 10 and an option of
    /// 100 in its third place. The better one goes to 4, the other to 2, and 5 finds none left.
    /// </summary>
    [Theory]
    [InlineData(Param.Atk, "12 0 11 0")]           // an option counts before it is open
    [InlineData(Param.TotalPower, "11 0 12 0")]    // and here the first main status alone
    public void Weapons_go_only_to_those_who_can_use_them(Param param, string weapons) =>
        Assert.Equal(weapons,
            string.Join(' ', Form(Owned(rarity: 1), new(param)).Select(static row => row.MainUserWeaponInventoryId)));

    [Fact]
    public void Slots_that_are_not_to_be_changed_come_out_empty()
    {
        var deck = Form(Owned(rarity: 5), new(IsCardChange: false, IsWeaponChange: false));
        // The rows come in with card 1 in the fifth slot, so this also shows that old cards are
        // cleared.
        Assert.Empty(deck.Filled([.. DeckSlot.Cards, DeckSlot.Weapon]));
        // Seven characters are owned and four of them lead, which leaves three for all the sub
        // slots.
        Assert.Equal([7, 6, 8], deck.Filled(DeckSlot.Subs));
    }

    [Fact]
    public void With_too_few_characters_the_last_rows_are_empty_and_the_deck_is_still_a_good_one()
    {
        var owned = Owned(rarity: 1);
        var deck = Form(owned, new(), rows: 8);
        // Seven owned characters can't lead eight rows. The last one must have no power and yet
        // count as no fault of the deck.
        Assert.Equal((0, 0, null), (deck[7].CharacterId, owned.Unit(deck[7]).Power, owned.FaultOf(deck)));
        // Form keeps the id, deck number and index of the row it was given, even where it finds
        // nobody to put in.
        Assert.Equal((108, 3, 7), (deck[7].Id, deck[7].DeckNo, deck[7].Idx));
    }

    /// <summary>The second best leads the stronger party, because her stars let others help her.</summary>
    [Theory]
    [InlineData(Param.TotalPower, 2)]
    [InlineData(Param.Atk, 4)]    // whoever asks for something else gets it
    public void The_strongest_party_is_never_weaker_than_the_one_before(Param param, int leader)
    {
        // By master values 4 leads alone with 500, as one star opens no sub slot. Led by 2, the
        // party has 450 and a fifth of 500 twice, which is 650.
        var owned = new OwnedUnits(master,
            [
                new() { CharacterId = 4, Rare = 1, Level = 1, GetAt = "once" }, new() { CharacterId = 2, Rare = 5, Level = 1, GetAt = "once" },
                new() { CharacterId = 10, Rare = 1, Level = 1, GetAt = "once" }
            ], [], []);
        Deck[] former = [new() { CharacterId = 2, SubCharacterId1 = 4, SubCharacterId2 = 10 }];
        Assert.Equal(leader, new AutoFormation(owned, new(param)).Form(former).Single().CharacterId);
    }

    static List<Deck> Form(OwnedUnits owned, Options options, int rows = 4) => new AutoFormation(owned, options)
        .Form(Enumerable.Range(0, rows).Select(static idx => new Deck { Id = 101 + idx, DeckNo = 3, Idx = idx, CardId5 = 1 }));

    /// <summary>
    /// Levels are set to the ids to give Param.Level an order. The empty GetAt of 9 marks her as
    /// not yet obtained, so she must stay out in spite of her 900 attack.
    /// </summary>
    static OwnedUnits Owned(int rarity) => new(master,
        [
            .. master.Rows<MCharacter>().Select(row =>
                new TUserCharacterInventory { CharacterId = row.Id, Rare = rarity, Level = row.Id, GetAt = row.Id == 9 ? "" : "once" })
        ],
        [.. master.Rows<MCard>().Select(static row => new TUserCardInventory { CardId = row.Id, Level = 1 })],
        [new() { Id = 11, WeaponId = 1, Level = 1 }, new() { Id = 12, WeaponId = 2, Level = 1, WeaponOptionLotId3 = 1, WeaponOptionRank3 = 1 }]);

    /// <summary>
    /// First and last values are equal, so the level has no influence on the attack.
    /// </summary>
    static MCharacter Character(int id, int atk, int heroine = Swordswoman, int skill = 0, int eventId = 0) =>
        new() { Id = id, Atk = atk, MaxAtk = atk, HeroineId = heroine, SkillId = skill, SpecialEventId = eventId,
            SpecialRate = 150 };

    static MCard Card(int id, int atk, int skill = 0, int eventId = 0) =>
        new() { Id = id, Rare = 1, Atk = atk, MaxAtk = atk, AbilityId = skill, SpecialEventId = eventId,
            SpecialRate = 150 };
}
