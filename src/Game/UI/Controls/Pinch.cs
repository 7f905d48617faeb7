namespace Nerith.General;

/// <summary>Reads zooming from the mouse wheel and from two fingers.</summary>
public sealed class Pinch : Component, IUpdate
{
    /// <summary>
    /// The assumed number of interface units in an inch, as on a tablet: a window does not know its true size.
    /// </summary>
    const float UnitsPerInch = 160;

    [Authored] readonly float wheelSensitivity = 0.3f, pinchSensitivity = 10;

    (int A, int B)? fingers;

    /// <summary>The distance between the fingers in inches; 0 while it is unknown.</summary>
    float length;

    /// <summary>
    /// The zoom in this frame. Positive when the fingers spread or the wheel turns away from the player.
    /// </summary>
    public float Delta { get; private set; }

    /// <summary>Whether the same two fingers are down as in the last frame.</summary>
    public bool IsDoubleTap { get; private set; }

    public void Update()
    {
        Input.IsMultiTouch = true;
        Delta = wheelSensitivity * Input.Primary.Wheel.Y;
        var former = fingers;
        var pastLength = length;
        fingers = Input.Touches is [var a, var b, ..] ? (a.Id, b.Id) : null;
        IsDoubleTap = fingers is not null && fingers == former;
        length = IsDoubleTap
            ? Vector2.Distance(Input.Touches[0].Position, Input.Touches[1].Position) / (Canvas.PixelsPerUnit * UnitsPerInch)
            : 0;
        if (IsDoubleTap && pastLength != 0)
            Delta = (length - pastLength) * pinchSensitivity;
    }

    protected override void OnDisable()
    {
        Input.IsMultiTouch = IsDoubleTap = false;
        fingers = null;
        Delta = 0;
    }
}
