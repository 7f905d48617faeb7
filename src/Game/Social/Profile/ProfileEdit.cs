using Nerith.Api.User;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// Changes the player's profile. The server expects the whole profile each time, so unchanged values come from
/// <see cref="LocalUser"/>, which is updated only by the answer.
/// </summary>
public static class ProfileEdit
{
    /// <summary>
    /// Sends a change. It has a value when the server has accepted it, or at once if nothing has changed.
    /// </summary>
    public static Observable<Unit> Save(Action<UserData> change)
    {
        var user = LocalUser.Instance;
        var profile = user.EditableProfile();
        change(profile);
        return profile.Equals(user.EditableProfile())
            ? Observable.ReturnUnit()
            : API.UserUpdate(profile).Answered(user.Merge);
    }

    /// <summary>Sends the change of an editor, and closes the editor. If the server refuses, it stays open.</summary>
    public static void Submit(UIView editor, Button okButton, Action<UserData> change, string toast)
    {
        okButton.Interactable = false;
        Save(change).Do(onDispose: () => okButton.Alive()?.Interactable = true).Subscribe(_ =>
        {
            editor.Alive()?.Close();
            UIManager.CreateToast(toast);
        });
    }
}
