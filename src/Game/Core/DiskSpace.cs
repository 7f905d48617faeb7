using Nerith.UI;

namespace Nerith;

/// <summary>The free space on the disk that holds the game's data.</summary>
public static class DiskSpace
{
    /// <summary>Bytes that a download must leave free.</summary>
    const long Spare = 2_000_000_000;

    /// <summary>Free bytes; −1 if the system does not tell.</summary>
    public static long FreeSize => Device.FreeSpace;

    public static bool HasDownloadSize(long bytes) => bytes + Spare < FreeSize;

    /// <summary>What the server on this device needs to store what a player does in an evening.</summary>
    public const long RoomForRecords = 32 * GameDefine.MiB;

    /// <summary>How much must be freed before a download of that size may begin.</summary>
    public static long MissingFor(long download) => Missing(download + Spare);

    /// <summary>How much must be freed to have that much room; 0 if the system does not tell how much there is.</summary>
    public static long Missing(long needed) => FreeSize < 0 ? 0 : Math.Max(needed - FreeSize, GameDefine.MiB);

    /// <summary>Tells the player that there is not enough room.</summary>
    /// <param name="missing">How many bytes must be freed; 0 if nobody knows.</param>
    public static string Explain(long missing) => missing == 0 ? Word.ERROR_DISK_SPACE
        : Word.ERROR_DISK_SPACE + string.Format(Word.ERROR_DISK_SPACE_MISSING, DataSize.Text(missing));
}
