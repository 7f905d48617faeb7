namespace Nerith.Battle;

/// <summary>Questions about units, skills and commands that no rule asks.</summary>
public static class UnusedQueries
{
    /// <summary>Whether this set's value is the greater.</summary>
    public static bool CompareParamByType(this IParams source, IParams next, eStatusType param) =>
        source.GetParamByType(param).CompareTo(next.GetParamByType(param)) > 0;

    public static IEnumerable<IParam> AsAllEnumerable(this IParams source) => source.All;

    public static bool GetHasBuff(this IParams source) =>
        source.AsEnumerable().Any(static param => param.Buffs.Exists());

    /// <summary>The resistances that are buffed.</summary>
    public static IEnumerable<IParam> GetResistByUp(this IParams source) =>
        source.AsResistEnumerable().Where(static param => param.Buffs.Exists());

    /// <summary>The main parameters that are debuffed.</summary>
    public static IEnumerable<IParam> GetResistByDown(this IParams source) =>
        source.AsEnumerable().Where(static param => param.Debuffs.Exists());

    public static bool IsAllOpponent(this ISkillEffect effect) =>
        effect is { Range: SkillEffectRangeType.All, Target: SkillEffectTargetType.Opponent };

    public static bool IsAllProponentNotSPRecover(this ISkillEffect effect) =>
        effect is { Range: SkillEffectRangeType.All, Target: SkillEffectTargetType.Proponent } &&
        effect.Type != SkillEffectType.SPRecover;

    public static bool IsProponentSelectable(this SkillTargetType type) => type == SkillTargetType.ProponentSelect;

    /// <summary>The living that may act; each enumeration asks their states again.</summary>
    public static IEnumerable<ICharacterStatus> GetActiveCharacters(this IEnumerable<ICharacterStatus> source) =>
        source.GetIsAliveCharacters().Where(static unit => unit.Actionability());

    public static IEnumerable<ICharacterStatus> GetInActiveCharacters(this IEnumerable<ICharacterStatus> source) =>
        source.GetIsAliveCharacters().Where(static unit => unit.NotActionability());

    public static StateType GetStateType(this IState? value) => value?.Type ?? StateType.None;

    /// <summary>Whether or not the number names a member.</summary>
    public static T IntToEnum<T>(this int value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), value);

    public static SerialViewCommand ToSerialViewCommand(this IEnumerable<IViewCommand> source) => new([.. source]);
}
