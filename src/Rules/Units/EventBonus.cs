using Nerith.Api.DataUserDeck;

namespace Nerith.Rules;

/// <summary>How many percent more points characters and cards bring in their own event.</summary>
public static class EventBonus
{
    /// <summary>The rate in percent that is no bonus.</summary>
    public const int PlainRate = 100;

    public static int Of(MCharacter? row, int eventId) =>
        row?.SpecialEventId == eventId ? row.SpecialRate - PlainRate : 0;

    public static int Of(MCard? row, int eventId) => row?.SpecialEventId == eventId ? row.SpecialRate - PlainRate : 0;

    public static int BonusOf(this MasterTables master, Deck row, int eventId) =>
        row.SubCharacterIds().Append(row.CharacterId).Sum(id => Of(master.Find<MCharacter>(id), eventId))
        + row.CardIds().Sum(id => Of(master.Find<MCard>(id), eventId));
}
