using Nerith.Api.DataUserRank;

namespace Nerith.UI;

/// <summary>A cheer that the player has got.</summary>
public sealed record YellData(int StampId, int TitleId, string FollowCode, string UserName, DateTime ReceiveDateTime)
{
    const int UnknownTime = -1, DaysOfUnknown = 7;

    YellData(Yell cheer) : this(cheer.StampId, cheer.TitleId, cheer.FollowCode, cheer.SendUserName, TimeOf(cheer.ReceiveAt)) { }

    /// <summary>Those of the last look into the arena, the newest first.</summary>
    public static IReadOnlyList<YellData> Received =>
    [
        .. LocalUser.Instance.YellList.Select(static cheer => new YellData(cheer))
            .OrderByDescending(static cheer => cheer.ReceiveDateTime)
    ];

    /// <summary>A cheer without a time counts as one of this week's.</summary>
    static DateTime TimeOf(long unixTime) => unixTime == UnknownTime
        ? TimeEx.NowDateTime.AddMinutes(-Chance.Game.Range(0, DaysOfUnknown * 24 * 60))
        : TimeEx.UnixTimeToDateTime(unixTime);
}
