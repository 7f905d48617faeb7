using Nerith.Networking;
using Nerith.UI;

namespace Nerith.General;

public enum UserInputType { Name, Nickname, Comment }

/// <param name="Placeholder">The suggestion in the empty field. It is used if the player writes nothing.</param>
/// <param name="IsView">Whether the dialog is opened from the profile. It can then be cancelled, and the text is sent
/// to the server. Otherwise a new player is asked, whose account does not exist yet.</param>
public sealed record UserInputData(string Placeholder = "", UserInputType Type = UserInputType.Name, bool IsView = false);

public sealed partial class Dialog
{
    public const string PATH_DIALOG_INPUT_USER_NAME = "ViewNew/UI_sub_inputPlayerName";

    /// <summary>Asks for a text. After the answer Yes, <paramref name="onClose"/> can read it from the view.</summary>
    public Observable<DialogResponse> AddInputUserNameDialog(UserInputData data,
        Action<UserProfileInputView>? onClose = null,
        Action? onComplete = null, Action? onCancel = null) =>
            Ask<UserProfileInputPresenter, DialogResponse>(PATH_DIALOG_INPUT_USER_NAME,
        dialog => dialog.OnAwake(data, onComplete, onCancel), (dialog, response) =>
        {
            if (response == DialogResponse.Yes)
                onClose?.Invoke(dialog.View);
            return response;
        });
}

/// <summary>Asks for the player's name, nickname or comment. It stays open until the text is accepted.</summary>
public sealed class UserProfileInputPresenter : DialogPresenter
{
    /// <summary>The level of forbidden words that the game itself refuses, without asking the server.</summary>
    const int StrictLevel = 2;

    /// <summary>
    /// The id that stands for every comment the player has written, since the server stores only ids of comments.
    /// </summary>
    const int WrittenCommentId = 1;

    readonly SerialDisposable request = new();
    UserInputData data = new();
    Action? onComplete, onCancel;
    bool isSaving;

    public UserProfileInputView View => (UserProfileInputView)BaseView;

    public void OnAwake(UserInputData input, Action? completed, Action? cancelled)
    {
        data = input;
        onComplete = completed;
        onCancel = cancelled;
        request.AddTo(this);
        View.Init(input);
        SetOpenedAction(View.BeginWriting);
    }

    public override void ClickDialogButton(DialogResponse response)
    {
        if (isSaving)
            return;
        if (response != DialogResponse.Yes)
        {
            // A new player needs a name. What is written or suggested stays.
            if (data.IsView)
                Answer(DialogResponse.No, onCancel);
        }
        else if (FaultOf(View.GetText(), View.MaxLength) is { } fault)
            Refuse(fault);
        else if (data is { Type: UserInputType.Name, IsView: false })
            Accept(View.GetText());
        else
            Save(View.GetText());
    }

    static string? FaultOf(string text, int limit) =>
        string.IsNullOrWhiteSpace(text) ? Word.ERROR_INPUT_NOTHING
        : text.Length > limit ? string.Format(Word.ERROR_LIMIT_OVER_CHARS, limit)
        : MasterData.GetMNgWordAll().Any(row => row is { NgLevel: StrictLevel, Word: not "" } && text.Contains(row.Word))
            ? Word.ERROR_NG_WORD
        : null;

    void Refuse(string fault) =>
        Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, fault, isOverDialog: true).Subscribe().AddTo(this);

    void Save(string text)
    {
        isSaving = true;
        var call = data.Type switch
        {
            UserInputType.Comment => API.UserUpdate(null, null, WrittenCommentId),
            UserInputType.Nickname => API.UserUpdate(null, text, null),
            _ => API.UserUpdate(text, null, null)
        };
        request.Disposable = call.Failed(header =>
        {
            if (header.ErrorCode == (int)ErrorCode.ErrorWarningWord)
                Refuse(Word.ERROR_NG_WORD);
            else
                ResStatusHandler.SimpleFailed(header);
        }).Subscribe(_ => Accept(text), _ => isSaving = false);
    }

    void Accept(string text)
    {
        var user = LocalUser.Instance;
        if (data.Type == UserInputType.Comment)
            user.UpdateUserComment(WrittenCommentId);
        else if (data.Type == UserInputType.Nickname)
            user.UpdateUserNickName(text);
        else
            user.UpdateUserName(text);
        View.IsSet = true;
        Answer(DialogResponse.Yes, onComplete);
    }
}
