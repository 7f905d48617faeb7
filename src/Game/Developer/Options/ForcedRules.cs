/*
 * Bends the rules of a battle through delegates on its units. Switching on any rule makes Watch
 * follow the frames, and Follow adds the delegates whenever the battle's status is a new one. They
 * read the switches when called, so a change takes effect at once, and with all switches off those
 * that remain alter nothing.
 */
using Nerith.Battle;

namespace Nerith;

/// <summary>Changes the rules of the battles in this game for as long as a developer wants.</summary>
sealed class ForcedRules
{
    const int Tenfold = 10, MostDamage = 99999;

    IDisposable? watch;
    IBattleStatus? wave;

    public bool SparesFriends
    {
        get;
        set
        {
            // Has to come before Watch, which reads the properties to see whether any rule is
            // left.
            field = value;
            Watch(value);
        }
    }

    public bool SparesEnemies
    {
        get;
        set
        {
            field = value;
            Watch(value);
        }
    }

    public bool IsTenfold
    {
        get;
        set
        {
            field = value;
            Watch(value);
        }
    }

    /// <summary>Whether enemies skip their turns.</summary>
    public bool HoldsEnemies
    {
        get;
        set
        {
            field = value;
            Watch(value);
        }
    }

    /// <summary>Follows the battle while anything is forced, because each wave brings new units.</summary>
    void Watch(bool isWanted)
    {
        if (isWanted)
            watch ??= GameFrames.Every.Subscribe(_ => Follow());
        else if (!SparesFriends && !SparesEnemies && !IsTenfold && !HoldsEnemies)
        {
            watch?.Dispose();
            watch = null;
        }
    }

    void Follow()
    {
        var now = Scenes.FindFirst<BattleManager>()?.Context?.Status;
        // Keeps the delegates from being added twice to the same units.
        if (now == wave)
            return;
        wave = now;
        foreach (var enemy in now?.Enemies.Statuses ?? [])
            enemy.Delegates.GetActionability.Add((ref bool canAct) =>
            {
                // Can take a turn away but never grant one.
                canAct &= !HoldsEnemies;
                return ViewCommand.Null;
            });
        foreach (var unit in now?.Characters ?? [])
            unit.Delegates.GetDamageApplied.Add((ICharacterStatus user, SkillType _, int _, ref int damage) =>
            {
                damage = Change(user.Team, unit.Team, damage);
                return ViewCommand.Null;
            });
    }

    int Change(Team from, Team to, int damage)
    {
        // Sparing goes before tenfold. Otherwise a friend's 300 becomes 3000, and 12000 stops at
        // 99999.
        if (to == Team.Friend ? SparesFriends : SparesEnemies)
            return 0;
        return IsTenfold && from == Team.Friend ? Math.Min(damage * Tenfold, MostDamage) : damage;
    }
}
