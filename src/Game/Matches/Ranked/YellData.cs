using Nerith.Api.DataUserRank;

namespace Nerith.UI;

/// <summary>A cheer that the player has received after a match.</summary>
public sealed record YellData(int StampId, int TitleId, string FollowCode, string UserName, DateTime ReceiveDateTime)
{
    const int UnknownTime = -1, DaysOfUnknown = 7;

    YellData(Yell cheer) : this(cheer.StampId, cheer.TitleId, cheer.FollowCode, cheer.SendUserName,
        TimeOf(cheer.ReceiveAt)) { }

    /// <summary>The cheers in the arena's last answer, the newest first.</summary>
    public static IReadOnlyList<YellData> Received =>
    [
        .. LocalUser.Instance.YellList.Select(static cheer => new YellData(cheer))
            .OrderByDescending(static cheer => cheer.ReceiveDateTime)
    ];

    /// <summary>The time of a cheer. If the server does not know it, a random time in the last week.</summary>
    static DateTime TimeOf(long unixTime) => unixTime == UnknownTime
        ? TimeEx.NowDateTime.AddMinutes(-Chance.Game.Range(0, DaysOfUnknown * 24 * 60))
        : TimeEx.UnixTimeToDateTime(unixTime);
}
