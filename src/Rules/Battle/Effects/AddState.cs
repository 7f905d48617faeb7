/*
 * Turns a skill effect into a state on a unit. Execute turns away the dead, then Add picks the arm
 * for the state's type and reads that state's numbers out of the effect's values. Each arm calls a
 * static method that builds the state, and all of these end in Hold, which hands it to the unit
 * that bears it. The static methods can also be called without an effect, and they check neither
 * for the dead nor for resistances.
 */
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// Puts a unit in a state. Values: the state; for a bad one, its chance; then the state's own numbers.
/// </summary>
public sealed class AddState(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    /// <summary>
    /// The whole in thousandths. Hold falls back on it when no chance is given, as for states such
    /// as Barrier or Regenerate.
    /// </summary>
    public const int Certain = 1000;

    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        // This comes before IsGrant is set, so a command with a dead user or target leaves the
        // result untouched.
        if (target.IsDead() || user.IsDead())
            return ViewCommand.Null;
        // Set before the state is tried, and not changed by what Add returns.
        result.IsGrant = true;
        // Add runs while this list is being built, so the state has been handed over before the
        // view command is played. The voice is included whatever Add returns.
        return new ParallelViewCommand { Add((StateType)effect.Values[0], effect.Turn, effect.Values), Voice(voiceTag) };
    }

    public static IViewCommand AddStateSPSavingImmediately(ICharacterStatus target, int turn, int cutRate) =>
        Hold(new SPSaving(target, turn, cutRate));

    /// <summary>Gives the user a state that protects the target.</summary>
    public static IViewCommand AddStateSacrificeImmediately(ICharacterStatus target, ICharacterStatus user, int turn) =>
        Hold(new Sacrifice(user, turn, target));

    public static IViewCommand AddStateBarrierImmediately(ICharacterStatus target, int turn, int rate, int fix, bool isSoft = false) =>
        Hold(new Barrier(target, turn, rate, fix, isSoft));

    public static IViewCommand AddStateAbsorptionImmediately(ICharacterStatus target, int turn, int rate, int max) =>
        Hold(new Absorption(target, turn, rate, max));

    /// <summary>
    /// This state comes from Create instead of a constructor. If that yields null, Hold adds
    /// nothing and returns ViewCommand.Null.
    /// </summary>
    public static IViewCommand AddStateCounterAttackImmediately(
        ICharacterStatus target, int turn, int rate, DurationType durationType) =>
        Hold(CounterAttack.Create(target, turn, rate, durationType));

    public static IViewCommand AddStateReflectionImmediately(
        ICharacterStatus target, int turn, int rate, DurationType durationType) =>
        Hold(Reflection.Create(target, turn, rate, durationType));

    public static IViewCommand AddStateReflectAllImmediately(
        ICharacterStatus target, int turn, int rate, DurationType durationType) =>
        Hold(ReflectAll.Create(target, turn, rate, durationType));

    public static IViewCommand AddStateRegenerateImmediately(ICharacterStatus target, int turn, int hp) =>
        Hold(new Regenerate(target, turn, hp));

    public static IViewCommand AddStateSPRegenerateImmediately(ICharacterStatus target, int turn, int sp) =>
        Hold(new SPRegenerate(target, turn, sp));

    /// <summary>
    /// The target here is the one who bears the state; Add passes the user, not the unit that the
    /// skill is aimed at.
    /// </summary>
    public static IViewCommand AddStateProvokeImmediately(ICharacterStatus target, int turn, int rate) =>
        Hold(new Provoke(target, turn, rate));

    /// <summary>
    /// The chance is used as given: resistances have to be subtracted beforehand, as Chance does
    /// for Add.
    /// </summary>
    public static IViewCommand AddStatePoisonImmediately(
        ICharacterStatus target, ICharacterStatus user, int turn, DamageType type, int damage, int rateAddState = Certain) =>
        Hold(new Poison(target, user, turn, type, damage), rateAddState);

    public static IViewCommand AddStateBurnImmediately(
        ICharacterStatus target, ICharacterStatus user, int turn, int rate, int rateAddState = Certain) =>
        Hold(new Burn(target, user, turn, rate), rateAddState);

    public static IViewCommand AddStateSPPoisonImmediately(
        ICharacterStatus target, ICharacterStatus user, int turn, DamageType type, int damage, int numType,
        int rateAddState = Certain) =>
        Hold(new SPPoison(target, user, turn, type, damage, numType), rateAddState);

    public static IViewCommand AddStateStunImmediately(ICharacterStatus target, int turn, int rateAddState = Certain) =>
        Hold(new Stun(target, turn), rateAddState);

    /// <summary>
    /// The rate comes before the turn here, the other way round than in Paralyze or Burn. Both are
    /// ints, so the compiler won't notice a swap.
    /// </summary>
    public static IViewCommand AddStateSleepImmediately(
        ICharacterStatus target, int rate, int turn, int rateAddState = Certain) =>
        Hold(new Sleep(target, rate, turn), rateAddState);

    public static IViewCommand AddStateFreezeImmediately(ICharacterStatus target, int turn, int rateAddState = Certain) =>
        Hold(new Freeze(target, turn), rateAddState);

    public static IViewCommand AddStateSkillSealImmediately(
        ICharacterStatus target, int turn, SkillCategory category, int rateAddState = Certain) =>
        Hold(new SkillSeal(target, turn, category), rateAddState);

    public static IViewCommand AddStateParalyzeImmediately(
        ICharacterStatus target, int turn, int rate, int rateAddState = Certain) =>
        Hold(new Paralyze(target, turn, rate), rateAddState);

    /// <summary>
    /// The bearer is read from the state's Parent, so whoever builds the state decides who gets it.
    /// A null state or a null answer becomes ViewCommand.Null, which lets callers put the result
    /// straight into a list of commands.
    /// </summary>
    static IViewCommand Hold<T>(T? state, int chance = Certain) where T : State =>
        state?.Parent.States.AddState(state, chance) ?? ViewCommand.Null;

    /// <summary>
    /// The layout of values depends on the type. Barrier takes its rate from index 1, while Poison
    /// has its chance there and its own numbers from index 2. An array too short for its type
    /// throws, as does a type without an arm, so a new state needs both an arm and a fitting
    /// layout.
    /// </summary>
    IViewCommand Add(StateType type, int turn, int[] values)
    {
        return type switch
        {
            StateType.SPSaving => AddStateSPSavingImmediately(target, turn, cutRate: values[1]),
            StateType.Sacrifice => AddStateSacrificeImmediately(target, user, turn),
            StateType.Barrier => AddStateBarrierImmediately(target, turn, rate: values[1], fix: values[2], isSoft: values[3] > 0),
            StateType.Absorption => AddStateAbsorptionImmediately(target, turn, rate: values[1], max: values[2]),
            StateType.CounterAttack =>
                AddStateCounterAttackImmediately(target, turn, rate: values[1], (DurationType)values[2]),
            StateType.Reflection => AddStateReflectionImmediately(target, turn, rate: values[1], (DurationType)values[2]),
            StateType.ReflectAll => AddStateReflectAllImmediately(target, turn, rate: values[1], (DurationType)values[2]),
            StateType.Regenerate => AddStateRegenerateImmediately(target, turn, hp: values[1]),
            StateType.SPRegenerate => AddStateSPRegenerateImmediately(target, turn, sp: values[1]),
            StateType.Provoke => AddStateProvokeImmediately(user, turn, rate: values[1]),

            StateType.Poison =>
                AddStatePoisonImmediately(target, user, turn, (DamageType)values[2], damage: values[3], Chance()),
            StateType.Burn => AddStateBurnImmediately(target, user, turn, rate: values[2], Chance()),
            StateType.Stun => AddStateStunImmediately(target, turn, Chance()),
            StateType.Sleep => AddStateSleepImmediately(target, rate: values[1], turn, Chance()),
            StateType.Freeze => AddStateFreezeImmediately(target, turn, Chance()),
            StateType.SkillSeal => AddStateSkillSealImmediately(target, turn, (SkillCategory)values[2], Chance()),
            StateType.Paralyze => AddStateParalyzeImmediately(target, turn, rate: values[2], Chance()),
            StateType.SPPoison =>
                AddStateSPPoisonImmediately(
                    target, user, turn, (DamageType)values[2], damage: values[3], numType: values[4], Chance()),
            _ => throw Unknown.Value(type)
        };

        // Only the arms of bad states call this, so for the others index 1 is never taken as a
        // chance. Two resistances lower it: the one among the target's parameters and the one that
        // AddResistedBadState sets. A chance of 800 against 100 and 250 leaves 450.
        int Chance() =>
            (RateAt(1) - target.Params.GetResistByType(type).Value - target.Resists.GetResistByType(type).Value).Int;
    }
}
