namespace Nerith.Engine;

/// <summary>
/// Reads and writes files that are replaced as a whole: whenever the program or the machine stops, the old or the new
/// content is there, never a part. Only the player's own account may read them.
/// </summary>
public static class SafeFile
{
    const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <param name="isUrgent">
    /// Whether the content must be on the disk when the call returns. Otherwise a loss of power may take the whole file.
    /// </param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool isUrgent = true)
    {
        var folder = Path.GetDirectoryName(path)!;
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
        {
            Directory.CreateDirectory(folder, owner | UnixFileMode.UserExecute);
            options.UnixCreateMode = owner;
        }
        var next = path + ".next";
        using (var stream = new FileStream(next, options))
        {
            stream.Write(content);
            // The content must have reached the disk before the name leads to it.
            stream.Flush(flushToDisk: isUrgent);
        }
        File.Move(next, path, overwrite: true);
    }

    /// <summary>The content of a file; null when there is none.</summary>
    public static byte[]? Read(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }
}
