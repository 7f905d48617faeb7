namespace Nerith.Formats;

/// <summary>What programs ask of the disk before they write players' data to it.</summary>
public static class Disk
{
    /// <summary>Below this, even a small record may not fit.</summary>
    const long Full = 1 << 20;

    /// <summary>With these codes Windows, and Linux and macOS, refuse to write to a drive that can only be read.</summary>
    const int WriteProtected = unchecked((int)0x80070013), ReadOnlyFileSystem = 30;

    /// <summary>
    /// Holds a file until the result is disposed or the program ends, however it ends. Null while another program holds
    /// it.
    /// </summary>
    public static IDisposable? TryHold(string file)
    {
        var options = new FileStreamOptions
        {
            Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None
        };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            return new FileStream(file, options);
        }
        catch (IOException error) when (File.Exists(file) && !IsRefusal(error))
        {
            return null;
        }
    }

    /// <summary>Bytes that may still be written to a folder that exists; −1 where the system does not tell.</summary>
    public static long FreeSpaceAt(string folder)
    {
        try
        {
            return new DriveInfo(folder).AvailableFreeSpace;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return -1;
        }
    }

    public static bool IsFullAt(string folder) => FreeSpaceAt(folder) is >= 0 and < Full;

    /// <summary>Whether nothing may be written: the user has no right to, or the drive can only be read.</summary>
    public static bool IsRefusal(Exception error) =>
        error is UnauthorizedAccessException or IOException { HResult: WriteProtected or ReadOnlyFileSystem };
}
