namespace Nerith.Server;

/// <summary>
/// A boss that one player has found and many fight. It belongs to the realm; every player's damage is added up here,
/// and those who took part are paid once each.
/// </summary>
[State("raid")]
sealed class Raid
{
    public int Id { get; init; }

    /// <summary>The id of the boss's row in <see cref="MRaidBattle"/>.</summary>
    public int BattleId { get; init; }

    public string Discoverer { get; init; } = "";
    public long FoundAt { get; init; }
    public int Hp { get; init; }
    public int Seats { get; init; }

    /// <summary>Whether the discoverer has asked for help, and whom.</summary>
    public eRaidState Call { get; set; }

    /// <summary>Everybody who takes part, in the order in which they joined.</summary>
    public List<Fighter> Fighters { get; init; } = [];

    /// <summary>The follow code of the player who has dealt the last blow.</summary>
    public string Victor { get; set; } = "";

    /// <summary>Residents who will join later.</summary>
    public List<Helper> Helpers { get; init; } = [];

    public sealed class Fighter
    {
        public string FollowCode { get; init; } = "";
        public int Damage { get; set; }

        /// <summary>The best bonus of the player's parties for the event, in percent.</summary>
        public int EventBonus { get; set; }

        public bool IsPaid { get; set; }
    }

    public sealed record Helper(string FollowCode, long At, int Damage);

    public int TotalDamage() => Fighters.Sum(static fighter => fighter.Damage);

    /// <summary>
    /// The raid's state. Its time is also up if the clock was set back to long before its discovery; otherwise the
    /// discoverer could find no other raid.
    /// </summary>
    public eRaidState StateAt(long now)
    {
        if (TotalDamage() >= Hp)
            return eRaidState.Defeated;
        return Math.Abs(now - FoundAt) >= RaidRules.Seconds ? eRaidState.TimeUp : Call;
    }

    public bool IsRunning(long now) => StateAt(now) < eRaidState.Defeated;

    public Fighter? Of(string followCode) => Fighters.Find(fighter => fighter.FollowCode == followCode);

    /// <summary>Whether a player has found the boss or hit it. Joining alone does not count.</summary>
    public bool HasTakenPart(string followCode) => followCode == Discoverer || Of(followCode) is { Damage: > 0 };

    public bool IsOwed(string followCode, long now) =>
        StateAt(now) == eRaidState.Defeated && HasTakenPart(followCode) && Of(followCode) is { IsPaid: false };

    public Fighter? MostValuable() => Fighters.MaxBy(static fighter => fighter.Damage);

    /// <summary>Takes a seat; null if all are taken.</summary>
    public Fighter? Join(string followCode)
    {
        if (Of(followCode) is { } seated)
            return seated;
        if (Fighters.Count >= Seats)
            return null;
        Fighters.Add(new() { FollowCode = followCode });
        return Fighters[^1];
    }

    /// <summary>
    /// Adds damage, up to the HP that the boss has left. So damage does not count twice if a game reports its last turn
    /// again at the end of the battle, because the first report has found the boss defeated.
    /// </summary>
    public void Strike(Fighter fighter, int damage, long now)
    {
        if (damage == 0 || !IsRunning(now))
            return;
        fighter.Damage += Math.Min(damage, Hp - TotalDamage());
        if (TotalDamage() == Hp)
            Victor = fighter.FollowCode;
    }

    /// <summary>Lets those residents join and strike whose time has come.</summary>
    public void Advance(long now)
    {
        foreach (var helper in Helpers.Where(helper => helper.At <= now).OrderBy(static helper => helper.At).ToList())
        {
            Helpers.Remove(helper);
            if (IsRunning(helper.At) && Join(helper.FollowCode) is { } fighter)
                Strike(fighter, helper.Damage, helper.At);
        }
    }
}
