using Google.Protobuf;
using Nerith.Api.Friend;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>Following and its undoing: a question, the request, a notice. The action runs when the notice has closed.</summary>
public static class FriendUtility
{
    const int FollowMessage = 191, ReleaseFollowMessage = 192, ReleaseFollowerMessage = 193;

    public static void RequestFollow(string followCode, Action<ResponseFollow>? action = null) =>
        Change(Word.FOLLOW, FollowMessage, () => API.RequestFollow(followCode), action);

    public static void ReleaseFollow(string followCode, Action<ResponseFollowRelease>? action = null) =>
        Change(Word.RELEASE_FOLLOW, ReleaseFollowMessage, () => API.ReleaseFollow(followCode), action);

    public static void ReleaseFollower(string followCode, Action<ResponseFollowerRelease>? action = null) =>
        Change(Word.RELEASE_FOLLOWER, ReleaseFollowerMessage, () => API.ReleaseFollower(followCode), action);

    public static Observable<Unit> Notice(string message) =>
        Dialog.Instance.AddConfirmDialog(Word.DIALOG_TILE_CONFIRM, message, isOverDialog: true);

    static void Change<T>(string deed, int question, Func<RequestObject<T>> request, Action<T>? action) where T : IMessage<T> =>
        Dialog.Instance.AddYesNoDialog(
                deed, MessageUtility.GetMessage(question), Word.DIALOG_OK, Word.DIALOG_CANCEL, isOverDialog: true)
            .Where(static isYes => isYes)
            .SelectMany(_ => request())
            .SelectMany(done => Notice($"{deed}しました").Select(_ => done.Response))
            .Subscribe(response => action?.Invoke(response));
}
