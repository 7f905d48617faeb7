using System.Text.RegularExpressions;
using System.Xml.Linq;
using Nerith.Makers.Screenplays;

namespace Nerith.Makers.Content;

/// <summary>
/// The downloadable files that templates and scripts name, also by parts of which a template is made and by names with gaps, such as
/// "haze{each}".
/// </summary>
sealed partial class References
{
    readonly ILookup<string, string> files;
    readonly Dictionary<string, string> parts;

    /// <summary>What was found already. Whoever sorts and packs the files asks several times.</summary>
    readonly Dictionary<string, IReadOnlyList<string>> found = [];

    /// <param name="aliases">The further addresses of files.</param>
    public References(string content, IReadOnlyList<Asset> assets, ILookup<string, string> aliases)
    {
        files = (from asset in assets
                 from address in aliases[asset.Path].Append(asset.Path)
                 select (Address: Aliases.WithoutEnding(address), asset.Path)).ToLookup(entry => entry.Address, entry => entry.Path);
        parts = Sources(content).SelectMany(file => XElement.Load(file).DescendantsAndSelf("part"))
            .ToDictionary(part => part.Attribute("name")!.Value, part => $"{part}");
    }

    /// <summary>The authored files that it reads besides the assets.</summary>
    public static IEnumerable<string> Sources(string content) => Path.Combine(content, "Parts") is var folder && Directory.Exists(folder)
        ? Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        : [];

    /// <summary>The paths of the files that a template or a script names.</summary>
    public IReadOnlyList<string> In(Asset asset) =>
        found.TryGetValue(asset.Path, out var known) ? known : found[asset.Path] = Find(asset);

    IReadOnlyList<string> Find(Asset asset)
    {
        var text = Path.GetExtension(asset.Path) switch
        {
            ".xml" => WithParts(File.ReadAllText(asset.File)),
            ".bytes" when asset.Path.StartsWith(ScreenplayMaker.Scripts, StringComparison.Ordinal) => File.ReadAllText(asset.File),
            _ => ""
        };
        var names = Name().Matches(text).Select(match => match.Value).Distinct().ToList();
        var values = names.Exists(name => name.Contains('{'))
            ? Value().Matches(text).ToLookup(match => match.Groups[1].Value, match => match.Groups[2].Value.Replace(" ", ""))
            : null;
        return [.. names.SelectMany(Filled).SelectMany(name => files[Address(name)]).Distinct()];

        IEnumerable<string> Filled(string name) => Gap().Match(name) is { Success: true } gap
            ? values![gap.Groups[1].Value].Distinct().SelectMany(value => Aliases.Expand($"{{{value}}}"))
                .SelectMany(value => Filled(name.Replace(gap.Value, value)))
            : [name];
    }

    /// <summary>Scenes that are staged frame by frame name what somebody holds by its model.</summary>
    static string Address(string name) =>
        name.StartsWith("ITEM_prop", StringComparison.Ordinal) ? $"AssetBundle/Graphics/Prefabs/ITEMs/ITEM_prop/{name}" : name;

    /// <summary>A template's text, and that of all parts that it is made of.</summary>
    string WithParts(string template)
    {
        var texts = new List<string> { template };
        var known = new HashSet<string>();
        for (var i = 0; i < texts.Count; i++)
            texts.AddRange(from element in Element().Matches(texts[i])
                           where known.Add(element.Groups[1].Value) && parts.ContainsKey(element.Groups[1].Value)
                           select parts[element.Groups[1].Value]);
        return string.Concat(texts);
    }

    [GeneratedRegex(@"(AssetBundle|AuralisBanks)/[\w/{}-]+|\bITEM_prop_\w+")]
    private static partial Regex Name();

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Gap();

    /// <summary>An attribute whose value is given, and not handed on.</summary>
    [GeneratedRegex(@"(\w+)=""([^""{}]*)""")]
    private static partial Regex Value();

    [GeneratedRegex(@"<(\w+)")]
    private static partial Regex Element();
}
