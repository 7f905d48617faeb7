using Nerith.Api.DataReward;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>Shows the rewards for reaching a rank for the first time.</summary>
public sealed class PvPRewardAnimationView : NoticePanel
{
    [Authored] readonly ItemIcon iconObject = null!;
    [Authored] readonly Text rankText = null!;

    public void CreateRewardList(int rank)
    {
        rankText.Value = $"RANK {rank}";
        foreach (var row in MasterData.GetMMatchRankRewardAll().Where(row => row.GroupNo == rank))
        {
            var icon = iconObject.Node.Clone();
            icon.ActiveSelf = true;
            icon.Get<ItemIcon>()!.SetItem(new Reward { RewardType = row.Type, RewardId = row.RewardId, Quantity = row.Quantity });
        }
    }
}
