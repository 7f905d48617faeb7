namespace Nerith.HeartScope;

/// <summary>One node of a board.</summary>
public sealed class HeartScopeNodeData
{
    /// <summary>Its number on the board.</summary>
    public int NodeIndex => MNode?.NodeId ?? Utility.INVALID_ID;

    /// <summary>The id of its master row, not its number on the board; −1 for none.</summary>
    public int NodeID { get; set; } = Utility.INVALID_ID;

    public HeartScopeData? ParentData { get; set; }

    public MHeartScope? MNode => MasterData.GetMHeartScope(NodeID);

    public eRewardTypes RewardType => (eRewardTypes)(MNode?.RewardType ?? 0);

    /// <summary>The numbers of its neighbours.</summary>
    public List<int> RelationMNodeList => Utility.Data.GetRelationList(MNode?.RelationSphereBoardIdArray ?? []);

    /// <summary>
    /// Whether the node gives pieces of a character, because the player has the character herself already.
    /// </summary>
    public bool IsFragmentReward => RewardType == eRewardTypes.Character
        && LocalUser.Instance.GetTUserCharacterInventoryByCharaId(MNode!.RewardValue) is { GetAt: not "" };

    /// <summary>In steps of the grid.</summary>
    public Vector2 Position
    {
        get
        {
            if (MNode is not { } row)
                return default;
            if (!Utility.Node.IsValidPosition(row.PositionX, row.PositionY))
                Log.Error($"ID{row.Id}: positionが正しくありません");
            return new(row.PositionX, row.PositionY);
        }
    }
}
