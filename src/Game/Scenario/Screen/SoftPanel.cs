namespace Nerith.ADV;

/// <summary>
/// Fades its node in and out. It takes touches only while it stands in full, and has stood there for long enough to be read, so that
/// a tap meant for what was there before presses nothing.
/// </summary>
public sealed class SoftPanel : Component, IUpdate
{
    [Authored] readonly float seconds = 0.12f;

    /// <summary>Seconds that it stays after it was hidden; a window does not blink between two lines.</summary>
    [Authored] readonly float linger = 0;

    /// <summary>Seconds from its appearance to the first touch that it takes.</summary>
    [Authored] readonly float reading = 0;

    float lingering, age;

    public bool IsShown { get; private set; }

    CanvasGroup Group => field ??= Node.GetOrAdd<CanvasGroup>();

    public void Show(bool isShown)
    {
        if (isShown == IsShown)
            return;
        IsShown = isShown;
        lingering = isShown ? 0 : linger;
        age = 0;
        Group.BlocksTouches = false;
        if (!isShown || Node.ActiveSelf)
            return;
        Group.Alpha = 0;
        Node.ActiveSelf = true;
    }

    public void HideAtOnce() => Node.ActiveSelf = IsShown = false;

    public void Update()
    {
        age += Time.UnscaledDelta;
        lingering -= Time.UnscaledDelta;
        if (lingering > 0)
            return;
        Group.Alpha = Math.Clamp(Group.Alpha + (IsShown ? 1 : -1) * Time.UnscaledDelta / seconds, 0, 1);
        Group.BlocksTouches = IsShown && Group.Alpha == 1 && age >= reading;
        Node.ActiveSelf = IsShown || Group.Alpha > 0;
    }
}
