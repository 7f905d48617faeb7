using Google.Protobuf;
using Nerith.Api.Friend;
using Nerith.Networking;
using static Nerith.General.MessageDefine;

namespace Nerith.UI;

/// <summary>
/// Follows a player, or ends that. Each method asks first, sends the request, and shows a notice; the action runs when
/// the notice has closed. If the server refuses, the player is told why and stays on the screen.
/// </summary>
public static class FriendUtility
{
    public static void RequestFollow(string followCode, Action<ResponseFollow>? action = null) =>
        Change(Word.FOLLOW, eMessageIds.REQUEST_FOLLOW, () => API.RequestFollow(followCode), action);

    public static void ReleaseFollow(string followCode, Action<ResponseFollowRelease>? action = null) =>
        Change(Word.RELEASE_FOLLOW, eMessageIds.RELEASE_FOLLOW, () => API.ReleaseFollow(followCode), action, costs: true);

    public static void ReleaseFollower(string followCode, Action<ResponseFollowerRelease>? action = null) =>
        Change(Word.RELEASE_FOLLOWER, eMessageIds.RELEASE_FOLLOWER, () => API.ReleaseFollower(followCode), action,
            costs: true);

    public static Observable<Unit> Notice(string message) =>
        Dialog.Instance.AddConfirmDialog(Word.DIALOG_TILE_CONFIRM, message, isOverDialog: true);

    /// <summary>Tells why the server has refused. It ends when the player has closed the notice.</summary>
    public static Observable<Unit> TellRefusal(ResponseHeader header) =>
        RefusalOf((ErrorCode)header.ErrorCode) is { } reason
            ? Notice(reason) : ResStatusHandler.SimpleFailedObservable(header);

    /// <summary>The message for a refusal; null for errors that are no refusal of this kind.</summary>
    static string? RefusalOf(ErrorCode code) => code switch
    {
        ErrorCode.FriendErrorMyself => Word.FRIEND_REQUEST_MYSELF,
        ErrorCode.FriendErrorAlready => Word.FRIEND_REQUEST_ALREADY,
        ErrorCode.FriendErrorFollowMax => Word.FRIEND_REQUEST_FOLLOW_MAX,
        ErrorCode.FriendErrorFollowerMax => Word.FRIEND_REQUEST_FOLLOWER_MAX,
        ErrorCode.FriendErrorNotFollow => Word.FRIEND_REQUEST_NOT_FOLLOW,
        ErrorCode.FriendErrorUserBAN => Word.FRIEND_REQUEST_USER_BAN,
        _ => null
    };

    /// <summary>
    /// Tells why the server has refused. What the player wanted to end may have ended since the screen was opened.
    /// </summary>
    static Observable<Unit> Refused(ResponseHeader header) =>
        header.ErrorCode == (int)ErrorCode.FriendErrorNotFollow ? Notice("すでに解除されています") : TellRefusal(header);

    static void Change<T>(string deed, eMessageIds question, Func<RequestObject<T>> request, Action<T>? action,
        bool costs = false)
        where T : IMessage<T> =>
        Dialog.Instance.AddYesNoDialog(deed, MessageUtility.GetMessage(question), isOverDialog: true, costs: costs)
            .Where(static isYes => isYes)
            .SelectMany(_ => request().Failed(static header => Refused(header).Subscribe()))
            .SelectMany(done => Notice($"{deed}しました").Select(_ => done.Response))
            .Subscribe(response => action?.Invoke(response));
}
