using System.Text.RegularExpressions;

namespace Nerith.Makers.Content;

/// <summary>Paths in the content's tables: "*" stands for a name or a piece of one and "**" for anything.</summary>
static class PathPattern
{
    /// <summary>Each star is a group of the result.</summary>
    public static Regex Of(string path) => new($"^{Regex.Escape(path).Replace(@"\*\*", "(.+)").Replace(@"\*", "([^/]+)")}$");
}
