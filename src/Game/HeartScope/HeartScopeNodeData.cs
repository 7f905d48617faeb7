namespace Nerith.HeartScope;

/// <summary>One node of a board.</summary>
public sealed class HeartScopeNodeData
{
    /// <summary>The id of its master row, not its number on the board; −1 for none.</summary>
    public int NodeID { get; set; } = -1;

    public HeartScopeData? ParentData { get; set; }

    public MHeartScope? MNode => MasterData.GetMHeartScope(NodeID);
}
