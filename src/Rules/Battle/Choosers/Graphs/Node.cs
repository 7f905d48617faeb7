namespace Nerith.Battle.NodeFiles;

/// <summary>One state of a graph: what a unit does in it, and the transitions to others.</summary>
public sealed record Node(int NodeId, NodeProperty Property)
{
    public List<Transition> TransitionList { get; } = [];

    /// <summary>The transitions, those with the highest priority first.</summary>
    public List<Transition> TransitionListSortedByPriority =>
        [.. TransitionList.OrderByDescending(static transition => transition.Priority)];
}

/// <summary>Leads from a state to another, while its condition holds.</summary>
public sealed class Transition(Node node, TransitionProperty property)
{
    public int ConnectedNodeId { get; } = node.NodeId;
    public TransitionProperty Property => property;
    public int Priority { get; set; }
}

/// <summary>A graph; it begins at its first node.</summary>
public class RootNode
{
    public List<Node> NodeList { get; } = [];

    public Node this[int index] => NodeList[index];

    public Node? GetNode(int nodeId) => NodeList.Find(node => node.NodeId == nodeId);
}

/// <summary>What a node or a transition of a graph does, with the name that messages call it by.</summary>
public abstract class Property
{
    public string DataName { get; init; } = "";
}

/// <summary>What happens when a unit enters a state, stays in it and leaves it.</summary>
public class NodeProperty : Property
{
    public virtual void OnExit(NodeActorbase actor) { }

    public virtual void OnEnter(NodeActorbase actor) { }

    public virtual void OnStay(NodeActorbase actor) { }

    public virtual void OnEvaluate(NodeActorbase actor) { }
}

/// <summary>The condition under which a transition is open.</summary>
public abstract class TransitionProperty : Property
{
    public abstract bool CheckConditions(NodeActorbase actor);
}
