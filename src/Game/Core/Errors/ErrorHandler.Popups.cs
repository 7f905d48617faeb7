using Nerith.UI;

namespace Nerith.General;

// Dialogs for callers that use no streams. The loading screen and the touch guard are hidden until the player has
// answered.
public static partial class ErrorHandler
{
    public static void WaitInput(string message, string button, Action? confirmed) =>
        Prompt((popup, answer) => popup.SetData(message, button, () => answer(confirmed)));

    public static void WaitInput(ErrorCode code, string button, Action? confirmed) =>
        WaitInput(GetErrorCodeMessage(code), button, confirmed);

    /// <summary>
    /// The loading screen stays hidden afterwards, because the return to the title ends the login. Nothing calls it.
    /// </summary>
    public static void WaitInputToTitle(ErrorCode code)
    {
        Uncover();
        WaitInput(code, ToTitle, ReturnToTitle);
    }

    public static void WaitSelection(string message, string positive, Action? chosen, string negative, Action? refused) =>
        Prompt((popup, answer) =>
            popup.SetData(message, positive, negative, () => answer(chosen), () => answer(refused)));

    public static void WaitSelection(ErrorCode code, string positive, Action? chosen, string negative, Action? refused) =>
        WaitSelection(GetErrorCodeMessage(code), positive, chosen, negative, refused);

    static void Prompt(Action<CommonPopup, Action<Action?>> fill)
    {
        var wasLoading = Loading.IsShown;
        var wasGuarded = TouchGuard.IsShown;
        Uncover();
        var popup = CommonPopup.Create();
        fill(popup, action =>
        {
            action?.Invoke();
            PopupManager.CloseLatest(popup.Node.Destroy);
            if (wasLoading)
                Loading.Instance.Show(LoadingType.Connecting);
            if (wasGuarded)
                TouchGuard.Show();
        });
        PopupManager.Open(popup);
    }

    static void Uncover()
    {
        TouchGuard.Hide();
        Loading.Instance.Hide();
    }
}
