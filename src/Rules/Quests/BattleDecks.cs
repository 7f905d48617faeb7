using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;

namespace Nerith.Rules;

/// <summary>Turns a player's party into the form in which a battle gets it.</summary>
public static class BattleDecks
{
    /// <summary>
    /// How strong a helper is at least and at most, against the strongest of the party. Her skill needs no SP and costs
    /// no turn: it should be worth saving up, and decide nothing alone.
    /// </summary>
    const float LeastHelp = .7f, MostHelp = .85f;

    /// <summary>The rows that have a main character, in the order of their slots.</summary>
    public static BattleDeck ToBattleDeck(this OwnedUnits owned, IEnumerable<Deck> rows) => new()
    {
        BattleCharacterList =
        {
            from row in rows where row.CharacterId > 0 orderby row.Idx select owned.ToBattleCharacter(row)
        }
    };

    /// <summary>
    /// A row as one character of a battle. The statuses hold what sub characters and cards add, but nothing of the
    /// weapon: the battle adds that itself. Empty slots for cards stay in the list, because only the first two bring
    /// skills.
    /// </summary>
    public static BattleCharacter ToBattleCharacter(this OwnedUnits owned, Deck row)
    {
        var character = owned.Character(row.CharacterId).Record
            ?? throw new ArgumentException($"Character {row.CharacterId} leads a row but is not owned.", nameof(row));
        var unit = owned.Unit(new Deck(row) { MainUserWeaponInventoryId = 0 });
        var immunity = (int)MathF.Round(unit.Immunity);
        return new()
        {
            CharacterId = character.CharacterId, Level = character.Level, SkillLevel = character.SkillLevel,
            Rare = character.Rare,
            Hp = unit.Hp, Atk = unit.Atk, Def = unit.Def, Int = unit.Int, Mgr = unit.Mgr, Agi = unit.Agi,
            Sp = unit.Sp, SpResilience = unit.Sp_Resilience,
            CriticalRate = (int)MathF.Round(unit.CRI * StatusRateUtil.ThousandthsInPercent),
            CriticalDamageRate = (int)MathF.Round(unit.CD * StatusRateUtil.ThousandthsInPercent),
            // A character has one resistance against everything, but a battle asks for that against each ailment.
            Immunity = immunity, ImmunitySleep = immunity, ImmunityPoison = immunity, ImmunityStan = immunity,
            ImmunityFreeze = immunity, ImmunityBurn = immunity, ImmunitySpPoison = immunity, ImmunitySealedSkill = immunity,
            CardList = { row.CardIds().Select(owned.Card).Select(Carried) },
            WeaponList = { Wielded(owned.Weapon(row.MainUserWeaponInventoryId)) }
        };
    }

    /// <summary>A character that another player lends, about as strong as the party needs it.</summary>
    public static BattleCharacter Helping(this BattleCharacter lent, BattleDeck party)
    {
        float own = Math.Max(1, BestAttack(lent)), best = party.BattleCharacterList.Max(BestAttack);
        var growth = Math.Clamp(own, LeastHelp * best, MostHelp * best) / own;
        return new(lent) { Atk = (int)(lent.Atk * growth), Int = (int)(lent.Int * growth) };

        static int BestAttack(BattleCharacter character) => Math.Max(character.Atk, character.Int);
    }

    static BattleCard Carried(OwnedCard owned) => owned.Record is not { } card ? new()
        : new() { CardId = card.CardId, CardLevel = card.Level, CardPassiveLevel = card.SkillLevel };

    static BattledWeapon[] Wielded(OwnedWeapon owned) => owned.Record is not { } weapon ? [] :
    [
        new()
        {
            WeaponId = weapon.WeaponId, Level = weapon.Level,
            WeaponOptionLotId1 = weapon.WeaponOptionLotId1, WeaponOptionRank1 = weapon.WeaponOptionRank1,
            WeaponOptionLotId2 = weapon.WeaponOptionLotId2, WeaponOptionRank2 = weapon.WeaponOptionRank2,
            WeaponOptionLotId3 = weapon.WeaponOptionLotId3, WeaponOptionRank3 = weapon.WeaponOptionRank3
        }
    ];
}
