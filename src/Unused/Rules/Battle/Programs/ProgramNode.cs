namespace Nerith.Battle;

/// <summary>A step of a program: its skills, when it is entered, and what may follow.</summary>
public sealed class ProgramNode(ProgramTransitionContidion condition, ProgramBranch next, List<ProgramSkill> skills)
    : IProgramNode
{
    public ProgramTransitionContidion ProgramTransitionContidion { get; set; } = condition;
    public ProgramBranch NextProgramBranch { get; set; } = next;
    public List<ProgramSkill> ProgramSkills { get; set; } = skills;

    public ProgramSkill Execute() => ProgramSkills[0];

    /// <summary>A program stays at its step: nothing judges the conditions that would lead on.</summary>
    public void NextBranch() { }
}

public interface IProgramNode;

public sealed class ProgramBranch : IProgramBranch
{
    readonly List<IProgramNode> children = [];

    public IReadOnlyList<IProgramNode> Children => children;

    public void AddNode(IProgramNode node) => children.Add(node);

    /// <inheritdoc cref="ProgramNode.NextBranch"/>
    public void Next() { }
}

public interface IProgramBranch;

/// <summary>
/// A node that chooses a skill like <see cref="CharacterProgram"/>, and then always leads on to the next node.
/// </summary>
public sealed class ProgramActionNode(IBattleContext context)
{
    readonly CharacterProgram program = new(context);

    public UseSkillInput? Execute(ICharacterStatus activeCharacter) => program.GetInput(activeCharacter);

    public bool Next(ICharacterStatus activeCharacter) => true;
}

public sealed record ProgramSkill(int SkillID, int Value, IProgramTarget? ProgramTarget = null);

public sealed record ProgramTransitionContidion(ActionConditionType ActionConditionType, int Value, int Priority)
    : IProgramTransitionContidion;

public interface IProgramTransitionContidion
{
    ActionConditionType ActionConditionType { get; }
    int Value { get; }
    int Priority { get; }
}

public enum ActionConditionType { None, Next, HP_Less_Percent, Use_Specific_Skill, Proponent_Dead }
