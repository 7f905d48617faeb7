/*
 * Checks how a row of a deck becomes numbers: its status and power, its event bonus and what is
 * handed to a battle. OwnedUnits joins the inventory from Owned with the shared master data, and
 * the tests ask it about one common row. The values are chosen so that a different order of
 * rounding, or a member counted wrongly, changes the result.
 */
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;

namespace Nerith.Rules.Tests.Units;

public sealed class DeckTests
{
    const int Flat = IWeaponStatus.Flat, Rate = IWeaponStatus.Rate, Hp = (int)eStatusType.MaxHP, Festival = 7;

    static readonly MasterTables master = SmallWorld.Of(
        new MCharacter
        {
            Id = 1, Hp = 990, MaxHp = 990, CriticalRate = 55, Sp = 15, SpResilience = 7, SpecialEventId = Festival, SpecialRate = 120
        },
        new MCharacter { Id = 2, Hp = 503, MaxHp = 503, CriticalRate = 120, Sp = 50, SpResilience = 50, ImmunityRate = 30 },
        new MCharacter { Id = 3, Hp = 101, MaxHp = 101 },
        new MCard { Id = 1, Rare = 1, Hp = 100, MaxHp = 100, SpecialEventId = Festival, SpecialRate = 110 },
        new MCard { Id = 2, Rare = 1, Hp = 50, MaxHp = 50 },
        new MWeapon { Id = 1, Rare = 1, WeaponMainStatusId1 = 1, WeaponMainStatusId2 = 2 },
        new MWeaponMainStatus { Id = 1, Type = Hp, ValueType = Flat, MinValue = 200, MaxValue = 200 },
        new MWeaponMainStatus { Id = 2, Type = Hp, ValueType = Rate, MinValue = 500, MaxValue = 500 },
        new MWeaponOptionLot { Id = 1, Type = Hp, ValueType = Flat, Rank1 = 1000, Rank2 = 2000 });

    /// <summary>
    /// Card 77 is not in the inventory; it must add nothing and cause no error.
    /// </summary>
    static readonly Deck row = new()
    {
        CharacterId = 1, SubCharacterId2 = 2, CardId2 = 1, CardId4 = 2, CardId5 = 77, MainUserWeaponInventoryId = 9
    };

    /// <summary>
    /// 1000 is the leader's 990 and the 10 of her inventory row; 101 is a fifth of 503, rounded up.
    /// 1.05 × 1251 = 1313.55 becomes 1314 before the flat 200 is added, so the flat part is not
    /// scaled.
    /// </summary>
    [Theory]
    [InlineData(1, 1514)]    // 1.05 × (1000 + 101 + 150), rounded up, and 200
    [InlineData(4, 1514)]
    [InlineData(5, 2514)]    // the second option opens
    [InlineData(10, 4514)]   // and the third
    public void A_row_sums_its_members_and_its_weapon_scales_them(int weaponLevel, int hp)
    {
        var unit = Owned(weaponLevel).Unit(row);
        // Sp and its recovery are the leader's own; the 50 of the sub character don't count.
        Assert.Equal((hp, hp, 15, 7), (unit.Hp, unit.Power, unit.Sp, unit.Sp_Resilience));
        // The leader's 5.5 percent and a fifth of the sub's 12 percent.
        Assert.Equal(7.9f, unit.CRI, 3);
    }

    /// <summary>
    /// 100.6 and 20.2 become 101 and 21; rounding their sum would give 121. Sub characters count
    /// without a leader, and the empty row adds nothing.
    /// </summary>
    [Fact]
    public void Each_sub_characters_fifth_is_rounded_up_by_itself() =>
        Assert.Equal(101 + 21, Owned().Power([new() { SubCharacterId1 = 2, SubCharacterId3 = 3 }, new()]));

    /// <summary>
    /// A rate counts as what it has above 100: 20 from the leader and 10 from card 1.
    /// </summary>
    [Theory]
    [InlineData(Festival, 30)]
    [InlineData(Festival + 1, 0)]
    public void Members_bring_a_bonus_to_their_own_event(int eventId, int bonus) =>
        Assert.Equal(bonus, master.BonusOf(row, eventId));

    [Fact]
    public void A_battle_gets_the_leaders_in_order_with_their_weapons_not_yet_added()
    {
        // The row is copied before its index is set, because the other tests share it. Rows are
        // ordered by Idx, and the one without a leader drops out.
        var party = Owned().ToBattleDeck([new(row) { Idx = 2 }, new() { Idx = 1 }, new() { Idx = 0, CharacterId = 3 }])
            .BattleCharacterList;
        Assert.Equal([3, 1], party.Select(static member => member.CharacterId));
        Assert.Empty(party[0].WeaponList);
        // 1251 is the sum before the weapon, 79 is the 7.9 percent in thousandths again, and 6 is
        // a fifth of the sub's 30.
        Assert.Equal((1251, 79, 6, 4), (party[1].Hp, party[1].CriticalRate, party[1].Immunity, party[1].SkillLevel));
        // The list keeps five places, so a card stays in its slot; empty slots and the card that
        // isn't owned become zeros.
        Assert.Equal([(0, 0), (1, 3), (0, 0), (2, 1), (0, 0)],
            party[1].CardList.Select(static card => (card.CardId, card.CardPassiveLevel)));
        // The third option is passed on although the weapon's level 1 has not opened it.
        Assert.True(party[1].WeaponList is [{ WeaponId: 1, WeaponOptionLotId3: 1, WeaponOptionRank3: 2 }]);
    }

    [Fact]
    public void Her_one_resistance_reaches_the_battle_as_that_against_each_ailment()
    {
        var member = Owned().ToBattleCharacter(new() { CharacterId = 2 });
        Assert.All(
        [
            member.ImmunitySleep, member.ImmunityPoison, member.ImmunityStan, member.ImmunityFreeze, member.ImmunityBurn,
            member.ImmunitySpPoison, member.ImmunitySealedSkill
        ], static resistance => Assert.Equal(30, resistance));
    }

    /// <summary>
    /// The first option is left empty. The second adds 1,000 from weapon level 5 and the third
    /// 2,000 from level 10.
    /// </summary>
    static OwnedUnits Owned(int weaponLevel = 1) => new(master,
        [
            new() { CharacterId = 1, Level = 1, SkillLevel = 4, Hp = 10 },
            new() { CharacterId = 2, Level = 1 },
            new() { CharacterId = 3, Level = 1 }
        ],
        [new() { CardId = 1, Level = 1, SkillLevel = 3 }, new() { CardId = 2, Level = 1, SkillLevel = 1 }],
        [
            new TUserWeaponInventory
            {
                Id = 9, WeaponId = 1, Level = weaponLevel,
                WeaponOptionLotId2 = 1, WeaponOptionRank2 = 1, WeaponOptionLotId3 = 1, WeaponOptionRank3 = 2
            }
        ]);
}
