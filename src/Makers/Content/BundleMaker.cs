using System.Collections.Concurrent;

namespace Nerith.Makers.Content;

/// <summary>Packs what players download into the bundles that Bundles.txt names, and writes their catalog.</summary>
public sealed class BundleMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Content", "Screenplays"];

    public BuildPhase Phase => BuildPhase.Packing;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Bundles.txt");
        var downloads = new Downloads(content, build);
        var catalog = Path.Combine(build, "Public", "catalog");
        string[] sources = [table, .. downloads.AliasTables, .. References.Sources(content), .. BundlePlace.Sources(content)];
        return
        [
            new ContentStep([.. sources, .. downloads.Assets.Select(asset => asset.File)], [catalog], () =>
            {
                var aliases = downloads.ReadAliases();
                var references = new References(content, downloads.Assets, aliases);
                var places = BundlePlace.FindAll(BundleRule.ReadAll(table), content, downloads.Assets, references);
                Pack([.. downloads.Assets.Where(asset => places.ContainsKey(asset.Path))], places, references, aliases, catalog,
                    new(Path.GetDirectoryName(catalog)!, Path.Combine(build, ".stamps", "bundles")));
            })
        ];
    }

    static void Pack(IReadOnlyList<Asset> assets, IReadOnlyDictionary<string, BundlePlace> places, References references,
        ILookup<string, string> aliases, string catalog, BundlePacker packer)
    {
        var folder = Path.GetDirectoryName(catalog)!;
        var groups = assets.GroupBy(asset => places[asset.Path]).ToList();
        if (groups.CountBy(static group => group.Key.Bundle).FirstOrDefault(static bundle => bundle.Value > 1) is { Key: { } torn })
            throw new InvalidDataException($"Bundles.txt: the lines of {torn} have different labels.");
        var copies = groups.SelectMany(CopiesIn).ToDictionary();
        var written = new ConcurrentDictionary<string, Bundle>();
        // The largest first, so that in the end nobody waits for one alone.
        Workers.ForEach(groups.OrderByDescending(static group => group.Sum(static asset => new FileInfo(asset.File).Length)), group =>
            written[group.Key.Bundle] = packer.Pack($"bundles/{group.Key.Bundle}",
                group.Where(asset => !copies.ContainsKey(asset.Path))
                    .ToDictionary(asset => $"Assets/{asset.Path}", asset => asset.File),
                group.Key.Labels.Split(' ')));
        packer.Save();

        var holders = (from assetsOfBundle in groups
                       from asset in assetsOfBundle
                       select KeyValuePair.Create(asset.Path, written[assetsOfBundle.Key.Bundle].File)).ToDictionary();
        var bundles = (from assetsOfBundle in groups
                       let bundle = written[assetsOfBundle.Key.Bundle]
                       let needs = assetsOfBundle.Where(IsTemplate).SelectMany(references.In).Select(path => holders[path])
                       select bundle with
                       {
                           Needs = [.. needs.Distinct().Where(need => need != bundle.File)],
                           Assets = Addresses(assetsOfBundle, aliases, copies)
                       })
            .Append(Yardstick(folder)).ToArray();
        File.WriteAllBytes(catalog, new Catalog(bundles).Write());
        RemoveOthers(Path.Combine(folder, "bundles"), bundles.Select(bundle => Path.GetFullPath(bundle.File, folder)));
    }

    /// <summary>
    /// The pictures of a bundle that equal another one in it, with that one's path. Only that one is packed, and the
    /// addresses of all lead to it.
    /// </summary>
    static IEnumerable<KeyValuePair<string, string>> CopiesIn(IEnumerable<Asset> bundle) =>
        from equal in bundle.Where(static asset => asset.Path.EndsWith(".webp", StringComparison.Ordinal))
            .GroupBy(static asset => Convert.ToHexString(FileHash.Of(asset.File)))
        from copy in equal.Skip(1)
        select KeyValuePair.Create(copy.Path, equal.First().Path);

    static Dictionary<string, string> Addresses(
        IEnumerable<Asset> assets, ILookup<string, string> aliases, IReadOnlyDictionary<string, string> copies) =>
        (from asset in assets
         let packed = copies.GetValueOrDefault(asset.Path, asset.Path)
         from address in aliases[asset.Path].Prepend(asset.Path)
         select KeyValuePair.Create($"Assets/{address}", $"Assets/{packed}")).ToDictionary();

    /// <summary>
    /// A bundle of exactly 100 KB. The game compares its size in the catalog with that, and scales all sizes
    /// accordingly. It is never downloaded.
    /// </summary>
    static Bundle Yardstick(string folder)
    {
        const int size = 102_400;
        return Write(size - Write(0).Size);

        Bundle Write(long bytes)
        {
            // Files with this ending go into a bundle as they are.
            var filler = Path.Combine(folder, "filler.zip");
            File.WriteAllBytes(filler, new byte[bytes]);
            var bundle = BundleWriter.Write(folder, "bundles/size",
                new Dictionary<string, string> { ["Filler"] = filler }, ["SizeCheck"]);
            File.Delete(filler);
            return bundle;
        }
    }

    /// <summary>A script loads what it names by address, when it is played.</summary>
    static bool IsTemplate(Asset asset) => asset.Path.EndsWith(".xml", StringComparison.Ordinal);

    static void RemoveOthers(string folder, IEnumerable<string> wanted)
    {
        if (Directory.Exists(folder))
            foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Except(wanted))
                File.Delete(file);
    }
}
