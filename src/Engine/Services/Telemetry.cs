namespace Nerith.Engine;

/// <summary>
/// Services that learn what players do. None is attached by itself: whoever reports looks first whether there is one.
/// </summary>
public static class Telemetry
{
    public delegate void Receiver(string name, IReadOnlyList<KeyValuePair<string, object>> values);

    /// <summary>Every step in the game.</summary>
    public static Receiver? Analytics { get; set; }

    /// <summary>Where players come from: registration, levels, purchases.</summary>
    public static Receiver? Attribution { get; set; }
}
