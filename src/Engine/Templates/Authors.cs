namespace Nerith.Engine;

/// <summary>Helps authors of content: finds faults in it, and shows changes while the game runs.</summary>
public static class Authors
{
    static FileSystemWatcher? watcher;
    static int changes;

    /// <summary>
    /// Authored files have changed. Whatever is loaded from now on is new; what is already shown can be built anew.
    /// </summary>
    public static event Action? ContentChanged;

    /// <summary>Raises <see cref="ContentChanged"/>.</summary>
    public static void Announce() => Guard.Raise(ContentChanged);

    /// <summary>Reads every XML file of the content and returns its faults.</summary>
    public static IReadOnlyList<string> FindFaults() =>
        [.. Directory.EnumerateFiles(ContentFolder.Path, "*.xml", SearchOption.AllDirectories).Order().SelectMany(FindFaults)];

    /// <summary>Reloads files of the content from now on as soon as they are saved.</summary>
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
        // An editor may save in several steps, of which only the last one counts.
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
            if (AssetKinds.TypeOfElement(Markup.Read(stream, name).Name) is { } type)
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
