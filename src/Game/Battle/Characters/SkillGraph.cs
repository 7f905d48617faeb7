using Nerith.Battle.NodeFiles;
using Entry = Nerith.Battle.NodeFiles.Skill;

namespace Nerith.Battle;

/// <summary>A graph that chooses a unit's commands; content/AssetBundle/AI/README.md tells how to write one.</summary>
[AuthoredAsset]
public sealed class SkillGraph : IChecked
{
    /// <summary>The states of the graph. It begins in the first.</summary>
    [Authored] public List<State> States { get; } = [];

    List<string> NamesOfStates => [.. States.Select(static state => state.Name)];

    public SkillRoot ToSkillRoot()
    {
        var root = new SkillRoot();
        root.NodeList.AddRange(States.Select(static (state, index) =>
            new Node(index, new SkillNode([.. state.Uses.Select(static use => use.ToEntry())]) { DataName = state.Name })));
        foreach (var (state, node) in States.Zip(root.NodeList))
            foreach (var transition in state.Transitions)
            {
                var next = root[NamesOfStates.IndexOf(transition.To)];
                node.TransitionList.Add(new(next, transition.Condition) { Priority = transition.Priority });
            }
        return root;
    }

    void IChecked.Check()
    {
        if (States.Count == 0)
            throw new FormatException("a graph needs at least one State");
        foreach (var transition in States.SelectMany(static state => state.Transitions))
            transition.Graph = this;
        foreach (var (name, count) in States.CountBy(static state => state.Name))
            if (count > 1)
                throw new FormatException($"{count} States are called \"{name}\"; rename all but one");
    }

    /// <summary>
    /// A state of the graph. At each turn of the unit, one of its skills is chosen at random; then the first open
    /// transition leads to the next state.
    /// </summary>
    [AuthoredRecord]
    public sealed class State
    {
        [Authored] public string Name { get; private set; } = "";
        [Authored] public List<Use> Uses { get; } = [];
        [Authored] public List<StateTransition> Transitions { get; } = [];
    }

    /// <summary>A skill that may be chosen in a state, with its chance.</summary>
    [AuthoredRecord]
    public sealed class Use
    {
        /// <summary>The index of the skill among the unit's skills.</summary>
        [Authored] public int Slot { get; private set; }

        [Authored] public int Weight { get; private set; } = 1;

        /// <summary>Whether the skill has its cool time between two uses.</summary>
        [Authored] public bool CoolTime { get; private set; }

        [Authored] public ConditionType Condition { get; private set; }
        [Authored] public TargetType Target { get; private set; }

        /// <summary>The parameter or the id that condition and target compare.</summary>
        [Authored] public int Value { get; private set; }

        internal Entry ToEntry() => new(Slot, Weight, new(Condition, Target, Value), CoolTime);
    }

    /// <summary>A transition to another state.</summary>
    [AuthoredRecord]
    public abstract class StateTransition : IChecked
    {
        [Authored] public string To { get; private set; } = "";

        /// <summary>Transitions with a higher priority are tried first.</summary>
        [Authored] public int Priority { get; private set; }

        internal abstract TransitionProperty Condition { get; }

        internal SkillGraph Graph { get; set; } = null!;

        void IChecked.Check()
        {
            if (!Graph.NamesOfStates.Contains(To))
                throw new FormatException($"no State is called \"{To}\"; there are {string.Join(", ", Graph.NamesOfStates)}");
        }
    }

    /// <summary>A transition that is always open.</summary>
    public sealed class Next : StateTransition
    {
        internal override TransitionProperty Condition => new NextTransition();
    }

    /// <summary>A transition that is open while the unit has at least, or at most, a number of HP.</summary>
    public sealed class Hp : StateTransition
    {
        [Authored] public HpTransition.OperatorType Operator { get; private set; }
        [Authored] public int Points { get; private set; }

        internal override TransitionProperty Condition => new HpTransition(Operator, Points);
    }

    /// <summary>A transition that is open when the command before the latest one used the skill with this id.</summary>
    public sealed class PreSkill : StateTransition
    {
        [Authored] public int SkillId { get; private set; }

        internal override TransitionProperty Condition => new PreSkillTransition(SkillId);
    }
}
