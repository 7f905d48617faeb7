using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Nerith.Makers.Content;

/// <summary>Packs what players download into the bundles that Bundles.txt names, and writes their catalog.</summary>
public sealed partial class BundleMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Content"];

    public Stage Stage => Stage.Packing;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Bundles.txt");
        var downloads = new Downloads(content, build);
        var catalog = Path.Combine(build, "Public", "catalog");
        return
        [
            new ContentStep([table, .. downloads.AliasTables, .. downloads.Assets.Select(asset => asset.File)], [catalog],
                () => Pack(Rule.ReadAll(table), downloads.Assets, downloads.ReadAliases(), catalog))
        ];
    }

    static void Pack(IReadOnlyList<Rule> rules, IReadOnlyList<Asset> assets, ILookup<string, string> aliases, string catalog)
    {
        var folder = Path.GetDirectoryName(catalog)!;
        var groups = assets.GroupBy(asset => Rule.BundleFor(rules, asset.Path)).ToList();
        if (groups.CountBy(static group => group.Key.Bundle).FirstOrDefault(static bundle => bundle.Value > 1) is { Key: { } torn })
            throw new InvalidDataException($"Bundles.txt: the lines of {torn} have different labels.");
        var written = new ConcurrentDictionary<string, Bundle>();
        Parallel.ForEach(groups, group => written[group.Key.Bundle] = BundleWriter.Write(
            folder, $"bundles/{group.Key.Bundle}", group.ToDictionary(asset => $"Assets/{asset.Path}", asset => asset.File),
            group.Key.Labels.Split(' ')));

        var holders = (from assetsOfBundle in groups
                       from asset in assetsOfBundle
                       from address in aliases[asset.Path].Append(asset.Path)
                       select (Address: Aliases.WithoutEnding(address), written[assetsOfBundle.Key.Bundle].File))
            .ToLookup(entry => entry.Address, entry => entry.File);
        var bundles = (from assetsOfBundle in groups
                       let bundle = written[assetsOfBundle.Key.Bundle]
                       let needs = assetsOfBundle.SelectMany(References).SelectMany(path => holders[path])
                       select bundle with
                       {
                           Needs = [.. needs.Distinct().Where(need => need != bundle.File)],
                           Assets = Addresses(assetsOfBundle, aliases)
                       })
            .Append(Yardstick(folder)).ToArray();
        File.WriteAllBytes(catalog, new Catalog(bundles).Write());
        RemoveOthers(Path.Combine(folder, "bundles"), bundles.Select(bundle => Path.GetFullPath(bundle.File, folder)));
    }

    static Dictionary<string, string> Addresses(IEnumerable<Asset> assets, ILookup<string, string> aliases) =>
        (from asset in assets
         from address in aliases[asset.Path].Prepend(asset.Path)
         select KeyValuePair.Create($"Assets/{address}", $"Assets/{asset.Path}")).ToDictionary();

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

    /// <summary>The downloadable assets that a template names.</summary>
    static IEnumerable<string> References(Asset asset) =>
        asset.Path.EndsWith(".xml", StringComparison.Ordinal)
            ? Reference().Matches(File.ReadAllText(asset.File)).Select(match => match.Value)
            : [];

    static void RemoveOthers(string folder, IEnumerable<string> wanted)
    {
        if (Directory.Exists(folder))
            foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Except(wanted))
                File.Delete(file);
    }

    [GeneratedRegex(@"(AssetBundle|AuralisBanks)/[\w/-]+")]
    private static partial Regex Reference();

    sealed record Rule(Regex Path, string Bundle, string Labels)
    {
        public static List<Rule> ReadAll(string table) => TextLine.ReadAll(table, words => words is [var path, var bundle, _, ..]
            ? new Rule(PathPattern.Of(path), bundle, string.Join(' ', words[2..]))
            : throw new FormatException("a line needs a path, a bundle and at least one label"));

        public static (string Bundle, string Labels) BundleFor(IReadOnlyList<Rule> rules, string path) =>
            rules.FirstOrDefault(rule => rule.Path.IsMatch(path)) is { } rule
                ? (rule.Path.Match(path).Result(rule.Bundle), rule.Labels)
                : throw new InvalidDataException($"no line fits {path}; add one for it.");
    }
}
