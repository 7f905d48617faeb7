/*
 * Holds one timed resistance for each of four elements and eight states of a unit, and finds,
 * lists, filters and resets them. The objects are made once with their owner and then changed in
 * place through Set and Reset, so a reference taken from a lookup stays current. Observing,
 * disposing, resetting and filtering all go through the combined list in the extensions; a
 * resistance missing from that list would be skipped by all four.
 */
namespace Nerith.Battle;

/// <summary>All resistances of a unit.</summary>
public sealed class Resists : IResists
{
    public IResist Fire { get; } = Against(eElementType.Fire);
    public IResist Water { get; } = Against(eElementType.Water);
    public IResist Earth { get; } = Against(eElementType.Earth);
    public IResist Wind { get; } = Against(eElementType.Wind);
    public IResist Stun { get; } = Against(StateType.Stun);
    public IResist Freeze { get; } = Against(StateType.Freeze);
    public IResist Sleep { get; } = Against(StateType.Sleep);
    public IResist Poison { get; } = Against(StateType.Poison);
    public IResist Burn { get; } = Against(StateType.Burn);
    public IResist SPPoison { get; } = Against(StateType.SPPoison);
    public IResist SealedSkill { get; } = Against(StateType.SkillSeal);
    /// <summary>
    /// Its Type is the number of StateType.None, not of Paralyze; the lookup by state leads both
    /// here.
    /// </summary>
    public IResist RES { get; } = Against(StateType.None);

    public IDisposable Observe(ICharacterStatus source) => this.AsEnumerable().ObserveAll(source);

    public void Dispose() => Subscription.DisposeAll(this.AsEnumerable());

    /// <summary>
    /// The argument's enum type picks the overload, and both give the same kind of duration,
    /// EndOfAction.
    /// </summary>
    static ElementResist<EndOfAction> Against(eElementType element) => new(element);

    static StateResist<EndOfAction> Against(StateType state) => new(state);
}

/// <summary>A unit's timed resistances, which count its own actions.</summary>
public interface IResists : ICharacterStatusObserver
{
    IResist Fire { get; }
    IResist Water { get; }
    IResist Earth { get; }
    IResist Wind { get; }
    IResist Stun { get; }
    IResist Freeze { get; }
    IResist Sleep { get; }
    IResist Poison { get; }
    IResist Burn { get; }
    IResist SPPoison { get; }
    IResist SealedSkill { get; }

    /// <summary>Against paralysis.</summary>
    IResist RES { get; }
}

/// <summary>Finds a resistance by its element or state.</summary>
public static class ResistsExtensions
{
    public static IResist GetResistByType(this IResists resists, eElementType element) => element switch
    {
        eElementType.Fire => resists.Fire,
        eElementType.Water => resists.Water,
        eElementType.Earth => resists.Earth,
        eElementType.Wind => resists.Wind,
        _ => throw Unknown.Value(element)
    };

    /// <summary>
    /// A state without a resistance of its own throws instead of counting as zero.
    /// </summary>
    public static IResist GetResistByType(this IResists resists, StateType stateType) => stateType switch
    {
        StateType.None or StateType.Paralyze => resists.RES,
        StateType.Poison => resists.Poison,
        StateType.Burn => resists.Burn,
        StateType.Stun => resists.Stun,
        StateType.Sleep => resists.Sleep,
        StateType.Freeze => resists.Freeze,
        StateType.SkillSeal => resists.SealedSkill,
        StateType.SPPoison => resists.SPPoison,
        _ => throw Unknown.Value(stateType)
    };

    /// <summary>
    /// Normal has no resistance object and the lookup would throw for it, so it is answered with
    /// zero first.
    /// </summary>
    public static Permillage RateResistByType(this IResists resists, eElementType element) =>
        element == eElementType.Normal ? Permillage.Zero : resists.GetResistByType(element).Value;

    /// <summary>
    /// Builds a new array at each call, elements before states, but holding the unit's own
    /// resistance objects.
    /// </summary>
    public static IResist[] AsEnumerable(this IResists resists) =>
        [.. resists.AsElementEnumerable(), .. resists.AsStateEnumerable()];

    /// <summary>
    /// Wind comes before Earth here, unlike in the properties, so don't take an index for an
    /// element's number.
    /// </summary>
    public static IResist[] AsElementEnumerable(this IResists resists) =>
        [resists.Fire, resists.Water, resists.Wind, resists.Earth];

    public static IResist[] AsStateEnumerable(this IResists resists) =>
        [resists.Stun, resists.Freeze, resists.Sleep, resists.Poison, resists.Burn, resists.SPPoison, resists.SealedSkill,
            resists.RES];

    /// <summary>
    /// The filter runs when the result is enumerated, not at the call: a rate of 200 that expires
    /// in between is left out, as its Value is then zero.
    /// </summary>
    public static IEnumerable<IResist> GetResistByUp(this IResists resists) =>
        resists.AsEnumerable().Where(static resist => resist.Value > Permillage.Zero);

    /// <summary>The weaknesses, and all that are not running.</summary>
    public static IEnumerable<IResist> GetResistByDown(this IResists resists) =>
        resists.AsEnumerable().Where(static resist => resist.Value <= Permillage.Zero);

    public static void ResetAll(this IResists resists)
    {
        foreach (var resist in resists.AsEnumerable())
            resist.Reset();
    }
}
