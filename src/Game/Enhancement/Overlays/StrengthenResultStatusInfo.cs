using static System.FormattableString;

namespace Nerith.UI;

/// <summary>A unit's statuses before an enhancement; those that have changed count up beside them, one after another.</summary>
public sealed class StrengthenResultStatusInfo : Component
{
    /// <summary>Seconds until the first row begins, and from one to the next.</summary>
    const float FirstDelay = 0.3f, Stagger = 0.1f;

    public void SetGrowStatus<T>(UnitData<T> unit, int level) where T : class
    {
        var (before, after) = (unit.GetParam(unit.Level), unit.GetParam(level));
        var delay = FirstDelay;
        foreach (var row in Node.AllBelow<ResultStatusRow>(inactive: true))
            if (row.Show(before, after, delay))
                delay += Stagger;
    }
}

public sealed class ResultStatusRow : Component
{
    const float CountSeconds = 0.6f;

    [Authored] readonly eStatusType status = default;
    [Authored] readonly Text before = null!, after = null!;
    [Authored] readonly Scenode arrow = null!;

    /// <returns>Whether there is anything to count.</returns>
    public bool Show(UnitStatus was, UnitStatus now, float delay)
    {
        var from = was.GetParam(status);
        var to = now.GetParam(status);
        before.Value = after.Value = was.IsInit ? Invariant($"{from:N0}") : " - ";
        arrow.ActiveSelf = after.Node.ActiveSelf = from != to;
        if (from != to)
            Tween.Value(from, to, CountSeconds, value => after.Value = Invariant($"{value:N0}")).Delay(delay).For(this);
        return from != to;
    }
}
