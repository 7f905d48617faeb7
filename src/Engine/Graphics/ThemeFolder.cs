namespace Nerith.Engine;

/// <summary>Where the theme's files lie: beside the program, or in the folder of the sources while developing.</summary>
static class ThemeFolder
{
    public static string Path { get; } = Find();

    static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = System.IO.Path.GetDirectoryName(folder))
            if (System.IO.Path.Combine(folder, "content", "Theme") is var path && Directory.Exists(path))
                return path;
        throw new DirectoryNotFoundException($"There is no folder content/Theme beside {AppContext.BaseDirectory} or above it.");
    }
}
