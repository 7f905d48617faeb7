namespace Nerith.Effect;

/// <summary>
/// One playback of an effect. Its status goes from loading over playing to stopped. If it fails, it never plays.
/// </summary>
public sealed class EffHandle(ushort playID)
{
    public enum Status { Loading, Playing, Stopped }

    /// <summary>Unique among the playbacks that its manager holds.</summary>
    public ushort playID { get; } = playID;

    public Status status { get; internal set; }

    /// <summary>The effect's object once it plays.</summary>
    public Scenode? effectObject { get; internal set; }
}
