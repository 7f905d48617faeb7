namespace Nerith.Battle;

/// <summary>
/// One unit as it stands now. Every method that changes it does so at once, and returns the commands that show the
/// change.
/// </summary>
public interface ICharacterStatus : IDisposable
{
    Team Team { get; }

    /// <summary>Its number in its team, from 1.</summary>
    int Order { get; }

    ICharacterData Data { get; }
    ICharacterSkill[] Skills { get; }
    IParams Params { get; }
    StateController States { get; }
    IResists Resists { get; }
    int HP { get; set; }
    eElementType ELM { get; }
    ICharacterEvent Events { get; }
    ICharacterDelegate Delegates { get; }

    /// <summary>
    /// The generator that all units of its battle share. It is the rules' own: nothing that is merely shown draws from
    /// it.
    /// </summary>
    IRandom Random { get; }

    /// <summary>Whether poison or a burn felled it; <see cref="DeadState"/> says which.</summary>
    bool BadStateDead { get; set; }

    StateType DeadState { get; set; }
    FriendAssistType AssistType { get; set; }

    /// <summary>
    /// What is left of the gauge that only enemies have. At 0 the unit breaks and loses its next turn.
    /// </summary>
    int BreakPoint { get; set; }

    int CurrentMaxBreakPoint { get; set; }

    /// <summary>How long the unit stays broken; null until it breaks for the first time.</summary>
    IReadOnlyTurnBasedDuration? BreakDuration { get; set; }

    /// <summary>Gets a broken unit up before its time.</summary>
    IViewCommand Rise();

    EnemyPassive EnemyPassive { get; set; }

    /// <summary>Adds HP. A fallen unit is revived by it.</summary>
    OperationResult AddHP(int hp);

    /// <summary>
    /// Takes HP. A unit that falls loses its buffs, states and resistances. With a context, one that falls to an assist
    /// is also taken out of the forecast of turns.
    /// </summary>
    OperationResult SubtractHP(int hp, ICharacterStatus? user, IBattleContext? context = null);

    OperationResult SubtractBreakPoint(int breakPoint, ICharacterStatus? user);

    /// <summary>Charges every skill, each up to its cost.</summary>
    IViewCommand AddSP(int sp);

    IViewCommand SubtractSP(int sp, ICharacterSkill skill);

    /// <summary>
    /// Applies its passive skills of a trigger. <paramref name="value"/> is the rank of a skill just used.
    /// </summary>
    IViewCommand ApplyPassive(int turn, SkillPassiveTriggerType trigger, ICharacterStatus[] friends, int value = 0);

    IViewCommand ActivatePassive(SkillPassiveEffectType type, bool isActive);

    bool HasPassive(SkillPassiveEffectType type);

    void AddPassive(Passive passive);

    /// <summary>Removes the passives of an effect, such as a last stand that has been used.</summary>
    void RemovePassive(SkillPassiveEffectType type);

    /// <summary>Takes back what its passive skills of a trigger added to parameters.</summary>
    void RemovePassive(SkillPassiveTriggerType trigger, ICharacterStatus[] friends);

    /// <summary>The sum of the values of all passives of an effect that work on the unit.</summary>
    int ModifierParam(SkillPassiveEffectType passiveEffectType);

    int GetModifiedParamInt(eStatusType paramType);

    Permillage GetModifiedParamPermillage(eStatusType paramType);

    Permillage GetModifierdResist(eElementType element);
}

/// <summary>Whether a unit is the assist, and whether the assist has stepped in yet.</summary>
public enum FriendAssistType { None = 1, Available, Expired }

/// <summary>A change of HP or of the break gauge. <paramref name="reflesh"/> says that the unit broke.</summary>
public readonly record struct OperationResult(int before, int after, bool reflesh, IViewCommand command)
{
    public int delta => after - before;
    public int abs => Math.Abs(delta);
}
