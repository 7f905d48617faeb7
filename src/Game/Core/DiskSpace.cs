namespace Nerith;

/// <summary>The free space on the disk that holds the game's data.</summary>
public static class DiskSpace
{
    /// <summary>Bytes that a download must leave free.</summary>
    const long Spare = 2_000_000_000;

    /// <summary>Free bytes; −1 if the system does not tell.</summary>
    public static long FreeSize => Device.FreeSpace;

    public static bool HasDownloadSize(long bytes) => bytes + Spare < FreeSize;
}
