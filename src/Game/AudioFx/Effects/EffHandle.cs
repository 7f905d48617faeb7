namespace Nerith.Effect;

/// <summary>One play of an effect. It goes from loading over playing to stopped; a play that fails never plays.</summary>
public sealed class EffHandle(ushort playID)
{
    public enum Status { Loading, Playing, Stopped }

    /// <summary>Unique among the plays that its manager holds.</summary>
    public ushort playID { get; } = playID;

    public Status status { get; internal set; }

    /// <summary>The effect's object once it plays.</summary>
    public Scenode? effectObject { get; internal set; }
}
