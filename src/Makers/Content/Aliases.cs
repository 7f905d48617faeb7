using System.Text.RegularExpressions;

namespace Nerith.Makers.Content;

/// <summary>Further addresses of downloadable files, as Aliases.txt lists them.</summary>
public static partial class Aliases
{
    /// <summary>The folder of the built content in which makers may write further alias tables.</summary>
    public const string Folder = "Aliases";

    const string root = "AssetBundle/";

    /// <summary>
    /// The further addresses of each file, with that file's ending. An address that has a file of its own is left out,
    /// so that new art takes the place of an alias without a change in the table.
    /// </summary>
    public static ILookup<string, string> Read(IEnumerable<string> tables, IReadOnlyCollection<string> files)
    {
        var known = files.ToHashSet();
        var filesAt = files.ToLookup(WithoutEnding);
        var targets = new Dictionary<string, string>();
        foreach (var table in tables)
            TextLine.ReadEach(table, Add);
        return (from alias in targets
                from file in known.Contains(alias.Value) ? [alias.Value] : filesAt[alias.Value]
                select (File: file, Address: alias.Key + file[alias.Value.Length..]))
            .ToLookup(alias => alias.File, alias => alias.Address);

        void Add(TextLine line)
        {
            if (line.Words is not [var file, "=", _, ..])
                throw new FormatException("a line reads: file = address address …");
            var ending = Path.GetExtension(file);
            foreach (var (name, target) in Resolve(file, line.Words[2..], ending == ""
                ? filesAt.Select(group => group.Key) : files))
            {
                var address = name + ending;
                if (known.Contains(address) || filesAt.Contains(address))
                    continue;
                if (!targets.TryAdd(address, target) && targets[address] != target)
                    throw new FormatException($"{address} leads to both {targets[address]} and {target}");
            }
        }
    }

    public static string WithoutEnding(string path) => path.Split('.')[0];

    static List<(string Address, string Target)> Resolve(string file, string[] addresses, IEnumerable<string> known)
    {
        var pattern = PathPattern.Of(root + file);
        var matches = known.Select(path => pattern.Match(path)).Where(match => match.Success).ToList();
        if (matches.Count == 0)
            throw new FormatException($"no file fits {file}");
        return [.. from match in matches
                   from address in addresses.SelectMany(Expand)
                   select (Place(match.Result(address), match.Value), match.Value)];
    }

    static string Place(string address, string target)
    {
        if (address.Contains('$'))
            throw new FormatException($"{address} counts more stars than its file has");
        var folder = address.Contains('/') ? root : target[..(target.LastIndexOf('/') + 1)];
        return folder + address;
    }

    /// <summary>All addresses that one with choices stands for, such as "face{1..3,Last}".</summary>
    public static IEnumerable<string> Expand(string address) => Choice().Match(address) is { Success: true } choice
        ? choice.Groups[1].Value.Split(',').SelectMany(Range).SelectMany(word => Expand(address.Replace(choice.Value, word)))
        : [address];

    static IEnumerable<string> Range(string item) => item.Split("..") is [var first, var last]
        ? Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1)
            .Select(number => $"{number}".PadLeft(first.Length, '0'))
        : [item];

    [GeneratedRegex(@"(?<!\$)\{([^{}]*)\}")]
    private static partial Regex Choice();
}
