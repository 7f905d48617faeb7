namespace Nerith.Battle.UI;

/// <summary>A buff, a debuff, a state or a change of resistance that lies on a unit now.</summary>
public readonly record struct RunningEffect(BuffIconKey Key, int Turns, Permillage Value = default)
{
    /// <summary>Two lines: its kind, and what it does.</summary>
    public string Description => Key switch
    {
        { StateType: not StateType.None } => $"状態変化\n{Label(Key.StateType)}",
        { StateResistType: not StateType.None } => $"耐性\n{Label(Key.StateResistType)} {Change(Math.Abs(Value.Percentage))}",
        { CharacterStatusParam: eStatusType.None } => $"属性耐性\n{Key.ElementResistType} {Change(Math.Abs(Value.Percentage))}",
        _ => $"{(Key.Good ? "バフ" : "デバフ")}\n{Key.CharacterStatusParam} {Change(Value.Percentage)}"
    };

    /// <summary>Each parameter's buffs and then its debuffs, the states, and the resistances to elements and to states.</summary>
    public static IEnumerable<RunningEffect> On(ICharacterStatus unit) =>
        All(unit).Where(static effect => !effect.Duration.HasExpired)
            .Select(static effect => new RunningEffect(effect.Key, effect.Duration.RemainingTurn, effect.Value));

    static IEnumerable<(BuffIconKey Key, IDuration Duration, Permillage Value)> All(ICharacterStatus unit)
    {
        foreach (var parameter in unit.Params.AsEnumerable())
        {
            foreach (var buff in parameter.Buffs)
                yield return (BuffIconKey.Create(parameter.Type, good: true), buff.Duration, buff.Value);
            foreach (var debuff in parameter.Debuffs)
                yield return (BuffIconKey.Create(parameter.Type, good: false), debuff.Duration, debuff.Value);
        }
        foreach (var state in unit.States.GetStates())
            yield return (BuffIconKey.Create(state.Type), state.Duration, default);
        foreach (var resist in unit.Resists.AsElementEnumerable())
            yield return (BuffIconKey.Create(resist.Type, resist.Value > Permillage.Zero), resist.Duration, resist.Value);
        foreach (var resist in unit.Resists.AsStateEnumerable())
            yield return (BuffIconKey.Create(resist.Type, resist.Value > Permillage.Zero), resist.Duration, resist.Value);
    }

    static string Label(StateType state) => state switch
    {
        StateType.SPSaving => "消費SP減少",
        StateType.Sacrifice => "身代わり",
        StateType.Barrier => "バリア",
        StateType.Absorption => "吸収",
        StateType.CounterAttack => "カウンター",
        StateType.Reflection => "反射",
        StateType.Regenerate => "自然回復",
        StateType.SPRegenerate => "SP自然回復",
        StateType.ReflectAll => "全反射",
        StateType.Poison => "毒",
        StateType.Burn => "火傷",
        StateType.Stun => "スタン",
        StateType.Sleep => "睡眠",
        StateType.Freeze => "凍結",
        StateType.SkillSeal => "スキル封じ",
        StateType.RecoverSaving => "回復量減少",
        StateType.SPPoison => "SP毒",
        StateType.Paralyze => "麻痺",
        StateType.Provoke => "挑発",
        _ => $"{state}"
    };

    string Change(int percent) => $"{percent}％{(Key.Good ? "アップ" : "ダウン")}";
}
