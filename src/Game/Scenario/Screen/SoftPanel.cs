namespace Nerith.ADV;

/// <summary>
/// Fades its node in and out. It only takes touches when it is fully visible and has been shown long enough to be read,
/// so that a tap meant for something else presses nothing.
/// </summary>
public sealed class SoftPanel : Component, IUpdate
{
    /// <summary>Seconds for which presses are taken to be meant for what was there before.</summary>
    const float LongestRush = 4;

    /// <summary>How far a hand that only presses moves the pointer, in units of the interface.</summary>
    const float Jitter = 24;

    [Authored] readonly float seconds = 0.12f;

    /// <summary>
    /// Seconds that the panel stays visible after it was hidden, so that a window does not blink between two lines.
    /// </summary>
    [Authored] readonly float linger = 0;

    /// <summary>
    /// Seconds after which the panel takes touches. They begin anew with each press that was meant for what was there before, but not
    /// for ever: some never stop pressing. They are twice as many until the pointer leaves the place of its last press, because a player
    /// who reads on there does not look at it.
    /// </summary>
    [Authored] readonly float reading = 0;

    float lingering, age, waited;

    public bool IsShown { get; private set; }

    public bool TakesTouches => IsShown && Group.BlocksTouches;

    static bool IsPressed => Input.Primary.WentDown || Input.WentDown(Key.Enter) || Input.WentDown(Key.Space);

    static bool IsWherePressed =>
        Vector2.Distance(Input.Primary.Position, Input.Primary.PressPosition) <= Jitter * Canvas.PixelsPerUnit;

    CanvasGroup Group => field ??= Node.GetOrAdd<CanvasGroup>();

    public void Show(bool isShown)
    {
        if (isShown == IsShown)
            return;
        IsShown = isShown;
        lingering = isShown ? 0 : linger;
        age = waited = 0;
        Group.BlocksTouches = false;
        if (!isShown || Node.ActiveSelf)
            return;
        Group.Alpha = 0;
        Node.ActiveSelf = true;
    }

    public void HideAtOnce() => Node.ActiveSelf = IsShown = false;

    public void Update()
    {
        waited += Time.UnscaledDelta;
        age = IsPressed && !TakesTouches && waited < LongestRush ? 0 : age + Time.UnscaledDelta;
        lingering -= Time.UnscaledDelta;
        if (lingering > 0)
            return;
        Group.Alpha = Math.Clamp(Group.Alpha + (IsShown ? 1 : -1) * Time.UnscaledDelta / seconds, 0, 1);
        // Once it takes touches, it goes on: the press on an answer is one at the pointer's place too.
        Group.BlocksTouches = IsShown
            && (Group.BlocksTouches || Group.Alpha == 1 && age >= (IsWherePressed ? 2 * reading : reading));
        Node.ActiveSelf = IsShown || Group.Alpha > 0;
    }
}
