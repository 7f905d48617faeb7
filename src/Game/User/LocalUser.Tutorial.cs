using Nerith.Networking;
using Nerith.UI;

namespace Nerith.General;

public sealed partial class LocalUser
{
    /// <summary>Asks the server to set a tutorial flag; the account record that comes back carries it.</summary>
    public Observable<Unit> SetTutorialFlag(int flag) =>
        Observable.Defer(() => API.UserSetTutorialFlag(flag).Select(request =>
    {
        UpdateUser(request.Response.UserData);
        return Unit.Default;
    })).OnErrorResumeAsFailure();

    /// <summary>Asks the server at once. Without an action for failures, a failure leads to the title.</summary>
    public void SetTutorialFlag(int flag, Action? succeeded, Action? failed = null) =>
        SetTutorialFlag(flag).Subscribe(_ => succeeded?.Invoke(), result =>
        {
            if (result.IsFailure)
                (failed ?? BackToTitle)();
        });

    internal static void BackToTitle() => Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, Word.ERROR_RETURNS_TO_TITLE)
        .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
}
