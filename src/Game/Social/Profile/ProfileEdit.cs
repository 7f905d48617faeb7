using Nerith.Api.User;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// The one way of changing the profile. The server wants all of it each time, so the rest comes fresh from the mirror,
/// which itself changes only with the answer.
/// </summary>
public static class ProfileEdit
{
    /// <summary>Tells when the change holds; one that changes nothing is not sent.</summary>
    public static Observable<Unit> Save(Action<UserData> change)
    {
        var user = LocalUser.Instance;
        var profile = user.EditableProfile();
        change(profile);
        return profile.Equals(user.EditableProfile())
            ? Observable.ReturnUnit()
            : API.UserUpdate(profile).Answered(answer => user.UpdateUser(answer.UserData));
    }

    /// <summary>Saves what an editor has chosen and closes it. After a refusal it stays open.</summary>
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
