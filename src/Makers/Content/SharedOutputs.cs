namespace Nerith.Makers.Content;

/// <summary>
/// The outputs of one step in the shared cache. The step's folder appears complete or not at all, as several builds use
/// the cache at once.
/// </summary>
sealed class SharedOutputs(string folder, IReadOnlyList<string> outputs)
{
    static readonly TimeSpan longest = TimeSpan.FromDays(14);

    /// <summary>Removes what no build has taken for two weeks.</summary>
    public static void RemoveUnused(string cache)
    {
        foreach (var folder in Directory.CreateDirectory(cache).GetDirectories())
            try
            {
                if (folder.LastWriteTimeUtc < DateTime.UtcNow - longest)
                    folder.Delete(recursive: true);
            }
            catch (IOException)
            {
                // Another build removes it, too; what is left goes with the next one.
            }
    }

    public bool TryTake()
    {
        if (!Directory.Exists(folder))
            return false;
        Directory.SetLastWriteTimeUtc(folder, DateTime.UtcNow);
        for (var i = 0; i < outputs.Count; i++)
            File.Copy(Path.Combine(folder, $"{i}"), outputs[i], overwrite: true);
        return true;
    }

    public void Give()
    {
        var next = Directory.CreateDirectory($"{folder}.{Guid.NewGuid():N}").FullName;
        for (var i = 0; i < outputs.Count; i++)
            File.Copy(outputs[i], Path.Combine(next, $"{i}"));
        try
        {
            Directory.Move(next, folder);
        }
        catch (IOException) when (Directory.Exists(folder))
        {
            // Another build has made the same meanwhile.
            Directory.Delete(next, recursive: true);
        }
    }
}
