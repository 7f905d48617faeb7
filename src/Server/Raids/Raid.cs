namespace Nerith.Server;

/// <summary>
/// A boss that one player has found and many fight. It belongs to the realm; every player's damage is added up here, and those who
/// took part are paid once each.
/// </summary>
[State("raid")]
sealed class Raid
{
    public int Id { get; init; }

    /// <summary>The row of its boss.</summary>
    public int BattleId { get; init; }

    public string Discoverer { get; init; } = "";
    public long FoundAt { get; init; }
    public int Hp { get; init; }
    public int Seats { get; init; }

    /// <summary>Whom the discoverer has asked for help.</summary>
    public eRaidState Call { get; set; }

    /// <summary>The first to come is the first.</summary>
    public List<Fighter> Fighters { get; init; } = [];

    /// <summary>Who has dealt the last blow.</summary>
    public string Victor { get; set; } = "";

    /// <summary>Residents on their way.</summary>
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

    /// <summary>Its time is also up when the clock was set back to long before its discovery: its finder could find no other.</summary>
    public eRaidState StateAt(long now) =>
        TotalDamage() >= Hp ? eRaidState.Defeated : Math.Abs(now - FoundAt) >= RaidRules.Seconds ? eRaidState.TimeUp : Call;

    public bool IsRunning(long now) => StateAt(now) < eRaidState.Defeated;

    public Fighter? Of(string followCode) => Fighters.Find(fighter => fighter.FollowCode == followCode);

    /// <summary>Finding the boss counts as much as hitting it; only looking on does not.</summary>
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
    /// What goes beyond the boss's last HP does not count. So neither does damage that a game reports once more at the end of its
    /// battle, because its report of the last turn has found the boss defeated.
    /// </summary>
    public void Strike(Fighter fighter, int damage, long now)
    {
        if (damage == 0 || !IsRunning(now))
            return;
        fighter.Damage += Math.Min(damage, Hp - TotalDamage());
        if (TotalDamage() == Hp)
            Victor = fighter.FollowCode;
    }

    /// <summary>Lets the residents fight whose time has come.</summary>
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
