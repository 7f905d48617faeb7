namespace Nerith.Formats;

/// <summary>
/// Where the game's files lie: beside the program once it is shipped. Before, the authored ones are in the repository's
/// folder "content", and what is made from them is in "build/content".
/// </summary>
public static class ContentFolder
{
    public static string Path { get; } = Find();

    public static string Built { get; } = System.IO.Path.Combine(Path, "..", "build", "content");

    /// <summary>What the game's server offers to everyone: master data, bundles and their catalog.</summary>
    public static string Public { get; } = System.IO.Path.Combine(Built, "Public");

    /// <summary>The full path of an authored file such as "Theme/theme.xml", or of a folder.</summary>
    public static string At(string path) => System.IO.Path.Combine(Path, path);

    /// <summary>The full path of an authored or built file; null if there is none.</summary>
    public static string? FileAt(string path)
    {
        string[] candidates = [At(path), System.IO.Path.Combine(Built, path)];
        return Array.Find(candidates, File.Exists);
    }

    static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = System.IO.Path.Combine(folder.FullName, "content");
            if (Directory.Exists(content))
                return content;
        }
        throw new DirectoryNotFoundException(
            $"There is no folder \"content\" at or above {AppContext.BaseDirectory}; it belongs beside the program.");
    }
}
