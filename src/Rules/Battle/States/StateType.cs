namespace Nerith.Battle;

/// <summary>The states that a unit can be in.</summary>
public enum StateType
{
    None,

    [EnumLabel("消費SP減少")] SPSaving = 1001,
    [EnumLabel("身代わり")] Sacrifice,
    [EnumLabel("バリア")] Barrier,
    [EnumLabel("吸収")] Absorption,
    [EnumLabel("カウンター")] CounterAttack,
    [EnumLabel("反射")] Reflection,
    [EnumLabel("自然回復")] Regenerate,
    [EnumLabel("SP自然回復")] SPRegenerate,
    [EnumLabel("全反射")] ReflectAll,

    [EnumLabel("毒")] Poison = 2001,
    [EnumLabel("火傷")] Burn,
    [EnumLabel("スタン")] Stun,
    [EnumLabel("睡眠")] Sleep,
    [EnumLabel("凍結")] Freeze,
    [EnumLabel("スキル封じ")] SkillSeal,
    [EnumLabel("回復量減少")] RecoverSaving,
    [EnumLabel("SP毒")] SPPoison,
    [EnumLabel("麻痺")] Paralyze,
    [EnumLabel("挑発")] Provoke
}

/// <summary>Whether a state is good or bad for its holder.</summary>
public enum StateCategory { Good = 1, Bad }

/// <summary>Groups the states.</summary>
public static class StateTypeExtensions
{
    /// <summary>
    /// Whether a state is good or bad for its holder. Provoking is good, though its number lies among the bad.
    /// </summary>
    public static StateCategory GetStateCategory(this StateType value) =>
        value is >= StateType.Poison and <= StateType.Paralyze ? StateCategory.Bad : StateCategory.Good;

    /// <summary>Whether its holder throws blows back.</summary>
    public static bool IsWall(this StateType value) => value is StateType.CounterAttack or StateType.Reflection or StateType.ReflectAll;
}
