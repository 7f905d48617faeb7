using Nerith.Networking;

namespace Nerith.UI;

/// <summary>The missions with which a screen of missions is opened.</summary>
/// <param name="Type">The set of missions; on the screen with daily, weekly and lasting missions, the tab that is shown
/// first.</param>
public sealed record MissionData(int EventId, IReadOnlyList<Api.DataUserMission.MissionData> MissionDataList,
    eMissionType Type)
{
    public static Observable<MissionData> Fetch(eMissionType type, int eventId = 0) =>
        API.MissionGet(isBeginner: type == eMissionType.Beginer, eventId)
            .Select(request => new MissionData(eventId, request.Response.MissionList, type));
}
