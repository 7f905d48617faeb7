using Nerith.Api.DataReward;

namespace Nerith.Date;

/// <summary>
/// Wraps a row of an outing table. If the row is missing, numbers are 0, and texts and lists are empty.
/// </summary>
public abstract class DatingRow<T>(T? row) where T : class
{
    protected T? Row => row;

    public override string ToString() => row?.ToString() ?? "null";
}

/// <summary>A row with numbered slots for rewards, some of which may be empty.</summary>
public abstract class DatingRewardRow<T>(T? row, Func<T, Reward[]> slots) : DatingRow<T>(row) where T : class
{
    readonly Lazy<Reward[]> slots = new(() => row is null ? [] : slots(row));
    IReadOnlyList<Reward>? rewards;

    public Reward? Reward1 => Slot(0);
    public Reward? Reward2 => Slot(1);

    public IReadOnlyList<Reward> Rewards => rewards ??= [.. slots.Value.Named()];

    protected Reward? Slot(int number) => slots.Value.Skip(number).Take(1).Named().FirstOrDefault();
}
