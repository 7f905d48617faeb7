namespace Nerith.Engine;

/// <summary>
/// Keeps presses from what costs something if they were meant for what lay there before, as when a player who skips a
/// film taps once too often. Where the player has just pressed, such a control answers only after it has been there for
/// a moment. Everywhere else it answers at once.
/// </summary>
static class PressShield
{
    /// <summary>Seconds that a player needs to see that something else has come.</summary>
    const double Moment = 0.5;

    /// <summary>Seconds after a press during which another one at its place may still be meant for the same thing.</summary>
    const double LongestPause = 4;

    /// <summary>How far apart two presses of a finger at the same place can be, in units of the interface.</summary>
    const float Jitter = 24;

    static Vector2 position;
    static Control? there;
    static double pressedAt, since;
    static int version;

    static bool IsWatching => Time.UnscaledNow - pressedAt < LongestPause;

    /// <summary>Whether a press at this place would not be meant for the control yet.</summary>
    public static bool Holds(Control control, Vector2 at) =>
        control.Costs && control == there && IsSamePosition(at) && Time.UnscaledNow - since < Moment;

    /// <summary>
    /// Remembers a press, before anything reacts to it, and tells whether it must not reach what it would click. Who goes on
    /// pressing does not get through either.
    /// </summary>
    public static bool Stops(Scenode? clicked, Vector2 at)
    {
        var isStopped = clicked?.Get<Control>() is { } control && Holds(control, at);
        Note(at);
        if (isStopped)
            since = Time.UnscaledNow;
        return isStopped;
    }

    static void Note(Vector2 at)
    {
        if (!IsSamePosition(at))
        {
            position = at;
            there = Look();
            since = double.NegativeInfinity;
        }
        pressedAt = Time.UnscaledNow;
    }

    /// <summary>Notices what comes and goes at the place of the last press.</summary>
    public static void Step()
    {
        if (!IsWatching)
            there = null;
        else if (version != InterfaceLayer.Version && Look() is var now && now != there)
        {
            there = now;
            since = Time.UnscaledNow;
        }
    }

    public static void Reset()
    {
        there = null;
        pressedAt = double.NegativeInfinity;
    }

    static bool IsSamePosition(Vector2 at) =>
        IsWatching && Vector2.Distance(at, position) <= Jitter * Canvas.PixelsPerUnit;

    static Control? Look()
    {
        version = InterfaceLayer.Version;
        return Handlers.Find<IClick>(Targets.InInterface(position))?.Get<Control>();
    }
}
