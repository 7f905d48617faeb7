/*
 * Turns what is at work on a unit into a flat list of icon keys with turns and values, and words
 * each entry. On filters what All gathers from the unit's parameters, states and resistances, and
 * BuffRow draws the result in that order. Description then works from the key alone to choose its
 * wording, so its arms depend on which field of the key is set, and on their order: the element
 * arm matches any key without a parameter that the state arms have let through.
 */
using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>A buff, a debuff, a state or a change of resistance that a unit has now.</summary>
/// <param name="SealedSkills">The kind of skills that a seal keeps a unit from using.</param>
public readonly record struct RunningEffect(
    BuffIconKey Key, int Turns, Permillage Value = default, SkillCategory SealedSkills = default)
{
    /// <summary>The description in two lines: the kind, and what the effect does.</summary>
    public string Description => Key switch
    {
        { StateType: not StateType.None } => $"状態変化　{Key.StateType.ToLabel()}\n{StateEffect}",
        { StateResistType: not StateType.None } => $"耐性\n{Key.StateResistType.ToLabel()} {Change(Math.Abs(Value.Percentage))}",
        { CharacterStatusParam: eStatusType.RES } => $"耐性\n状態異常 {Change(Math.Abs(Value.Percentage))}",
        { CharacterStatusParam: eStatusType.None } =>
            $"属性耐性\n{MasterData.GetElementTypeName(Key.ElementResistType)} {Change(Math.Abs(Value.Percentage))}",
        _ => $"{(Key.Good ? "バフ" : "デバフ")}\n{ParameterName} {Change(Value.Percentage)}"
    };

    string ParameterName => MasterData.GetStatusTypeName(Key.CharacterStatusParam, japanese: true);

    /// <summary>
    /// All effects on a unit: for each parameter its buffs and debuffs, then the states, then the resistances to elements
    /// and states.
    /// </summary>
    public static IEnumerable<RunningEffect> On(ICharacterStatus unit) =>
        All(unit).Where(static one => !one.Duration.HasExpired).Select(static one => one.Effect);

    /// <summary>
    /// The duration travels beside each effect because the record keeps only the turns, while On
    /// needs HasExpired. The order matters to BuffRow: with 5 columns and 2 lines, 12 effects show
    /// the first 9 and "+3", so what is yielded last is hidden first.
    /// </summary>
    static IEnumerable<(RunningEffect Effect, IReadOnlyTurnBasedDuration Duration)> All(ICharacterStatus unit)
    {
        foreach (var parameter in unit.Params.AsEnumerable())
        {
            // Buffs are not summed: two on one parameter give two entries, each with its own
            // turns.
            foreach (var buff in parameter.Buffs.AsEnumerable())
                yield return Of(BuffIconKey.Create(parameter.Type, good: true), buff.Duration, buff.Value);
            foreach (var debuff in parameter.Debuffs.AsEnumerable())
                yield return Of(BuffIconKey.Create(parameter.Type, good: false), debuff.Duration, debuff.Value);
        }
        // States pass no value, and Description prints none for them. Only a SkillSeal brings a
        // skill category, which StateEffect puts into its text.
        foreach (var state in unit.States.GetStates())
            yield return Of(BuffIconKey.Create(state.Type), state.Duration,
                sealedSkills: state is SkillSeal seal ? seal.SkillCategory : default);
        // The sign of the value decides Good, and zero counts as not good.
        foreach (var resist in unit.Resists.AsElementEnumerable())
            yield return Of(BuffIconKey.Create((eElementType)resist.Type, resist.Value > Permillage.Zero), resist.Duration, resist.Value);
        // A resistance to StateType.None becomes a key for the parameter RES, which Description
        // words as resistance to all ailments.
        foreach (var resist in unit.Resists.AsStateEnumerable())
            yield return Of(BuffIconKey.Create((StateType)resist.Type, resist.Value > Permillage.Zero), resist.Duration, resist.Value);

        // Copies RemainingTurn at the moment of enumeration, so an effect already handed out
        // doesn't count down with its duration.
        static (RunningEffect, IReadOnlyTurnBasedDuration) Of(
            BuffIconKey key, IReadOnlyTurnBasedDuration duration, Permillage value = default, SkillCategory sealedSkills = default) =>
            (new(key, duration.RemainingTurn, value, sealedSkills), duration);
    }

    /// <summary>
    /// A state without an arm here gets an empty second line under its label.
    /// </summary>
    string StateEffect => Key.StateType switch
    {
        StateType.SPSaving => "スキルを使っても、SPがいくらか残る",
        StateType.Sacrifice => "味方への攻撃を代わりに受ける",
        StateType.Barrier => "受けるダメージが減る",
        StateType.Absorption => "与えたダメージに応じてHPが回復する",
        StateType.CounterAttack => "スキルを受けず、物理攻撃で反撃する",
        StateType.Reflection => "スキルを受けず、魔法攻撃で反撃する",
        StateType.ReflectAll => "攻撃もスキルも受けずに反撃する",
        StateType.Regenerate => "行動順が来るたびにHPが回復する",
        StateType.SPRegenerate => "行動順が来るたびにSPが回復する",
        StateType.Poison or StateType.Burn => "行動順が来るたびにHPが減る",
        StateType.Stun or StateType.Freeze => "行動できない",
        StateType.Sleep => "攻撃を受けるまで行動できない",
        StateType.SkillSeal => $"{CharaMenuUtility.GetSkillCategoryEnglishText((int)SealedSkills)}スキルを使えない",
        StateType.RecoverSaving => "HPの回復量が減る",
        StateType.SPPoison => "行動順が来るたびにSPが減る",
        StateType.Paralyze => "行動できないことがある",
        StateType.Provoke => "敵の攻撃を引きつける",
        _ => ""
    };

    /// <summary>
    /// The word gives the direction, so resistances pass an absolute number: -20 percent has Good
    /// false and reads "20％ダウン".
    /// </summary>
    string Change(int percent) => $"{percent}％{(Key.Good ? "アップ" : "ダウン")}";
}
