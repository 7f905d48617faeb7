using System.Text.RegularExpressions;

namespace Nerith.Makers.Content;

/// <summary>A line of Bundles.txt: the bundle for the files whose path fits, and the groups in which that is downloaded.</summary>
sealed record BundleRule(Regex Path, string Bundle, string Labels)
{
    public static List<BundleRule> ReadAll(string table) => TextLine.ReadAll(table, words => words is [var path, var bundle, _, ..]
        ? new BundleRule(PathPattern.Of(path), bundle, string.Join(' ', words[2..]))
        : throw new FormatException("a line needs a path, a bundle and at least one label"));

    /// <summary>The place by the first line that fits a path.</summary>
    public static BundlePlace PlaceOf(IReadOnlyList<BundleRule> rules, string path) =>
        rules.FirstOrDefault(rule => rule.Path.IsMatch(path)) is { } rule
            ? new(rule.Path.Match(path).Result(rule.Bundle), rule.Labels)
            : throw new InvalidDataException($"Bundles.txt: no line fits {path}; add one for it.");
}
