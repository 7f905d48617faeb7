/*
 * Checks the numbers and texts that the unit models derive from master rows and inventory records,
 * without any screen. Most tests start an offline session and then Install a handful of rows, so
 * each expected value can be worked out from the rows in the test; models are built only after
 * that, since they look up the installed tables. The last test uses the data of a logged-in
 * session instead.
 */
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Master;
using Nerith.UI;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Units;

public sealed class UnitModelTests
{
    /// <summary>
    /// Short names for the rows below; Hp is cast because the rows store the status type as a plain
    /// number.
    /// </summary>
    const int Flat = IWeaponStatus.Flat, Rate = IWeaponStatus.Rate, Hp = (int)eStatusType.MaxHP;

    /// <summary>Puts each row into the table of its kind.</summary>
    static void Install(params object[] rows)
    {
        // Starts from three empty files, so a table that gets no row here is empty after Install.
        Google.Protobuf.IMessage[] files = [new MasterData0(), new MasterData1(), new MasterData2()];
        var tables = files.SelectMany(file =>
            file.Descriptor.Fields.InFieldNumberOrder().Select(table => (table, file))).ToList();
        foreach (var row in rows)
        {
            // The table is found by the class of its rows, and First throws if no file has one.
            // GetValue returns the live repeated field, so adding to it changes the file itself.
            var (table, file) = tables.First(entry => entry.table.MessageType.ClrType == row.GetType());
            ((System.Collections.IList)table.Accessor.GetValue(file)).Add(row);
        }
        MasterData.Install((MasterData0)files[0], (MasterData1)files[1], (MasterData2)files[2]);
    }

    /// <summary>
    /// Builds a party row of one main and one sub character, two cards and a weapon. Card 77 has no
    /// master row and must be passed over, and the resilience of 7 shows that the sub character's
    /// 50 is not added.
    /// </summary>
    [Fact]
    public async Task A_row_sums_its_members_and_its_weapon_scales_them()
    {
        await using var player = await Session.Offline();
        Install(
            new MCharacter { Id = 1, Hp = 990, MaxHp = 990, CriticalRate = 55, SpResilience = 7 },
            new MCharacter { Id = 2, Hp = 503, MaxHp = 503, CriticalRate = 120, SpResilience = 50 },
            new MCard { Id = 1, Rare = 1, Hp = 100, MaxHp = 100 }, new MCard { Id = 2, Rare = 1, Hp = 50, MaxHp = 50 },
            new MWeapon { Id = 1, Rare = 1, WeaponMainStatusId1 = 1, WeaponMainStatusId2 = 2 },
            new MWeaponMainStatus { Id = 1, Type = Hp, ValueType = Flat, MinValue = 200, MaxValue = 390 },
            new MWeaponMainStatus { Id = 2, Type = Hp, ValueType = Rate, MinValue = 500, MaxValue = 500 },
            new MWeaponOptionLot { Id = 1, Type = Hp, ValueType = Flat, Rank1 = 1000 },
            new MWeaponOptionLot { Id = 2, Type = (int)eStatusType.CTR, ValueType = Flat, Rank3 = 15 });
        var user = LocalUser.Instance;
        var weapon = new TUserWeaponInventory { Id = 9, WeaponId = 1, Level = 1, WeaponOptionLotId1 = 2,
            WeaponOptionRank1 = 3, WeaponOptionLotId2 = 1, WeaponOptionRank2 = 1 };
        user.AddTUserWeapon(weapon);
        user.AddTUserCharacterInventory(new TUserCharacterInventory { Id = 11, CharacterId = 1, Level = 1, Hp = 10 });
        user.AddTUserCharacterInventory(new TUserCharacterInventory { Id = 12, CharacterId = 2, Level = 1 });
        user.AddRangeTUserCardInventory([new() { Id = 21, CardId = 1, Level = 1 },
            new() { Id = 22, CardId = 2, Level = 1 }]);

        var unit = new DeckCharacterData(new Deck { CharacterId = 1, SubCharacterId2 = 2, CardId1 = 1,
            CardId4 = 2, CardId5 = 77, MainUserWeaponInventoryId = 9 });
        Assert.Equal((1514, 1514, 7), (unit.Hp, unit.Power, unit.Sp_Resilience));
        // 5.5 % of her own, a fifth of the sub character's 12 %, and 15 thousandths of the weapon.
        Assert.Equal(9.4f, unit.CRI, 3);
        Assert.Equal(0, new DeckCharacterData(new Deck()).Power);
        // A rate of 500 reads as 5 %, so rates count hundredths of a percent, while the critical
        // rate above counts tenths: 55 is 5.5 %.
        Assert.Equal([("HP", "+200"), ("HP", "+5%")], WeaponDataUtil.GetEffectNameAndValueText(1));

        // The second option opens at level 5, and a model that is kept follows its record.
        var kept = new WeaponData(weapon, is_seal: true);
        Assert.Equal(200, kept.Status!.Hp);
        weapon.Level = 20;
        kept.UpdateInventoryData(weapon, is_seal: true);
        // At level 20 the main status has risen from 200 to its maximum of 390, and the second
        // option, closed at level 1, adds its 1000.
        Assert.Equal(1390, kept.Status!.Hp);
    }

    /// <summary>
    /// Passives 1 and 2 share one effect type, 3 to 5 another, and the highest open passive of each
    /// type is shown. At level 19 none is open, as the first needs 20; at 45 these are 2 and 3, and
    /// at 60 the second has moved on to 5.
    /// </summary>
    [Theory]
    [InlineData(19, null, null)]
    [InlineData(45, 2, 3)]
    [InlineData(60, 2, 5)]
    public async Task A_card_shows_the_strongest_of_its_two_effects(int level, int? first, int? second)
    {
        await using var player = await Session.Offline();
        Install([
            new MCard { Id = 1, Rare = 4, PassiveId1 = 1, PassiveId2 = 2, PassiveId3 = 3, PassiveId4 = 4, PassiveId5 = 5 },
            .. Enumerable.Range(1, 5).Select(id => new MPassive { Id = id, EffectType = id < 3 ? 22 : 16 })]);
        var effect = new CardData(1, level, 1).SupportEffect;
        Assert.Equal((first, second, 20, 40),
            (effect.Effect_1?.Id, effect.Effect_2?.Id, effect.Effect1ActivateLV, effect.Effect2ActivateLV));
    }

    /// <summary>
    /// The last character of the record is the first node, so 0011 becomes 11000 and so on, filled
    /// with zeros to 128. An empty record still yields a leading 1: the first node is open from the
    /// start.
    /// </summary>
    [Theory]
    [InlineData("0011", "11000")]
    [InlineData("", "10000")]
    public async Task Released_nodes_are_read_from_the_end(string record, string start)
    {
        await using var player = await Session.Offline();
        Assert.Equal(start.PadRight(128, '0'),
            new string(new CharacterData(new TUserCharacterInventory { ReleaseNodeFlags = record }).HeratScopeFlag));
    }

    [Fact]
    public async Task A_new_player_has_a_party_with_power_and_skills_with_numbers()
    {
        await using var player = await Session.LoggedIn();
        Assert.True(CharaMenuUtility.DeckPower(1) > 0);
        // Placeholders in skill texts begin with these two characters; one that is left over means
        // that a number was not filled in for that character.
        Assert.All(MasterData.GetMCharacterAll(), row =>
            Assert.DoesNotContain("<%", new CharacterData(row.Id, 1, 5, 1).MainSkill.GetCurrentDescription()));
    }
}
