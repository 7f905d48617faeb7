using Nerith.Api.DataReward;

namespace Nerith.UI;

public sealed partial class QuestFirstRewardPresenter
{
    public sealed record Context(IReadOnlyList<Reward> Rewards, bool IsClear);
}
