using System.Text.RegularExpressions;

namespace Nerith.Makers.Content;

/// <summary>
/// Patterns for paths in the content's tables: "*" matches within a folder's or file's name, "**" across folders.
/// </summary>
static class PathPattern
{
    /// <summary>An expression with a group for each star.</summary>
    public static Regex Of(string path) => new($"^{Regex.Escape(path).Replace(@"\*\*", "(.+)").Replace(@"\*", "([^/]+)")}$");
}
