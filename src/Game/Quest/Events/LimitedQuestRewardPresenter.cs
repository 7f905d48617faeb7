using Nerith.Api.DataReward;

namespace Nerith.UI;

/// <summary>The point rewards of an event or a raid. The list opens at the next reward.</summary>
public sealed class LimitedQuestRewardPresenter : UIPresenter<LimitedQuestRewardPresenter.Context>
{
    /// <summary>The rewards are shown in the order given.</summary>
    public sealed record Context(IReadOnlyList<PointReward> Rewards, int NowPoint)
    {
        public Context(IEnumerable<MEventPointReward> eventRewards, int nowPoint)
            : this([.. eventRewards.Select(static row => new PointReward(row))], nowPoint) { }

        public Context(IEnumerable<MRaidPointReward> raidRewards, int nowPoint)
            : this([.. raidRewards.Select(static row => new PointReward(row))], nowPoint) { }
    }

    [Authored] readonly LimitedQuestRewardView view = null!;

    protected override void OnAwake(Context data) => view.Show(data);
}

/// <summary>The rewards for an event's points, from the first step up, with the player's own points.</summary>
public sealed class LimitedQuestRewardView : UIView
{
    [Authored] readonly CellList list = null!;
    [Authored] readonly Text nowPoint = null!;

    public void Show(LimitedQuestRewardPresenter.Context context)
    {
        var (rewards, points) = context;
        nowPoint.Value = $"{points:#,0}";
        var nextRewardNumber = rewards.Count(reward => reward.EventPoint <= points);
        list.Show<LimitedQuestRewardObject>(rewards.Count,
            (row, i) => row.Set(rewards[i], points, isNext: i == nextRewardNumber));
        list.Content.ScrollTo(Math.Clamp(nextRewardNumber, 0, Math.Max(rewards.Count - 1, 0)));
    }
}

/// <summary>One step of an event's points, with its reward.</summary>
public sealed class LimitedQuestRewardObject : Component
{
    [Authored] readonly Text eventPoint = null!, categoryName = null!, rewardName = null!, missingPoint = null!;
    [Authored] readonly ItemIcon rewardIcon = null!;
    [Authored] readonly Scenode gotObject = null!, nextObject = null!;

    public void Set(PointReward step, int nowPoint, bool isNext)
    {
        var type = (eRewardTypes)step.Reward.RewardType;
        eventPoint.Value = $"{step.EventPoint:#,0}";
        rewardIcon.SetItem(step.Reward);
        categoryName.Value = MasterData.GetRewardTypeName(type);
        rewardName.Value = MasterData.GetRewardName(type, step.Reward.RewardId) + (type == eRewardTypes.Crystal ? "（無償）" : "");
        gotObject.ActiveSelf = nowPoint >= step.EventPoint;
        nextObject.ActiveSelf = isNext;
        missingPoint.Value = $"あと {step.EventPoint - nowPoint:#,0}";
    }
}

/// <summary>A reward for a number of points, from the table of events or of raids.</summary>
public sealed record PointReward(int EventPoint, Reward Reward)
{
    public PointReward(MEventPointReward row) : this(row.EventPoint, row.RewardType, row.RewardId, row.RewardQuantity) { }

    public PointReward(MRaidPointReward row) : this(row.EventPoint, row.RewardType, row.RewardId, row.RewardQuantity) { }

    PointReward(int points, int type, int id, int quantity)
        : this(points, new() { RewardType = type, RewardId = id, Quantity = quantity }) { }
}
