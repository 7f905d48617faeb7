using Nerith.Api.DataReward;

namespace Nerith.Date;

/// <summary>A place for outings, with the cost of an outing there and its rewards.</summary>
public sealed class DatingSpotData(MDatingSpot? row) : DatingRewardRow<MDatingSpot>(row, RewardSlots.Slots)
{
    public DatingSpotData(DatingData? outing) : this(MasterData.GetMDatingSpot(outing?.DatingSpotId ?? -1))
    {
    }

    public int Id => Row?.Id ?? 0;
    public string Name => Row?.Name ?? "";
    public int StageId => Row?.StageId ?? 0;
    public int CostTicket => Row?.Ticket ?? 0;
    public int RewardMoney => Row?.Money ?? 0;
    public int RewardSpotEXP => Row?.SpotExp ?? 0;
    public int RewardHeroineEXP => Row?.HeroineExp ?? 0;
    public Reward? Reward3 => Slot(2);
}
