namespace Nerith.HeartScope;

/// <summary>The sign and the colour of each kind of reward (the part <c>NodeLooks</c>).</summary>
public sealed class HeartScopeNodeTextures : Component
{
    [AuthoredRecord]
    public sealed class NodeRewardTexture
    {
        [Authored] public eRewardTypes RewardType { get; set; } = eRewardTypes.Parameter;
        [Authored] public eStatusType StatusType { get; set; }
        [Authored] public string Icon { get; set; } = "";
        [Authored] public Color Color { get; set; } = Color.White;
    }

    [Authored] readonly List<NodeRewardTexture> nodeRewardTextureList = [];

    public NodeRewardTexture? Find(eRewardTypes kind, eStatusType status) =>
        nodeRewardTextureList.Find(look => look.RewardType == kind && look.StatusType == status);

    /// <summary>The start has no reward, and the look that stands for none.</summary>
    public NodeRewardTexture? Find(MHeartScope row) => Find((eRewardTypes)row.RewardType,
        row.RewardType == (int)eRewardTypes.Parameter ? (eStatusType)row.RewardValue : eStatusType.None);
}

/// <summary>The layers above all facets, so that no neighbour's light covers what a node costs.</summary>
public sealed class HeartScopeReplaceParent : Component
{
    [Authored] public Scenode NumParent { get; } = null!;
}
