namespace Nerith.Battle.NodeFiles;

/// <summary>Walks a graph: the current node acts, and then the first transition whose condition holds is taken.</summary>
public class NodeActorbase
{
    Node? currentNode;

    /// <summary>Enters the first node of the graph, if there is one yet.</summary>
    public NodeActorbase(RootNode? nodeFile = null)
    {
        NodeFile = nodeFile;
        currentNode?.Property.OnEnter(this);
    }

    /// <summary>
    /// The graph. Setting it later makes its first node the current one, but calls neither OnExit nor OnEnter.
    /// </summary>
    public RootNode? NodeFile
    {
        get;
        set
        {
            field = value;
            currentNode = value is null ? currentNode : value[0];
        }
    }

    public Node? CurrentNode
    {
        get => currentNode;
        set
        {
            currentNode?.Property.OnExit(this);
            currentNode = value;
            currentNode?.Property.OnEnter(this);
        }
    }

    public void Evaluate() => CurrentNode?.Property.OnEvaluate(this);

    public void Next()
    {
        if (CurrentNode?.TransitionListSortedByPriority.Find(next => next.Property.CheckConditions(this)) is not { } taken)
            CurrentNode?.Property.OnStay(this);
        else
            CurrentNode = NodeFile?.GetNode(taken.ConnectedNodeId)
                ?? throw new InvalidOperationException(
                    $"Node {CurrentNode.NodeId} leads to {taken.ConnectedNodeId}, which the graph lacks.");
    }
}
