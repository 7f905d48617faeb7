/*
 * Fills one row of the reward list from a master data record. The level is written before the
 * reward is looked up, so it appears even when the reward has no name.
 */
namespace Nerith.UI;

/// <summary>A level of a heroine and what it brings.</summary>
public sealed class HeroineLevelRewardElement : Component
{
    [Authored] readonly TextEx level = null!, rewardCategory = null!, rewardName = null!;
    [Authored] readonly ItemIcon rewardIcon = null!;
    [Authored] readonly Scenode badge = null!;

    public void Set(MHeroineAchievement row)
    {
        var type = (eRewardTypes)row.RewardType;
        level.SetText(row.Level);
        // Without a name both texts are cleared, and the method ends before it touches the icon.
        if (MasterData.GetRewardName(type, row.RewardId) is not { } name)
        {
            rewardName.Value = rewardCategory.Value = "";
            return;
        }
        rewardCategory.Value = MasterData.GetRewardTypeName(type);
        rewardName.Value = type == eRewardTypes.Crystal ? $"{name}（無償）" : name;
        rewardIcon.ShowAlone(ItemIcon.ConvertItemIconType(type), row.RewardId);
        // A single item gets no number.
        if (row.RewardQuantity > 1)
            rewardIcon.SetQuantity(row.RewardQuantity, immediate: true);
    }

    public void SetActiveBadge(bool isReached) => badge.ActiveSelf = isReached;
}
