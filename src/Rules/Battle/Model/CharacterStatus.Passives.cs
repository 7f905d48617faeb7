/*
 * Applies a unit's passive skills when their trigger comes, and answers what they add to a
 * parameter. ApplyPassive picks the skills that are due, ApplyPassiveImmediately hands each to its
 * receivers, and Raise records it there. A raised effect is kept in the receiver's
 * EnablePassiveList and, if it maps to a parameter, also as an entry in that parameter's Passives.
 * Units change while the methods run; the returned commands only report it.
 */
using Effect = Nerith.Battle.SkillPassiveEffectType;
using Trigger = Nerith.Battle.SkillPassiveTriggerType;

namespace Nerith.Battle;

// How a unit's passive skills take effect, on itself and on its side.
public sealed partial class CharacterStatus
{
    const int Forever = -1;

    /// <summary>The passive skills that took effect on this unit, whoever they belong to.</summary>
    public List<Passive> EnablePassiveList { get; } = [];

    /// <summary>
    /// The turn matters only to After, and value only to SkillAttackUnderRank.
    /// </summary>
    public IViewCommand ApplyPassive(int turn, Trigger trigger, ICharacterStatus[] friends, int value = 0)
    {
        if (Data.PassiveSkills.Length == 0)
            return ViewCommand.Null;
        // Element and Weapon skills have triggers of their own, so the loop below does not apply
        // them again. Nothing looks for earlier entries: a second call with Always would stack
        // every such passive once more.
        if (trigger == Trigger.Always)
            ApplyConditionPassives(friends);

        var commands = new SerialViewCommand();
        foreach (var skill in Data.PassiveSkills)
            if (skill.TriggerType == trigger && IsDue(skill))
                commands.Add(ApplyPassiveImmediately(skill, friends));
        return commands;

        // After is due on one turn only: with a TriggerValue of 3 it runs on turn 3, not on turn
        // 4. For SkillAttackUnderRank the EffectValue is the highest value that still passes.
        bool IsDue(IPassiveSkillData skill) => trigger switch
        {
            Trigger.SkillAttackUnderRank => value <= skill.EffectValue,
            Trigger.After => turn == skill.TriggerValue,
            _ => true
        };
    }

    public IViewCommand ApplyPassiveImmediately(IPassiveSkillData skill, ICharacterStatus[] friends)
    {
        var commands = new SerialViewCommand();
        foreach (var receiver in Receivers(skill, friends))
        {
            // SP and HP recovery are spent at once and leave no entry behind; everything else is
            // granted as a lasting passive. Recovery is in permille of the receiver's maximum: 50
            // of 2000 HP gives 100.
            if (skill.EffectType == Effect.SPRecover)
                commands.Add(receiver.AddSP(skill.EffectValue));
            else if (skill.EffectType != Effect.Recover)
                Grant(skill, receiver);
            else if (receiver.IsAlive())
                commands.Add(receiver.AddHP(new Permillage(skill.EffectValue).Of(receiver.Params.MaxHP.Value)).command);
        }
        // Added once per skill, after all receivers have their new maximum, and decided by the
        // team of the skill's owner.
        if (skill.EffectType == Effect.AddMaxHP && Team == Team.Friend)
            commands.Add(StatusChange.Instance);
        return commands;
    }

    public IViewCommand ActivatePassive(Effect type, bool isActive)
    {
        if (type != Effect.Invalid)
            Params.ActivatePassive(type, isActive);
        return ViewCommand.Null;
    }

    public bool HasPassive(Effect type) => EnablePassiveList.Exists(passive => passive.skillData.EffectType == type);

    public void AddPassive(Passive passive) => EnablePassiveList.Add(passive);

    public void RemovePassive(Effect type) =>
        EnablePassiveList.RemoveAll(passive => passive.skillData.EffectType == type);

    /// <summary>
    /// Finds the receivers anew, so it needs the same side that was passed when the passives were
    /// applied.
    /// </summary>
    public void RemovePassive(Trigger trigger, ICharacterStatus[] friends)
    {
        foreach (var skill in Data.PassiveSkills)
            if (skill.TriggerType == trigger)
                foreach (var receiver in Receivers(skill, friends))
                    RaisedParam(skill, receiver)?.Passives.Remove(trigger);
    }

    /// <summary>
    /// Effects of one type add up: two passives of 30 and 20 give 50.
    /// </summary>
    public int ModifierParam(Effect passiveEffectType) => passiveEffectType == Effect.Invalid ? 0 : EnablePassiveList
        .Where(passive => passive.skillData.EffectType == passiveEffectType)
        .Sum(static passive => passive.skillData.EffectValue);

    /// <summary>
    /// The ranges rely on the declared order of eStatusType and admit only parameters read as whole
    /// numbers; any other type gives 0 before the cast is tried.
    /// </summary>
    public int GetModifiedParamInt(eStatusType paramType) =>
        paramType is (>= eStatusType.MaxHP and <= eStatusType.SPD) or eStatusType.RSP
            ? ((IParam<int>)Params.GetParamByType(paramType)).Value + ModifierParam(EffectOn(paramType))
            : 0;

