using Nerith.Api.DataUserDating;
using Nerith.Date;

namespace Nerith.UI;

/// <summary>One of a heroine's places, and how far the player has come with her there.</summary>
public sealed class DateSpotData(DatingData outing)
{
    public DatingData DatingData { get; } = outing;

    public DatingSpotData DatingSpotData => DatingData.SpotData;

    /// <summary>None before the first day there.</summary>
    public DateSpot? DateSpot { get; } = LocalUser.Instance.GetDatingData(outing.Id);

    public int SpotLevel => DateSpot.GetSpotLevel();

    public int ConsumeTicket => DatingSpotData.CostTicket;

    /// <summary>The place is complete.</summary>
    public bool GetCharm => DateSpot is not null && DateSpot.IsGetCharm();

    public DatingData? BeforeDating => DateDataUtility.BeforeDating(DatingData);

    /// <summary>She does not yet know the place before this one well enough.</summary>
    public bool IsLock => !DateDevopt.Instance.IsPlayableAllDateSpot && BeforeDating is { } before
        && LocalUser.Instance.GetDatingData(before.Id).GetSpotLevel() < DateDataUtility.NEXT_OPEN_SPOT_LEVEL;

    public bool HasCost => DateDataUtility.DateTicketHavingNum() >= ConsumeTicket;
}
