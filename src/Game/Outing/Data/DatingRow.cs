using Nerith.Api.DataReward;

namespace Nerith.Date;

/// <summary>A row of the outings' tables that may be missing: then its numbers are 0, its texts and lists empty.</summary>
public abstract class DatingRow<T>(T? row) where T : class
{
    protected T? Row => row;

    public override string ToString() => row?.ToString() ?? "null";
}

/// <summary>A row that names rewards, each in a place of its own; an empty place has none.</summary>
public abstract class DatingRewardRow<T>(T? row, Func<T, Reward[]> slots) : DatingRow<T>(row) where T : class
{
    readonly Lazy<Reward[]> slots = new(() => row is null ? [] : slots(row));
    IReadOnlyList<Reward>? rewards;

    public Reward? Reward1 => Slot(0);
    public Reward? Reward2 => Slot(1);

    public IReadOnlyList<Reward> Rewards => rewards ??= [.. slots.Value.Named()];

    protected Reward? Slot(int place) => slots.Value.Skip(place).Take(1).Named().FirstOrDefault();
}
