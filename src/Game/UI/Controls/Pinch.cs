namespace Nerith.General;

/// <summary>Reads the mouse wheel and two fingers as one wish to zoom.</summary>
public sealed class Pinch : Component, IUpdate
{
    /// <summary>Units of the interface to an inch, as on a tablet; a window does not know its true size.</summary>
    const float UnitsPerInch = 160;

    [Authored] readonly float wheelSensitivity = 0.3f, pinchSensitivity = 10;

    (int A, int B)? fingers;

    /// <summary>Inches between the fingers; 0 until they have been measured.</summary>
    float length;

    /// <summary>Of this frame; positive when the fingers spread, or the wheel turns away from the player.</summary>
    public float Delta { get; private set; }

    /// <summary>The same two fingers are down as in the frame before.</summary>
    public bool IsDoubleTap { get; private set; }

    public void Update()
    {
        Input.IsMultiTouch = true;
        Delta = wheelSensitivity * Input.Primary.Wheel.Y;
        var (former, pastLength) = (fingers, length);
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
