namespace Nerith.General;

/// <summary>
/// The downloadable assets of which a copy comes with the program, and where those copies lie. The table is a built-in
/// text with a kind and an address on each line; a build without one has no copies.
/// </summary>
public sealed class InAppResourcesSetting(string table)
{
    public const string Path = "InAppResourcesSetting", InResourcesFolderName = "InAppResources";

    /// <summary>Whether this build lets its copies stand in until the first download.</summary>
    public static bool IsUsing => false;

    public static InAppResourcesSetting Instance => field ??= new(Assets.Load<string>(Path) ?? "");

    public IReadOnlyList<InAppResources> ResourcesLists { get; } =
        [.. from line in table.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            let words = line.Split(' ', 2, StringSplitOptions.TrimEntries)
            group new InAppResource(words[1]) by words[0] into kind
            select new InAppResources(kind.Key, [.. kind])];

    public InAppResources? FindResources<T>() => ResourcesLists.FirstOrDefault(list => list.Type == typeof(T).Name);

    public bool IsInApp<T>(string? address) =>
        !string.IsNullOrEmpty(address) && FindResources<T>()?.Find(address) is not null;

    /// <summary>
    /// The built-in path of a copy; empty if there is none. If the type has no list of its own, all lists are searched.
    /// </summary>
    public string ResourcePath<T>(string address) =>
        (FindResources<T>() ?? Find(address)) is { } list && list.Find(address) is { } entry
            ? $"{InResourcesFolderName}/{list.Type}/{entry.ResourcePath}"
            : "";

    public string ScenePath(string address) =>
        Find(address) is { } list ? $"{list.Type}/{list.Find(address)!.ResourcePath}_Clone" : "";

    InAppResources? Find(string address) => ResourcesLists.FirstOrDefault(list => list.Find(address) is not null);
}

/// <summary>The copies of one kind of asset.</summary>
public sealed record InAppResources(string Type, IReadOnlyList<InAppResource> Resources)
{
    public InAppResource? Find(string address) => Resources.FirstOrDefault(entry => entry.Address == address);
}

public sealed record InAppResource(string Address)
{
    /// <summary>FNV-1a of the address: it keeps apart copies whose files have the same name.</summary>
    public uint Hash => Address.Aggregate(2166136261, static (hash, letter) => (hash ^ letter) * 16777619);

    public string ResourcePath => $"{Hash}/{Path.GetFileNameWithoutExtension(Address)}";
}
