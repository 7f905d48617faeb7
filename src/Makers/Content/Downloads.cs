namespace Nerith.Makers.Content;

/// <summary>
/// The files that players download, authored or built so far, and the tables of their further addresses.
/// </summary>
sealed class Downloads(string content, string build)
{
    static readonly string[] folders = ["AssetBundle", "AuralisBanks"];

    /// <summary>All files by their paths. An authored file replaces a built one with the same path.</summary>
    public IReadOnlyList<Asset> Assets { get; } =
    [
        .. (from root in new[] { content, build }
            from folder in folders.Select(name => Path.Combine(root, name)).Where(Directory.Exists)
            from file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            where !file.EndsWith(".md", StringComparison.Ordinal)
            select new Asset(Path.GetRelativePath(root, file).Replace('\\', '/'), file))
        .DistinctBy(asset => asset.Path).OrderBy(asset => asset.Path, StringComparer.Ordinal)
    ];

    public IReadOnlyList<string> AliasTables { get; } = [Path.Combine(content, "Aliases.txt"), .. MadeAliasTables(build)];

    public ILookup<string, string> ReadAliases() => Aliases.Read(AliasTables, [.. Assets.Select(asset => asset.Path)]);

    static IEnumerable<string> MadeAliasTables(string build)
    {
        var folder = Path.Combine(build, Aliases.Folder);
        return Directory.Exists(folder) ? Directory.GetFiles(folder).Order() : [];
    }
}

/// <param name="Path">The path below the downloads' root, by which the game asks for the file.</param>
/// <param name="File">The full path on this machine.</param>
sealed record Asset(string Path, string File);
