using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>A reward that is paid once, with a mark when the player has got it.</summary>
public sealed class QuestRewardIcon : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Scenode PNL_GOTc = null!;
    [Authored] readonly Text? rewardName = null;

    public Observable<Unit> Clicked => icon.Button!.Clicked;

    /// <summary>
    /// Shows a reward, and whether the player has received it. Without a reward, the icon stays empty.
    /// </summary>
    public void Show(Reward? reward, bool isGot)
    {
        PNL_GOTc.ActiveSelf = isGot;
        if (reward is null)
            return;
        var kind = (eRewardTypes)reward.RewardType;
        icon.SetItemType(kind == eRewardTypes.Character ? ItemIconType.Character : ItemIcon.ConvertItemIconType(kind));
        icon.SetItem(reward.RewardId);
        icon.SetQuantity(reward.Quantity, immediate: true);
        rewardName?.Value = MasterData.GetRewardName(kind, reward.RewardId) ?? "";
    }

    public void Show(MBattleMissionReward? row, bool isGot) =>
        Show(row is null ? null : new Reward { RewardType = row.Type, RewardId = row.RewardId, Quantity = row.Quantity }, isGot);
}
