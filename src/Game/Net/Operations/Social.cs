/*
 * Builds the requests for title data, friends, profiles, letters, presents and missions. Each
 * method only fills a protobuf message and pairs it with a path and the parser of the answer; the
 * call goes out when somebody subscribes to the returned RequestObject, and RequestQueue then runs
 * it in its turn. Lookups go through Read, while following, releasing and receiving go through
 * Post. An ended request repeats its old outcome to later subscribers, so fresh data needs a new
 * call of the method. Bare names such as RequestGet mean the present box here; the other areas
 * must be qualified.
 */
using Nerith.Api.Presentbox;

namespace Nerith.Networking;

/// <summary>Other players, profiles, presents and missions.</summary>
public static partial class API
{
    public static RequestObject<Api.Title.ResponseGet> TitleGet() =>
        Read("api/title/get", new Api.Title.RequestGet(), Api.Title.ResponseGet.Parser);

    public static RequestObject<Api.Friend.ResponseGet> GetFriend() =>
        Read("api/friend/get", new Api.Friend.RequestGet(), Api.Friend.ResponseGet.Parser);

    /// <summary>
    /// followCode must not be null: the setter of a protobuf string field throws, so the error
    /// would come here, before there is a request to subscribe to.
    /// </summary>
    public static RequestObject<Api.Friend.ResponseFollow> RequestFollow(string followCode) =>
        Post("api/friend/follow", new Api.Friend.RequestFollow { FollowCode = followCode },
            Api.Friend.ResponseFollow.Parser);

    public static RequestObject<Api.Friend.ResponseFollowRelease> ReleaseFollow(string followCode) =>
        Post("api/friend/follow_release", new Api.Friend.RequestFollowRelease { FollowCode = followCode },
            Api.Friend.ResponseFollowRelease.Parser);

    /// <summary>
    /// Shares the message type RequestFollowRelease with ReleaseFollow, so the path alone tells the
    /// server which of the two is meant.
    /// </summary>
    public static RequestObject<Api.Friend.ResponseFollowerRelease> ReleaseFollower(string followCode) =>
        Post("api/friend/follower_release", new Api.Friend.RequestFollowRelease { FollowCode = followCode },
            Api.Friend.ResponseFollowerRelease.Parser);

    /// <summary>Brings all heroines; the caller picks the one it wants.</summary>
    public static RequestObject<Api.Profile.ResponseGet> ProfileGet() =>
        Read("api/profile/get", new Api.Profile.RequestGet(), Api.Profile.ResponseGet.Parser);

    public static RequestObject<Api.Profile.ResponseGetLetter> ProfileGetLetter(int pageNo) =>
        Read("api/profile/get_letter", new Api.Profile.RequestGetLetter { PageNo = pageNo },
            Api.Profile.ResponseGetLetter.Parser);

    public static RequestObject<Api.Profile.ResponseGetLetterDetails> ProfileGetLetterDetails(int userLetterId) =>
        Read("api/profile/get_letter_details", new Api.Profile.RequestGetLetterDetails { UserLetterId = userLetterId },
            Api.Profile.ResponseGetLetterDetails.Parser);

    public static RequestObject<ResponseGet> PresentBoxGet(int page) =>
        Read("api/presentbox/get", new RequestGet { Page = page }, ResponseGet.Parser);

    /// <summary>
    /// The index goes into IdList, where PresentAllReceive puts Present.Id, so it is the id of a
    /// present and not a position: PresentReceive(1, 57) sends Page 1 and IdList [57]. The list
    /// always has one entry here, which matters because an empty one on this path asks for all
    /// presents.
    /// </summary>
    public static RequestObject<ResponseReceive> PresentReceive(int page, int index) =>
        Post("api/presentbox/receive", new RequestReceive { Page = page, IdList = { index } }, ResponseReceive.Parser);

    /// <summary>Receives the listed presents or, without a list, all that there are.</summary>
    public static RequestObject<ResponseReceive> PresentAllReceive(int page, IReadOnlyList<Present>? presents) =>
        Post("api/presentbox/receive",
            new RequestReceive { Page = page, IdList = { (presents ?? []).Select(present => present.Id) } },
            ResponseReceive.Parser);

    public static RequestObject<ResponseHistory> PresentHistory(int page) =>
        Read("api/presentbox/history", new RequestHistory { Page = page }, ResponseHistory.Parser);

    public static RequestObject<Api.Mission.ResponseGet> MissionGet(bool isBeginner, int eventId) =>
        Read("api/mission/get", new Api.Mission.RequestGet { IsBeginner = isBeginner, EventId = eventId },
            Api.Mission.ResponseGet.Parser);

    public static RequestObject<Api.Mission.ResponseReceive> MissionReceive(int userMissionId) =>
        Post("api/mission/receive", new Api.Mission.RequestReceive { UserMissionId = userMissionId },
            Api.Mission.ResponseReceive.Parser);

    /// <summary>
    /// The page number travels in the field PanelNo: MissionAllReceive(2, 3) sends TabType 2 and
    /// PanelNo 3.
    /// </summary>
    public static RequestObject<Api.Mission.ResponseAllReceive> MissionAllReceive(int tabType, int pageNo) =>
        Post("api/mission/all_receive", new Api.Mission.RequestAllReceive { TabType = tabType, PanelNo = pageNo },
            Api.Mission.ResponseAllReceive.Parser);
}
