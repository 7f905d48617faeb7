using System.Diagnostics;
using Nerith.Effect;

namespace Nerith.Developer;

/// <summary>
/// Builds the game's content again when an author has saved something other than a plain template: an effect, a show, a
/// screenplay, a figure. The running game loads the new files from then on, and <see cref="Authors.ContentChanged"/> is
/// raised.
/// </summary>
public static class ContentWatch
{
    /// <summary>
    /// The time without further changes after which saved files are built. An editor may save a file in several steps.
    /// </summary>
    const int SettleMilliseconds = 300;

    static readonly SemaphoreSlim making = new(1);
    static FileSystemWatcher? watcher;
    static int saves;

    /// <summary>The program that builds the content, beside this one in the source tree.</summary>
    static string Studio
    {
        get
        {
            var framework = new DirectoryInfo(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
            return Path.Combine(
                ContentFolder.Path, "..", "src", "Studio", "bin", framework.Parent!.Name, framework.Name,
                "Nerith.Studio.dll");
        }
    }

    public static void Start()
    {
        watcher?.Dispose();
        watcher = new FileSystemWatcher(ContentFolder.Path)
        {
            IncludeSubdirectories = true, NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName
        };
        watcher.Changed += static (_, change) => Notice(change.Name!);
        watcher.Renamed += static (_, change) => Notice(change.Name!);
        watcher.EnableRaisingEvents = true;
    }

    /// <summary>Ends when the game has the new files, or when the faults have been logged.</summary>
    internal static async Task Make()
    {
        var host = System.Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        var start = new ProcessStartInfo(host, [Studio, "--keep-pictures"])
        {
            RedirectStandardError = true, RedirectStandardOutput = true
        };
        using var studio = Process.Start(start)!;
        studio.OutputDataReceived += static (_, _) => { };
        studio.BeginOutputReadLine();
        var faults = await studio.StandardError.ReadToEndAsync().ConfigureAwait(false);
        await studio.WaitForExitAsync().ConfigureAwait(false);
        if (studio.ExitCode != 0)
            Log.Error(faults);
        else
            MainThread.Post(TakeOver);
    }

    /// <summary>Whether a file has to be built. Templates are read as they are, unless players download them.</summary>
    static bool IsMade(string file) => !Path.GetFileName(file).StartsWith('.') && !file.EndsWith('~')
        && (!file.EndsWith(".xml", StringComparison.Ordinal) || file.StartsWith("AssetBundle", StringComparison.Ordinal));

    static async void Notice(string file)
    {
        if (!IsMade(file))
            return;
        var save = Interlocked.Increment(ref saves);
        await Task.Delay(SettleMilliseconds).ConfigureAwait(false);
        await making.WaitAsync().ConfigureAwait(false);
        try
        {
            if (save == saves)
                await Make().ConfigureAwait(false);
        }
        catch (Exception error)
        {
            Log.Error(error);
        }
        finally
        {
            making.Release();
        }
    }

    static void TakeOver()
    {
        if (RemoteAssets.Catalog is null)
            return;
        RemoteAssets.Renew().Finished += static _ =>
        {
            EffectResourcesManager.Release();
            Authors.Announce();
        };
    }
}
