using Nerith.Battle.Containers;

namespace Nerith.Battle;

/// <summary>
/// A change of one parameter by one skill, for a while. The list that holds it decides whether it raises or lowers.
/// </summary>
public sealed class Buff<TDuration> : IBuff where TDuration : ITurnBasedDuration, new()
{
    readonly TDuration duration = new();
    Permillage value;

    public int Id { get; private set; }
    public Permillage Value => duration.HasExpired ? Permillage.Zero : value;
    public IReadOnlyTurnBasedDuration Duration => duration;

    public bool Set(int id, int turn, Permillage value)
    {
        if (!duration.HasExpired && (this.value > value || duration.RemainingTurn > turn))
            return false;
        Id = id;
        this.value = value;
        duration.SetDuration(turn);
        duration.Begin();
        return true;
    }

    public void Reset()
    {
        Id = -1;
        value = Permillage.Zero;
        duration.Reset();
        duration.SetDuration(0);
    }

    public IDisposable Observe(ICharacterStatus source) => duration.Observe(source);

    public void Dispose() => duration.Dispose();
}

/// <summary>Raises or lowers a parameter for some turns.</summary>
public interface IBuff : ICharacterStatusObserver
{
    /// <summary>The skill that granted it; −1 once it was removed.</summary>
    int Id { get; }

    /// <summary>What the buff adds; zero once its turns have run out.</summary>
    Permillage Value { get; }

    IReadOnlyTurnBasedDuration Duration { get; }

    /// <summary>A running buff gives way only to one that is as strong and lasts as long.</summary>
    bool Set(int id, int turn, Permillage value);

    void Reset();
}

/// <summary>Whether a buff helps its holder.</summary>
public enum BuffCategory { Buff = 1, Debuff }

/// <summary>The buffs on one parameter.</summary>
public sealed class Buffs : IBuffs
{
    public List<IBuff> Buff { get; } = [];

    public IDisposable Observe(ICharacterStatus source) => Buff.ObserveAll(source);

    public void Dispose()
    {
        Subscription.DisposeAll(Buff);
        Buff.Clear();
    }
}

/// <summary>The buffs or the debuffs of one parameter. Entries stay when they have run out.</summary>
public interface IBuffs : ICharacterStatusObserver
{
    List<IBuff> Buff { get; }
}

/// <summary>Adds, counts and removes the buffs on a parameter.</summary>
public static class BuffsExtensions
{
    public static void Add(this IBuffs buffs, IBuff item) => buffs.Buff.Add(item);

    public static IEnumerable<IBuff> AsEnumerable(this IBuffs buffs) => buffs.Buff;

    public static int Count(this IBuffs buffs, Func<IBuff, bool> predicate) => buffs.Buff.Count(predicate);

    /// <summary>Whether one is running.</summary>
    public static bool Exists(this IBuffs buffs) =>
        buffs.Buff.Exists(static buff => buff.Id > 0 && !buff.Duration.HasExpired);

    public static IBuff? FirstOrDefault(this IBuffs buffs, Func<IBuff, bool> predicate) =>
        buffs.Buff.FirstOrDefaultEx(predicate);

    public static void ForEach(this IBuffs buffs, Action<IBuff> action) => buffs.Buff.ForEach(action);

    public static void Reset(this IBuffs? buffs) => buffs?.ForEach(static buff => buff.Reset());

    /// <summary>What the buffs add that last for more than so many actions of their holder.</summary>
    internal static Permillage Sum(this IBuffs buffs, int actions)
    {
        var sum = Permillage.Zero;
        foreach (var buff in buffs.Buff)
            if (actions == 0 || buff.Duration.RemainingTurn > actions)
                sum += buff.Value;
        return sum;
    }
}
