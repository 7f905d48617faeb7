using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;

namespace Nerith.Rules;

/// <summary>
/// Fills a deck from all that a player owns. Row by row, every slot gets the best that is left, so the first row is the
/// strongest.
/// </summary>
public sealed class AutoFormation(OwnedUnits owned, AutoFormation.Options options)
{
    public const int None = -1;

    public enum Param { Atk, Def, Hp, Agi, MAtk, MDef, TotalPower, Level, Max }

    public enum Event { Tarsk, Marathon, Max }

    public enum TargetType { Card, Weapon, SubCharacter, Max }

    /// <summary>
    /// What to make the most of. The event counts first, for main characters and cards; then the element, for main
    /// characters and ability cards. Slots of a kind that is not to be changed come out empty.
    /// </summary>
    public sealed record Options(
        Param Param = Param.TotalPower, int Element = None, int EventId = None,
        bool IsCardChange = true, bool IsWeaponChange = true, bool IsSubCharacterChange = true);

    sealed record Candidate(int Id, int Value, int EventRate = 0, int Element = 0, eWeaponType WeaponType = default);

    bool IsEvent => options.EventId >= 0;

    bool IsElement => options.Element >= 0;

    /// <summary>
    /// New rows for the slots of these rows. With too few characters, the last ones are empty. Who asks for nothing but power keeps a deck
    /// that has more of it.
    /// </summary>
    public List<Deck> Form(IEnumerable<Deck> deck)
    {
        List<Deck> former = [.. deck.Select(static row => row.Clone())];
        var formed = Fill(former);
        // Each slot gets the best that is left, which is not always the best for the sum.
        return options == new Options() && owned.Power(former) > owned.Power(formed) ? former : formed;
    }

    List<Deck> Fill(IEnumerable<Deck> deck)
    {
        List<Deck> rows = [.. deck.Select(static row => new Deck { Id = row.Id, DeckNo = row.DeckNo, Idx = row.Idx })];
        var characters = Deal(Ranked(CreateCharacterList(), IsEvent, IsElement), rows, static _ => [DeckSlot.Main]);
        if (options.IsCardChange)
        {
            var cards = Deal(Ranked(CreateCardList(), IsEvent, IsElement), rows,
                static _ => DeckSlot.Cards.Take(DeckSlot.AbilityCards));
            Deal(Ranked(cards, IsEvent), rows,
                static rarity => DeckSlot.Cards.Skip(DeckSlot.AbilityCards).Take(DeckSlot.OpenStatusCards(rarity)));
        }
        if (options.IsWeaponChange)
            SelectWeapon(rows);
        if (options.IsSubCharacterChange)
            Deal(Ranked(characters), rows, static rarity => DeckSlot.Subs.Take(DeckSlot.OpenSubs(rarity)));
        return rows;
    }

    IEnumerable<Candidate> CreateCharacterList() =>
        from record in owned.Characters
        let row = owned.Master.Find<MCharacter>(record.CharacterId) ?? new()
        select new Candidate(record.CharacterId, ValueOf(owned.Character(record.CharacterId).Block, record.Level),
            row.SpecialEventId == options.EventId ? row.SpecialRate : 0, ElementOf(row.SkillId));

    IEnumerable<Candidate> CreateCardList() =>
        from record in owned.Cards
        let row = owned.Master.Find<MCard>(record.CardId) ?? new()
        select new Candidate(record.CardId, ValueOf(owned.Card(record.CardId).Block, record.Level),
            row.SpecialEventId == options.EventId ? row.SpecialRate : 0, ElementOf(row.AbilityId));

    IEnumerable<Candidate> CreateWeaponList() =>
        owned.Weapons.Select(record => new Candidate(record.Id, ValueOf(record), WeaponType: owned.WeaponTypeOf(record)));

    void SelectWeapon(List<Deck> rows)
    {
        var weapons = CreateWeaponList().ToLookup(static weapon => weapon.WeaponType);
        foreach (var bearers in rows.Where(static row => row.CharacterId > 0).GroupBy(row => owned.WeaponTypeOf(row.CharacterId)))
            Deal(Ranked(weapons[bearers.Key]), bearers, static _ => [DeckSlot.Weapon]);
    }

    Queue<Candidate> Ranked(IEnumerable<Candidate> candidates, bool byEvent = false, bool byElement = false) => new(candidates
        .OrderByDescending(candidate => byEvent ? candidate.EventRate : 0)
        .ThenByDescending(candidate => byElement && candidate.Element == options.Element)
        .ThenByDescending(static candidate => candidate.Value)
        .ThenBy(static candidate => candidate.Id));

    /// <summary>
    /// Hands the candidates out to the slots that each row's rarity has, and returns those who are left.
    /// </summary>
    Queue<Candidate> Deal(Queue<Candidate> candidates, IEnumerable<Deck> rows, Func<int, IEnumerable<DeckSlot>> slotsAt)
    {
        foreach (var row in rows)
            foreach (var slot in slotsAt(owned.RarityOf(row.CharacterId)))
                if (candidates.TryDequeue(out var best))
                    slot.Set(row, best.Id);
        return candidates;
    }

    int ElementOf(int skillId) => owned.Master.Find<MSkill>(skillId)?.Attribute ?? 0;

    int ValueOf(UnitStatus block, int level) => options.Param == Param.Level ? level : (int)block.GetParam(StatusType);

    /// <summary>
    /// The value by which weapons are ranked. All three options count, also those that are not open yet.
    /// </summary>
    int ValueOf(TUserWeaponInventory weapon)
    {
        var statuses = OwnedWeapon.StatusesOf(owned.Master, weapon, isSealed: false);
        return options.Param switch
        {
            Param.Level => weapon.Level,
            Param.TotalPower => statuses[0].Value,
            _ => statuses.Points(StatusType)
        };
    }

    eStatusType StatusType => options.Param switch
    {
        Param.Atk => eStatusType.PATK,
        Param.Def => eStatusType.PDEF,
        Param.Hp => eStatusType.MaxHP,
        Param.Agi => eStatusType.SPD,
        Param.MAtk => eStatusType.MATK,
        Param.MDef => eStatusType.MDEF,
        Param.TotalPower => eStatusType.POWER,
        _ => default
    };
}
