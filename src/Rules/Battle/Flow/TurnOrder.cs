namespace Nerith.Battle;

/// <summary>
/// The units that have yet to act in a turn. The fastest is next, by the speeds of that moment; equals keep their order.
/// </summary>
sealed class TurnOrder
{
    readonly List<Entry> waiting = [];

    public bool IsEmpty => waiting.Count == 0;

    /// <summary>
    /// The units in the order in which they will act, if no speed changes. An enemy whose streak of actions has begun comes once for each
    /// that is left. This sorts a copy: if looking sorted the list itself, it would change who comes first among equals.
    /// </summary>
    public IEnumerable<ICharacterStatus> Ahead => waiting.OrderByDescending(static entry => entry.Unit.Params.SPD.Value)
        .SelectMany(static entry => Enumerable.Repeat(entry.Unit, entry.ActionsLeft ?? 1));

    /// <summary>Everybody is in the order, the fallen too: they may be raised before their turn comes.</summary>
    public void Begin(IReadOnlyList<ICharacterStatus> units)
    {
        Clear();
        for (var i = 0; i < units.Count; i++)
            waiting.Add(new(units[i]));
    }

    public void Clear() => waiting.Clear();

    /// <summary>Takes the next unit. An enemy in a streak of actions stays the first until the last of them.</summary>
    public ICharacterStatus Pick()
    {
        SortBySpeed();
        var next = waiting[0];
        var actions = next.ActionsLeft ?? DrawActions(next.Unit);
        if (actions > 1)
            waiting[0] = next with { ActionsLeft = actions - 1 };
        else
            waiting.RemoveAt(0);
        return next.Unit;
    }

    /// <summary>Gives a unit back the action that an assist took for it.</summary>
    public void PutBack(ICharacterStatus unit) => waiting.Insert(0, new(unit));

    static int DrawActions(ICharacterStatus unit) =>
        unit.EnemyPassive is { type: SkillEnemyPassiveEffectType.MultiAction, values: [var streak, var percent, ..] } &&
        !unit.LosesTurn() && new Permillage(percent * 10).Draw(unit.Random) ? streak : 1;

    /// <summary>
    /// Sorts the units by speed. Insertion sort keeps the order of equals, and is quick for a list that is nearly
    /// sorted.
    /// </summary>
    void SortBySpeed()
    {
        for (var sorted = 0; sorted < waiting.Count; sorted++)
        {
            var entry = waiting[sorted] with { Speed = waiting[sorted].Unit.Params.SPD.Value };
            var at = sorted;
            for (; at > 0 && waiting[at - 1].Speed < entry.Speed; at--)
                waiting[at] = waiting[at - 1];
            waiting[at] = entry;
        }
    }

    /// <param name="ActionsLeft">Null until the unit is first picked.</param>
    readonly record struct Entry(ICharacterStatus Unit, int Speed = 0, int? ActionsLeft = null);
}
