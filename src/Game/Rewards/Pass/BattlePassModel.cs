/*
 * Draws one tier of the season pass: its number, whether it is reached, and its three rewards.
 * BattlePassModel derives one mark for the normal reward and one for the two gold rewards from the
 * player's rank and pass; each BattlePassSlot just applies the mark it is given.
 */
using Nerith.Api.DataUserBattlepass;

namespace Nerith.UI;

/// <summary>One tier on the screen of the season pass. PatternA: ahead; PatternB: reached.</summary>
public sealed class BattlePassModel : Component
{
    const int MilestoneEvery = 10;

    [Authored] readonly Text rank = null!;
    [Authored] readonly UISwitch ui_switch = null!;
    [Authored] readonly BattlePassSlot normal_item = null!, pass_item1 = null!, pass_item2 = null!;

    public void Set(int level, RewardSet set)
    {
        var user = LocalUser.Instance;
        // The player's own rank counts as reached: at rank 5, tiers 1 to 5 are reached and 6 is
        // ahead.
        var isReached = level <= user.TierRank.CurrentValue;
        var isMilestone = level % MilestoneEvery == 0;
        var mark = isReached ? SwitchMode.PatternB : SwitchMode.PatternC;
        // Without the gold pass the lock wins, even on a tier that is reached.
        var goldMark = user.IsBattlePass() ? mark : SwitchMode.PatternA;
        rank.Value = $"{level}";
        ui_switch.SetMode(isReached ? SwitchMode.PatternB : SwitchMode.PatternA);
        normal_item.Set(set.BaseReward, mark, isMilestone);
        pass_item1.Set(set.Reward1, goldMark, isMilestone);
        pass_item2.Set(set.Reward2, goldMark, isMilestone);
    }
}

/// <summary>
/// A reward of a tier. PatternA: locked without the gold pass; PatternB: received; PatternC: still ahead.
/// </summary>
public sealed class BattlePassSlot : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly UISwitch lock_switch = null!;
    [Authored] readonly Scenode highlight = null!;

    public void Set(Api.DataReward.Reward? reward, SwitchMode mark, bool isMilestone)
    {
        // A tier may lack a reward; its slot is then hidden and the rest is left as it was.
        Node.ActiveSelf = reward is not null;
        if (reward is null)
            return;
        icon.SetItem(reward);
        if (reward.RewardType == (int)eRewardTypes.Card)
            icon.DisableQuantity();
        lock_switch.SetMode(mark);
        highlight.ActiveSelf = isMilestone;
    }
}
