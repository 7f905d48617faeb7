namespace Nerith.Engine;

/// <summary>Helps those who write content: finds what is wrong, and shows changes while the game runs.</summary>
public static class Authors
{
    static FileSystemWatcher? watcher;
    static int changes;

    /// <summary>Authored files have changed, and what is loaded from now on is new. Whoever shows some of it can make it anew.</summary>
    public static event Action? ContentChanged;

    /// <summary>Says that what is loaded from now on is new.</summary>
    public static void Announce() => Guard.Raise(ContentChanged);

    /// <summary>Reads every XML file of the content and tells what is wrong.</summary>
    public static IReadOnlyList<string> FindFaults() =>
        [.. Directory.EnumerateFiles(ContentFolder.Path, "*.xml", SearchOption.AllDirectories).Order().SelectMany(FindFaults)];

    /// <summary>From now on takes over files of the content as they are saved.</summary>
    public static void WatchContent()
    {
        watcher?.Dispose();
        watcher = new FileSystemWatcher(ContentFolder.Path, "*.xml")
        {
            IncludeSubdirectories = true,
            NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName
        };
        watcher.Changed += (_, change) => TakeOver(change.FullPath);
        watcher.Renamed += (_, change) => TakeOver(change.FullPath);
        watcher.EnableRaisingEvents = true;
    }

    static async void TakeOver(string path)
    {
        // An editor may save in several steps. The last one counts.
        var change = Interlocked.Increment(ref changes);
        await Task.Delay(100).ConfigureAwait(false);
        if (change != changes)
            return;
        MainThread.Post(() =>
        {
            Templates.ForgetParts();
            Assets.Forget(static type => AssetKinds.EndingsOf(type).Contains("xml"));
            foreach (var fault in FindFaults(path))
                Log.Error(fault);
            Announce();
        });
    }

    static IReadOnlyList<string> FindFaults(string path)
    {
        var name = Path.GetRelativePath(ContentFolder.Path, path).Replace('\\', '/');
        try
        {
            using var stream = File.OpenRead(path);
            if (AssetKinds.Written(Markup.Read(stream, name).Name) is { } type)
                Assets.Load(type, name);
            return [];
        }
        catch (TemplateException error)
        {
            return error.Faults;
        }
        catch (Exception error) when (error is FormatException or IOException)
        {
            return [$"{name}: {error.Message}"];
        }
    }
}
