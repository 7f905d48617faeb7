using Nerith.Api.DataUserRank;

namespace Nerith.Server;

/// <summary>What only the server knows of a player's ranked matches.</summary>
[State("matches")]
sealed class MatchLog
{
    const int RememberedMatches = 30, RememberedCheers = 30;

    /// <summary>Which of the player's decks others fight.</summary>
    public int DefenceDeck { get; set; } = 1;

    /// <summary>The newest first.</summary>
    public List<RankHistory> History { get; set; } = [];

    /// <summary>The cheers that the player has got, the newest first.</summary>
    public List<Yell> Cheers { get; set; } = [];

    /// <summary>
    /// News that the player hasn't been told yet: cheers, and defences won in ranked matches and in those of the event.
    /// </summary>
    public int NewCheers { get; set; }

    public int NewDefences { get; set; }
    public int NewEventDefences { get; set; }

    /// <summary>Whether the player was last at the event's matches. A call for rivals doesn't say so.</summary>
    public bool IsAtEvent { get; set; }

    /// <summary>The follow codes of the players who may be challenged.</summary>
    public List<string> Rivals { get; set; } = [];

    /// <summary>Whether the player has fought a match since these rivals were drawn, so that new ones are due.</summary>
    public bool HasFought { get; set; }

    /// <summary>
    /// Whether the next call for rivals gets the same ones, because the player is only coming back to the arena. Another
    /// call from there asks for new ones.
    /// </summary>
    public bool IsReturning { get; set; }

    /// <summary>Follow code of the last opponent, whom the player may still cheer. Empty after the cheer.</summary>
    public string Cheerable { get; set; } = "";

    /// <summary>What that cheer brings the player.</summary>
    public int CheerMedals { get; set; }

    /// <summary>When the next resident challenges the player; 0 before the first visit to the arena.</summary>
    public long NextChallengeAt { get; set; }

    public void Add(RankHistory match) => History = [.. History.Prepend(match).Take(RememberedMatches)];

    public void Add(Yell cheer)
    {
        Cheers = [.. Cheers.Prepend(cheer).Take(RememberedCheers)];
        NewCheers++;
    }
}
