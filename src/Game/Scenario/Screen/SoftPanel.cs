namespace Nerith.ADV;

/// <summary>
/// Fades its node in and out. It takes touches only while it stands in full, so that a tap meant for what was there before
/// presses nothing.
/// </summary>
public sealed class SoftPanel : Component, IUpdate
{
    [Authored] readonly float seconds = 0.12f;

    /// <summary>Seconds that it stays after it was hidden; a window does not blink between two lines.</summary>
    [Authored] readonly float linger = 0;

    float lingering;

    public bool IsShown { get; private set; }

    CanvasGroup Group => field ??= Node.GetOrAdd<CanvasGroup>();

    public void Show(bool isShown)
    {
        if (isShown == IsShown)
            return;
        IsShown = isShown;
        lingering = isShown ? 0 : linger;
        Group.BlocksTouches = false;
        if (!isShown || Node.ActiveSelf)
            return;
        Group.Alpha = 0;
        Node.ActiveSelf = true;
    }

    public void HideAtOnce() => Node.ActiveSelf = IsShown = false;

    public void Update()
    {
        lingering -= Time.UnscaledDelta;
        if (lingering > 0)
            return;
        Group.Alpha = Math.Clamp(Group.Alpha + (IsShown ? 1 : -1) * Time.UnscaledDelta / seconds, 0, 1);
        Group.BlocksTouches = IsShown && Group.Alpha == 1;
        Node.ActiveSelf = IsShown || Group.Alpha > 0;
    }
}
