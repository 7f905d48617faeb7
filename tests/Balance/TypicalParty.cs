using System.Collections.Concurrent;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;

namespace Nerith.Balance;

/// <summary>
/// A party as players have it at some stage of the game: of whom they may have drawn by then, with the cards, weapons and boards
/// that are usual.
/// </summary>
public sealed class TypicalParty
{
    const int Mains = 4, Suited = 3;

    readonly MasterTables master;
    readonly int level;

    /// <summary>From 0 for a newcomer to 1 for one who has grown all as far as it goes.</summary>
    readonly float progress;

    /// <param name="level">That of its characters, from 1 to 200.</param>
    /// <param name="element">Three of the four have it. Without one, the party was not put together for a certain foe.</param>
    public TypicalParty(MasterTables master, int level, eElementType element, int luck)
    {
        (this.master, this.level) = (master, level);
        progress = (level - 1f) / (GameDefine.CHARA_MAX_LEVEL - 1);
        var random = new BattleRandom(luck);
        var characters = Drawn(element, random).ConvertAll(Grown);
        var cards = master.Rows<MCard>().Where(row => row.Rare <= 2 + 2 * progress).Draw(int.MaxValue, random).ConvertAll(Grown);
        var weapons = characters.Take(Mains).Select(main => Forged(main, random)).ToList();

        List<Deck> rows = [];
        var (sub, card) = (Mains, 0);
        foreach (var (index, main) in characters.Take(Mains).Index())
        {
            var row = new Deck { Idx = index, CharacterId = main.CharacterId, MainUserWeaponInventoryId = weapons[index].Id };
            foreach (var slot in DeckSlot.Subs.Take(DeckSlot.OpenSubs(main.Rare)))
                slot.Set(row, characters[sub++].CharacterId);
            foreach (var slot in DeckSlot.Cards.Take(DeckSlot.AbilityCards + DeckSlot.OpenStatusCards(main.Rare)))
                slot.Set(row, cards[card++].CardId);
            rows.Add(row);
        }
        var units = new OwnedUnits(master, characters, cards, weapons);
        (Power, Deck) = (units.Power(rows), units.ToBattleDeck(rows));
    }

    public int Power { get; }

    public BattleDeck Deck { get; }

    /// <summary>The party of the highest level that is not stronger, or that of a newcomer.</summary>
    public static TypicalParty OfPower(MasterTables master, float power, eElementType element, int luck)
    {
        var best = new TypicalParty(master, 1, element, luck);
        for (int low = 2, high = GameDefine.CHARA_MAX_LEVEL; low <= high;)
        {
            var middle = (low + high) / 2;
            var party = new TypicalParty(master, middle, element, luck);
            if (party.Power > power)
                high = middle - 1;
            else
                (best, low) = (party, middle + 1);
        }
        return best;
    }

    /// <summary>
    /// At first there is only one of three stars, whom the first draw has brought. Who has the wished element comes to the front.
    /// </summary>
    List<MCharacter> Drawn(eElementType element, IRandom random)
    {
        var all = master.Rows<MCharacter>().Draw(int.MaxValue, random);
        var first = all.Find(static row => row.Rare == GameDefine.MAX_INITIAL_CHARA_RARITY);
        List<MCharacter> drawn = [.. all.OrderByDescending(row => row == first).ThenBy(row => row.Rare > 2 + 10 * progress)];
        var suited = drawn.Where(row => master.Get<MSkill>(row.SkillId).Attribute == (int)element).Take(Suited).ToList();
        return [.. suited, .. drawn.Except(suited)];
    }

    TUserCharacterInventory Grown(MCharacter row)
    {
        var character = WithBoard(row, Between(0, GrowthBoard.MostNodes - 1)).Clone();
        (character.Level, character.SkillLevel) = (level, Between(1, GameDefine.MAX_SKILL_LEVEL));
        while (GameDefine.GetCharacterMaxLevel(character.Rare) < level)
            character.Rare++;
        return character;
    }

    /// <summary>Opening a board node by node is most of the work, and thousands of parties ask for the same.</summary>
    TUserCharacterInventory WithBoard(MCharacter row, int nodes) =>
        master.Derive(static _ => new ConcurrentDictionary<(int Character, int Nodes), TUserCharacterInventory>())
            .GetOrAdd((row.Id, nodes), _ =>
            {
                var character = new TUserCharacterInventory { CharacterId = row.Id, Rare = row.Rare, GetAt = "-" };
                foreach (var node in master.BoardOf(row.Id).Take(nodes))
                    GrowthBoard.Release(character, node);
                return character;
            });

    TUserCardInventory Grown(MCard row)
    {
        var breaks = Between(0, GameDefine.MAX_LIMIT_BREAK);
        return new()
        {
            CardId = row.Id, Rare = row.Rare, LimitBreakTimes = breaks, SkillLevel = Between(1, GameDefine.MAX_SKILL_LEVEL),
            Level = Between(1, GameDefine.GetCardMaxLevel(row.Rare, breaks))
        };
    }

    TUserWeaponInventory Forged(TUserCharacterInventory bearer, IRandom random)
    {
        var type = master.Get<MHeroine>(master.Get<MCharacter>(bearer.CharacterId).HeroineId).WeaponType;
        var rarity = Between(1, GameDefine.MAX_WEAPON_RARITY);
        var row = master.Rows<MWeapon>().Last(row => row.WeaponType == type && row.HasRecipe() && row.Rare <= rarity);
        var options = master.Rows<MWeaponOptionLot>().Select(static lot => lot.Id).Draw(GameDefine.OPTION_MAX, random);
        return new()
        {
            Id = bearer.CharacterId, WeaponId = row.Id, Level = Between(1, GameDefine.GetWeaponMaxLevel(row.Rare)),
            WeaponOptionLotId1 = options[0], WeaponOptionRank1 = 1, WeaponOptionLotId2 = options[1], WeaponOptionRank2 = 1,
            WeaponOptionLotId3 = row.WeaponMainStatusId2 == 0 ? 0 : options[2], WeaponOptionRank3 = 1
        };
    }

    int Between(int least, int most) => least + (int)MathF.Round((most - least) * progress);
}
