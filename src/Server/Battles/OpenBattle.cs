using Nerith.Api.DataResult;
using Nerith.Api.DataUserBattle;

namespace Nerith.Server;

/// <summary>
/// A battle from its start to its end. Ends name neither quest nor party, so a player has only one, and all that its start has fixed
/// is here: a battle that broke off begins again as it was. It is kept as part of a state.
/// </summary>
sealed record OpenBattle(BattleCategory Category, int QuestId)
{
    /// <summary>A story or a test: nothing is lost with it, so it is not offered again and gives way to any other start.</summary>
    public bool IsCasual { get; init; }

    public int DeckNo { get; init; }
    public int DeckPower { get; init; }
    public int Seed { get; init; }

    /// <summary>The follow code of the helper or the rival; empty for nobody.</summary>
    public string OtherPlayer { get; init; } = "";

    /// <summary>Whom a ranked match is against; null in other battles.</summary>
    public MatchTerms? Match { get; init; }

    /// <summary>In percent.</summary>
    public int EventBonus { get; init; }

    public BattleDeck? Deck { get; init; }
    public BattleCharacter? Helper { get; init; }
    public List<Wave> Waves { get; init; } = [];

    /// <summary>What lies in the waves' boxes.</summary>
    public List<DisplayData> Drops { get; init; } = [];
}

/// <summary>The numbers by which the home's answer tells a running battle; a test has none.</summary>
public enum BattleCategory { Test, MainQuest, EventQuest, Dungeon, Raid, PvP, Mock, Tower, EventPvP }
