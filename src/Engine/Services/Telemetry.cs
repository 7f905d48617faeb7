namespace Nerith.Engine;

/// <summary>
/// The services that receive reports on what players do. None is attached by default, so callers check first whether
/// there is one.
/// </summary>
public static class Telemetry
{
    public delegate void Receiver(string name, IReadOnlyList<KeyValuePair<string, object>> values);

    /// <summary>Receives every step in the game.</summary>
    public static Receiver? Analytics { get; set; }

    /// <summary>Receives what tells where players come from: registration, levels, purchases.</summary>
    public static Receiver? Attribution { get; set; }
}
