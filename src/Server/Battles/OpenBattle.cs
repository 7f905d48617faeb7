using Nerith.Api.DataResult;
using Nerith.Api.DataUserBattle;

namespace Nerith.Server;

/// <summary>
/// A battle from its start to its end. A player has only one, because the calls that end a battle name neither quest
/// nor party. All that the start has fixed is here, so that a battle that broke off begins again as it was. It is
/// stored as part of a state.
/// </summary>
sealed record OpenBattle(BattleCategory Category, int QuestId)
{
    /// <summary>
    /// Whether it is a story or a test. Nothing is lost with such a battle, so it is not offered again and gives way to
    /// any other start.
    /// </summary>
    public bool IsCasual { get; init; }

    public int DeckNo { get; init; }
    public int DeckPower { get; init; }
    public int Seed { get; init; }

    /// <summary>The follow code of the helper or the rival; empty for nobody.</summary>
    public string OtherPlayer { get; init; } = "";

    /// <summary>The opponent of a ranked match; null in other battles.</summary>
    public MatchTerms? Match { get; init; }

    /// <summary>What the party adds to the points of its event, in percent.</summary>
    public int EventBonus { get; init; }

    public BattleDeck? Deck { get; init; }
    public BattleCharacter? Helper { get; init; }
    public List<Wave> Waves { get; init; } = [];

    /// <summary>The rewards in the waves' boxes.</summary>
    public List<DisplayData> Drops { get; init; } = [];
}
