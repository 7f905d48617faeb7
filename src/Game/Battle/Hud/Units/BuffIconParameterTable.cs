namespace Nerith.Battle.UI;

/// <summary>The table of icons for buffs, debuffs, states and resistances.</summary>
public sealed class BuffIconParameterTable : Component
{
    [Authored] public List<BuffIconEntry> BuffIcons { get; private set; } = [];

    public BuffIconEntry? GetBuffIcon(BuffIconKey key)
    {
        foreach (var entry in BuffIcons)
            if (entry.Key == key)
                return entry;
        return null;
    }
}

/// <summary>An icon: a sign on a background with one of the theme's styles.</summary>
[AuthoredRecord]
public sealed class BuffIconEntry
{
    [Authored] readonly eStatusType characterStatusParam = default;
    [Authored] readonly StateType stateType = default, stateResistType = default;
    [Authored] readonly eElementType elementResistType = default;
    [Authored] readonly bool good = false;

    [Authored] public string Sign { get; } = "";
    [Authored] public string Style { get; } = "";
    [Authored] public Color? Tint { get; }
    [Authored] public Color Ink { get; } = Color.White;

    public BuffIconKey Key => new(characterStatusParam, stateType, elementResistType, stateResistType, good);
}

/// <summary>
/// The key of an icon. One of the first four values is set; <see cref="Good"/> tells whether the effect helps the unit.
/// </summary>
public readonly record struct BuffIconKey(eStatusType CharacterStatusParam = default, StateType StateType = default,
    eElementType ElementResistType = default, StateType StateResistType = default, bool Good = false)
{
    public static BuffIconKey Create(StateType state) => new(StateType: state, Good: state.GetStateCategory() == StateCategory.Good);

    public static BuffIconKey Create(eStatusType parameter, bool good) => new(parameter, Good: good);

    public static BuffIconKey Create(eElementType resisted, bool good) => new(ElementResistType: resisted, Good: good);

    /// <summary>The key for the resistance to a state. <see cref="StateType.None"/> stands for all states.</summary>
    public static BuffIconKey Create(StateType resisted, bool good) => resisted == StateType.None
        ? Create(eStatusType.RES, good)
        : new(StateResistType: resisted, Good: good);

    /// <summary>The key for the effect of a passive skill. Null for effects without an icon.</summary>
    public static BuffIconKey? Create(SkillPassiveEffectType passive) =>
        passive.GetIconByPassiveEffectType() is { } subject ? new(subject.Status, subject.State, subject.Element, Good: true) : null;
}
