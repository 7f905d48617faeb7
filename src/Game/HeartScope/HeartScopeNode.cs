using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>A node as a gem whose colour and sign tell what it gives.</summary>
public sealed class HeartScopeNode : Component
{
    /// <summary>The look of a kind of reward; a status has one of its own.</summary>
    [AuthoredRecord]
    public sealed class NodeLook
    {
        [Authored] public eRewardTypes Reward { get; set; } = eRewardTypes.Parameter;
        [Authored] public eStatusType? Status { get; set; }
        [Authored] public string Sign { get; set; } = "";
        [Authored] public Color Tint { get; set; }
    }

    [Authored] readonly Shape hex = null!;
    [Authored] readonly Icon icon = null!;
    [Authored] readonly Text caption = null!;
    [Authored] readonly List<NodeLook> looks = [];

    public void SetData(HeartScopeNodeData? data)
    {
        if (data?.MNode is not { } row)
            return;
        var (reward, status) = ((eRewardTypes)row.RewardType, (eStatusType)row.RewardValue);
        if (looks.Find(look => look.Reward == reward && (look.Status ?? status) == status) is not { } look)
            return;
        (hex.Tint, icon.Sign) = (look.Tint, look.Sign);
        caption.Value = reward == eRewardTypes.Parameter
            ? FormattableString.Invariant($"{MasterData.GetStatusTypeName(status, japanese: false)} +{row.RewardQuantity}")
            : MasterData.GetRewardTypeName(reward);
    }
}
