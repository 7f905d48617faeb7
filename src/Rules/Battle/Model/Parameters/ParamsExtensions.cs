/*
 * Looks up parameters by status, state or element, and resets, counts or switches what modifies
 * them. Lookups by status and the split into main parameters and resistances rest on the order of
 * the list of all parameters. Bulk work on buffs goes through one iterator over the main
 * parameters, so buffs on resistances stay as they are.
 */
namespace Nerith.Battle;

/// <summary>Finds and groups parameters. Whatever resets or counts buffs looks at the main parameters only.</summary>
public static class ParamsExtensions
{
    /// <summary>
    /// Serves as a count, which holds only while the number of RSP equals the entries of All up to
    /// and including RSP, that is 10.
    /// </summary>
    const int MainCount = (int)eStatusType.RSP;

    /// <summary>
    /// The place is the distance from MaxHP: PATK comes right after it and so is All[1].
    /// </summary>
    public static IParam GetParamByType(this IParams source, eStatusType param) =>
        param is >= eStatusType.MaxHP and <= eStatusType.RES
            ? source.All[param - eStatusType.MaxHP]
            : throw Unknown.Value(param);

    public static IParam<Permillage> GetResistByType(this IParams source, StateType stateType) => stateType switch
    {
        StateType.None => source.RES,
        StateType.Poison => source.Poison,
        StateType.Burn => source.Burn,
        StateType.Stun => source.Stun,
        StateType.Sleep => source.Sleep,
        StateType.Freeze => source.Freeze,
        StateType.SkillSeal => source.SealedSkill,
        StateType.SPPoison => source.SPPoison,
        StateType.Paralyze => source.Paralyze,
        _ => throw Unknown.Value(stateType)
    };

    public static IParam<Permillage> GetResistByType(this IParams source, eElementType element) => element switch
    {
        eElementType.Fire => source.Fire,
        eElementType.Water => source.Water,
        eElementType.Earth => source.Earth,
        eElementType.Wind => source.Wind,
        _ => throw Unknown.Value(element)
    };

    /// <summary>The main parameters.</summary>
    public static IEnumerable<IParam> AsEnumerable(this IParams source) => source.All.Take(MainCount);

    public static IEnumerable<IParam> AsResistEnumerable(this IParams source) => source.All.Skip(MainCount);

    /// <summary>
    /// Wind comes before Earth here, unlike in All, so places in the two do not match.
    /// </summary>
    public static IEnumerable<IParam> AsElementEnumerable(this IParams source) =>
        [source.Fire, source.Water, source.Wind, source.Earth];

    /// <summary>
    /// Ends with the general RES and leaves out Void, which only AsResistEnumerable yields.
    /// </summary>
    public static IEnumerable<IParam> AsStateEnumerable(this IParams source) =>
    [
        source.Sleep, source.Poison, source.Stun, source.Freeze, source.Burn, source.SPPoison, source.SealedSkill,
        source.Paralyze, source.RES
    ];

    /// <summary>
    /// Anything other than Buff gives the debuffs; Sides therefore checks the category first.
    /// </summary>
    public static IBuffs Side(this IParam param, BuffCategory category) =>
        category == BuffCategory.Buff ? param.Buffs : param.Debuffs;

    public static void ResetAllBuffDebuff(this IParams source)
    {
        source.ResetAllBuff();
        source.ResetAllDebuff();
    }

    public static void ResetAllBuff(this IParams source) => source.ResetAllBuffByCategory(BuffCategory.Buff);

    public static void ResetAllDebuff(this IParams source) => source.ResetAllBuffByCategory(BuffCategory.Debuff);

    /// <summary>
    /// Entries stay in their lists, emptied and expired, and no OnExpired is raised.
    /// </summary>
    public static void ResetAllBuffByCategory(this IParams source, BuffCategory category)
    {
        foreach (var buffs in source.Sides(category))
            buffs.Reset();
    }

    /// <summary>
    /// Counts running entries, not parameters: two on PATK and one on SPD make 3.
    /// </summary>
    public static int GetBuffCountByCategory(this IParams source, BuffCategory category) =>
        source.Sides(category).Sum(static buffs => buffs.Count(static buff => !buff.Duration.HasExpired));

    public static bool GetHasDebuff(this IParams source) =>
        source.Sides(BuffCategory.Debuff).Any(BuffsExtensions.Exists);

    /// <summary>
    /// Changes the value of points only, since rates ignore passives. Turns go on counting while a
    /// passive is off.
    /// </summary>
    public static void ActivatePassive(this IParams source, SkillPassiveEffectType type, bool isActive)
    {
        foreach (var param in source.AsEnumerable())
            param.Passives.ForEach(passive => passive.SetActive(type, isActive));
    }

    static IEnumerable<IBuffs> Sides(this IParams source, BuffCategory category)
    {
        // An unknown category yields nothing, so a reset does nothing and a count is 0.
        if (category is BuffCategory.Buff or BuffCategory.Debuff)
            for (var i = 0; i < MainCount; i++)
                yield return source.All[i].Side(category);
    }
}
