using System.Collections.ObjectModel;

namespace Nerith.Engine;

/// <summary>
/// The assets that a server offers, by key. Keys are the addresses of assets, the files of bundles, and labels.
/// </summary>
public sealed class AssetCatalog
{
    readonly OrderedDictionary<string, List<AssetLocation>> locations = [];
    readonly ILookup<string, AssetLocation> byPlainPath;

    internal AssetCatalog(Catalog catalog, Uri address)
    {
        Address = address;
        // What lies in them is kept as locations, and would take as much memory again.
        Bundles = [.. catalog.Bundles.Select(static bundle => bundle with { Assets = ReadOnlyDictionary<string, string>.Empty })];
        var bundles = Bundles.ToDictionary(bundle => bundle.File,
            bundle => new AssetLocation(bundle.File, bundle, null, []));
        foreach (var (file, location) in bundles)
            Add(file, location);
        foreach (var (bundle, assets) in Bundles.Zip(catalog.Bundles, static (kept, read) => (kept, read.Assets)))
        {
            var needs = WithNeeds(bundle.File, bundles);
            foreach (var (name, path) in assets)
            {
                // Most are the same, but were read as two texts.
                var asset = new AssetLocation(name, bundle, path == name ? name : path, needs);
                Add(name, asset);
                foreach (var label in bundle.Labels)
                    Add(label, asset);
            }
        }
        byPlainPath = catalog.Bundles.SelectMany(static bundle => bundle.Assets.Keys)
            .ToLookup(Assets.Plain, name => locations[name][0]);
    }

    /// <summary>Where it was read from; the bundles lie beside it.</summary>
    public Uri Address { get; }

    internal IReadOnlyList<Bundle> Bundles { get; }

    public IEnumerable<KeyValuePair<string, List<AssetLocation>>> Locations => locations;

    /// <summary>
    /// Everything behind a key that can be loaded as the type; <see cref="object"/> finds all. The ending of an address
    /// is ignored: an asset is found in whichever format it has been stored.
    /// </summary>
    public IReadOnlyList<AssetLocation> Find(string key, Type type) =>
        [.. (locations.GetValueOrDefault(key) ?? byPlainPath[Assets.Plain(key)])
            .Where(location => location.Path is null ? type == typeof(object) : AssetKinds.Fits(type, location.Path))];

    /// <summary>
    /// The asset that a template or another asset refers to, by a path as <see cref="Assets"/> takes it.
    /// </summary>
    internal AssetLocation? FindPlain(string path, Type type) =>
        byPlainPath[Assets.Plain(path)].FirstOrDefault(location => AssetKinds.Fits(type, location.Path!));

    /// <summary>The bundles behind a key, each once.</summary>
    internal IReadOnlyList<Bundle> BundlesOf(string key) =>
        [.. Find(key, typeof(object)).SelectMany(location => location.Path is null ? [location] : location.Dependencies)
            .Select(location => location.Bundle).Distinct()];

    void Add(string key, AssetLocation location)
    {
        if (!locations.TryGetValue(key, out var list))
        {
            list = [];
            locations[key] = list;
        }
        list.Add(location);
    }

    static List<AssetLocation> WithNeeds(string file, Dictionary<string, AssetLocation> bundles)
    {
        var found = new List<AssetLocation> { bundles[file] };
        for (var i = 0; i < found.Count; i++)
            found.AddRange(found[i].Bundle.Needs.Select(need => bundles[need]).Except(found).ToList());
        return found;
    }
}

/// <summary>Where an asset lies in its bundle, or a bundle on the server.</summary>
/// <param name="PrimaryKey">The asset's address, or the bundle's file.</param>
/// <param name="Path">The asset's file in the bundle; null for a bundle itself.</param>
/// <param name="Dependencies">The bundles that an asset needs, its own first.</param>
public sealed record AssetLocation(string PrimaryKey, Bundle Bundle, string? Path,
    IReadOnlyList<AssetLocation> Dependencies)
{
    /// <summary>The size of a bundle's file in bytes, whether or not it is here already; 0 for an asset.</summary>
    public long Size => Path is null ? Bundle.Size : 0;
}
