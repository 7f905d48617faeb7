/*
 * Adds up the statuses of a party row once, in the constructor, and serves the totals through
 * read-only properties. The row's ids are looked up among the player's units; one pass then sums
 * the statuses and a second the rates, both through the same generic method. Values are matched
 * only by their position in lists.
 */
using Nerith.Api.DataUserDeck;

namespace Nerith.Rules;

/// <summary>One row of a party, summed up: the main character, her sub characters, cards and weapon.</summary>
public class DeckUnit
{
    readonly ValueParam hp = new(), atk = new(), def = new(), magic_atk = new(), mgr = new(), agi = new(), rsp = new();
    readonly RateParam cri = new(), cd = new(), reg = new();

    public DeckUnit(OwnedUnits owned, Deck row)
    {
        var main = owned.Character(row.CharacterId);
        ICharacterUnit[] subs = [.. row.SubCharacterIds().Select(owned.Character)];
        ICardUnit[] cards = [.. row.CardIds().Select(owned.Card)];
        // ToBattleCharacter passes a copy of the row with weapon id 0, to get the statuses without
        // the weapon.
        var weapon = owned.Weapon(row.MainUserWeaponInventoryId);
        CalcStatus(main, subs, cards, weapon);
        CalcStatusRate(main, subs, cards, weapon);
        // Comes from the main character alone.
        Sp = main.Sp;
    }

    public int Hp => hp.Value;
    public int Atk => atk.Value;
    public int Def => def.Value;
    public int Int => magic_atk.Value;
    public int Mgr => mgr.Value;
    public int Agi => agi.Value;
    public int Sp { get; }
    public int Sp_Resilience => rsp.Value;

    /// <summary>In percent, as is <see cref="CD"/>.</summary>
    public float CRI => cri.Value;
    public float CD => cd.Value;
    public float Immunity => reg.Value;

    /// <summary>
    /// Sp, Sp_Resilience and Immunity do not count here.
    /// </summary>
    public int Power => StatusUtil.CalcStatusPower(Hp, Atk, Def, Int, Mgr, Agi, CRI, CD);

    /// <summary>
    /// The order must match the lists from StatusUtil and StatusRateUtil; swapping two entries
    /// would add one status to another without an error.
    /// </summary>
    ValueParam[] AsEnumerableStatus() => [hp, atk, def, magic_atk, mgr, agi, rsp];

    RateParam[] AsEnumerableStatusRate() => [cri, cd, reg];

    void CalcStatus(ICharacterUnit main, ICharacterUnit[] subs, ICardUnit[] cards, IWeaponUnit weapon)
    {
        Sum(AsEnumerableStatus(), StatusUtil.AsEnumerableStatus(main), StatusUtil.AsEnumerableStatus(subs),
            StatusUtil.AsEnumerableStatus(cards), StatusUtil.AsEnumerableStatus(weapon));
        // The weapon's flat values are already in the sum; its rates follow only now, because Sum
        // starts each param with Init.
        foreach (var (param, rate) in AsEnumerableStatus().Zip(StatusRateUtil.AsEnumerableStatusValueRate(weapon)))
            param.AddWeapon(rate);
    }

    void CalcStatusRate(ICharacterUnit main, ICharacterUnit[] subs, ICardUnit[] cards, IWeaponUnit weapon) =>
        Sum(AsEnumerableStatusRate(), StatusRateUtil.AsEnumerableStatusRate(main), StatusRateUtil.AsEnumerableStatusRate(subs),
            StatusRateUtil.AsEnumerableStatusRate(cards), StatusRateUtil.AsEnumerableStatusRate(weapon));

    static void Sum<T>(
        IEnumerable<IParam<T>> sums, IEnumerable<T> main, IEnumerable<T> subs, IEnumerable<T> cards, IEnumerable<T> weapon)
    {
        // Zip stops at the shortest list, so a status that one source lacks is skipped for all of
        // them.
        foreach (var (sum, own, (lent, carried, wielded)) in sums.Zip(main, subs.Zip(cards, weapon)))
            sum.Init(own).Add(lent).Add(carried).AddWeapon(wielded);
    }
}

/// <summary>The slots of a row in their order; an id below 1 is an empty one.</summary>
public static class DeckRows
{
    public static int[] SubCharacterIds(this Deck row) =>
        [row.SubCharacterId1, row.SubCharacterId2, row.SubCharacterId3];

    /// <summary>
    /// Empty slots are kept, so an index here is the card's slot.
    /// </summary>
    public static int[] CardIds(this Deck row) => [row.CardId1, row.CardId2, row.CardId3, row.CardId4, row.CardId5];
}
