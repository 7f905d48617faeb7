using Nerith.Networking;

namespace Nerith.UI;

/// <summary>What the screens of missions are opened with.</summary>
/// <param name="Type">The set, or the tab to begin with.</param>
public sealed record MissionData(int EventId, IReadOnlyList<Api.DataUserMission.MissionData> MissionDataList, eMissionType Type)
{
    public static Observable<MissionData> Fetch(eMissionType type, int eventId = 0) =>
        API.MissionGet(isBeginner: type == eMissionType.Beginer, eventId)
            .Select(request => new MissionData(eventId, request.Response.MissionList, type));
}
