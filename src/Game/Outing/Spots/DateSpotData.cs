using Nerith.Api.DataUserDating;
using Nerith.Date;

namespace Nerith.UI;

/// <summary>One of a heroine's places, and the player's progress there.</summary>
public sealed class DateSpotData(DatingData outing)
{
    public DatingData DatingData { get; } = outing;

    public DatingSpotData DatingSpotData => DatingData.SpotData;

    /// <summary>The player's record of the place; null before the first outing there.</summary>
    public DateSpot? DateSpot { get; } = LocalUser.Instance.GetDatingData(outing.Id);

    public int SpotLevel => DateSpot.GetSpotLevel();

    public int ConsumeTicket => DatingSpotData.CostTicket;

    /// <summary>Whether the place is complete and has given its charm.</summary>
    public bool GetCharm => DateSpot is not null && DateSpot.IsGetCharm();

    public DatingData? BeforeDating => DateDataUtility.BeforeDating(DatingData);

    /// <summary>
    /// Whether the place is still locked, because the one before it has not reached the required level.
    /// </summary>
    public bool IsLock => !DateDevopt.Instance.IsPlayableAllDateSpot && BeforeDating is { } before
        && LocalUser.Instance.GetDatingData(before.Id).GetSpotLevel() < DateDataUtility.NEXT_OPEN_SPOT_LEVEL;

    public bool HasCost => DateDataUtility.DateTicketHavingNum() >= ConsumeTicket;
}