    public Permillage GetModifiedParamPermillage(eStatusType paramType) =>
        paramType is eStatusType.CTR or eStatusType.CDAM or (>= eStatusType.Sleep and <= eStatusType.SPPoison)
            or (>= eStatusType.Fire and <= eStatusType.RES)
            ? ((IParam<Permillage>)Params.GetParamByType(paramType)).Value +
                new Permillage(ModifierParam(EffectOn(paramType)))
            : Permillage.Zero;

    public Permillage GetModifierdResist(eElementType element) => element is >= eElementType.Fire and <= eElementType.Wind
        ? Params.GetResistByType(element).Value + new Permillage(ModifierParam(element.GetResistType()))
        : Permillage.Zero;

    /// <summary>
    /// Searches for the first effect that maps to the parameter; the two named cases bypass that
    /// search. Without a match, Array.Find returns the enum's zero value.
    /// </summary>
    static Effect EffectOn(eStatusType param) => param switch
    {
        eStatusType.RSP => Effect.SPRegenerate,
        eStatusType.SPPoison => Effect.AddResistedPoison,
        _ => Array.Find(Enum.GetValues<Effect>(), effect => effect.GeStatusTypeByEffectType() == param)
    };

    static IParam? RaisedParam(IPassiveSkillData skill, ICharacterStatus receiver)
    {
        var type = skill.EffectType.GeStatusTypeByEffectType();
        return type == eStatusType.None ? null : receiver.Params.GetParamByType(type);
    }

    /// <summary>
    /// The element is that of the first effect of the receiver's second skill; with fewer skills or
    /// no effect there, the condition fails. A receiver without a weapon fails too, since null
    /// equals no number.
    /// </summary>
    static bool MeetsCondition(IPassiveSkillData skill, ICharacterData receiver) => skill.TriggerType switch
    {
        Trigger.Element =>
            receiver.Skills is [_, { Effects: [var effect, ..] }, ..] && (int)effect.Element == skill.TriggerValue,
        Trigger.Weapon => receiver.Weapon?.WeaponType == skill.TriggerValue,
        _ => false
    };

    /// <summary>A higher maximum brings the living as much HP as it rose by.</summary>
    static void Grant(IPassiveSkillData skill, ICharacterStatus receiver)
    {
        // Must be read before Raise, because the HP given is the difference: from 1000 to 1200 it
        // is 200. A maximum that falls gives 0.
        var maxHP = receiver.Params.MaxHP.Value;
        Raise(skill, receiver);
        if (skill.EffectType == Effect.AddMaxHP && receiver.IsAlive())
            receiver.AddHP(Math.Max(0, receiver.Params.MaxHP.Value - maxHP));
    }

    static void Raise(IPassiveSkillData skill, ICharacterStatus receiver)
    {
        // Listed before the parameter is looked up, so HasPassive and ModifierParam also find
        // effects that raise no parameter.
        var expireTurn = skill.TriggerType == Trigger.Within ? skill.TriggerValue : Forever;
        receiver.AddPassive(new(skill, expireTurn));
        if (RaisedParam(skill, receiver)?.Passives is not { } passives)
            return;

        // A StartTurn passive lasts for one action of the receiver; the others count turns, up to
        // TriggerValue for Within and without end otherwise.
        var isForOneAction = skill.TriggerType == Trigger.StartTurn;
        IPassive entry = isForOneAction ? new Passive<EndOfAction>() : new Passive<EndOfTurn>();
        entry.Set(passives.Passive.Count, isForOneAction ? 1 : expireTurn, new Permillage(skill.EffectValue), skill.TriggerType,
            skill.EffectType);
        // The receiver is observed, not the skill's owner, so the duration follows the unit that
        // carries the entry.
        if (entry.hasDuration)
            entry.Observe(receiver);
        passives.Add(entry);
    }

    /// <summary>
    /// Applies the passives that ask for an element or a weapon. This is done once, when the battle begins.
    /// </summary>
    void ApplyConditionPassives(ICharacterStatus[] friends)
    {
        foreach (var skill in Data.PassiveSkills)
            foreach (var receiver in Receivers(skill, friends))
                if (MeetsCondition(skill, receiver.Data) && RaisedParam(skill, receiver) is not null)
                    Raise(skill, receiver);
    }

    /// <summary>
    /// Any other target yields nobody, and the skill then does nothing. The side is taken as
    /// passed, the fallen included.
    /// </summary>
    ICharacterStatus[] Receivers(IPassiveSkillData skill, ICharacterStatus[] friends) => skill.Target switch
    {
        SkillEffectTargetType.Self => [this],
        SkillEffectTargetType.Proponent => friends,
        _ => []
    };
}
