namespace Nerith.Battle.NodeFiles;

/// <summary>Walks a graph of <see cref="SkillNode"/>s for one unit, and keeps its last two commands.</summary>
public sealed class SkillRootActorbase(IBattleContext context, ICharacterStatus activeCharacter, SkillRoot? nodeFile = null)
    : NodeActorbase(nodeFile)
{
    public IBattleContext Context => context;
    public ICharacterStatus ActiveCharacter => activeCharacter;
    public UseSkillInput? Current { get; private set; }
    public UseSkillInput? Pre { get; private set; }

    public void OnResult(UseSkillInput? skill)
    {
        Pre = Current;
        Current = skill;
    }
}

/// <summary>The graph of one unit.</summary>
public sealed class SkillRoot : RootNode;

/// <summary>Always open.</summary>
public sealed class NextTransition : TransitionProperty
{
    public override bool CheckConditions(NodeActorbase actor) => true;
}

/// <summary>Open while the unit has at least, or at most, so many HP.</summary>
public sealed class HpTransition(HpTransition.OperatorType operatorType, int hp) : TransitionProperty
{
    public enum OperatorType { High, Low }

    public override bool CheckConditions(NodeActorbase actor) => actor is SkillRootActorbase { ActiveCharacter: var unit } &&
        operatorType switch { OperatorType.High => unit.HP >= hp, OperatorType.Low => unit.HP <= hp, _ => false };
}

/// <summary>Open if the command before the current one was this skill.</summary>
public sealed class PreSkillTransition(int skillId) : TransitionProperty
{
    public override bool CheckConditions(NodeActorbase actor) =>
        (actor as SkillRootActorbase)?.Pre?.skill.Data.SkillID == skillId;
}
