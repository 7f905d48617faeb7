using System.Diagnostics;
using Nerith.Effect;

namespace Nerith.Developer;

/// <summary>
/// Takes over what has been saved in the content while the game runs. XML comes by itself; stories, shows and effects are made into
/// the files that the game downloads, and the next time that one of them is opened it is the new one.
/// </summary>
public static class SavedContent
{
    static readonly PerGame<Operation<string>?> work = new(static () => null);

    /// <summary>How the last attempt went; mistakes with their file and line.</summary>
    public static string State => work.Value switch
    {
        null => "",
        { IsDone: false } => "…",
        { Error: { } error } => error.Message,
        { Value: var result } => result!
    };

    public static bool IsRunning => work.Value is { IsDone: false };

    public static void TakeOver()
    {
        if (IsRunning)
            return;
        work.Value = Operation<string>.From(Task.Run(Make)!);
        work.Value.Finished += static made =>
        {
            if (made.Error is not null || !ResourceLoader.IsLoadCatalog)
                return;
            EffectResourcesManager.Release();
            DownloadCatalog();
        };
    }

    static void DownloadCatalog() =>
        Environment.GetURL().Take(1).Subscribe(static urls => ResourceLoader.LoadCatalog(urls.AssetbundleEndpoint));

    /// <summary>The studio lies beside the game, built in the same configuration.</summary>
    static async Task<string> Make()
    {
        var build = new DirectoryInfo(AppContext.BaseDirectory);
        var studio = Path.Combine(ContentFolder.Path, "..", "src", "Studio", "bin", build.Parent!.Name, build.Name, "Nerith.Studio.dll");
        if (!File.Exists(studio))
            throw new FileNotFoundException($"Build src/Studio first: there is no {Path.GetFullPath(studio)}.");
        using var process = Process.Start(new ProcessStartInfo("dotnet", [studio, "--keep-pictures"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true
        })!;
        var output = process.StandardOutput.ReadToEndAsync();
        var faults = await process.StandardError.ReadToEndAsync().ConfigureAwait(false);
        await output.ConfigureAwait(false);
        await process.WaitForExitAsync().ConfigureAwait(false);
        return process.ExitCode == 0
            ? "Everything saved is taken over."
            : throw new InvalidDataException(faults.Replace("content: error: ", "").Trim());
    }
}
