namespace Nerith;

/// <summary>The room where the game stores things.</summary>
public static class DiskSpace
{
    /// <summary>What a download must leave free.</summary>
    const long Spare = 2_000_000_000;

    /// <summary>Bytes that can still be written; −1 where the system does not tell.</summary>
    public static long FreeSize => Device.FreeSpace;

    public static bool HasDownloadSize(long bytes) => bytes + Spare < FreeSize;
}
