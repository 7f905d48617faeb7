namespace Nerith.Formats;

/// <summary>Where everything authored lies: beside the program once it is shipped, up in the repository before.</summary>
public static class ContentFolder
{
    public static string Path { get; } = Find();

    /// <summary>The file at a path such as "Theme/theme.xml", or the folder at one such as "Figures".</summary>
    public static string At(string path) => System.IO.Path.Combine(Path, path);

    static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(System.IO.Path.Combine(folder.FullName, "content")))
                return System.IO.Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException($"There is no folder \"content\" at or above {AppContext.BaseDirectory}; it belongs beside the program.");
    }
}
