using Google.Protobuf;
using Nerith.Api.Friend;
using Nerith.Networking;
using static Nerith.General.MessageDefine;

namespace Nerith.UI;

/// <summary>
/// Following and its undoing: a question, the request, a notice. The action runs when the notice has closed. A refusal says why, and
/// the player stays on the screen.
/// </summary>
public static class FriendUtility
{
    public static void RequestFollow(string followCode, Action<ResponseFollow>? action = null) =>
        Change(Word.FOLLOW, eMessageIds.REQUEST_FOLLOW, () => API.RequestFollow(followCode), action);

    public static void ReleaseFollow(string followCode, Action<ResponseFollowRelease>? action = null) =>
        Change(Word.RELEASE_FOLLOW, eMessageIds.RELEASE_FOLLOW, () => API.ReleaseFollow(followCode), action);

    public static void ReleaseFollower(string followCode, Action<ResponseFollowerRelease>? action = null) =>
        Change(Word.RELEASE_FOLLOWER, eMessageIds.RELEASE_FOLLOWER, () => API.ReleaseFollower(followCode), action);

    public static Observable<Unit> Notice(string message) =>
        Dialog.Instance.AddConfirmDialog(Word.DIALOG_TILE_CONFIRM, message, isOverDialog: true);

    /// <summary>Ends when the player has read why the server refuses.</summary>
    public static Observable<Unit> TellRefusal(ResponseHeader header) =>
        RefusalOf((ErrorCode)header.ErrorCode) is { } reason ? Notice(reason) : ResStatusHandler.SimpleFailedObservable(header);

    /// <summary>The refusals that the player can understand.</summary>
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

    /// <summary>What was to be undone may have ended by itself since the screen was opened.</summary>
    static Observable<Unit> Refused(ResponseHeader header) =>
        header.ErrorCode == (int)ErrorCode.FriendErrorNotFollow ? Notice("すでに解除されています") : TellRefusal(header);

    static void Change<T>(string deed, eMessageIds question, Func<RequestObject<T>> request, Action<T>? action) where T : IMessage<T> =>
        Dialog.Instance.AddYesNoDialog(
                deed, MessageUtility.GetMessage(question), isOverDialog: true)
            .Where(static isYes => isYes)
            .SelectMany(_ => request().Failed(static header => Refused(header).Subscribe()))
            .SelectMany(done => Notice($"{deed}しました").Select(_ => done.Response))
            .Subscribe(response => action?.Invoke(response));
}
